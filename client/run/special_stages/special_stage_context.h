// Works out from content what is special about the stages of the open run. Stages are counted from 0, and any index
// will do.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "client/ui/special_stages/display_config.h"
#include "platform/container/container.h"
#include "platform/reactive/property.h"

namespace engine {
class GameContextProvider;
class IGameModifier;
enum class RarityType : std::int32_t;
struct SimpleVector2Int;
struct Toll;
}  // namespace engine

namespace client {

class Foes;
class GameDataController;
enum class StageDifficulty : std::int32_t;
class GameModifierAsset;
class IMetaEngineBridge;
class RelicMetaContext;
class ShopContext;
class VarnholdResourceProvider;

class SpecialStageContext final : public platform::IInitializable, public platform::IDisposable {
 public:
  using Types = std::vector<SpecialStageDisplayType>;

  SpecialStageContext(const VarnholdResourceProvider& resourceProvider, IMetaEngineBridge& metaEngineBridge,
                      GameDataController& gameData, const engine::GameContextProvider& contexts,
                      const RelicMetaContext& relicSlots, const ShopContext& shop, const Foes& foes)
      : _resourceProvider(resourceProvider),
        _metaEngineBridge(metaEngineBridge),
        _gameData(gameData),
        _contexts(contexts),
        _relicSlots(relicSlots),
        _shop(shop),
        _foes(foes) {}
  void Initialize() override;
  void Dispose() override { _subscriptions.Dispose(); }

  // Of the stage that is being played: its difficulty, its end event, and on new ground the record and the chests.
  platform::ReadOnlyReactiveProperty<Types> SpecialStageDisplayTypes() const { return _specialStageDisplayTypes; }

  // The same of any stage.
  Types GetCurrentStageDisplaysData(std::int32_t stageIndex) const;

  // What makes this run unlike others in its world.
  std::vector<platform::Ptr<const GameModifierAsset>> GetNamedModifiers() const;

  engine::Toll GetToll(std::int32_t stageIndex, platform::Ptr<const engine::IGameModifier> bargain = {}) const;
  // Between two stages the board may be about to grow, and whoever chooses there chooses for the larger one.
  engine::SimpleVector2Int GetNextBoard() const;
  // Whatever the world says of it, a stage that meets a curse is hard, and one for which the run has been given spins
  // isn't for want of them. The run's road decides which ones meet any.
  StageDifficulty GetStageDifficulty(std::int32_t stageIndex) const;
  std::optional<SpecialStageDisplayType> GetDifficulty(std::int32_t stageIndex) const;
  // What follows it. A shop that is still locked is nothing, and nothing follows a world's last stage.
  std::optional<SpecialStageDisplayType> GetEndEvent(std::int32_t stageIndex) const;
  // How many the player has to collect before one can follow the stage.
  std::int32_t GetMissingRelics(std::int32_t stageIndex) const;
  // The chests that its milestone holds.
  Types GetChests(std::int32_t stageIndex) const;
  bool IsMidRunShopUnlocked() const;

 private:
  void TryPlaySpecialStage(std::int32_t currentStageIndex);
  bool IsNewGround(std::int32_t stageIndex) const;
  bool HasMoreSpins(std::int32_t stageIndex) const;

  const VarnholdResourceProvider& _resourceProvider;
  IMetaEngineBridge& _metaEngineBridge;
  GameDataController& _gameData;
  const engine::GameContextProvider& _contexts;
  const RelicMetaContext& _relicSlots;
  const ShopContext& _shop;
  const Foes& _foes;

  bool _shouldShowNewHighScore = false;      // once in a run
  std::optional<std::int32_t> _recordStage;  // where it would be broken
  platform::ReactiveProperty<Types> _specialStageDisplayTypes;
  platform::DisposalList _subscriptions;
};

}  // namespace client
