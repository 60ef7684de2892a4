#include "client/ui/descriptions/growing_numbers.h"

#include <fmt/format.h>

#include <cmath>
#include <regex>

#include "client/integration/mirrors/player_data.h"
#include "client/ui/scenes/scene_consts.h"
#include "client/ui/text/terms/term.h"
#include "engine/api/forecast.h"
#include "engine/dto/player_dto.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/context/game_context.h"
#include "platform/scene/scenes.h"

namespace client {

namespace {

constexpr Term ForEachStageReached{"Items/For Each Stage Reached"};
constexpr Term OfTheToll{"Items/Of The Toll"};
constexpr Term GrowsBy{"Items/Grows By"};
constexpr Term Now{"Items/Now"};

}  // namespace

std::string GrowingNumbers::SumUp(const std::string& description) const {
  std::optional<Found> number = Find(description);
  if (!number || number->Growth.empty()) return Explain(description);
  static const std::regex endOfSentence(R"(\.( |$)|$)");
  std::smatch end;
  std::regex_search(number->After, end, endOfSentence);
  return number->Before + number->Now + number->After.insert(end.position(), number->Growth);
}

std::string GrowingNumbers::Explain(const std::string& description) const {
  const std::optional<Found> number = Find(description);
  const bool isToldAlready = !number || number->Formula.starts_with(number->Now);
  return isToldAlready ? description : number->Before + number->Formula + Now(number->Now) + number->After;
}

auto GrowingNumbers::Find(const std::string& description) const -> std::optional<Found> {
  const std::regex perStage(R"(\[(\^?\+?)(\d+)(%?)\]((?:<%\w>)?) )" + ForEachStageReached());
  const std::regex ofTheToll(R"(\[(\^?)(\d+)%\] )" + OfTheToll());
  const bool isUnderWay = IsRunUnderWay();
  const std::int32_t stage = isUnderWay ? _playerData.ActiveGame().Value()->AmountOfStagesCompleted : 0;
  std::smatch match;
  const auto found = [&match](std::string now, std::string growth) {
    return Found{match.prefix(), match.str(), match.suffix(), std::move(now), std::move(growth)};
  };
  if (std::regex_search(description, match, perStage)) {
    const int sum = std::stoi(match[2]) * (stage + 1);
    return found(fmt::format("[{}{}{}]{}", match.str(1), sum, match.str(3), match.str(4)),
                 GrowsBy(match.str(2) + match.str(3)));
  }
  if (isUnderWay && std::regex_search(description, match, ofTheToll)) {
    const engine::Toll toll = engine::GetToll(_contexts.GetGameContext(nullptr, nullptr), stage);
    const double share = std::ceil(static_cast<double>(toll.Coins) * std::stoi(match[2]) / 100);
    return found(fmt::format("[{}{:.0f}]<%c>", match.str(1), share), "");
  }
  return std::nullopt;
}

// On the page that closes a run and in chests, relics are read for the next.
bool GrowingNumbers::IsRunUnderWay() const {
  return _playerData.ActiveGame().Value() && !platform::TheScenes().IsLoaded(SceneConsts::EndRunScreen) &&
         !platform::TheScenes().IsLoaded(SceneConsts::GatchaScreen);
}

}  // namespace client
