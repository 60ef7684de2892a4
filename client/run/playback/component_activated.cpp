/*
 * Turns one activation into a cast, with the acting entity as root and its targets as others, and
 * plays the animations for it in sequence. The targets come from the event's cells or its ids, and
 * for a destruction the roles are swapped before the cast is built. The same animation context
 * goes through all the steps, so the component's animation can tell the closing board animation
 * whom to leave out.
 */
#include "client/run/playback/component_activated.h"

#include <algorithm>

#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/utils/time/game_time.h"
#include "engine/logic/systems/root/on_destroy.h"
#include "platform/async/task_extensions.h"
#include "platform/core/log.h"
#include "platform/text/format.h"

namespace client {

using namespace platform;
using engine::InstanceId;

Task<> ComponentActivatedEventHandler::HandleInternal(Ref<const engine::ComponentActivatedEvent> event,
                                                      SpinContext& context) {
  // Comes before all the early exits, so the tutorial also hears of activations that play nothing.
  _needs.TutorialEvents.OnComponentActivated(*event);
  // The source must be an entity: std::get throws for any other kind of source.
  InstanceId source = std::get<engine::EntityEventSourceContext>(event->SourceContext).SourceInstanceId;
  std::vector<InstanceId> targets = TargetsOf(*event, source);
  // When a symbol's OnDestroyComponent acts, the event's source is the item that destroyed it. Source and target are
  // swapped, so that the destroyed symbol plays its animation.
  if (event->Component == typeid(engine::OnDestroyComponent)) {
    if (targets.size() != 1) {
      co_return Log::Error(Format("Not supported InvertedSourceComponents with {0} targets", targets.size()));
    }
    // If item 7 destroys symbol 3, source 7 with target 3 becomes source 3 with target 7. The
    // single target checked above is what makes the swap unambiguous.
    std::swap(source, targets.front());
  }

  // Entities that aren't on the board in this spin may act or be targets, too. They play nothing.
  const Ref<const BaseEntityInstance> entity = context.GetEntity(source);
  const std::optional<AnimatedEntity> root = _needs.Stage.Find(source);
  if (!entity || !root) co_return;
  const auto booster = entity->BoosterId ? _needs.Resources.GetBooster(*entity->BoosterId) : nullptr;
  const Ref<const AnimationAsset> animation =
      BoardAnimations::OwnOr(entity->BaseAsset.GetAnimationForComponentId(event->ComponentId, booster),
                             _animations->ForComponent(event->Component, root->EntityType));
  Cast cast{*root, {}, Make<AnimationContext>(_needs.Stage, event, entity->BaseAsset.VisualData().ComponentSoundParam)};
  // The animation judges by all the targets, including those that aren't on the stage and are left
  // out of the cast below.
  if (!animation->ShouldPlayFor(*cast.Context, targets)) co_return;
  for (const InstanceId target : targets) {
    const std::optional<AnimatedEntity> other = _needs.Stage.Find(target);
    // The source is the cast's root already and would otherwise appear twice.
    if (other && target != source) cast.Others.push_back(*other);
  }

  // Such an animation runs alone, without the board's animations before and after it.
  if (animation->DisableGlobalAnimations()) co_return co_await animation->Play(cast);
  // Each step is awaited before the next one starts. The closing step must come last, because it
  // reads what the component's animation has left in the context.
  co_await PlayGlobalAnimations(cast, _animations->Pre, _animations->PreFastMode);
  co_await animation->Play(cast);
  co_await PlayGlobalAnimations(cast, _animations->Post, _animations->PostFastMode);
}

// Cells take precedence over ids if the event has both. With neither, the result is empty, and the
// activation has no targets.
std::vector<InstanceId> ComponentActivatedEventHandler::TargetsOf(const engine::ComponentActivatedEvent& event,
                                                                  InstanceId source) const {
  if (!event.TargetCellCoords())
    return event.TargetInstanceIds() ? *event.TargetInstanceIds() : std::vector<InstanceId>();
  std::vector<InstanceId> targets;
  for (const engine::SimpleVector2Int cell : *event.TargetCellCoords()) {
    // Leaves out destroyed symbols, because they keep their position, and another symbol may be there now.
    for (const auto& [id, position] : _needs.Stage.SpinContext.SymbolPositions()) {
      if (position == cell && id != source && _needs.Stage.SpinContext.GetSymbol(id)) targets.push_back(id);
    }
  }
  return targets;
}

Task<> ComponentActivatedEventHandler::PlayGlobalAnimations(const Cast& cast, const GlobalAnimations& usual,
                                                            const GlobalAnimations& fastMode) const {
  // A time scale of exactly 2 still gets the usual animations; 2.5 gets those for the fast mode.
  const GlobalAnimations& assets = GameTime::TimeScale() > MaxTimeScaleToRunGlobalAnimations ? fastMode : usual;
  // Takes the list out of the context and leaves it empty, so entries made before the opening
  // animation don't affect the closing one.
  std::vector<InstanceId> leftOut = std::exchange(cast.Context->DisableGlobalPostAnimation, {});
  std::vector<Task<>> plays;
  // Only the root's presence in the list is checked here. If it is left out, the whole cast's
  // animation is dropped, targets included.
  if (std::ranges::count(leftOut, cast.Root.InstanceId) == 0) plays.push_back(assets.Participants->Play(cast));
  if (!assets.NonParticipants) return WhenAll(std::move(plays));

  // The cast mustn't play as bystanders, too. With root 1, target 2 and 4 left out, only 3 and 5
  // of the symbols 1 to 5 remain.
  leftOut.push_back(cast.Root.InstanceId);
  for (const AnimatedEntity& other : cast.Others) leftOut.push_back(other.InstanceId);
  for (const auto& [id, symbol] : _needs.Stage.SpinContext.Symbols()) {
    const auto bystander = std::ranges::count(leftOut, id) == 0 ? _needs.Stage.Find(id) : std::nullopt;
    // Each bystander is the root of a cast of its own without others, but shares the activation's
    // context.
    if (bystander) plays.push_back(assets.NonParticipants->Play({*bystander, {}, cast.Context}));
  }
  return WhenAll(std::move(plays));
}

}  // namespace client
