#include "simulation/run_player.h"

#include <algorithm>

#include "engine/api/next_spin.h"
#include "engine/config/entities/booster_pack.h"
#include "engine/config/game_config.h"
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

namespace {

constexpr double LeastWorthOfAPick = 1.06;  // for who can reroll, of the coins without it
constexpr int LateStage = 7;                // by when the satchel is full

constexpr std::int32_t UpgradesToTry(PlayerKind kind) {
  return kind == PlayerKind::Thorough ? 12 : kind == PlayerKind::Ahead ? 5 : 1;
}

}  // namespace

RunRecord RunPlayer::Play() {
  const WorldMetadata& world = *_engine.Content().GetWorldById(_engine.Game().WorldId);
  _record.Hero = _engine.Game().InGameHeroType;
  _record.World = _engine.Game().WorldId;
  PlayStages(world.TargetStagesToComplete + _habits.StagesBeyondTheLast);
  _record.StagesCompleted = _engine.Game().GameSessionData.StagesCompleted;
  _record.IsWon = _record.StagesCompleted >= world.TargetStagesToComplete;
  _record.StagesBeyondTheLast = std::max(_record.StagesCompleted - world.TargetStagesToComplete, 0);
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
  if (const auto spin = As<const PreSpinInputState>(state)) return AnswerPreSpin(*spin);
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

void RunPlayer::AnswerPreSpin(const PreSpinInputState& state) {
  if (TryToRemove() || TryToUseRelic()) return;
  const std::int32_t stake = StakeOf(state);
  const std::int32_t left = _engine.Game().StageData.RemainingStageSpins;
  double chance = 1;
  if (_habits.DoesJudgeLastSpins && stake == 1 && left <= 2) {
    chance = _judgement.ChanceToPayIn(left, _judgement.DrawSeed());
  }
  const int before = _engine.Game().GameSessionData.StagesCompleted;
  const std::int64_t balance = _engine.Game().StageData.Balance;
  NotePagesBeforeSpin();
  Send(_api.Spin({stake}));
  NoteHowCloseTheStageIs(before, chance, balance);
  if (left != 1 || chance < 0.6 || chance > 0.9) return;
  _record.FairlyPaid += chance;
  _record.ActuallyPaid += _engine.Game().GameSessionData.StagesCompleted > before;
}

void RunPlayer::NoteHowCloseTheStageIs(std::int32_t stage, double hope, std::int64_t balanceBefore) {
  const Game& game = _engine.Game();
  const GameStageData& data = game.StageData;
  // A paid stage whose end asks nothing has made room for the next one already.
  if (data.CurrentStageSpinNumber == 0) return;
  _record.Stages.resize(static_cast<std::size_t>(stage) + 1);
  const auto cost = static_cast<double>(GetStageMetadata(_engine.Context())->GetModifiedCost(_engine.Context()));
  const double spins = data.CurrentStageSpinNumber + data.RemainingStageSpins;
  StageRecord& record = _record.Stages.back();
  const double gain = static_cast<double>(data.Balance - balanceBefore) / cost;
  const bool isLast = data.RemainingStageSpins == 0 && record.BestSpin > 0;
  std::int64_t mostByOne = 0;
  for (const auto& [id, coins] : game.GameSessionData.GameStatistics.PaidInStage) {
    if (id != InstanceId::EmptyId) mostByOne = std::max(mostByOne, coins);
  }
  record = {.SpinsToSpare = data.RemainingStageSpins,
            .Tolls = static_cast<double>(data.Balance) / cost * spins / data.CurrentStageSpinNumber,
            .CoinsASpin = static_cast<double>(data.Balance) / data.CurrentStageSpinNumber,
            .FirstSpin = data.CurrentStageSpinNumber == 1 ? static_cast<double>(data.Balance) / cost : record.FirstSpin,
            .BestSpin = std::max(record.BestSpin, gain),
            .LastLeap = isLast ? gain / record.BestSpin : 0,
            .LeastHope = std::min(record.LeastHope, hope),
            .HopeWithTwo = data.RemainingStageSpins == 1 ? hope : record.HopeWithTwo,
            .PagesAfterASpin = record.PagesAfterASpin,
            .Surplus = static_cast<int>(CountOwnSymbols()) - game.BoardSize.x * game.BoardSize.y,
            .MostByOne = static_cast<double>(mostByOne) / static_cast<double>(std::max<std::int64_t>(data.Balance, 1))};
}

std::int32_t RunPlayer::StakeOf(const PreSpinInputState& state) {
  const std::int32_t highest = std::ranges::max(state.SpinInvestmentOptions);
  const std::int32_t left = _engine.Game().StageData.RemainingStageSpins;
  if (_habits.Stakes == Stakes::LastSpins) return left <= highest ? left : 1;
  return _habits.Stakes == Stakes::Highest ? highest : 1;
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
  if (!_habits.DoesUseRelics || _usedBeforeSpin == spin) return false;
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
  if (state.RerollCounter == 0) ++_pagesSinceSpin;
  if (areSymbols) NotePage(state);
  const bool canReroll = CanReroll(state);
  if (canReroll && IsPoor(state)) return answer(PickActionType::Reroll);
  if (WantsToSkip(state)) return answer(PickActionType::Skip);

  std::vector<Choice> choices;
  for (const auto& offer : offers) {
    choices.push_back({.Looks = _judgement.Looks(*offer),
                       .Change =
                           [offer](const GameContext& context) {
                             context.Container().GetInstance<EntityFactory>().Create(context, *offer);
                           },
                       .Do = {}});
  }
  // Only who looks ahead knows when nothing is better.
  const bool isAhead = _habits.Kind == PlayerKind::Ahead || _habits.Kind == PlayerKind::Thorough;
  if (isAhead && state.PickMetadata->IsSkippable)
    choices.push_back({.Looks = 0, .Change = [](const GameContext&) {}, .Do = {}});

  std::size_t best = 0;
  if (_habits.Kind == PlayerKind::Thorough && state.PickMetadata->IsSkippable) {
    const std::vector<double> values = _judgement.Judge(choices);
    best = static_cast<std::size_t>(std::ranges::max_element(values) - values.begin());
    // A token may bring something better.
    if (canReroll && values[best] < LeastWorthOfAPick * values.back()) return answer(PickActionType::Reroll);
  } else {
    best = _judgement.Choose(choices);
  }
  if (isAhead && areSymbols) {
    for (std::size_t i = 0; i < offers.size(); ++i) {
      _record.Offers.push_back({_engine.Content().GetAnyEntityById(offers[i]->EntityId())->Name, i == best});
    }
  }
  if (best == offers.size()) return answer(PickActionType::Skip);
  if (_habits.Kind == PlayerKind::Thorough && areSymbols) {
    _record.Picks.push_back({_engine.Game().GameSessionData.StagesCompleted,
                             GainOfASpin(choices[best].Change) / std::max(GainOfASpin(), 1.0)});
  }
  answer(PickActionType::Pick, best);
}

void RunPlayer::NotePagesBeforeSpin() {
  const int pages = std::exchange(_pagesSinceSpin, 0);
  if (_record.Stages.empty()) return;
  StageRecord& stage = _record.Stages.back();
  const bool isFirstOfNext = _engine.Game().StageData.CurrentStageSpinNumber == 0;
  int& most = isFirstOfNext ? stage.PagesAfter : stage.PagesAfterASpin;
  most = std::max(most, pages);
}

double RunPlayer::GainOfASpin(platform::FunctionRef<void(const GameContext&)> change) {
  constexpr int spins = 4;  // a stage
  constexpr int tries = 30;
  return _engine.GainAfter(change, spins, tries, _engine.Game().GameSessionData.TotalAmountOfSpins) / spins;
}

void RunPlayer::NotePage(const EntityPickInputState& symbols) {
  const int stage = _engine.Game().GameSessionData.StagesCompleted;
  if (stage >= LateStage) {
    ++_record.LatePicks;
    _record.PoorLatePicks += IsPoor(symbols);
  }
  if (_habits.Kind != PlayerKind::Thorough) return;
  _record.BestCards[stage].push_back(GrowthByBestCard(symbols));
}

// Offers nothing but Common symbols as they come.
bool RunPlayer::IsPoor(const EntityPickInputState& picker) {
  return std::ranges::all_of(picker.EntityMetadataReferencesList, [&](const auto& offer) {
    const auto symbol = As<const SymbolMetadataReferences>(offer);
    return symbol && !symbol->IsUpgraded() && !symbol->BoosterId() &&
           _engine.Content().GetAnyEntityById(symbol->EntityId())->Rarity == RarityType::Common;
  });
}

double RunPlayer::GrowthByBestCard(const EntityPickInputState& picker) {
  const NextSpin spin(_engine.Context());
  std::int64_t best = 0;
  for (const auto& card : picker.EntityMetadataReferencesList) best = std::max(best, spin.GainBy(*card));
  return static_cast<double>(best) / static_cast<double>(std::max<std::int64_t>(spin.UsualGain(), 1));
}

bool RunPlayer::WantsToSkip(const EntityPickInputState& picker) {
  const Game& game = _engine.Game();
  if (picker.PickMetadata->EntityType() != EntityType::Symbol || !picker.PickMetadata->IsSkippable) return false;
  // There the client passes over it, since the next board has no use for another card.
  if (IsInTutorial(_engine.Context())) return true;
  return _habits.StageWithoutPicks == game.GameSessionData.StagesCompleted ||
         (game.PickerLuckData.SkipCounter < _habits.Patience && IsPoor(picker));
}

bool RunPlayer::CanReroll(const EntityPickInputState& picker) {
  const Game& game = _engine.Game();
  return _habits.DoesReroll && picker.PickMetadata->EntityType() == EntityType::Symbol &&
         picker.PickMetadata->IsRerollable && picker.RerollPrice &&
         game.Inventory.RerollTokens >= *picker.RerollPrice && _engine.Get<RerollPickerController>().IsToggledOn(game);
}

void RunPlayer::AnswerQuestionMark(const QuestionMarkInputState& state) {
  const std::vector<std::int32_t> answers = _engine.AnswersTo(state);
  if (answers.empty()) return Send(_api.PerformQuestionMarkChoice({0}));
  const auto& options = _engine.Content().GetQuestionMarkEventById(state.QuestionMarkMetadataId)->Options;
  const bool canBeDeclined = Is<const QuestionMarkSkipOptionMetadata>(*options.back());
  if (canBeDeclined) return Send(_api.PerformQuestionMarkChoice({_habits.DoesBet ? answers.front() : answers.back()}));
  std::int32_t chosen = answers[_judgement.Draw(answers.size())];
  if (_habits.Kind == PlayerKind::Thorough && answers.size() > 1) {
    const TrialEngine::Moment here = _engine.Remember();
    const std::int32_t seed = _judgement.DrawSeed();
    double highest = 0;
    for (const std::int32_t answer : answers) {
      const double worth = WorthOfAnswer(answer, here, seed);
      if (worth > highest) chosen = answer;
      highest = std::max(highest, worth);
    }
    _engine.ReturnTo(here, _judgement.DrawSeed());
  }
  Send(_api.PerformQuestionMarkChoice({chosen}));
}

// How far the next spins go towards what each has to pay, once all that the answer brings has been chosen.
double RunPlayer::WorthOfAnswer(std::int32_t answer, const TrialEngine::Moment& here, std::int32_t seed) {
  constexpr int tries = 4;
  const auto isSpin = [](const IGameInputState& state) { return Is<const PreSpinInputState>(state); };
  double worth = 0;
  for (int i = 0; i < tries; ++i) {
    _engine.ReturnTo(here, (seed + 7919 * i) % 1'000'000'000);
    Send(_api.PerformQuestionMarkChoice({answer}));
    const int stages = _engine.Content().GetWorldById(_engine.Game().WorldId)->TargetStagesToComplete;
    if (!RunPlayer(_engine, {}, static_cast<std::uint32_t>(seed)).PlayUntil(isSpin, stages)) continue;
    const StageMetadata& stage = *GetStageMetadata(_engine.Context());
    const double ofEachSpin =
        double(stage.GetModifiedCost(_engine.Context())) / stage.GetModifiedSpinAmount(_engine.Context());
    worth += _engine.GainAfter([](const GameContext&) {}, /*spins=*/8, /*tries=*/5, seed) / ofEachSpin;
  }
  return worth;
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

// One thing at a time, until nothing that can be paid for is better than nothing.
void RunPlayer::AnswerShop(const InGameShopInputState& state) {
  if (_habits.Kind == PlayerKind::Thorough && !_stallVisit) {
    _stallVisit = {.StagesBehind = _engine.Game().GameSessionData.StagesCompleted,
                   .Growth = GainOfASpin(),
                   .Marks = static_cast<double>(_engine.Game().Inventory.InGameCurrencyAmount)};
  }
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
  const std::size_t best = _judgement.Choose(choices);
  if (_stallVisit && best > 0) ++_stallVisit->Purchases;
  if (_stallVisit && best == 0) {
    _stallVisit->Growth = GainOfASpin() / std::max(_stallVisit->Growth, 1.0);
    _record.StallVisits.push_back(*std::exchange(_stallVisit, {}));
  }
  choices[best].Do();
}

void RunPlayer::AddUpgrade(const InGameShopInputState& state, std::vector<Choice>& choices) {
  const auto& offer = state.UpgradeSymbolData;
  if (!offer.Price || !CanPay(_engine.Game(), *offer.Price)) return;
  std::vector<InstanceId> ids = GetUpgradableSymbols(_engine.Context());
  std::erase_if(ids, [&](InstanceId id) { return !offer.SupportedEntities.Contains(id); });
  for (const InstanceId id : _judgement.Select(std::move(ids), /*isForGood=*/true, UpgradesToTry(_habits.Kind))) {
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
    const std::vector<InstanceId> ids = BestToBoost(pack);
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

std::vector<InstanceId> RunPlayer::BestToBoost(const BoosterPackMetadata& pack) {
  std::vector<InstanceId> ids = GetBoostableSymbols(_engine.Context());
  if (pack.Type != BoosterPackType::PlayerSelect || _habits.Kind != PlayerKind::Thorough) {
    return _judgement.Select(std::move(ids), /*isForGood=*/true, pack.BoostAmount);
  }
  ids = _judgement.Select(std::move(ids), /*isForGood=*/true, UpgradesToTry(_habits.Kind));
  std::vector<Choice> choices;
  for (const InstanceId id : ids) {
    choices.push_back({.Change = [&pack, id](const GameContext& context) { Boost(context, pack, {id}); }, .Do = {}});
  }
  const std::vector<double> values = _judgement.Judge(choices);
  std::vector<std::pair<double, InstanceId>> ranking;
  for (std::size_t i = 0; i < ids.size(); ++i) ranking.emplace_back(values[i], ids[i]);
  std::ranges::sort(ranking, std::greater());
  if (std::ssize(ranking) > pack.BoostAmount) ranking.resize(static_cast<std::size_t>(pack.BoostAmount));
  ids.clear();
  std::ranges::transform(ranking, std::back_inserter(ids), [](const auto& ranked) { return ranked.second; });
  return ids;
}

}  // namespace engine
