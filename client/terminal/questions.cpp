/*
 * Turns the run's current input state into a question whose answers are closures that call the run
 * when given. Next picks the Ask overload for the state. What takes several steps stays in members
 * between calls: _chosen gathers symbols until there are enough, _isRemoving turns the next spin
 * question into a removal, and _spin keeps an outcome until TakeSpin. Appeal lets MostAppealing
 * choose without a player.
 */
#include "client/terminal/questions.h"

#include <fmt/format.h>

#include "client/terminal/effects.h"
#include "client/terminal/names.h"
#include "engine/config/run/eligible_symbols.h"
#include "engine/config/run/question_mark.h"
#include "engine/config/run/question_mark_options.h"
#include "engine/model/run/entity_pick.h"
#include "engine/model/run/in_game_shop.h"
#include "engine/model/run/input_states.h"

namespace client {

using namespace engine;
using platform::As;

namespace {

// Below whatever WorthOf yields, even negated: 40 + 6 + 3 comes to -49. Such an answer is still
// taken if it is the only one.
constexpr int Never = -100;
// Worth by rarity: 10, 20, 30, 40.
constexpr int RarityStep = 10;
// 15 lies between a boosted common symbol at 13 and an upgraded one at 16.
constexpr int BetterThanCommon = RarityStep + 5;

}  // namespace

// Needs at least one answer, so the empty question of a finished run must be ruled out first. A
// tie goes to the earliest, which makes the order of the answers matter.
const Answer& Question::MostAppealing() const { return *std::ranges::max_element(Answers, {}, &Answer::Appeal); }

Question Questions::Next() {
  const auto state = _run.Game().InputQueue.CurrentState();
  if (const auto spin = As<const PreSpinInputState>(state)) return Ask(*spin);
  if (const auto picker = As<const EntityPickInputState>(state)) return Ask(*picker);
  if (const auto question = As<const QuestionMarkInputState>(state)) return Ask(*question);
  if (const auto shop = As<const InGameShopInputState>(state)) return Ask(*shop);
  if (const auto replace = As<const ReplaceSymbolsInputState>(state)) return Ask(*replace);
  if (const auto boost = As<const BoostSymbolInstancesInputState>(state)) return Ask(*boost);
  if (const auto duplicate = As<const DuplicateSymbolInstanceInputState>(state)) {
    return AskForSymbols("Copy", duplicate->EntityIds, 1, 1, [this](auto ids) { _run.DuplicateSymbol(ids[0]); });
  }
  if (platform::Is<GameOverInputState>(state)) return {};
  if (platform::Is<LootGoblinEscapingInputState>(state)) return {"", {Proceed("Let the goblin escape")}};
  return {"", {Proceed("Go on")}};
}

Question Questions::Ask(const PreSpinInputState& state) {
  // Reading the flag clears it, so the removal list comes once and the next call offers spins
  // again.
  if (std::exchange(_isRemoving, false)) {
    return AskForSymbols("Remove", GetRemovableSymbols(_run.Context()), 1, -1,
                         [this](auto ids) { _run.RemoveSymbol(ids[0]); });
  }
  Question question;
  for (const std::int32_t stake : state.SpinInvestmentOptions) {
    question.Answers.push_back(
        {stake == 1 ? "Spin" : fmt::format("Spin for {}", stake), 0, [this, stake] { _spin = _run.Spin(stake); }});
  }
  for (const Relic& relic : _run.Game().Inventory.GetRelics()) {
    if (!_run.CanActivateManually(relic.InstanceId)) continue;
    // The closure holds the relic by reference, so it must not outlive that relic.
    question.Answers.push_back(
        {"Use " + NameOf(relic.References), Never, [this, &relic] { _run.ActivateEntityManually(relic.InstanceId); }});
  }
  if (_run.CanRemoveSymbols() && !GetRemovableSymbols(_run.Context()).empty()) {
    // Sends nothing to the run: its state stays, and the following Next asks which symbol. When
    // crowded, 1 beats the 0 of a spin.
    question.Answers.push_back(
        {fmt::format("Remove a symbol ({} left)", Counted(_run.Game().Inventory.RemoveTokens, "token")),
         IsCrowded() ? 1 : Never, [this] { _isRemoving = true; }});
  }
  return question;
}

Question Questions::Ask(const EntityPickInputState& state) {
  Question question{state.PickMetadata->EntityType() == EntityType::Relic ? "A relic:" : "A symbol:", {}};
  for (std::int32_t index = 0; const auto& option : state.EntityMetadataReferencesList) {
    const RarityType rarity = _content.GetAnyEntityById(option->EntityId())->Rarity;
    question.Answers.push_back({fmt::format("Take {} ({})", NameOf(*option), platform::NameOf(rarity)),
                                WorthOf(*option), [this, picked = index++] { _run.Pick(picked); }});
  }
  if (_run.CanReroll()) {
    // When crowded, a plain common at 10 loses to 15, while the next rarity at 20 wins. Reroll
    // stands before Skip and so takes the tie.
    question.Answers.push_back({"Reroll", IsCrowded() ? BetterThanCommon : Never, [this] { _run.Reroll(); }});
  }
  if (_run.CanSkip()) {
    question.Answers.push_back({"Skip", IsCrowded() ? BetterThanCommon : Never, [this] { _run.Skip(); }});
  }
  return question;
}

Question Questions::Ask(const QuestionMarkInputState& state) {
  Question question{"Someone on the road has an offer:", {}};
  for (std::int32_t index = 0;
       const auto& option : _content.GetQuestionMarkEventById(state.QuestionMarkMetadataId)->Options) {
    if (option->IsChoiceEligible(_run.Context())) {
      question.Answers.push_back({DescribeOption(*option, _content), 0, [this, index] { _run.ChooseOption(index); }});
    }
    // Ineligible options count too, since the index is a place in the full list: with the second
    // of three ineligible, the answers send 0 and 2.
    ++index;
  }
  if (question.Answers.empty()) question.Answers.push_back({"Walk on", 0, [this] { _run.Proceed(); }});
  return question;
}

Question Questions::Ask(const InGameShopInputState& state) {
  Question question{fmt::format("The shop; you have {} marks:", _run.Game().Inventory.InGameCurrencyAmount), {}};
  for (const auto& slot : state.Symbols) {
    const auto offer = slot.As<const InGameEntityShopOffer>();
    if (!offer || !_run.CanPurchase(*offer)) continue;
    // Leaving weighs 0, so a plain common at 10 - 15 = -5 is passed over and an upgraded one at 16
    // - 15 = 1 is bought.
    question.Answers.push_back({fmt::format("Buy {} for {}", NameOf(*offer->MetadataReferences),
                                            offer->Price.InGameShopCurrencyPrice.value_or(0)),
                                WorthOf(*offer->MetadataReferences) - BetterThanCommon,
                                [this, offer] { _run.Purchase(*offer); }});
  }
  question.Answers.push_back(Proceed("Leave"));
  return question;
}

Question Questions::Ask(const ReplaceSymbolsInputState& state) {
  const bool upgrades = state.ReplacementStrategyType == ReplacementStrategyType::UpgradeSymbol;
  const bool removes = state.ReplacementStrategyType == ReplacementStrategyType::RemoveOnly;
  // Upgrades go to the best symbols. Otherwise -1 turns the order round: a common at -10 beats a
  // symbol at -40.
  return AskForSymbols(upgrades  ? "Upgrade"
                       : removes ? "Give away"
                                 : "Trade in",
                       {state.SupportedEntityIds.begin(), state.SupportedEntityIds.end()}, state.AmountToReplace,
                       upgrades ? 1 : -1, [this](auto ids) { _run.ReplaceSymbols(ids); });
}

Question Questions::Ask(const BoostSymbolInstancesInputState& state) {
  const std::vector<InstanceId> candidates =
      state.BoostRandomSymbols.empty() ? GetBoostableSymbols(_run.Context()) : state.BoostRandomSymbols;
  // With 3 to boost and 2 candidates, the second pick must already send. A third question would
  // offer only to go on, which drops the choice.
  const auto amount = static_cast<std::int32_t>(std::min<std::int64_t>(state.AmountToBoost, std::ssize(candidates)));
  return AskForSymbols("Boost", candidates, amount, 1, [this](auto ids) { _run.BoostSymbols(ids); });
}

Question Questions::AskForSymbols(std::string_view verb, const std::vector<InstanceId>& candidates, std::int32_t amount,
                                  int liking, GiveSymbols give) {
  Question question{"Which symbol?", {}};
  for (const InstanceId id : candidates) {
    const auto symbol = _run.Game().Inventory.GetSymbolByInstanceId(id);
    if (!symbol || std::ranges::count(_chosen, id) > 0) continue;
    question.Answers.push_back({fmt::format("{} {} #{}", verb, NameOf(symbol->References), id.Id),
                                liking * WorthOf(symbol->References), [this, id, amount, give] {
                                  // With an amount of 2, the first answer only stores its id, and
                                  // the next question leaves that symbol out. The second answer
                                  // sends both.
                                  _chosen.push_back(id);
                                  // The exchange empties _chosen before give runs, so a refusal
                                  // that throws leaves no ids behind.
                                  if (std::ssize(_chosen) >= amount) give(std::exchange(_chosen, {}));
                                }});
  }
  // An earlier answer may have taken the symbols that this one is about.
  if (question.Answers.empty()) question.Answers.push_back(Proceed("Go on"));
  return question;
}

Answer Questions::Proceed(std::string text) {
  return {std::move(text), 0, [this] {
            // Ids of a half-made choice would otherwise count towards the next question's amount.
            _chosen.clear();
            _run.Proceed();
          }};
}

std::string Questions::NameOf(const IEntityMetadataReferences& entity) const {
  // Qualified because the member hides the free function of the same name.
  return client::NameOf(_content, entity.ToDTO());
}

int Questions::WorthOf(const IEntityMetadataReferences& entity) const {
  const EntityMetadataReferencesDTO traits = entity.ToDTO();
  const int rarity = static_cast<int>(_content.GetAnyEntityById(traits.EntityId)->Rarity);
  // Upgraded and boosted, the second rarity reaches 20 + 6 + 3 = 29, still under 30: the extras
  // rank symbols within a rarity, not across.
  return (rarity + 1) * RarityStep + 6 * traits.IsUpgraded + 3 * traits.EntityBoosterId.has_value();
}

// More symbols than cells: from then on, every poor one keeps a better one off the board.
bool Questions::IsCrowded() const {
  const Game& game = _run.Game();
  // Slots can be empty, so only filled ones count. On a board of 5 by 4, 20 symbols are not yet
  // too many, but 21 are.
  return std::ranges::count_if(game.Inventory.Symbols(), [](const auto& slot) { return slot.Get(); }) >
         game.BoardSize.x * game.BoardSize.y;
}

}  // namespace client
