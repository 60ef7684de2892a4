/*
 * Chooses the animation asset for an item: OwnOr prefers the one that the content names, and
 * ForComponent picks the usual one by the source and the component's class.
 */
#include "client/run/animation/board_animations.h"

#include "platform/core/type_name.h"
#include "platform/scene/assets.h"

namespace client {

using namespace platform;

void GlobalAnimations::Describe(Description<GlobalAnimations>& type) {
  type.Members<&GlobalAnimations::Participants, &GlobalAnimations::NonParticipants>();
}

Ref<const BoardAnimations> BoardAnimations::Load() { return LoadAsset<BoardAnimations>("board_animations"); }

auto BoardAnimations::OwnOr(const std::string& name, const Asset& usual) -> Asset {
  return name.empty() ? usual : AnimationAsset::Load(name);
}

// A relic is settled before the lookup, so entries in Components affect only other sources. Keys
// must equal the class's short type name; a class without an entry gets Activation. The result
// refers to a member, so it is valid only as long as this object.
auto BoardAnimations::ForComponent(const std::type_info& component, engine::EntityType source) const -> const Asset& {
  if (source == engine::EntityType::Relic) return RelicActivation;
  const Asset* const special = Components.Find(ShortTypeName(component));
  return special ? *special : Activation;
}

void BoardAnimations::Describe(Description<BoardAnimations>& type) {
  type.Members<&BoardAnimations::Pre, &BoardAnimations::Post, &BoardAnimations::PreFastMode,
               &BoardAnimations::PostFastMode, &BoardAnimations::PreRelicAssociated,
               &BoardAnimations::PostRelicAssociated, &BoardAnimations::Spawn, &BoardAnimations::Destroy,
               &BoardAnimations::CounterChanged, &BoardAnimations::Activation, &BoardAnimations::RelicActivation,
               &BoardAnimations::Components>();
}

}  // namespace client
