#include "client/ui/descriptions/growing_numbers.h"

#include <fmt/format.h>

#include <cmath>
#include <regex>

#include "client/integration/mirrors/player_data.h"
#include "client/ui/scenes/scene_consts.h"
#include "client/ui/text/rarity.h"
#include "client/ui/text/terms/term.h"
#include "engine/api/forecast.h"
#include "engine/config/tutorial/tutorial_config.h"
#include "engine/dto/player_dto.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/context/game_context.h"
#include "engine/model/run/game.h"
#include "platform/scene/scenes.h"
#include "platform/text/format.h"

namespace client {

namespace {

constexpr Term ForEachStageReached{"Items/For Each Stage Reached"};
constexpr Term AStage{"Items/A Stage"};
constexpr Term ForEachSpinMade{"Items/For Each Spin Made"};
constexpr Term ForGood{"Items/For Good"};
constexpr Term OfTheToll{"Items/Of The Toll"};
constexpr Term EachStage{"Items/Grows Each Stage"};
constexpr Term NextStage{"Items/Next Stage"};
constexpr Term EachSpin{"Items/Grows Each Spin"};
constexpr Term WithEachStage{"Items/With Each Stage"};
constexpr Term YourSymbols{"Items/Your Symbols"};
constexpr Term YourSymbolsOf{"Items/Your Symbols Of"};
constexpr Term YourSymbolsFrom{"Items/Your Symbols From"};
constexpr Term UpTo{"Items/Up To"};
constexpr Term Now{"Items/Now"};

int NumberIn(std::string text) {
  std::erase_if(text, [](char character) { return character == ',' || character == '.'; });
  return std::stoi(text);
}

std::string InFull(double number) { return platform::FormatNumber(number, "N0"); }

// Where the sentence ends, so that it reads on.
std::string AddToSentence(std::string text, const std::string& remark) {
  static const std::regex endOfSentence(R"(\.( |$)|$)");
  std::smatch end;
  std::regex_search(text, end, endOfSentence);
  return text.insert(end.position(), remark);
}

}  // namespace

std::string GrowingNumbers::WorkOut(const std::string& description) const {
  const std::string number = R"(\[(\^?\+?)(\d+)(%?)\]((?:<%\w>)?) )";
  const bool isUnderWay = IsRunUnderWay();
  const engine::GameRunOverviewDTO run = isUnderWay ? *_playerData.ActiveGame().Value() : engine::GameRunOverviewDTO();
  std::smatch match;
  const auto multiplied = [&match](int times) {
    return fmt::format("{}[{}{}{}]{}", match.prefix().str(), match.str(1), InFull(std::stoi(match[2]) * times),
                       match.str(3), match.str(4));
  };
  const auto multiply = [&](int times, const Term& growth) {
    return multiplied(times) + AddToSentence(match.suffix(), growth(match.str(2) + match.str(3)));
  };
  if (std::regex_search(description, match, std::regex(number + ForEachStageReached()))) {
    const int stage = run.AmountOfStagesCompleted + 1;
    if (!isUnderWay) return multiply(stage, EachStage);
    const engine::GameContext context = _contexts.GetGameContext(nullptr, nullptr);
    // Whoever is still being taught what a spin is asks what a stage is.
    if (engine::IsWorldsLastStage(context) || engine::IsInTutorial(context))
      return multiplied(stage) + match.suffix().str();
    const char* const sign = match.str(1).ends_with('+') ? "+" : "";
    const std::string next = sign + InFull(std::stoi(match[2]) * (stage + 1)) + match.str(3);
    return multiplied(stage) + AddToSentence(match.suffix(), NextStage(next));
  }
  if (isUnderWay && std::regex_search(description, match, std::regex(number + AStage())))
    return multiplied(run.AmountOfStagesCompleted + 1) + match.suffix().str();
  if (isUnderWay && std::regex_search(description, match, std::regex(number + ForEachSpinMade()))) {
    const engine::GameContext context = _contexts.GetGameContext(nullptr, nullptr);
    return multiply(context.Game()->GameSessionData.TotalAmountOfSpins, EachSpin);
  }
  const std::string share = R"(\[\^?(\d+)%\] )" + OfTheToll() + "(?:" + UpTo() + R"( (\[\^?([\d.,]+)\]<%c>))?)";
  if (isUnderWay && std::regex_search(description, match, std::regex(share))) {
    const engine::Toll toll = engine::GetToll(_contexts.GetGameContext(nullptr, nullptr), run.AmountOfStagesCompleted);
    const double coins = std::ceil(static_cast<double>(toll.Coins) * std::stoi(match[1]) / 100);
    const bool isTooMuch = match[2].matched && coins >= NumberIn(match[3]);
    return match.prefix().str() + (isTooMuch ? match.str(2) : match.str() + Now("[" + InFull(coins) + "]<%c>")) +
           match.suffix().str();
  }
  return description;
}

bool GrowingNumbers::TellsOfGrowth(std::string_view description) {
  return description.find(ForGood()) != description.npos;
}

std::string GrowingNumbers::WithoutGrowth(std::string_view description) {
  std::string others;
  while (!description.empty()) {
    const std::string_view sentence = description.substr(0, description.find(". ") + 1);
    const std::string_view whole = sentence.empty() ? description : sentence;
    if (!TellsOfGrowth(whole)) others.append(others.empty() ? "" : " ").append(whole);
    description.remove_prefix(std::min(whole.size() + 1, description.size()));
  }
  return others;
}

std::optional<std::string> GrowingNumbers::WorkOutForGood(const std::string& description, Speaker speaker,
                                                          const engine::SymbolEntityMetadata& gatherer,
                                                          bool isUpgraded) const {
  if (!IsRunUnderWay() || !TellsOfGrowth(description)) return std::nullopt;
  const engine::GameContext run = _contexts.GetGameContext(nullptr, nullptr);
  const engine::GameContext beginning(run.Container(), nullptr, run.Player(), nullptr);
  const std::int32_t ofEach = engine::GainByCounting(beginning, gatherer, isUpgraded, 1).Coins;
  if (ofEach == 0) return std::nullopt;
  const std::int32_t more = speaker == Speaker::Symbol ? engine::MoreOfEachMeal(run, gatherer) : 0;
  static const std::regex coins(R"(\[(\^?)\+(\d+)\]<%c>)");
  std::string result;
  auto rest = description.begin();
  for (std::sregex_iterator match(description.begin(), description.end(), coins), end; match != end; ++match) {
    result.append(rest, (*match)[0].first);
    const auto gain = engine::GainByCounting(run, gatherer, isUpgraded, std::stoi(match->str(2)) / ofEach + more);
    result += fmt::format("[{}+{}]<%c>", more > 0 || gain.IsRaisedByRelics ? "^" : match->str(1), InFull(gain.Coins));
    rest = (*match)[0].second;
  }
  return result.append(rest, description.end());
}

std::optional<std::string> GrowingNumbers::WorkOutOwn(std::string description,
                                                      const engine::SymbolEntityMetadata& symbol) const {
  if (!IsRunUnderWay()) return std::nullopt;
  const engine::GameContext run = _contexts.GetGameContext(nullptr, nullptr);
  if (description.starts_with(WithEachStage())) {
    if (engine::IsWorldsLastStage(run)) return std::nullopt;
    return AddToSentence(std::move(description),
                         NextStage("[×" + platform::FormatNumber(engine::GrowthInNextStage(run, symbol), "0.#") + "]"));
  }
  const std::string whose = YourSymbols();
  const std::size_t at = description.find(whose);
  const auto lowest = at == description.npos ? std::nullopt : engine::LowestRarityOfCopies(run, symbol);
  if (!lowest || lowest == engine::RarityType::Common) return std::nullopt;
  const Term& sentence = lowest == engine::RarityType::Legendary ? YourSymbolsOf : YourSymbolsFrom;
  return description.replace(at, whose.size(), sentence(EnumLocalization::GetText(*lowest)));
}

// On the page that closes a run and in chests, relics are read for the next.
bool GrowingNumbers::IsRunUnderWay() const {
  return _playerData.ActiveGame().Value() && !platform::TheScenes().IsLoaded(SceneConsts::EndRunScreen) &&
         !platform::TheScenes().IsLoaded(SceneConsts::GatchaScreen);
}

}  // namespace client
