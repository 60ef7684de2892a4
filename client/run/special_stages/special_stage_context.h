// Finds out from the content what is special about the stages of the open run. Stages are counted from 0. Any index is
// allowed.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "client/ui/special_stages/display_config.h"
#include "platform/container/container.h"
#include "platform/reactive/property.h"

namespace engine {
class GameContextProvider;
struct Toll;
}  // namespace engine

namespace client {

class GameDataController;
class IMetaEngineBridge;
class VarnholdResourceProvider;
class VarnholdResourceQuery;

class SpecialStageContext final : public platform::IInitializable, public platform::IDisposable {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    IMetaEngineBridge& MetaBridge;
    GameDataController& GameData;
    const engine::GameContextProvider& Contexts;
    const VarnholdResourceQuery& Query;
  };

  using Types = std::vector<SpecialStageDisplayType>;

  explicit SpecialStageContext(const Needs& needs) : _needs(needs) {}
  void Initialize() override;
  void Dispose() override { _subscriptions.Dispose(); }

  // What is special about the present stage: its difficulty, what comes after it and, if no run has come so far before,
  // the record, the chests and the things it unlocks.
  platform::ReadOnlyReactiveProperty<Types> SpecialStageDisplayTypes() const { return _specialStageDisplayTypes; }

  // The same for any stage.
  Types GetCurrentStageDisplaysData(std::int32_t stageIndex) const;

  engine::Toll GetToll(std::int32_t stageIndex) const;
  std::optional<SpecialStageDisplayType> GetDifficulty(std::int32_t stageIndex) const;
  // What comes after the stage. Empty for a world's last stage, and for a shop that is still locked.
  std::optional<SpecialStageDisplayType> GetEndEvent(std::int32_t stageIndex) const;
  // The chests of the stage's milestone.
  Types GetChests(std::int32_t stageIndex) const;
  bool IsMidRunShopUnlocked() const;

 private:
  void TryPlaySpecialStage(std::int32_t stage);
  bool IsNewGround(std::int32_t stageIndex) const;

  const Needs _needs;

  bool _shouldShowNewHighScore = false;      // true only once in a run
  std::optional<std::int32_t> _recordStage;  // the stage in which the record would be broken
  platform::ReactiveProperty<Types> _specialStageDisplayTypes;
  platform::DisposalList _subscriptions;
};

}  // namespace client
