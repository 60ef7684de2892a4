#include "tests/replays/questions.h"

#include <fmt/format.h>

#include "engine/config/game_metadata_controller.h"
#include "engine/config/run/eligible_symbols.h"
#include "engine/config/run/question_mark.h"
#include "engine/config/run/question_mark_options.h"
#include "engine/logic/systems/root/lifecycle_action.h"
#include "engine/model/player/player.h"
#include "engine/model/run/entity_pick.h"
#include "engine/model/run/in_game_shop.h"
#include "engine/model/run/input_states.h"

namespace engine {

using platform::As;

namespace {

constexpr int Never = -100;
// Worth by rarity: 10, 20, 30, 40.
constexpr int RarityStep = 10;
constexpr int BetterThanCommon = RarityStep + 5;

}  // namespace

const Answer& Question::MostAppealing() const { return *std::ranges::max_element(Answers, {}, &Answer::Appeal); }

template <class Response, class Request>
Answer Questions::Sending(std::string text, int appeal, Reply<Response> (GameApi::*operation)(Request),
                          Request request) {
  return {std::move(text), appeal, [this, operation, request] { _run.Send((_run.Api.*operation)(request)); }};
}

Question Questions::Next() {
  const auto state = _run.Game().InputQueue.CurrentState();
  if (const auto spin = As<const PreSpinInputState>(state)) return Ask(*spin);
  if (const auto picker = As<const EntityPickInputState>(state)) return Ask(*picker);
  if (const auto question = As<const QuestionMarkInputState>(state)) return Ask(*question);
  if (const auto shop = As<const InGameShopInputState>(state)) return Ask(*shop);
  if (const auto replace = As<const ReplaceSymbolsInputState>(state)) return Ask(*replace);
  if (const auto boost = As<const BoostSymbolInstancesInputState>(state)) return Ask(*boost);
  if (const auto duplicate = As<const DuplicateSymbolInstanceInputState>(state)) {
    return AskForSymbols("Copy", duplicate->EntityIds, 1, 1,
                         [this](auto ids) { _run.Send(_run.Api.DuplicateSymbolInstance({ids.at(0)})); });
  }
  if (platform::Is<GameOverInputState>(state)) return {};
  if (platform::Is<LootGoblinEscapingInputState>(state)) {
    return {{Sending("Let the goblin escape", 0, &GameApi::LetEscapingLootGoblinEscape)}};
  }
  // There are no adverts to watch here.
  if (platform::Is<BasePostPickerRvOfferInputState>(state))
    return {{Sending("Go on", 0, &GameApi::HandlePostSymbolPickRvOffer)}};
  return {{Sending("Go on", 0, &GameApi::ProcessPreRelicPickState)}};
}

Question Questions::Ask(const PreSpinInputState& state) {
  if (std::exchange(_isRemoving, false)) {
    return AskForSymbols("Remove", GetRemovableSymbols(_run.Context()), 1, -1,
                         [this](auto ids) { _run.Send(_run.Api.RemoveSymbol({ids.at(0)})); });
  }
  Question question;
  for (const std::int32_t stake : state.SpinInvestmentOptions) {
    question.Answers.push_back({stake == 1 ? "Spin" : fmt::format("Spin for {}", stake), 0,
                                [this, stake] { _balances.push_back(_run.Spin(stake)); }});
  }
  for (const Relic& relic : _run.Game().Inventory.GetRelics()) {
    if (!CanBeManuallyActivated(*_content.GetAnyEntityById(relic.TypeId()))) continue;
    question.Answers.push_back(
        Sending("Use " + NameOf(relic.References), Never, &GameApi::ActivateEntityManually, {relic.InstanceId}));
  }
  const Game& game = _run.Game();
  if (game.IsFeatureActive(FeatureType::Remove) && game.Inventory.RemoveTokens > 0 &&
      !GetRemovableSymbols(_run.Context()).empty()) {
    question.Answers.push_back({fmt::format("Remove a symbol ({} left)", game.Inventory.RemoveTokens),
                                IsCrowded() ? 1 : Never, [this] { _isRemoving = true; }});
  }
  return question;
}

Question Questions::Ask(const EntityPickInputState& state) {
  Question question;
  for (std::int32_t index = 0; const auto& option : state.EntityMetadataReferencesList) {
    const RarityType rarity = _content.GetAnyEntityById(option->EntityId())->Rarity;
    question.Answers.push_back(Sending(fmt::format("Take {} ({})", NameOf(*option), platform::NameOf(rarity)),
                                       WorthOf(*option), &GameApi::PickEntity, {PickActionType::Pick, index++}));
  }
  const Game& game = _run.Game();
  const EntityPickEventMetadata& picker = *state.PickMetadata;
  const int appeal = IsCrowded() ? BetterThanCommon : Never;
  if (picker.EntityType() == EntityType::Symbol && picker.IsRerollable && game.IsFeatureActive(FeatureType::Reroll) &&
      state.RerollPrice && *state.RerollPrice <= game.Inventory.RerollTokens) {
    question.Answers.push_back(Sending("Reroll", appeal, &GameApi::PickEntity, {PickActionType::Reroll}));
  }
  if (picker.IsSkippable || state.EntityMetadataReferencesList.empty()) {
    question.Answers.push_back(Sending("Skip", appeal, &GameApi::PickEntity, {PickActionType::Skip}));
  }
  return question;
}

Question Questions::Ask(const QuestionMarkInputState& state) {
  Question question;
  for (std::int32_t index = 0;
       const auto& option : _content.GetQuestionMarkEventById(state.QuestionMarkMetadataId)->Options) {
    if (option->IsChoiceEligible(_run.Context())) {
      question.Answers.push_back(
          Sending(fmt::format("Choose option {}", index + 1), 0, &GameApi::PerformQuestionMarkChoice, {index}));
    }
    ++index;
  }
  if (question.Answers.empty()) question.Answers.push_back(Sending("Walk on", 0, &GameApi::PerformQuestionMarkChoice));
  return question;
}

Question Questions::Ask(const InGameShopInputState& state) {
  Question question;
  const std::int64_t gems = _run.Context().Player()->Resources.GetValueByType(MetaGameResourceType::HardCurrency);
  for (const auto& slot : state.Symbols) {
    const auto offer = slot.As<const InGameEntityShopOffer>();
    if (!offer || offer->Price.HardCurrencyPrice > gems ||
        offer->Price.InGameShopCurrencyPrice > _run.Game().Inventory.InGameCurrencyAmount)
      continue;
    question.Answers.push_back(
        {fmt::format("Buy {} for {}", NameOf(*offer->MetadataReferences),
                     offer->Price.InGameShopCurrencyPrice.value_or(0)),
         WorthOf(*offer->MetadataReferences) - BetterThanCommon,
         [this, offer] { _run.Send(_run.Api.PurchaseInGameShopOffer(InGameShopPurchaseRequest{offer->OfferId})); }});
  }
  question.Answers.push_back(Sending("Leave", 0, &GameApi::CloseInGameShop));
  return question;
}

Question Questions::Ask(const ReplaceSymbolsInputState& state) {
  const bool upgrades = state.ReplacementStrategyType == ReplacementStrategyType::UpgradeSymbol;
  const bool removes = state.ReplacementStrategyType == ReplacementStrategyType::RemoveOnly;
  return AskForSymbols(upgrades  ? "Upgrade"
                       : removes ? "Give away"
                                 : "Trade in",
                       {state.SupportedEntityIds.begin(), state.SupportedEntityIds.end()}, state.AmountToReplace,
                       upgrades ? 1 : -1, [this](auto ids) {
                         ReplaceSymbolsRequest request;
                         for (const InstanceId id : ids) request.SymbolsToReplace.Add(id);
                         _run.Send(_run.Api.ReplaceSymbols(request));
                       });
}

Question Questions::Ask(const BoostSymbolInstancesInputState& state) {
  std::vector<InstanceId> candidates = GetBoostableSymbols(_run.Context());
  const auto isDrawn = [&](InstanceId id) { return std::ranges::count(state.BoostRandomSymbols, id) > 0; };
  if (std::ranges::any_of(candidates, isDrawn)) std::erase_if(candidates, std::not_fn(isDrawn));
  const auto amount = static_cast<std::int32_t>(std::min<std::int64_t>(state.AmountToBoost, std::ssize(candidates)));
  return AskForSymbols("Boost", candidates, amount, 1,
                       [this](auto ids) { _run.Send(_run.Api.BoostSymbolInstances({ids})); });
}

Question Questions::AskForSymbols(std::string_view verb, const std::vector<InstanceId>& candidates, std::int32_t amount,
                                  int liking, GiveSymbols give) {
  Question question;
  for (const InstanceId id : candidates) {
    const auto symbol = _run.Game().Inventory.GetSymbolByInstanceId(id);
    if (amount <= 0 || !symbol || std::ranges::count(_chosen, id) > 0) continue;
    question.Answers.push_back({fmt::format("{} {} #{}", verb, NameOf(symbol->References), id.Id),
                                liking * WorthOf(symbol->References), [this, id, amount, give] {
                                  _chosen.push_back(id);
                                  if (std::ssize(_chosen) >= amount) give(std::exchange(_chosen, {}));
                                }});
  }
  if (!question.Answers.empty()) return question;
  // None is asked for, or an earlier answer has taken some. Those that are gone make up the number.
  return {{{"Go on", 0, [this, candidates, amount, give] {
              for (const InstanceId id : candidates) {
                if (std::ssize(_chosen) < amount && std::ranges::count(_chosen, id) == 0) _chosen.push_back(id);
              }
              give(std::exchange(_chosen, {}));
            }}}};
}

// "Heron", "Heron+" when upgraded, "Heron*" with a booster.
std::string Questions::NameOf(const IEntityMetadataReferences& entity) const {
  const EntityMetadataReferencesDTO traits = entity.ToDTO();
  return _content.GetAnyEntityById(traits.EntityId)->Name + (traits.IsUpgraded ? "+" : "") +
         (traits.EntityBoosterId ? "*" : "");
}

int Questions::WorthOf(const IEntityMetadataReferences& entity) const {
  const EntityMetadataReferencesDTO traits = entity.ToDTO();
  const int rarity = static_cast<int>(_content.GetAnyEntityById(traits.EntityId)->Rarity);
  return (rarity + 1) * RarityStep + 6 * traits.IsUpgraded + 3 * traits.EntityBoosterId.has_value();
}

// More symbols than cells: from then on, every poor one keeps a better one off the board.
bool Questions::IsCrowded() const {
  const Game& game = _run.Game();
  return std::ranges::count_if(game.Inventory.Symbols(), [](const auto& slot) { return slot.Get(); }) >
         game.BoardSize.x * game.BoardSize.y;
}

}  // namespace engine
