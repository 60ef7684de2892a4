/*
 * Finds bracketed numbers in a description by regular expressions and writes in their place what
 * they come to. The patterns contain the game's own words, so a number counts only if those words
 * stand right after it. FindGrowing cuts a text into a Growing, which puts it together again
 * around the new number, while tolls and gains for good have patterns of their own. The game is
 * asked anew on each call, and only after IsRunUnderWay has said yes.
 */
#include "client/ui/descriptions/growing_numbers.h"

#include <fmt/format.h>

#include <cmath>
#include <regex>

#include "client/ui/scenes/scene_consts.h"
#include "client/ui/text/terms/term.h"
#include "engine/api/forecast.h"
#include "engine/config/tutorial/tutorial_config.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/context/game_context.h"
#include "engine/model/run/game.h"
#include "platform/scene/scenes.h"
#include "platform/text/format.h"

namespace client {

namespace {

constexpr Term ForEachStageReached{"Items/For Each Stage Reached"};
constexpr Term ForEachSpinMade{"Items/For Each Spin Made"};
constexpr Term ForGood{"Items/For Good"};
constexpr Term OfTheToll{"Items/Of The Toll"};
constexpr Term InNextStage{"Items/In Next Stage"};
constexpr Term InNextAndLastStage{"Items/In Next And Last Stage"};
constexpr Term MoreEachSpin{"Items/More Each Spin"};
constexpr Term MoreEachStage{"Items/More Each Stage"};
constexpr Term WithEachStage{"Items/With Each Stage"};
constexpr Term UpTo{"Items/Up To"};
constexpr Term Now{"Items/Now"};

// Drops both separators, so "1,000" and "1.000" are both 1000. It is for whole numbers only: "2.5"
// would become 25.
int NumberIn(std::string text) {
  std::erase_if(text, [](char character) { return character == ',' || character == '.'; });
  return std::stoi(text);
}

std::string InFull(double number) { return platform::FormatNumber(number, "N0"); }

// The first number that is followed by such words.
struct Growing {
  // `Before` and `After` are the text around the match. The words themselves are in neither, so a
  // rebuilt text no longer has them.
  std::string Before, Sign, Digits, Coin, After;

