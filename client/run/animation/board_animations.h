// What items play unless their content says otherwise, and what is played around them: data/board_animations.yaml.
#pragma once

#include <string>
#include <typeinfo>

#include "client/run/animation/animation_asset.h"
#include "platform/core/ordered_map.h"

namespace client {

// Played before or after an activation: once for those who take part in it, and once on each other symbol.
struct GlobalAnimations {
  platform::Ref<const AnimationAsset> Participants;
  platform::Ref<const AnimationAsset> NonParticipants;

  static void Describe(platform::Description<GlobalAnimations>& type);
};

struct BoardAnimations final : platform::Object {
  using Asset = platform::Ref<const AnimationAsset>;

  static platform::Ref<const BoardAnimations> Load();
  // The asset of that name, if there is a name.
  static Asset OwnOr(const std::string& name, const Asset& usual);
  const Asset& ForComponent(const std::type_info& component, engine::EntityType source) const;

  GlobalAnimations Pre;
  GlobalAnimations Post;
  GlobalAnimations PreFastMode;
  GlobalAnimations PostFastMode;
  // Around a relic that gives the shop's currency.
  Asset PreRelicAssociated;
  Asset PostRelicAssociated;

  Asset Spawn;
  Asset Destroy;
  Asset CounterChanged;
  Asset Activation;
  Asset RelicActivation;                                // whatever the component: relics stay in their slots
  platform::OrderedMap<std::string, Asset> Components;  // by class

  static void Describe(platform::Description<BoardAnimations>& type);
};

}  // namespace client
