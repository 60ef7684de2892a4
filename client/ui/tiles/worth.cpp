#include "client/ui/tiles/worth.h"

#include <algorithm>

#include "client/infra/content/assets/entity_assets.h"
#include "client/ui/text/terms/term.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/tutorial/tutorial_config.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/run/game.h"
#include "engine/model/run/input_states.h"
#include "platform/async/application.h"
#include "platform/async/cancellation.h"
#include "platform/scene/component.h"

namespace client {

namespace {

bool AreAlike(const engine::Inventory& inventory, engine::InstanceId id, engine::InstanceId otherId) {
  const auto symbol = inventory.GetSymbolByInstanceId(id), other = inventory.GetSymbolByInstanceId(otherId);
  return symbol && other && symbol->TypeId() == other->TypeId() && symbol->Counter() == other->Counter() &&
         symbol->References.IsUpgraded() == other->References.IsUpgraded() &&
         symbol->References.BoosterId() == other->References.BoosterId();
}

}  // namespace

std::optional<engine::Worth> WorthBeforeSpin(const engine::GameContextProvider& context, const IBaseEntityAsset& asset,
                                             bool isUpgraded, std::optional<std::int32_t> count,
                                             std::optional<platform::Guid> boosterId) {
  const auto symbol = platform::As<const SymbolAsset>(asset);
  if (!symbol) return engine::Worth();
  if (symbol->HasRandomWorth()) return std::nullopt;
  try {
    return engine::WorthInNextSpin(context.GetGameContext(nullptr, nullptr), symbol->Data(), isUpgraded, count,
                                   boosterId);
  } catch (const platform::Exception&) {
    return std::nullopt;
  }
}

std::string TellChance(double chance) {
  constexpr double Certain = 0.995;
  if (chance >= Certain) return {};
  constexpr std::pair<double, Term> Words[] = {{0.65, Term{"Picker/Chance/Likely"}},
                                               {0.35, Term{"Picker/Chance/Even"}},
                                               {1 - Certain, Term{"Picker/Chance/Unlikely"}}};
  for (const auto& [least, word] : Words) {
    if (chance >= least) return word();
  }
  return Term{"Picker/Chance/None"}();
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
platform::Task<Answer> Appraiser::Ask(const platform::Component& asker,
                                      std::function<Answer(const engine::NextSpin& spin)> question) {
  const platform::Ref<const platform::Component> waiting(&asker);
  const std::int64_t number = ++_questions;
  _latestQuestions[&asker] = number;
  const Answer answer = co_await platform::Application::Loop().RunOnWorker(
      [desk = _desk, spin = ThisFramesSpin(), question = std::move(question)] {
        const std::shared_lock atWork(desk->Guard);
        return desk->IsClosed ? Answer() : question(*spin);
      });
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

platform::Task<engine::NextSpin::Outlook> Appraiser::GainAsItIs(const platform::Component& asker) {
  return Ask<engine::NextSpin::Outlook>(asker, [](const auto& spin) { return spin.GainAsItIs(); });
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

platform::Task<std::vector<std::int64_t>> Appraiser::GainsBy(const platform::Component& asker, Question question,
                                                             std::vector<engine::InstanceId> symbols) {
  // Chance would tell them apart, so one of them speaks for all, whichever page asks.
  const engine::Inventory& inventory = _contexts.GetGameContext(nullptr, nullptr).Game()->Inventory;
  for (engine::InstanceId& symbol : symbols) {
    const auto owned = inventory.GetSymbols();
    const auto first = std::ranges::find_if(
        owned, [&](const engine::Symbol& other) { return AreAlike(inventory, other.InstanceId, symbol); });
    if (first != owned.end()) symbol = (*first).InstanceId;
  }
  return Ask<std::vector<std::int64_t>>(asker, [desk = _desk, question, symbols](const auto& spin) {
    std::map<engine::InstanceId, std::int64_t> known;
    std::vector<std::int64_t> gains;
    for (const engine::InstanceId symbol : symbols) {
      const auto [gain, isNew] = known.try_emplace(symbol);
      if (isNew && !desk->IsClosed) gain->second = question(spin, symbol);
      gains.push_back(gain->second);
    }
    return gains;
  });
}

}  // namespace client
