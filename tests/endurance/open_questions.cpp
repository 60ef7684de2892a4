#include "tests/endurance/open_questions.h"

#include "engine/config/entities/booster_metadata.h"
#include "engine/config/run/eligible_symbols.h"
#include "engine/config/run/loot_goblin_config.h"
#include "engine/config/worlds/world.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/module.h"
#include "tests/client/support/save.h"
#include "tests/support/random_player.h"

namespace endurance {

using namespace engine;
using client::Save;
using platform::RecordType;

void LetAGoblinEscape(Save& save) {
  const LootGoblinConfig& config = *save.Content.GameConfig->LootGoblinConfig;
  const SymbolMetadataReferences goblin(save.IdOf("Bog Imp"), {}, /*isUpgraded=*/false);
  const InstanceId id = save.Get<EntityFactory>().Create(save.Context(), goblin)->InstanceId();
  save.Game().LootGoblinData = {config.CapturingReward->CreateConcreteRewards(save.Context()), save.IdOf("Bog Imp"),
                                id};
  save.Game().StageData.RemainingStageSpins = 0;
  // The toll is paid, because a player who has missed it isn't offered a chase.
  save.Game().StageData.Balance = GetStageMetadata(save.Context())->GetModifiedCost(save.Context());
  save.WaitFor(LootGoblinEscapingInputState::TryCreateLootGoblinEscapingInputState(
      save.Game(), config.ExtendStageBundleId, /*amountOfSpinsToAdd=*/3));
}

namespace {

// Most runs reach the wanted question within this many requests.
constexpr int RequestsOfARun = 1000;

// Makes the run ask the rarest questions at once, because random play would take too long to reach them.
bool AskByHand(Save& save, const RecordType& question) {
  if (question.CppType() == typeid(LootGoblinEscapingInputState)) {
    LetAGoblinEscape(save);
  } else if (question.CppType() == typeid(DuplicateSymbolInstanceInputState)) {
    save.WaitFor<DuplicateSymbolInstanceInputState>().EntityIds = GetDuplicableSymbols(save.Context());
  } else if (question.CppType() == typeid(BoostSymbolInstancesInputState)) {
    auto& boost = save.WaitFor<BoostSymbolInstancesInputState>();
    boost.AmountToBoost = 2;
    boost.BoosterIds.assign(2, save.Content.EntityBoosters.at(0)->Id);
  } else if (question.CppType() == typeid(PostPickerUpgradeRvOfferInputState)) {
    save.WaitFor<PostPickerUpgradeRvOfferInputState>().TargetSymbolInstanceId =
        GetUpgradableSymbols(save.Context()).at(0).Id;
  } else if (question.CppType() == typeid(PostPickerBoostRvOfferInputState)) {
    auto& boost = save.WaitFor<PostPickerBoostRvOfferInputState>();
    boost.TargetSymbolInstanceId = GetBoostableSymbols(save.Context()).at(0).Id;
    boost.PickedBoosterId = save.Content.EntityBoosters.at(0)->Id;
  } else {
    return false;
  }
  return true;
}

}  // namespace

std::vector<const RecordType*> AllQuestions() {
  RegisterModelTypes();
  std::vector<const RecordType*> types = platform::RegisteredTypes();
  std::erase_if(types, [](const RecordType* type) {
    return !type->CanCreate() || !platform::Is<IGameInputState>(type->Create());
  });
  return types;
}

void PlayUntilAsked(Save& save, const RecordType& question, std::uint32_t seed) {
  if (AskByHand(save, question)) return;
  RandomPlayer player(save, seed);
  const auto isAsked = [&] {
    const IGameInputState& asked = *save.Game().InputQueue.CurrentState();
    return typeid(asked) == question.CppType();
  };
  for (int requests = 1; !isAsked(); ++requests) {
    ASSERT_LT(requests, 10 * RequestsOfARun) << "No run comes to wait for " << question.Name();
    // A new run starts, because a player who stays in a world's last stage meets no new questions.
    if (requests % RequestsOfARun == 0) {
      save(save.Api.EndGame({}));
      save.StartRun();
    }
    // Some stages are won, and others are lost.
    auto& stage = save.Game().StageData;
    if (stage.RemainingStageSpins <= 2) stage.Balance = requests % 4 == 0 ? 0 : 1'000'000;
    player.SendARequest();
    ASSERT_THAT(save.TakeProblems(), testing::IsEmpty());
  }
}

}  // namespace endurance
