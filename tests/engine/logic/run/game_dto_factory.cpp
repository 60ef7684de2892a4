/*
 * Checks the description of a run that is sent to the client: its stage, awards, features, advert
 * offers and enrichments. The fixture asks the factory either for the finished description or for
 * the task that makes it, which lets a test change the run while the task is still open. Some
 * parts of the description are shared with the run and others are worked out when it is made, and
 * the tests tell the two apart by changing the run afterwards.
 */
#include "engine/logic/run/game_dto_factory.h"

#include "engine/config/shop/advert_offers.h"
#include "engine/config/worlds/stage.h"
#include "engine/config/worlds/world.h"
#include "engine/dto/game_dto.h"
#include "engine/logic/pickers/tokens.h"
#include "engine/model/events/collect_requests.h"
#include "engine/model/run/input_states.h"
#include "tests/support/picker_bench.h"

namespace engine {

namespace {

using platform::Make;
using platform::Ref;
using platform::Task;
using testing::FieldsAre;

struct DescribingARun : testing::Test, PickerBench {
  Task<Ref<const GameDTO>> Begin() { return Get<GameDtoFactory>().Create(Request); }
  Ref<const GameDTO> Describe() { return Begin().Result(); }

  GameContext Request = Context();
};

TEST_F(DescribingARun, ShowsTheStageAsModifiersMakeIt) {
  const auto stage = Make<StageMetadata>();
  stage->Cost = 100;
  const auto world = Make<WorldMetadata>();
  world->Id = Game->WorldId = platform::Guid::New();
  world->StagesTemplate.Stages = {Make<StageMetadata>(), stage};
  Content.Worlds.push_back(world);
  Load();
  // The expected 7 is the 3 spins left plus the spin number 4, and 150 is the cost of 100 raised
  // by half.
  Game->StageData = {.StageMetaDataIndex = 1, .Balance = 40, .RemainingStageSpins = 3, .CurrentStageSpinNumber = 4};
  Game->ActiveModifiers.NumericModifiers().ChangeModifierValue(NumericParameterType::StageCurrencyCost, 0.5f);
  EXPECT_THAT(Describe()->StageData, FieldsAre(1, 40, 3, 7, 150));

  // The world has stages 0 and 1, so 2 is past the end. The call itself doesn't throw: the failure
  // stays in the task until its result is read.
  Game->StageData.StageMetaDataIndex = 2;
  const auto failed = Begin();
  EXPECT_THROW(failed.Result(), platform::Exception);
}

TEST_F(DescribingARun, GivesNothingOutsideOne) {
  const GameContext lobby(Services, nullptr, Player, nullptr);
  EXPECT_FALSE(Get<GameDtoFactory>().Create(lobby).Result());
}

TEST_F(DescribingARun, SharesAwardsAndFeaturesAlsoWhenTheRunIsGone) {
  // Described before the changes below, so the new values can be seen in it only if these parts
  // are shared and not copied.
  const auto dto = Describe();
  Game->MetaResourcesAwarded.Set(MetaGameResourceType::SoftCurrency, 9);
  Game->GameSessionData.Features.ToggleStates[FeatureType{}] = false;
  Game = nullptr;
  EXPECT_EQ(dto->MetaResourcesAwarded->At(MetaGameResourceType::SoftCurrency), 9);
  EXPECT_FALSE(dto->GameSessionData.Features->ToggleStates[FeatureType{}]);
}

TEST_F(DescribingARun, OffersRerollTokensOnlyAtAPickerThatCostsMoreThanTheRunHas) {
  InGameRvConfig& adverts = Reset(&GameConfigMetadata::InGameRvConfig);
  for (TokenRvConfig* const config : {&adverts.RerollTokenRvConfig, &adverts.RemoveTokenRvConfig}) {
    config->ContentLocker = UnlockedContentLocker::Instance();
    config->MaxRvsInARun = config->MaxRvsInADay = 1;
    config->MinTokensUsedForEligibility = config->MinStagesCompletedForEligibility = 0;
  }
  Game->Inventory.RerollTokens = 1;
  EXPECT_THAT(Describe()->InGameRvData, FieldsAre(true, false));

  const auto picker = Make<EntityPickInputState>();
  Game->InputQueue.AddNewInputState(picker, true);
  // The run has one token: no price and a price of 1 give no offer, a price of 2 does. An empty
  // optional compares unequal to 2.
  for (const std::optional<std::int32_t> price : {std::optional<std::int32_t>(), {1}, {2}}) {
    // The queue holds this same picker, so a new price needs no new state.
    picker->RerollPrice = price;
    EXPECT_EQ(Describe()->InGameRvData.IsRerollTokensRvAvailable, price == 2);
  }
}

struct SlowEnricher final : IAsyncCollectHandler<CollectEnrichmentDtosRequest> {
  Task<Ref<BaseGameDtoEnrichment>> HandleAsync(CollectEnrichmentDtosRequest) override { return Answer.Task(); }

  platform::TaskSource<Ref<BaseGameDtoEnrichment>> Answer;
};

TEST_F(DescribingARun, ReadsItWhenTheEnrichmentsHaveCome) {
  // The factory has to ask the very handler that Get returns below, or completing its answer would
  // not finish the task.
  Services.Container().Append<IAsyncCollectHandler<CollectEnrichmentDtosRequest>, SlowEnricher>();
  Services.Container().Register<SlowEnricher>();
  const auto task = Begin();
  // Set while the task still waits for the enrichment. The 7 shows up in the result, so the run is
  // read after the answer has come and not at the call.
  Game->LootGoblinData.emplace().LootGoblinInstanceId = 7;
  const Ref<BaseGameDtoEnrichment> enrichment = Make<TournamentDataEnrichmentDto>();
  Get<SlowEnricher>().Answer.Complete(enrichment);

  EXPECT_THAT(task.Result()->Enrichments, testing::ElementsAre(enrichment));
  EXPECT_EQ(task.Result()->LootGoblinDto.value().LootGoblinInstanceId, 7);
}

}  // namespace

}  // namespace engine