  // With the sign "+", the digits "2" and 3 times, this gives "[+6]", followed by the coin tag if
  // the text had one.
  std::string NumberTimes(int times) const { return "[" + Sign + InFull(std::stoi(Digits) * times) + "]" + Coin; }
  std::string Times(int times, const std::string& remark = {}) const;
};

// `words` becomes part of the pattern, so characters with a meaning in regular expressions act as
// such. The parts are copied, so the result may outlive `description`.
std::optional<Growing> FindGrowing(const std::string& description, const std::string& words) {
  std::smatch match;
  if (!std::regex_search(description, match, std::regex(R"(\[(\^?\+?)(\d+)\]((?:<%\w>)?) )" + words)))
    return std::nullopt;
  return Growing{match.prefix(), match[1], match[2], match[3], match.suffix()};
}

// Where the sentence ends, so that it reads on.
std::string AddToSentence(std::string text, const std::string& remark) {
  // A period counts only before a space or at the end, so the one in "2.5" ends nothing. The last
  // alternative matches the end of a text without a period, so there is a position in either case.
  static const std::regex endOfSentence(R"(\.( |$)|$)");
  std::smatch end;
  std::regex_search(text, end, endOfSentence);
  return text.insert(end.position(), remark);
}

std::string Growing::Times(int times, const std::string& remark) const {
  return Before + NumberTimes(times) + AddToSentence(After, remark);
}

}  // namespace

// Works out one kind of number, the first that is found: by stage, then by spin, then the toll.
// Outside a run, only the number by stage changes.
std::string GrowingNumbers::WorkOut(const std::string& description) const {
  const auto byStage = FindGrowing(description, ForEachStageReached());
  if (!IsRunUnderWay()) return byStage ? byStage->Times(1, MoreEachStage()) : description;
  const engine::GameContext context = _contexts.GetGameContext(nullptr, nullptr);
  const std::int32_t stage = engine::StageOfNextSpin(context);
  // Stages count from 0 here: at stage 2, "[+2]" becomes "[+6]".
  if (byStage) return byStage->Times(stage + 1);
  if (const auto growing = FindGrowing(description, ForEachSpinMade())) {
    // After 13 spins the next is the 14th, so "[+1]" becomes "[+14]". The remark gets the "[+1]"
    // by which it goes on growing.
    const std::int32_t next = context.Game()->GameSessionData.TotalAmountOfSpins + 1;
    return growing->Times(next, MoreEachSpin(growing->NumberTimes(1)));
  }
  static const std::string share = R"(\[\^?(\d+)%\] )";
  // Group 1 is the percentage, group 2 the limit with its brackets and coin tag, and group 3 the
  // limit's digits. Without a limit, groups 2 and 3 are unmatched.
  const std::regex shareOfToll(share + OfTheToll() + "(?:" + UpTo() + R"( (\[\^?([\d.,]+)\]<%c>))?)");
  std::smatch match;
  if (std::regex_search(description, match, shareOfToll)) {
    const engine::Toll toll = engine::GetToll(context, stage);
    // Rounds up: 10% of 275 is 27.5, hence 28. Multiplying before dividing keeps whole shares
    // exact. 100 * 0.07 is slightly more than 7 in floating point and would be rounded up to 8.
    const double coins = std::ceil(static_cast<double>(toll.Coins) * std::stoi(match[1]) / 100);
    // Looks at group 2 first, because NumberIn would throw on the empty text of an unmatched group
    // 3.
    const bool isTooMuch = match[2].matched && coins >= NumberIn(match[3]);
    // From the limit on, the limit alone replaces the whole phrase. Below it the phrase stays, and
    // the present amount follows it.
    return match.prefix().str() + (isTooMuch ? match.str(2) : match.str() + Now("[" + InFull(coins) + "]<%c>")) +
           match.suffix().str();
  }
  return description;
}

// Gives just the number in its brackets, not the whole description.
std::optional<std::string> GrowingNumbers::WorkOutInNextStage(const std::string& description) const {
  const auto growing = FindGrowing(description, ForEachStageReached());
  if (!growing || !IsRunUnderWay()) return std::nullopt;
  const engine::GameContext context = _contexts.GetGameContext(nullptr, nullptr);
  if (engine::IsWorldsLastStage(context)) return std::nullopt;
  // One more than in WorkOut: at stage 2, "[+2]" is "[+6]" now and "[+8]" in the next stage.
  return growing->NumberTimes(engine::StageOfNextSpin(context) + 2);
}

bool GrowingNumbers::TellsOfGrowth(std::string_view description) {
  return description.find(ForGood()) != description.npos;
}

// Keeps the order of the remaining sentences, with one space between them. The result is empty if
// all of them tell of growth.
std::string GrowingNumbers::WithoutGrowth(std::string_view description) {
  std::string others;
  while (!description.empty()) {
    // Without a further ". ", `find` returns npos, and npos + 1 wraps around to 0. `sentence` is
    // then empty, and `whole` takes all that is left.
    const std::string_view sentence = description.substr(0, description.find(". ") + 1);
    const std::string_view whole = sentence.empty() ? description : sentence;
    if (!TellsOfGrowth(whole)) others.append(others.empty() ? "" : " ").append(whole);
    // Also skips the space after the period. The last sentence has none, and removing more than
    // there is would be undefined.
    description.remove_prefix(std::min(whole.size() + 1, description.size()));
  }
  return others;
}

std::optional<std::string> GrowingNumbers::WorkOutForGood(const std::string& description, Speaker speaker,
                                                          const engine::SymbolEntityMetadata& gatherer,
                                                          bool isUpgraded) const {
  static const std::regex coins(R"(\[(\^?)\+(\d+)\]<%c>)");
  if (!IsRunUnderWay() || !TellsOfGrowth(description) || !std::regex_search(description, coins)) return std::nullopt;
  const engine::GameContext run = _contexts.GetGameContext(nullptr, nullptr);
  // A context without the game, to learn what one counted thing gives apart from this run.
  const engine::GameContext beginning(run.Container(), nullptr, run.Player(), nullptr);
  const std::int32_t ofEach = engine::GainByCounting(beginning, gatherer, isUpgraded, 1).Coins;
  // Also keeps the division below from dividing by zero.
  if (ofEach == 0) return std::nullopt;
  const std::int32_t more = speaker == Speaker::Symbol ? engine::MoreOfEachMeal(run, gatherer) : 0;
  std::string result;
  auto rest = description.begin();
  // Replaces each matching number. `rest` is where the text not yet copied begins, and
  // `description` must stay unchanged, because the iterators point into it.
  for (std::sregex_iterator match(description.begin(), description.end(), coins), end; match != end; ++match) {
    result.append(rest, (*match)[0].first);
    // Turns the written number back into a count: "+4" at 2 for each means 2 things. If `more` is
    // 1, the gain is asked for 3.
    const auto gain = engine::GainByCounting(run, gatherer, isUpgraded, std::stoi(match->str(2)) / ofEach + more);
    // A raised number gets the "^" mark. Otherwise it keeps the mark that it had or lacked.
    result += fmt::format("[{}+{}]<%c>", more > 0 || gain.IsRaisedByRelics ? "^" : match->str(1), InFull(gain.Coins));
    rest = (*match)[0].second;
  }
  return result.append(rest, description.end());
}

std::optional<std::string> GrowingNumbers::WorkOutOwn(std::string description,
                                                      const engine::SymbolEntityMetadata& symbol,
                                                      bool isUpgraded) const {
  if (!IsRunUnderWay() || !description.starts_with(WithEachStage())) return std::nullopt;
  const engine::GameContext run = _contexts.GetGameContext(nullptr, nullptr);
  if (engine::IsWorldsLastStage(run)) return std::nullopt;
  // A factor holds for whatever charm it carries.
  const auto times = [](double factor) { return "[×" + platform::FormatNumber(factor, "0.#") + "]"; };
  const engine::GrowthOfPay growth = engine::GrowthWithStages(run, symbol, isUpgraded);
  const std::string next = times(growth.InNextStage);
  // The factors go before the end of the first sentence. The next stage's factor keeps one
  // decimal, such as "[×1.5]", but the last stage's is rounded to a whole number.
  return AddToSentence(std::move(description), growth.InLastStage
                                                   ? InNextAndLastStage(next, times(std::round(*growth.InLastStage)))
                                                   : InNextStage(next));
}

// On the page that closes a run and in chests, relics are read for the next.
bool GrowingNumbers::IsRunUnderWay() const {
  // Those scenes give relics, which only later runs can use.
  const auto isOpen = [](const SceneName& scene) { return platform::TheScenes().IsLoaded(scene); };
  return engine::IsRunUnderWay(_contexts.GetGameContext(nullptr, nullptr)) && !isOpen(SceneConsts::GatchaScreen) &&
         !isOpen(SceneConsts::GenericRewardDisplay);
}

}  // namespace client
