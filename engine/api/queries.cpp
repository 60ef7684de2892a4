/*
 * Runs the client's queries against a game context and reads the answers from content, the current
 * run and the player's unlocks. ExecuteQuery surrounds the call of a request's Handle, turns
 * exceptions into log entries and takes back the spin contexts at the end. ContextOnEntity
 * supplies a context for values that depend on an entity, so what it returns may be used only
 * until the query is over.
 */
#include "engine/api/queries.h"

#include "engine/config/entities/relic_metadata.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/lockers/content_locker_handler.h"
#include "engine/config/lockers/entity_unlocks.h"
#include "engine/config/run/question_mark.h"
#include "engine/config/run/question_mark_options.h"
#include "engine/contracts/scratch_context.h"
#include "engine/logic/systems/counter/starting_counter.h"
#include "engine/logic/systems/time/every_spins.h"
#include "engine/meta/notification_service.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/context/spin_context.h"
#include "engine/model/entity/entity.h"
#include "engine/model/run/game.h"
#include "engine/model/run/input_states.h"

namespace engine {

void ExecuteQuery(IGameContainer& container, platform::FunctionRef<void(const IGameContext&)> handle) {
  try {
    // The callback has to store its own result. If it throws, nothing has been assigned, and
    // GetCommandWrapper reports the empty body as Fail.
    handle(container.GetInstance<GameContextProvider>().GetGameContext(nullptr, nullptr));
  } catch (...) {
    container.GetInstance<IDebug>().Log("failed to execute command: " + platform::DescribeCurrentException(),
                                        DebugMessageType::Exception);
    container.GetInstance<NotificationService>().CloseScopeWithoutSaving();
  }
  // Reached after success and failure alike, because the catch block doesn't rethrow. Results must
  // therefore be plain values that refer to no spin context.
  container.GetInstance<GameSpinContextProvider>().ReclaimAllContexts();
}

const IGameSpinContext& ContextOnEntity(const IGameContext& context, const IEntityMetadata& entityMetadata,
                                        std::optional<std::int32_t> count) {
  // Every entity that isn't a relic is treated as a symbol, so other kinds must not be passed in.
  const auto entity = platform::Is<RelicEntityMetadata>(entityMetadata)
                          ? RelicMetadataReferences(entityMetadata.Id).CreateNewEntity()
                          : SymbolMetadataReferences(entityMetadata.Id).CreateNewEntity();
  // Created before the counter is set, because the starting value and the countdown are themselves
  // evaluated in this context.
  IGameSpinContext& scratch = CreateScratchContext(context, *entity);
  // New entities start with their first counter, as in a run.
  const EntityGameComponentController& components = entityMetadata.GetComponents(/*isUpgraded=*/false);
  // The first source that exists wins: the given count, then the entity's own starting value, then
  // a countdown, which may be inherited. A count of 0 is still a count and is set, since only its
  // presence is tested. With none of the three, the counter stays as created.
  if (count) {
    entity->SetCounter(*count);
  } else if (const auto counter = components.Get<StartWithCounterValueComponent>(/*includeInheritance=*/false)) {
    entity->SetCounter(counter->StartingCounterValue->Get(scratch));
  } else if (const auto countdown = components.Get<BaseEverySpinAmountComponent>(/*includeInheritance=*/true)) {
    countdown->StartCountdown(scratch);
  }
  return scratch;
}

std::optional<GetQuestionMarkOptionEligibilityResponse> GetQuestionMarkOptionEligibilityRequest::Handle(
    const IGameContext& context) const {
  const auto question = context.Game()->InputQueue.CurrentState().As<QuestionMarkInputState>();
  if (!question) {
    context.Container().GetInstance<IDebug>().Log(
        "GetQuestionMarkOptionEligibilityHandler: Current input state is not QuestionMarkInputState",
        DebugMessageType::Error);
    // Leaves the response without a body, so the client can tell this apart from a question mark
    // that has no options, which gives an empty list.
    return std::nullopt;
  }
  const auto& content = context.Container().GetInstance<GameMetadataController>();
  Body body;
  // Adds one entry per option in content order, ineligible ones included, so the client can match
  // the answers by index.
  for (const auto& option : content.GetQuestionMarkEventById(question->QuestionMarkMetadataId)->Options) {
    body.QuestionMarkEligibility.push_back(option->IsChoiceEligible(context));
  }
  return body;
}

GetContentLockerProgressRequestBody GetContentLockerProgressRequest::Handle(const IGameContext& context) const {
  return {
      ContentLocker->GetCurrentProgress(*context.Player(), context.Container().GetInstance<GameMetadataController>())};
}

GetIsUnlockedResponseBody GetIsUnlockedRequest::Handle(const IGameContext& context) const {
  return {context.Container().GetInstance<ContentLockerHandler>().IsUnlocked(ContentLocker, *context.Player())};
}

GetIsUnlockedResponseBody GetIsEntityUnlockedRequest::Handle(const IGameContext& context) const {
  return {context.Container().GetInstance<ContentLockerHandler>().IsUnlocked(*EntityMetadata, *context.Player())};
}

// Tests the entities of the content one by one, so unlocked ids that content no longer has don't
// appear in the answer.
GetAllUnlockedEntityIdsBody GetAllUnlockedEntityIdsRequest::Handle(const IGameContext& context) const {
  const auto& unlocks = context.Container().GetInstance<EntityUnlockedController>();
  Body body;
  for (const auto& [id, entity] : context.Container().GetInstance<GameMetadataController>().AllEntities()) {
    if (unlocks.IsUnlocked(id)) body.UnlockedIds.Add(id);
  }
  return body;
}

}  // namespace engine
