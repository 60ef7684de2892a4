#include "client/ui/tiles/worth.h"

#include <algorithm>
#include <cstdlib>

#include "client/infra/content/assets/entity_assets.h"
#include "client/ui/text/terms/term.h"
#include "engine/api/queries.h"
#include "engine/config/tutorial/tutorial_config.h"
#include "engine/logic/modifiers/temporal_stage.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/run/game.h"
#include "engine/model/run/input_states.h"
#include "platform/async/application.h"
#include "platform/async/cancellation.h"
#include "platform/scene/component.h"
#include "platform/text/format.h"

namespace client {

namespace {

enum class Hope { None, Unlikely, OneInFour, Even, Likely, Certain };

// Who is told that something is likely feels cheated by one failure in three, and who sees the unlikely happen again
// and again, played with.
Hope HopeOf(double chance) {
  return chance >= 0.995  ? Hope::Certain
         : chance >= 0.7  ? Hope::Likely
         : chance >= 0.35 ? Hope::Even
         : chance >= 0.15 ? Hope::OneInFour
         : chance >= 0.02 ? Hope::Unlikely
                          : Hope::None;
}

std::string Tell(Hope hope) {
  constexpr Term Words[] = {Term{"Picker/Chance/None"}, Term{"Picker/Chance/Unlikely"},
                            Term{"Picker/Chance/One In Four"}, Term{"Picker/Chance/Even"},
                            Term{"Picker/Chance/Likely"}};
  return hope == Hope::Certain ? "" : Words[static_cast<std::size_t>(hope)]();
}

}  // namespace

std::optional<std::int32_t> WorthBeforeSpin(const engine::GameContextProvider& context, const IBaseEntityAsset& asset,
                                            bool isUpgraded) {
  const engine::GameContext run = context.GetGameContext(nullptr, nullptr);
  const auto symbol = platform::As<const SymbolAsset>(asset);
  if (symbol && (symbol->HasRandomWorth() || (!run.Game() && symbol->GoesByTheToll()))) return std::nullopt;
  try {
    return asset.BaseWorth(engine::ContextOnEntity(run, asset.EntityMetadata()), isUpgraded);
  } catch (const platform::Exception&) {
    return std::nullopt;
  }
}

std::int64_t RoundedDown(std::int64_t coins) {
  std::int64_t unit = 1;
  while (std::abs(coins) >= 100 * unit) unit *= 10;
  return coins - (coins % unit + unit) % unit;
}

std::string TellRange(const engine::NextSpin::Range& gains) {
  using platform::FormatNumber;
  if (!gains.High) return FormatNumber(RoundedDown(gains.Low), "N0") + "+";
  if (gains.Low == gains.High) return FormatNumber(gains.Low, "N0");
  if (gains.Low <= 0 && gains.High > 0) return Term{"Controls/Up To"}(FormatNumber(-RoundedDown(-*gains.High), "N0"));
  const std::string dash = gains.Low < 0 ? " … " : "–";  // or else it would look like another minus
  return FormatNumber(RoundedDown(gains.Low), "N0") + dash + FormatNumber(-RoundedDown(-*gains.High), "N0");
}

std::string TellChance(double chance) { return Tell(HopeOf(chance)); }

std::string TellRisk(double chance) {
  return HopeOf(chance) == Hope::Certain ? Term{"Picker/Chance/Safe"}() : TellChanceBeforePick(chance);
}

std::string TellChanceBeforePick(double chance) { return Tell(std::max(HopeOf(chance), Hope::Unlikely)); }

std::string TellChanceOfPick(const engine::NextSpin::Chances& chances) {
  const Hope best = HopeOf(chances.Best), least = std::max(HopeOf(chances.Least), Hope::Unlikely);
  if (best == Hope::None) return Term{"Picker/Chance/Not With These"}();
  if (least >= Hope::Likely) return Tell(least);
  // No choice is a good one that leaves the spin a long shot. Otherwise it is told as it is with any card: the best may
  // be rerolled away.
  return best > least && best >= Hope::Even ? Term{"Picker/Chance/Up To The Card"}() : Tell(least);
}

bool Appraiser::KnowsNextSpin() const {
  const engine::GameContext run = _contexts.GetGameContext(nullptr, nullptr);
  return run.Game() && !engine::AreBoardsLaidOut(run) &&
         !platform::Is<engine::GameOverInputState>(run.Game()->InputQueue.CurrentState());
}

std::shared_ptr<const engine::NextSpin> Appraiser::ThisFramesSpin() {
  const std::int64_t frame = platform::Application::Loop().FrameCount();
  if (!_spin || _frame != frame)
    _spin = std::make_shared<const engine::NextSpin>(_contexts.GetGameContext(nullptr, nullptr));
  _frame = frame;
  return _spin;
}

template <class Answer>
platform::Task<Answer> Appraiser::Reckon(std::function<Answer()> question) {
  return platform::Application::Loop().RunOnWorker([desk = _desk, question = std::move(question)] {
    const std::shared_lock atWork(desk->Guard);
    return desk->IsClosed ? Answer() : question();
  });
}

template <class Answer>
platform::Task<Answer> Appraiser::Ask(const platform::Component& asker,
                                      std::function<Answer(const engine::NextSpin& spin)> question) {
  const platform::Ref<const platform::Component> waiting(&asker);
  const std::int64_t number = ++_questions;
  _latestQuestions[&asker] = number;
  const Answer answer =
      co_await Reckon<Answer>([spin = ThisFramesSpin(), question = std::move(question)] { return question(*spin); });
  const auto latest = _latestQuestions.find(waiting.Get());
  const bool isLatest = latest != _latestQuestions.end() && latest->second == number;
  if (isLatest) _latestQuestions.erase(latest);
  if (!isLatest || waiting->IsDestroyed()) throw platform::CancelledException();
  co_return answer;
}

void Appraiser::Dispose() {
  _desk->IsClosed = true;
  const std::unique_lock allAreDone(_desk->Guard);
}

platform::Task<std::map<engine::Toll, double>> Appraiser::ChancesToPay(std::vector<engine::Toll> tolls) {
  return Reckon<std::map<engine::Toll, double>>([spin = ThisFramesSpin(), tolls = std::move(tolls)] {
    std::map<engine::Toll, double> chances;
    for (const engine::Toll& toll : tolls) chances[toll] = spin->ChanceToPay(toll);
    return chances;
  });
}

platform::Task<engine::NextSpin::Range> Appraiser::UsualGains(const platform::Component& asker, std::int32_t stake) {
  return Ask<engine::NextSpin::Range>(asker, [=](const auto& spin) { return spin.UsualGains(stake); });
}

platform::Task<engine::NextSpin::Chances> Appraiser::ChancesOfPick(const platform::Component& asker) {
  return Ask<engine::NextSpin::Chances>(asker, [](const auto& spin) { return spin.ChancesOfPick(); });
}

platform::Task<double> Appraiser::ChanceToPay(const platform::Component& asker, std::int32_t stake) {
  return Ask<double>(asker, [=](const auto& spin) { return spin.ChanceToPay(stake); });
}

bool Appraiser::KnowsGainByLevelling(const IBaseEntityAsset& relic) const {
  const auto isThis = [&](const auto& owned) { return owned->TypeId() == relic.Id(); };
  return KnowsNextSpin() &&
         std::ranges::any_of(_contexts.GetGameContext(nullptr, nullptr).Game()->Inventory.Relics(), isThis);
}

platform::Task<std::int64_t> Appraiser::GainByLevelling(const platform::Component& asker,
                                                        const IBaseEntityAsset& relic) {
  return Ask<std::int64_t>(asker, [id = relic.Id()](const auto& spin) { return spin.GainByLevelling(id); });
}

}  // namespace client
