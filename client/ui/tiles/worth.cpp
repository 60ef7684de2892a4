#include "client/ui/tiles/worth.h"

#include <algorithm>

#include "client/infra/content/assets/entity_assets.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/tutorial/tutorial_config.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/entity/metadata_references.h"
#include "engine/model/run/game.h"
#include "engine/model/run/input_states.h"
#include "platform/async/application.h"

namespace client {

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

bool Appraiser::KnowsNextSpin() const {
  const engine::GameContext run = _contexts.GetGameContext(nullptr, nullptr);
  return run.Game() && !engine::IsNextBoardLaidOut(run) &&
         !platform::Is<engine::GameOverInputState>(run.Game()->InputQueue.CurrentState());
}

bool Appraiser::KnowsGainBy(const IBaseEntityAsset& offered) const {
  if (!KnowsNextSpin()) return false;
  if (const auto symbol = platform::As<const SymbolAsset>(offered)) return symbol->Data().AppearsInPicker;
  const auto pick = platform::As<const engine::EntityPickInputState>(
      _contexts.GetGameContext(nullptr, nullptr).Game()->InputQueue.CurrentState());
  return pick && std::ranges::any_of(pick->EntityMetadataReferencesList,
                                     [&](const auto& option) { return option->EntityId() == offered.Id(); });
}

std::shared_ptr<const engine::NextSpin> Appraiser::ThisFramesSpin() {
  const std::int64_t frame = platform::Application::Loop().FrameCount();
  if (!_spin || _frame != frame)
    _spin = std::make_shared<const engine::NextSpin>(_contexts.GetGameContext(nullptr, nullptr));
  _frame = frame;
  return _spin;
}

platform::Task<std::int64_t> Appraiser::GainBy(const OptionalEntityInstance& offered) {
  const platform::Guid& id = offered.BaseAsset().Id();
  const auto reckon = [&](auto thing) {
    return platform::Application::Loop().RunOnWorker([spin = ThisFramesSpin(), thing] { return spin->GainBy(thing); });
  };
  return platform::Is<SymbolAsset>(offered.BaseAsset())
             ? reckon(engine::SymbolMetadataReferences(id, offered.BoosterId(), offered.IsUpgraded()))
             : reckon(engine::RelicMetadataReferences(id));
}

platform::Task<std::vector<std::int64_t>> Appraiser::GainsBy(Question question,
                                                             std::vector<engine::InstanceId> symbols) {
  return platform::Application::Loop().RunOnWorker([spin = ThisFramesSpin(), question, symbols] {
    std::vector<std::int64_t> gains;
    for (const engine::InstanceId symbol : symbols) gains.push_back(question(*spin, symbol));
    return gains;
  });
}

}  // namespace client
