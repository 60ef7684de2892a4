#include "client/run/animation/board_animations.h"

#include "platform/core/type_name.h"
#include "platform/scene/assets.h"

namespace client {

using namespace platform;

void GlobalAnimations::Describe(Description<GlobalAnimations>& type) {
  type.Member<&GlobalAnimations::Participants>("Participants")
      .Member<&GlobalAnimations::NonParticipants>("NonParticipants");
}

Ref<const BoardAnimations> BoardAnimations::Load() { return LoadAsset<BoardAnimations>("board_animations"); }

auto BoardAnimations::OwnOr(const std::string& name, const Asset& usual) -> Asset {
  return name.empty() ? usual : AnimationAsset::Load(name);
}

auto BoardAnimations::ForComponent(const std::type_info& component, engine::EntityType source) const -> const Asset& {
  if (source == engine::EntityType::Relic) return RelicActivation;
  const Asset* const special = Components.Find(ShortTypeName(component));
  return special ? *special : Activation;
}

void BoardAnimations::Describe(Description<BoardAnimations>& type) {
  type.Member<&BoardAnimations::Pre>("Pre")
      .Member<&BoardAnimations::Post>("Post")
      .Member<&BoardAnimations::PreFastMode>("PreFastMode")
      .Member<&BoardAnimations::PostFastMode>("PostFastMode")
      .Member<&BoardAnimations::PreRelicAssociated>("PreRelicAssociated")
      .Member<&BoardAnimations::PostRelicAssociated>("PostRelicAssociated")
      .Member<&BoardAnimations::Spawn>("Spawn")
      .Member<&BoardAnimations::Destroy>("Destroy")
      .Member<&BoardAnimations::CounterChanged>("CounterChanged")
      .Member<&BoardAnimations::Activation>("Activation")
      .Member<&BoardAnimations::RelicActivation>("RelicActivation")
      .Member<&BoardAnimations::Components>("Components");
}

}  // namespace client
