/*
 * Opens entity pickers and sends them each kind of action: pick, skip, and reroll for a price or
 * an advert. The fixture unlocks rerolls and gives the player all relics, and its helpers turn a
 * builder into the awaited picker and send an action to it. A second fixture adds the advert
 * offers that may follow a pick, where a cooldown and what has already happened to the picked
 * symbol decide which offer appears.
 */
#include "engine/config/entities/relic_metadata.h"
#include "engine/config/pickers/post_picker_offers.h"
#include "engine/config/pickers/relic_picker.h"
#include "engine/contracts/entity_picks.h"
#include "engine/logic/modifiers/rules/run_rules.h"
#include "engine/logic/nodes/actions/change_entity.h"
#include "engine/logic/nodes/actions/destroy.h"
#include "engine/logic/pickers/pick_builders.h"
#include "tests/support/api_bench.h"

namespace engine {

namespace {

using enum PickActionType;
using enum ResponseResultType;
using Builders = EntityPickEventMetadataBuilderFactory;

struct Picking : testing::Test, ApiBench {
  Picking() {
    StartRun();
    Game().GameSessionData.Features.ToggleStates[FeatureType::Reroll] = true;
    // Relic pickers draw on what the player owns, so the whole content is handed over to keep them
    // from running short.
    for (const auto& relic : Content.Relics) Player().RelicData.Relics.Set(relic->Id, {.TypeId = relic->Id});
  }

  // Works with any builder whose Build takes the context; the state returned is the awaited one,
  // so a test can still adjust it before sending an action.
  EntityPickInputState& Open(const auto& builder) {
    return WaitFor(Get<IEntityPickInputStateFactory>().Create(Context(), builder.Build(Context())));
  }
  platform::Ref<PickEntityResponse> Send(PickActionType action) { return (*this)(Api.PickEntity({action, 0})); }
  void Refuses(PickEntityRequest request, ResponseResultType result = Fail) {
    ExpectRefused(result, [&] { return Api.PickEntity(request); });
  }
};

TEST_F(Picking, TakesOneOfTheOptionsAndReleasesTheOthers) {
  // The id is copied before the pick, because answering the picker ends that state.
  const platform::Guid last = Open(Builders::CreateRelicPicker(3, false)).EntityMetadataReferencesList[2]->EntityId();
  // Three options make 0 to 2 the valid indices; -1 and 3 lie just outside them.
  for (const PickEntityRequest senseless : {PickEntityRequest{Pick, -1}, {Pick, 3}, {PickActionType{9}, 0}}) {
    Refuses(senseless);
  }
  EXPECT_EQ((*this)(Api.PickEntity({Pick, 2}))->CreatedInGameEntity->MetadataReferences.EntityId, last);
  EXPECT_EQ(Game().Inventory.Relics().back()->TypeId(), last);
  // Options on show are reserved so long as the picker is open. Taking one must free all of them,
  // or the others would stay blocked.
  EXPECT_TRUE(Game().PickerGameData.ReservedByPickersEntityIds.IsEmpty());
}

TEST_F(Picking, ACompulsoryPickerIsSkippedOnlyByTheClientItself) {
  Open(Builders::CreateSymbolPicker(3).WithIsSkippable(false));
  Refuses({Skip, 0});
  // An automatic skip is let through so the run cannot get stuck on the picker, but it is reported
  // as a problem.
  EXPECT_EQ(Send(AutoSkip)->Result, Ok);
  EXPECT_THAT(TakeProblems(),
              testing::ElementsAre("Error: [AutoSKip] skipping non-skippable picker, picker type Symbol"));
}

TEST_F(Picking, SymbolsAreRerolledForTokens) {
  EntityPickInputState& picker = Open(Builders::CreateSymbolPicker(3));
  // One token below the price; the increment further down reaches it exactly, so the reroll leaves
  // 0.
  Game().Inventory.RerollTokens = *picker.RerollPrice - 1;
  Refuses({Reroll, 0}, NotEnoughCurrency);
  Refuses({RerollWithRv, 0});
  ++Game().Inventory.RerollTokens;
  const auto rerolled = Send(Reroll);
  EXPECT_EQ(rerolled->Result, OkSameInputState);
  // A reroll changes the options inside the same state instead of queuing a new picker.
  EXPECT_EQ(rerolled->InputState.Get(), &picker);
  EXPECT_EQ(Game().Inventory.RerollTokens, 0);

  // Plenty of tokens, so that the refusal can come only from the picker not being rerollable.
  Game().Inventory.RerollTokens = 100;
  Open(Builders::CreateSymbolPicker(3).WithIsRerollable(false));
  Refuses({Reroll, 0});
}

TEST_F(Picking, RerollsOfRelicsRaiseTheLuckOfTheNextUpToALockedTier) {
  RelicPickerConfig& relics = Configure(&GameConfigMetadata::RelicPickerConfig);
  relics.RerollPrice.Prices = {10};
  relics.RerollPrice.InfiniteEscalation = true;
  RelicPickerLuckConfig& luck = relics.RelicPickerLuckConfig;
  luck.Levels.assign(3, luck.Levels.front());
  luck.Levels[1].GuaranteedRarities = {RarityType::Rare};
  const auto far = platform::Make<PlayerLevelContentLocker>();
  far->Target = 99;
  // Asks for player level 99, which keeps the third tier locked throughout the test.
  luck.Levels[2].ContentLocker = far;
  for (RelicPickerLuckLevelConfig& level : luck.Levels) level.PointsForNextTier = 2;
  luck.PointsFromReroll = 3;
  EntityPickInputState& picker = Open(Builders::CreateRelicPicker(3, false));
  // Turned off first to see the advert refused, then on again for the reroll that succeeds.
  picker.HasRvReroll = false;
  Refuses({Reroll, 0}, NotEnoughCurrency);
  Refuses({RerollWithRv, 0});

  picker.HasRvReroll = true;
  // A reroll earns 3 points and a tier costs 2, so the luck rises to tier 1 with 1 point over.
  EXPECT_EQ(Send(RerollWithRv)->Game->GameLuckDto.RelicPickerLuckPoints, 1);
  // The new tier counts at once: its guaranteed rarities already apply to the options of this very
  // reroll.
  EXPECT_EQ(picker.PickMetadata->ForceRarities, luck.Levels[1].GuaranteedRarities);
  Player().Resources.TryToAdd(MetaGameResourceType::HardCurrency, *picker.RerollPrice);
  const GameLuckDTO after = Send(Reroll)->Game->GameLuckDto;
  EXPECT_EQ(after.RelicPickerLuckLevelIndex, 1);
  // The 1 point left and 3 more make 4, but the next tier is locked, so the level stays at 1 and
  // the points stop at the 2 a tier costs.
  EXPECT_EQ(after.RelicPickerLuckPoints, 2);
}

struct PickingWithAdverts : Picking {
  PickingWithAdverts() {
    // Both offers get the same low thresholds, so stage, world and rarity hold neither back and
    // the one-hour cooldown is what separates them.
    for (BasePostPickerRvOfferConfig* const offer : std::initializer_list<BasePostPickerRvOfferConfig*>{
             &Configure(&GameConfigMetadata::PostPickerUpgradeOfferConfig),
             &Configure(&GameConfigMetadata::PostPickerBoostOfferConfig)}) {
      offer->CooldownBetweenOffers = platform::TimeSpan::FromHours(1);
      offer->MinStageForOffer = offer->MinWorldForOffer = 1;
      offer->MinRarityForOffer = RarityType::Common;
      offer->OfferDisplayChance = 2;
    }
    Game().GameSessionData.Features.ToggleStates[FeatureType::EntityBoosters] = true;
  }

