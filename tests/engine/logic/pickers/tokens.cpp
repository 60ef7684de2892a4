#include "engine/logic/pickers/tokens.h"
#include "engine/config/shop/advert_offers.h"
#include "engine/config/worlds/world.h"
#include "tests/support/picker_bench.h"

namespace engine {
namespace {

using platform::Make;

constexpr auto Gems = MetaGameResourceType::HardCurrency;

TEST(Tokens, AreEarnedFromTheWorldsStageOnWhileTheirFeatureIsOn) {
  PickerBench bench;
  const auto world = Make<WorldMetadata>();
  world->Id = bench.Game->WorldId;
  world->MinStageNumberForTokenRewards = 3;
  bench.Content.Worlds = {world};
  bench.Load();

  for (const int index : {1, 2, 3}) {
    bench.Game->StageData.StageMetaDataIndex = index;
    bench.Game->GameSessionData.Features.ToggleStates[FeatureType::Remove] = index != 3;
    bench.Get<RerollPickerController>().OnSignalReceived(StageCompletedSignal{bench.Context(), index});
    bench.Get<RemoveEntityController>().OnSignalReceived(StageCompletedSignal{bench.Context(), index});
  }

  EXPECT_EQ(bench.Game->Inventory.RerollTokens, 2);
  EXPECT_EQ(bench.Game->Inventory.RemoveTokens, 1);
}

TEST(Reroll, OfSymbolsCostsMoreTokensEachTimeUntilThePricesEnd) {
  PickerBench bench;
  bench.AddSymbol();
  bench.Game->Inventory.RerollTokens = 9;
  const auto state = bench.Open(SymbolPicker(1));
  const auto firstOffer = state->EntityMetadataReferencesList;
  const auto reroll = [&] {
    return bench.Get<RerollPickerController>().TryRerollPicker(bench.Context(), *state, false);
  };

  EXPECT_TRUE(reroll());
  EXPECT_NE(state->EntityMetadataReferencesList, firstOffer);
  bench.Game->GameSessionData.Features.ToggleStates[FeatureType::Reroll] = false;
  EXPECT_FALSE(reroll());
  bench.Game->GameSessionData.Features.ToggleStates[FeatureType::Reroll] = true;
  EXPECT_TRUE(reroll());
  EXPECT_FALSE(reroll());
  EXPECT_EQ(bench.Game->Inventory.RerollTokens, 9 - 2 - 3);
  EXPECT_EQ(bench.Game->GameSessionData.RerollTokensUsed, 2);
}

TEST(Reroll, OfRelicsCostsAnAdvertOrHardCurrencyAndNothingWhenItFails) {
  PickerBench bench;
  for (int i = 0; i < 3; ++i) bench.AddRelic();
  GameResources& purse = bench.Player.Resources;
  const auto state = bench.Open(RelicPicker(1));
  const auto reroll = [&](bool forAdvert) {
    return bench.Get<RerollPickerController>().TryRerollPicker(bench.Context(), *state, forAdvert);
  };

  state->HasRvReroll = true;
  EXPECT_TRUE(reroll(true));
  EXPECT_TRUE(bench.Game->InGameRvData.RelicRerollRvCooldown.IsInCooldown(bench.Clock.Now));
  EXPECT_FALSE(reroll(true));

  bench.Relics.RerollPrice.InfiniteEscalation = true;
  purse.TryToAdd(Gems, 19);
  EXPECT_FALSE(reroll(false));
  purse.TryToAdd(Gems, 21);
  EXPECT_TRUE(reroll(false));
  EXPECT_THROW(reroll(false), EmptyEntityPoolException);  // all three are reserved by now
  EXPECT_EQ(purse.GetValueByType(Gems), 20);
}

TEST(Remove, SpendsATokenOnlyOnASymbolThatGoes) {
  PickerBench bench;
  const InstanceId plain = bench.OwnNewSymbol().InstanceId;
  const InstanceId stuck =
      bench.OwnNewSymbol([](auto& symbol) { symbol.RemovalType = SymbolRemovalType::NonRemovable; }).InstanceId;
  bench.Game->Inventory.RemoveTokens = 2;
  const auto& remover = bench.Get<RemoveEntityController>();

  EXPECT_FALSE(remover.TryRemoveEntity(bench.Context(), stuck));
  EXPECT_TRUE(remover.TryRemoveEntity(bench.Context(), plain));
  EXPECT_FALSE(remover.TryRemoveEntity(bench.Context(), plain));
  EXPECT_EQ(bench.Game->Inventory.RemoveTokens, 1);
  EXPECT_EQ(bench.Game->GameSessionData.RemoveTokensUsed, 1);
}

TEST(TokenAdverts, AreOfferedOnlyWhileEveryConditionHolds) {
  using Change = void (*)(Game&, Player&);
  const Change obstacles[] = {
      [](Game& game, Player&) { game.Inventory.RerollTokens = 2; },
      [](Game& game, Player&) { game.GameSessionData.Features.ToggleStates[FeatureType::Reroll] = false; },
      [](Game& game, Player&) { game.InGameRvData.AmountOfRerollTokensRvWatched = 1; },
      [](Game& game, Player&) { game.GameSessionData.RerollTokensUsed = 2; },
      [](Game& game, Player&) { game.GameSessionData.StagesCompleted = 3; },
      [](Game&, Player& player) { player.PlayerRvData.RerollTokenRvAmountWatchedToday = 2; }};
  for (const Change obstacle : obstacles) {
    PickerBench bench;
    InGameRvConfig& adverts = bench.Reset(&GameConfigMetadata::InGameRvConfig);
    TokenRvConfig& config = adverts.RerollTokenRvConfig;
    config.ContentLocker = adverts.RemoveTokenRvConfig.ContentLocker = UnlockedContentLocker::Instance();
    config.MaxRvsInARun = 1;
    config.MaxRvsInADay = 2;
    config.MinTokensUsedForEligibility = bench.Game->GameSessionData.RerollTokensUsed = 3;
    config.MinStagesCompletedForEligibility = bench.Game->GameSessionData.StagesCompleted = 4;
    const auto& rerolls = bench.Get<RerollPickerController>();

    EXPECT_TRUE(rerolls.IsRerollTokensRvAvailable(bench.Context(), 2));
    obstacle(*bench.Game, bench.Player);
    EXPECT_FALSE(rerolls.IsRerollTokensRvAvailable(bench.Context(), 2));
    EXPECT_TRUE(bench.Get<RemoveEntityController>().IsRemoveTokensRvAvailable(bench.Context()));
  }
}

TEST(TokenAdverts, AreCountedAnewOnALaterDay) {
  PickerBench bench;
  PlayerRvData& adverts = bench.Player.PlayerRvData;
  adverts.RerollTokenRvAmountWatchedToday = adverts.RemoveTokenRvAmountWatchedToday = 3;
  adverts.RerollTokenRvWatchDateUtc = bench.Clock.Now.Date();
  adverts.RemoveTokenRvWatchDateUtc = bench.Clock.Now.Date() - platform::TimeSpan::FromSeconds(1);

  bench.Get<GameSignalController>().SendSignal(NewGameStartedSignal{bench.Context()});

  EXPECT_EQ(adverts.RerollTokenRvAmountWatchedToday, 3);
  EXPECT_EQ(adverts.RemoveTokenRvAmountWatchedToday, 0);
  EXPECT_EQ(adverts.RemoveTokenRvWatchDateUtc, std::nullopt);
}

}  // namespace
}  // namespace engine
