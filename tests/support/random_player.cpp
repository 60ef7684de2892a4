#include "tests/support/random_player.h"

#include "engine/api/command_handler.h"
#include "engine/config/entities/booster_pack.h"
#include "engine/config/pickers/relic_picker.h"
#include "engine/config/run/eligible_symbols.h"
#include "engine/config/run/in_game_shop_config.h"
#include "engine/config/run/question_mark.h"
#include "engine/config/run/question_mark_options.h"
#include "engine/logic/pickers/tokens.h"
#include "engine/logic/run/question_mark_service.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/logic/spin/game_board_controller.h"
#include "engine/logic/systems/root/lifecycle_action.h"
#include "engine/model/run/in_game_shop.h"

namespace engine {

using platform::As;
using platform::Is;

namespace {

// A request that is welcome at any moment and brings its own work.
using Errand = std::function<void(ICommand&)>;

void ErrandHandler(GameCommand<Errand>& command, platform::Ptr<IGameInputState>, BaseGameResponse& response) {
  command.Request(command);
  response.Result = ResponseResultType::OkSameInputState;
}

// What items, adverts and offers do to a symbol.
struct Change {
  std::vector<InstanceId> (*Eligible)(const IGameContext&);
  void (*Make)(ICommand&, InstanceId);
};

SymbolMetadataReferences& ReferencesOf(const ICommand& command, InstanceId id) {
  return command.Game()->Inventory.GetSymbolByInstanceId(id)->References;
}

void Upgrade(ICommand& command, InstanceId id) {
  ReferencesOf(command, id).Upgrade(command, command.Get<GameSignalController>());
}
void Boost(ICommand& command, InstanceId id) {
  const auto& boosters = command.Get<GameMetadataController>().EntityBoosters();
  ReferencesOf(command, id)
      .Boost(boosters.begin()->second.begin()->first, command, command.Get<GameSignalController>());
}
void Copy(ICommand& command, InstanceId id) { command.Get<EntityFactory>().Duplicate(command, id); }
void Remove(ICommand& command, InstanceId id) { command.Get<GameBoardController>().RemoveSymbol(command, id); }

constexpr Change Changes[] = {{GetUpgradableSymbols, Upgrade},
                              {GetBoostableSymbols, Boost},
                              {GetDuplicableSymbols, Copy},
                              {GetRemovableSymbols, Remove}};

}  // namespace

void RandomPlayer::PlayStages(std::int32_t stages, const std::function<void()>& afterEachRequest) {
  for (int requests = 0; _bench.Game().GameSessionData.StagesCompleted < stages; ++requests) {
    ASSERT_LT(requests, 200 * stages) << "The run goes round in circles";
    Game& game = _bench.Game();
    const bool mayBeLost = game.Parameters.ReviveCount <= game.GameSessionData.StagesCompleted / 4;
    // A bet may have raised the toll beyond any sum.
    const std::int64_t toll = GetStageMetadata(_bench.Context())->GetModifiedCost(_bench.Context());
    if (game.StageData.RemainingStageSpins <= 2)
      game.StageData.Balance = mayBeLost ? 0 : std::max<std::int64_t>(toll, 1'000'000);
    SendARequest();
    afterEachRequest();
    ASSERT_THAT(_bench.TakeProblems(), testing::IsEmpty()) << "after request " << requests;
    if (testing::Test::HasFailure()) return;
  }
}

void RandomPlayer::SendARequest() {
  if (TryDoSomethingElse()) return;
  const auto state = _bench.Game().InputQueue.CurrentState();
  if (const auto spin = As<const PreSpinInputState>(state)) return AnswerPreSpin(*spin);
  if (const auto picker = As<const EntityPickInputState>(state)) return AnswerPicker(*picker);
  if (const auto question = As<const QuestionMarkInputState>(state)) return AnswerQuestionMark(*question);
  if (const auto shop = As<const InGameShopInputState>(state)) return AnswerShop(*shop);
  if (const auto pack = As<const BoosterPackIAPOfferInputState>(state)) return AnswerPackOffer(*pack);
  if (const auto over = As<const GameOverInputState>(state)) return AnswerGameOver(*over);
  if (const auto replace = As<const ReplaceSymbolsInputState>(state)) {
    ReplaceSymbolsRequest request;
    const auto& offered = replace->SupportedEntityIds;
    for (const InstanceId id : SomeOf({offered.begin(), offered.end()}, replace->AmountToReplace))
      request.SymbolsToReplace.Add(id);
    return Send(_api.ReplaceSymbols(request));
  }
  if (const auto boost = As<const BoostSymbolInstancesInputState>(state)) {
    const auto& drawn = boost->BoostRandomSymbols;
    return Send(_api.BoostSymbolInstances(
        {SomeOf(drawn.empty() ? GetBoostableSymbols(_bench.Context()) : drawn, boost->AmountToBoost)}));
  }
  if (const auto copy = As<const DuplicateSymbolInstanceInputState>(state)) {
    return Send(_api.DuplicateSymbolInstance({OneOf(copy->EntityIds)}));
  }
  if (Is<PreRelicPickInputState>(state)) return Send(_api.ProcessPreRelicPickState({}));
  if (Is<BasePostPickerRvOfferInputState>(state)) return Send(_api.HandlePostSymbolPickRvOffer({OneIn(2)}));
  if (Is<InGameShopTokensRvInputState>(state)) {
    return OneIn(2) ? Send(_api.GetInGameShopTokensRv({})) : Send(_api.SkipInGameShopTokensRv({}));
  }
  ASSERT_TRUE(Is<LootGoblinEscapingInputState>(state)) << "Nobody knows the answer to " << state->ToString();
  OneIn(2) ? Send(_api.ExtendStageForEscapingLootGoblin({})) : Send(_api.LetEscapingLootGoblinEscape({}));
}

bool RandomPlayer::TryDoSomethingElse() {
  // Most other questions are about symbols, of which a run has so many that few changes would meet the right ones.
  const bool isUsual = _bench.Awaited<PreSpinInputState>() || _bench.Awaited<EntityPickInputState>();
  if (!isUsual && OneIn(2)) {
    ChangeSymbols(static_cast<std::int32_t>(Draw(_bench.Game().Inventory.Symbols().size() + 1)));
    return true;
  }
  if (!OneIn(8)) return false;
  const Game& game = _bench.Game();
  const auto& removals = _bench.Get<RemoveEntityController>();
  Choices choices{[&] { Send(_api.ClientTrustAddInGameShopTokensRvInputState({{}, 20})); },
                  [&] { Send(_api.ClientTrustAddBoosterIapInputState({{}, OneOf(_bench.Content.BoosterPacks)->Id})); },
                  [&] { ChangeSymbols(1); }};
  const std::vector<InstanceId> removable = GetRemovableSymbols(_bench.Context());
  if (removals.IsToggledOn(game) && game.Inventory.RemoveTokens > 0 && !removable.empty()) {
    choices.insert(choices.end(), 6, [&] { Send(_api.RemoveSymbol({OneOf(removable)})); });
  }
  if (removals.IsRemoveTokensRvAvailable(_bench.Context()))
    choices.push_back([&] { Send(_api.GetRemoveTokensFromRv({})); });
  OneOf(choices)();
  return true;
}

void RandomPlayer::ChangeSymbols(std::int32_t amount) {
  const Change& change = Changes[Draw(std::size(Changes))];
  const Errand errand = [&change, symbols = SomeOf(change.Eligible(_bench.Context()), amount)](ICommand& command) {
    for (const InstanceId id : symbols) change.Make(command, id);
  };
  Send(GameCommandWrapper<ErrandHandler>(_bench.Services, errand));
}

void RandomPlayer::AnswerPreSpin(const PreSpinInputState& state) {
  for (const Relic& relic : _bench.Game().Inventory.GetRelics()) {
    if (CanBeManuallyActivated(*_bench.Get<GameMetadataController>().GetAnyEntityById(relic.TypeId())) && OneIn(4)) {
      return Send(_api.ActivateEntityManually({relic.InstanceId}));
    }
  }
  const auto spin = _bench(_api.Spin({OneOf(state.SpinInvestmentOptions)}));
  EXPECT_EQ(spin->Result, ResponseResultType::Ok);
}

void RandomPlayer::AnswerPicker(const EntityPickInputState& state) {
  Choices choices;
  const auto allow = [&](PickActionType action, std::int32_t index = 0) {
    choices.push_back([this, action, index] { Send(_api.PickEntity({action, index})); });
  };
  for (std::int32_t i = 0; i < std::ssize(state.EntityMetadataReferencesList); ++i) allow(PickActionType::Pick, i);
  if (state.PickMetadata->IsSkippable) allow(PickActionType::Skip);

  const GameContext context = _bench.Context();
  const auto& rerolls = _bench.Get<RerollPickerController>();
  if (state.PickMetadata->IsRerollable && state.RerollPrice && rerolls.IsToggledOn(*context.Game())) {
    if (const auto relics = As<const RelicPickEventMetadata>(state.PickMetadata)) {
      const auto pool = RelicPoolQuery::OfRun(context, _bench.Get<GameMetadataController>(), relics->IsHeroRelicPicker);
      if (_bench.Content.GameConfig->RelicPickerConfig->CanReroll(pool)) {
        if (Gems() >= *state.RerollPrice) allow(PickActionType::Reroll);
        if (state.HasRvReroll) allow(PickActionType::RerollWithRv);
      }
    } else if (context.Game()->Inventory.RerollTokens >= *state.RerollPrice) {
      allow(PickActionType::Reroll);
    } else if (rerolls.IsRerollTokensRvAvailable(context, *state.RerollPrice)) {
      choices.push_back([&] { Send(_api.GetRerollTokensFromRv({})); });
    }
  }
  OneOf(choices)();
}

void RandomPlayer::AnswerQuestionMark(const QuestionMarkInputState& state) {
  const auto& options =
      _bench.Get<GameMetadataController>().GetQuestionMarkEventById(state.QuestionMarkMetadataId)->Options;
  std::vector<std::int32_t> indexes;
  for (std::int32_t i = 0; const auto& option : options) {
    if (option->IsChoiceEligible(_bench.Context())) indexes.push_back(i);
    ++i;
  }
  if (state.HasRvOption) indexes.push_back(QuestionMarkEventService::RvWatchedIndex);
  Send(_api.PerformQuestionMarkChoice({indexes.empty() ? 0 : OneOf(indexes)}));
}

void RandomPlayer::AnswerShop(const InGameShopInputState& state) {
  Choices choices{[&] { Send(_api.CloseInGameShop({})); }};
  for (const auto& slot : state.Symbols) {
    const auto offer = As<const InGameEntityShopOffer>(slot);
    if (!offer || !CanPay(offer->Price)) continue;
    choices.push_back([this, offer] { Send(_api.PurchaseInGameShopOffer(InGameShopPurchaseRequest{offer->OfferId})); });
  }
  for (const auto& slot : state.BoosterPacks) {
    const auto offer = As<const InGameBoosterPackShopOffer>(slot);
    if (!offer || !offer->IsAvailable || !CanPay(offer->Price)) continue;
    choices.push_back([this, offer] {
      Send(_api.PurchaseInGameShopOffer(
          InGameShopPurchaseBoosterPackRequest{offer->OfferId, SymbolsFor(offer->BoosterPackId)}));
    });
  }
  const auto& upgrade = state.UpgradeSymbolData;
  const std::vector<InstanceId> upgradable(upgrade.SupportedEntities.begin(), upgrade.SupportedEntities.end());
  if (upgrade.Price && CanPay(*upgrade.Price) && !upgradable.empty()) {
    choices.push_back([&] { Send(_api.UpgradeSymbolInGameShop({OneOf(upgradable)})); });
  }
  if (CanPay(*state.RerollPrice)) choices.push_back([&] { Send(_api.RerollInGameShopOffers({})); });
  if (_bench.Content.GameConfig->InGameShopConfig->GetInGameCurrencyRewardAmountFromRv(state.RvWatched)) {
    choices.push_back([&] { Send(_api.WatchRvInGameShop({})); });
  }
  OneOf(choices)();
}

void RandomPlayer::AnswerPackOffer(const BoosterPackIAPOfferInputState& state) {
  if (!_bench(_api.IsIapBoosterPackApplicable({}))->isApplicable || OneIn(2)) return Send(_api.SkipIapBoosterPack({}));
  Send(_api.PurchaseIapBoosterPack({SymbolsFor(state.PackId)}));
}

void RandomPlayer::AnswerGameOver(const GameOverInputState& state) {
  ReviveRewardData bundle;
  bundle.AmountOfSpins = 3;
  Choices choices{[&] { Send(_api.ClientTrustReviveFromOffer({bundle})); }};
  if (const auto& offer = state.ReviveData) {
    if (offer->IsAdReviveAvailable) choices.push_back([&] { Send(_api.Revive({.IsAdRevive = true})); });
    if (Gems() >= offer->GemPrice) choices.push_back([&] { Send(_api.Revive({.IsAdRevive = false})); });
  }
  OneOf(choices)();
}

std::vector<InstanceId> RandomPlayer::SomeOf(std::vector<InstanceId> ids, std::int32_t amount) {
  while (std::ssize(ids) > amount) ids.erase(ids.begin() + static_cast<std::ptrdiff_t>(Draw(ids.size())));
  return ids;
}

std::vector<std::int32_t> RandomPlayer::SymbolsFor(const platform::Guid& packId) {
  const std::int32_t amount = _bench.Get<GameMetadataController>().GetBoosterPackById(packId)->BoostAmount;
  const std::vector<InstanceId> ids = SomeOf(GetBoostableSymbols(_bench.Context()), amount);
  return {ids.begin(), ids.end()};
}

bool RandomPlayer::CanPay(const InGameShopPrice& price) {
  return price.InGameShopCurrencyPrice <= _bench.Game().Inventory.InGameCurrencyAmount &&
         price.HardCurrencyPrice <= Gems();
}

std::int64_t RandomPlayer::Gems() {
  return _bench.Player().Resources.GetValueByType(MetaGameResourceType::HardCurrency);
}

}  // namespace engine