  platform::Ref<PickEntityResponse> PickCairn() {
    // The drawn option is replaced by Cairn, so that index 0 is a known symbol and repeated picks
    // can be compared.
    Open(Builders::CreateSymbolPicker(1)).EntityMetadataReferencesList = {
        platform::Make<SymbolMetadataReferences>(IdOf("Cairn"))};
    return Send(Pick);
  }
  // Registers a rule that performs the action on whatever is picked. Rules add up: one registered
  // earlier in a test stays active beside the new one.
  void OnEveryPick(platform::Ref<const IGameLogicAction> action) {
    const auto actions = platform::Make<BaseActionContainer>();
    actions->SubActions = {action};
    const auto rule = platform::Make<OnEntityPickModifier>();
    rule->ToPerform = actions;
    Game().ActiveModifiers.RegisterModifier(Context(), rule);
  }
};

TEST_F(PickingWithAdverts, OneIsOfferedToUpgradeThePickElseToBoostItAndThenCoolsDown) {
  const auto first = PickCairn();
  EXPECT_EQ(Awaited<PostPickerUpgradeRvOfferInputState>()->TargetSymbolInstanceId,
            first->CreatedInGameEntity->InstanceId.Id);
  // The upgrade offer is cooling down after the first pick, so the boost offer takes its turn; on
  // the third pick both are cooling down and the spin follows.
  EXPECT_TRUE(platform::Is<PostPickerBoostRvOfferInputState>(PickCairn()->InputState));
  EXPECT_TRUE(platform::Is<PreSpinInputState>(PickCairn()->InputState));
  // Exactly the length of the cooldown, which is enough for the upgrade offer to come first again.
  Clock.Now += platform::TimeSpan::FromHours(1);
  EXPECT_TRUE(platform::Is<PostPickerUpgradeRvOfferInputState>(PickCairn()->InputState));
}

TEST_F(PickingWithAdverts, NoneIsOfferedForWhatTheRunHasDoneToThePickItself) {
  // The run upgrades the pick by itself, so that offer has nothing to give and the boost is
  // offered although no cooldown has begun.
  OnEveryPick(platform::Make<UpgradeSymbolAction>());
  EXPECT_TRUE(platform::Is<PostPickerBoostRvOfferInputState>(PickCairn()->InputState));
  OnEveryPick(platform::Make<DestroyAction>());
  // Lets the cooldown of the boost offer run out, so the absence of any offer is due to the pick
  // having been destroyed.
  Clock.Now += platform::TimeSpan::FromHours(1);
  EXPECT_TRUE(platform::Is<PreSpinInputState>(PickCairn()->InputState));
}

}  // namespace

}  // namespace engine
