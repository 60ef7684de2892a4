// The usual animations of items, for those whose content names no others, and the animations around them:
// data/board_animations.yaml.
#pragma once

#include <string>
#include <typeinfo>

#include "client/run/animation/animation_asset.h"
#include "platform/core/ordered_map.h"

namespace client {

// Played before or after an activation: one animation for the items that take part in it, and another for each other
// symbol.
struct GlobalAnimations {
  platform::Ref<const AnimationAsset> Participants;
  platform::Ref<const AnimationAsset> NonParticipants;

  static void Describe(platform::Description<GlobalAnimations>& type);
};

struct BoardAnimations final : platform::Object {
  using Asset = platform::Ref<const AnimationAsset>;

  static platform::Ref<const BoardAnimations> Load();
  // Loads the asset with that name, or returns the usual one if the name is empty.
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
  Asset RelicActivation;                                // for all components, because relics stay in their slots
  platform::OrderedMap<std::string, Asset> Components;  // by the component's class

  static void Describe(platform::Description<BoardAnimations>& type);
};

}  // namespace client
