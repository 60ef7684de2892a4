#include "simulation/run_player.h"

#include <algorithm>

#include "engine/config/entities/booster_pack.h"
#include "engine/config/run/eligible_symbols.h"
#include "engine/config/run/question_mark.h"
#include "engine/config/run/question_mark_options.h"
#include "engine/config/tutorial/tutorial_config.h"
#include "engine/config/worlds/stage.h"
#include "engine/config/worlds/world.h"
#include "engine/logic/pickers/tokens.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/logic/spin/game_board_controller.h"
#include "engine/logic/systems/root/lifecycle_action.h"
#include "engine/model/run/entity_pick.h"
#include "engine/model/run/in_game_shop.h"
#include "engine/model/run/input_states.h"

namespace engine {

using platform::As;
using platform::Is;

RunRecord RunPlayer::Play() {
  const int stages = _engine.Content().GetWorldById(_engine.Game().WorldId)->TargetStagesToComplete;
  PlayStages(stages);
  _record.StagesCompleted = _engine.Game().GameSessionData.StagesCompleted;
  _record.IsWon = _record.StagesCompleted >= stages;
  Send(_api.EndGame({}));
  return std::move(_record);
}

void RunPlayer::PlayStages(int stages) {
  PlayUntil([](const IGameInputState&) { return false; }, stages);
}

bool RunPlayer::PlayUntil(platform::FunctionRef<bool(const IGameInputState&)> isWanted, int stages) {
  while (_engine.Game().GameSessionData.StagesCompleted < stages) {
    const auto state = _engine.Game().InputQueue.CurrentState();
    if (isWanted(*state)) return true;
    if (Is<GameOverInputState>(state)) return false;
    Answer(*state);
  }
  return false;
}

template <class Response>
void RunPlayer::Send(Reply<Response> request) {
  const ResponseResultType result = _engine(std::move(request))->Result;
  if (result != ResponseResultType::Ok && result != ResponseResultType::OkSameInputState) {
    throw platform::Exception("The engine has refused a simulated player");
  }
}

void RunPlayer::Answer(const IGameInputState& state) {
  if (Is<PreSpinInputState>(state)) return AnswerPreSpin();
  if (const auto picker = As<const EntityPickInputState>(state)) return AnswerPicker(*picker);
  if (const auto question = As<const QuestionMarkInputState>(state)) return AnswerQuestionMark(*question);
  if (const auto shop = As<const InGameShopInputState>(state)) return AnswerShop(*shop);
  if (const auto symbols = As<const ReplaceSymbolsInputState>(state)) return AnswerReplacement(*symbols);
  if (const auto boost = As<const BoostSymbolInstancesInputState>(state)) {
    return Send(_api.BoostSymbolInstances(
        {_judgement.Select(GetBoostableSymbols(_engine.Context()), /*isForGood=*/true, boost->AmountToBoost)}));
  }
  if (const auto copy = As<const DuplicateSymbolInstanceInputState>(state)) {
    return Send(_api.DuplicateSymbolInstance({_judgement.Select(copy->EntityIds, /*isForGood=*/true, 1).at(0)}));
  }
  if (Is<PreRelicPickInputState>(state)) return Send(_api.ProcessPreRelicPickState({}));
  if (Is<BoosterPackIAPOfferInputState>(state)) return Send(_api.SkipIapBoosterPack({}));
  if (Is<BasePostPickerRvOfferInputState>(state)) return Send(_api.HandlePostSymbolPickRvOffer({false}));
  if (Is<InGameShopTokensRvInputState>(state)) return Send(_api.SkipInGameShopTokensRv({}));
  if (Is<LootGoblinEscapingInputState>(state)) return Send(_api.LetEscapingLootGoblinEscape({}));
  throw platform::Exception("No simulated player knows the answer to " + state.ToString());
}

// ---- Before a spin

void RunPlayer::AnswerPreSpin() {
  if (TryToRemove() || TryToUseRelic()) return;
  const Game& game = _engine.Game();
  const int stage = game.GameSessionData.StagesCompleted;
  const bool isJudged = _habits.DoesJudgeLastSpins && game.StageData.RemainingStageSpins == 1;
  const double chance = isJudged ? _engine.ChanceToPayStage(_judgement.DrawSeed()) : 0;
  Send(_api.Spin({1}));
  if (isJudged) _record.LastSpins.push_back({chance, _engine.Game().GameSessionData.StagesCompleted > stage});
}

std::int64_t RunPlayer::CountOwnSymbols() {
  return std::ranges::count_if(_engine.Game().Inventory.GetSymbols(),
                               [](const Symbol& it) { return it.InstanceId > 0; });
}

bool RunPlayer::TryToRemove() {
  const Game& game = _engine.Game();
  const std::int32_t spin = game.GameSessionData.TotalAmountOfSpins;
  if (game.Inventory.RemoveTokens <= 0 || game.InputQueue.Count() != 1 || _removedBeforeSpin == spin) return false;
  _removedBeforeSpin = spin;
  if (!_engine.Get<RemoveEntityController>().IsToggledOn(game)) return false;

  const bool hasTooMany = CountOwnSymbols() > std::int64_t{game.BoardSize.x} * game.BoardSize.y;
  constexpr std::int32_t candidates = 5;
  std::vector<Choice> choices = {{.Looks = hasTooMany ? 0.0 : 1.0, .Change = [](const GameContext&) {}, .Do = nullptr}};
  for (const InstanceId id :
       _judgement.Select(GetRemovableSymbols(_engine.Context()), /*isForGood=*/false, candidates)) {
    choices.push_back({.Looks = hasTooMany ? 1.0 : 0.0,
                       .Change =
                           [id](const GameContext& context) {
                             context.Container().GetInstance<GameBoardController>().RemoveSymbol(context, id);
                           },
                       .Do = [this, id] { Send(_api.RemoveSymbol({id})); }});
  }
  const Choice& chosen = choices[_judgement.Choose(choices)];
  if (!chosen.Do) return false;
  chosen.Do();
  return true;
}

bool RunPlayer::TryToUseRelic() {
  const Game& game = _engine.Game();
  const std::int32_t spin = game.GameSessionData.TotalAmountOfSpins;
  if (_usedBeforeSpin == spin) return false;
  _usedBeforeSpin = spin;
  for (const Relic& relic : game.Inventory.GetRelics()) {
    const bool isResting = relic.Counter() > 0;
    if (isResting || !CanBeManuallyActivated(*_engine.Content().GetAnyEntityById(relic.TypeId()))) continue;
    Send(_api.ActivateEntityManually({relic.InstanceId}));
    return true;
  }
  return false;
}

// ---- Between spins

void RunPlayer::AnswerPicker(const EntityPickInputState& state) {
  const auto answer = [this](PickActionType action, std::size_t option = 0) {
    Send(_api.PickEntity({action, static_cast<std::int32_t>(option)}));
  };
  const auto& offers = state.EntityMetadataReferencesList;
  if (offers.empty()) return answer(PickActionType::Skip);
  const bool areSymbols = Is<SymbolMetadataReferences>(offers[0]);
  // The client skips this picker in the tutorial, because the next board doesn't need another symbol.
  if (areSymbols && state.PickMetadata->IsSkippable && IsInTutorial(_engine.Context()))
    return answer(PickActionType::Skip);

  std::vector<Choice> choices;
  for (const auto& offer : offers) {
    choices.push_back({.Looks = _judgement.Looks(*offer),
                       .Change =
                           [offer](const GameContext& context) {
                             context.Container().GetInstance<EntityFactory>().Create(context, *offer);
                           },
                       .Do = {}});
  }
  // Only a player who looks ahead can tell that taking nothing is better.
  if (_habits.Kind == PlayerKind::Ahead && state.PickMetadata->IsSkippable)
    choices.push_back({.Looks = 0, .Change = [](const GameContext&) {}, .Do = {}});
  const std::size_t best = _judgement.Choose(choices);
  if (best == offers.size()) return answer(PickActionType::Skip);
  answer(PickActionType::Pick, best);
}

void RunPlayer::AnswerQuestionMark(const QuestionMarkInputState& state) {
  const std::vector<std::int32_t> answers = _engine.AnswersTo(state);
  if (answers.empty()) return Send(_api.PerformQuestionMarkChoice({0}));
  const auto& options = _engine.Content().GetQuestionMarkEventById(state.QuestionMarkMetadataId)->Options;
  const bool canBeDeclined = Is<const QuestionMarkSkipOptionMetadata>(*options.back());
  Send(_api.PerformQuestionMarkChoice({canBeDeclined ? answers.back() : answers[_judgement.Draw(answers.size())]}));
}

void RunPlayer::AnswerReplacement(const ReplaceSymbolsInputState& state) {
  const bool isUpgrade = state.ReplacementStrategyType == ReplacementStrategyType::UpgradeSymbol;
  std::vector<InstanceId> ids(state.SupportedEntityIds.begin(), state.SupportedEntityIds.end());
  ReplaceSymbolsRequest request;
  for (const InstanceId id : _judgement.Select(std::move(ids), isUpgrade, state.AmountToReplace))
    request.SymbolsToReplace.Add(id);
  Send(_api.ReplaceSymbols(request));
}

// ---- The shop

namespace {

bool CanPay(const Game& game, const InGameShopPrice& price) {
  return price.InGameShopCurrencyPrice.value_or(0) <= game.Inventory.InGameCurrencyAmount &&
         price.HardCurrencyPrice.value_or(0) == 0;
}

void Boost(const GameContext& context, const BoosterPackMetadata& pack, const std::vector<InstanceId>& ids) {
  for (const InstanceId id : ids) {
    context.Game()->Inventory.GetSymbolByInstanceId(id)->References.Boost(
        pack.BoosterIdProvider->Get(context), context, context.Container().GetInstance<GameSignalController>());
  }
}

}  // namespace

// Buys one thing after the other, until buying nothing is the best choice.
void RunPlayer::AnswerShop(const InGameShopInputState& state) {
  std::vector<Choice> choices = {
      {.Looks = 0, .Change = [](const GameContext&) {}, .Do = [this] { Send(_api.CloseInGameShop({})); }}};
  for (const auto& slot : state.Symbols) {
    const auto offer = As<const InGameEntityShopOffer>(slot);
    if (!offer || !CanPay(_engine.Game(), offer->Price)) continue;
    choices.push_back(
        {.Looks = _judgement.Looks(*offer->MetadataReferences),
         .Change =
             [offer](const GameContext& context) {
               context.Container().GetInstance<EntityFactory>().Create(context, *offer->MetadataReferences);
             },
         .Do = [this, offer] { Send(_api.PurchaseInGameShopOffer(InGameShopPurchaseRequest{offer->OfferId})); }});
  }
  AddUpgrade(state, choices);
  AddPacks(state, choices);
  choices[_judgement.Choose(choices)].Do();
}

void RunPlayer::AddUpgrade(const InGameShopInputState& state, std::vector<Choice>& choices) {
  const auto& offer = state.UpgradeSymbolData;
  if (!offer.Price || !CanPay(_engine.Game(), *offer.Price)) return;
  const std::int32_t upgradesToTry = _habits.Kind == PlayerKind::Ahead ? 5 : 1;
  std::vector<InstanceId> ids = GetUpgradableSymbols(_engine.Context());
  std::erase_if(ids, [&](InstanceId id) { return !offer.SupportedEntities.Contains(id); });
  for (const InstanceId id : _judgement.Select(std::move(ids), /*isForGood=*/true, upgradesToTry)) {
    choices.push_back({.Looks = 12,
                       .Change =
                           [id](const GameContext& context) {
                             context.Game()->Inventory.GetSymbolByInstanceId(id)->References.Upgrade(
                                 context, context.Container().GetInstance<GameSignalController>());
                           },
                       .Do = [this, id] { Send(_api.UpgradeSymbolInGameShop({id})); }});
  }
}

void RunPlayer::AddPacks(const InGameShopInputState& state, std::vector<Choice>& choices) {
  for (const auto& slot : state.BoosterPacks) {
    const auto offer = As<const InGameBoosterPackShopOffer>(slot);
    if (!offer || !offer->IsAvailable || !CanPay(_engine.Game(), offer->Price)) continue;
    const BoosterPackMetadata& pack = *_engine.Content().GetBoosterPackById(offer->BoosterPackId);
    const std::vector<InstanceId> ids =
        _judgement.Select(GetBoostableSymbols(_engine.Context()), /*isForGood=*/true, pack.BoostAmount);
    if (ids.empty()) continue;
    choices.push_back({.Looks = 11,
                       .Change = [&pack, ids](const GameContext& context) { Boost(context, pack, ids); },
                       .Do =
                           [this, offer, ids] {
                             Send(_api.PurchaseInGameShopOffer(InGameShopPurchaseBoosterPackRequest{
                                 offer->OfferId, std::vector<std::int32_t>(ids.begin(), ids.end())}));
                           }});
  }
}

}  // namespace engine
