#include "client/run/special_stages/special_stage_context.h"

#include <algorithm>

#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/requests/unlock_query.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/rewards/client_rewards.h"
#include "client/state/equipment/relic_slots.h"
#include "client/state/shop/shop_context.h"
#include "engine/api/forecast.h"
#include "engine/config/game_config.h"
#include "engine/config/lockers/feature_lockers.h"
#include "engine/config/worlds/stage.h"
#include "engine/config/worlds/stage_events.h"
#include "engine/config/worlds/world.h"
#include "engine/logic/modifiers/temporal_symbols.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/enumerations/run_types.h"
#include "engine/model/run/game.h"

namespace client {

using namespace platform;

namespace {
constexpr std::int32_t StagesToPrepare = 2;
}

void SpecialStageContext::Initialize() {
  const std::optional<std::int32_t> best = _gameData.BestStageIndex();
  _shouldShowNewHighScore =
      best && *best != _gameData.StageCompletedIndex().Data().Value() && !_gameData.IsInTournament();
  _gameData.PresentStageIndex()
      .Visual()
      .Subscribe([this](std::int64_t stage) { TryPlaySpecialStage(static_cast<std::int32_t>(stage)); })
      .AddTo(_subscriptions);
}

void SpecialStageContext::TryPlaySpecialStage(std::int32_t currentStageIndex) {
  const auto completed = static_cast<std::int32_t>(_gameData.StageCompletedIndex().Data().Value());
  const std::int32_t stage = std::max(currentStageIndex, completed);
  if (IsNewGround(stage) && std::exchange(_shouldShowNewHighScore, false)) _recordStage = stage;
  _specialStageDisplayTypes.Set(GetCurrentStageDisplaysData(stage));
}

bool SpecialStageContext::IsNewGround(std::int32_t stageIndex) const {
  return stageIndex >= _gameData.BestStageIndex().value_or(0);
}

SpecialStageContext::Types SpecialStageContext::GetCurrentStageDisplaysData(std::int32_t stageIndex) const {
  Types types;
  if (const auto difficulty = GetDifficulty(stageIndex)) types.push_back(*difficulty);
  if (const auto endEvent = GetEndEvent(stageIndex)) types.push_back(*endEvent);
  if (stageIndex == _recordStage) types.push_back(SpecialStageDisplayType::NewHighScore);
  if (IsNewGround(stageIndex)) std::ranges::copy(GetChests(stageIndex), std::back_inserter(types));
  return types;
}

Ptr<engine::Game> SpecialStageContext::Run() const { return _contexts.GetGameContext(nullptr, nullptr).Game(); }

std::vector<Ptr<const GameModifierAsset>> SpecialStageContext::GetNamedModifiers() const {
  std::vector<Ptr<const GameModifierAsset>> named;
  const Ptr<engine::Game> run = Run();
  if (!run) return named;
  for (const engine::IGameModifier& modifier : run->ActiveModifiers.GetAll<engine::IGameModifier>()) {
    if (const auto asset = _resourceProvider.GetGameModifierAsset(modifier.Id)) named.push_back(asset);
  }
  return named;
}

engine::SimpleVector2Int SpecialStageContext::GetNextBoard() const {
  return engine::BoardSizeInNextSpin(_contexts.GetGameContext(nullptr, nullptr));
}

engine::Toll SpecialStageContext::GetToll(std::int32_t stageIndex) const {
  return engine::GetToll(_contexts.GetGameContext(nullptr, nullptr), stageIndex);
}

StageDifficulty SpecialStageContext::GetStageDifficulty(std::int32_t stageIndex) const {
  const StageDifficulty ofWorld = _resourceProvider.GetWorldAsset(_gameData.WorldId())->GetStageDifficulty(stageIndex);
  const bool isMadeHard = ofWorld == StageDifficulty::Normal && !GetCurses(stageIndex).IsEmpty();
  return isMadeHard ? StageDifficulty::Hard : ofWorld;
}

std::optional<SpecialStageDisplayType> SpecialStageContext::GetDifficulty(std::int32_t stageIndex) const {
  const StageDifficulty difficulty = GetStageDifficulty(stageIndex);
  if (difficulty == StageDifficulty::Normal) return std::nullopt;
  return difficulty == StageDifficulty::Hard ? SpecialStageDisplayType::HardStage
                                             : SpecialStageDisplayType::ExtremeStage;
}

OrderedMap<Guid, std::int32_t> SpecialStageContext::GetCurses(std::int32_t stageIndex) const {
  OrderedMap<Guid, std::int32_t> curses;
  const auto count = [&curses](const std::vector<Guid>& symbols) {
    for (const Guid& id : symbols) ++curses[id];
  };
  const auto stage = _resourceProvider.GetWorld(_gameData.WorldId()).StageAt(stageIndex);
  if (stage && stage->ChallengeData) count(stage->ChallengeData->TemporalSymbols);
  // Others are brought by the run's own rules.
  const Ptr<engine::Game> run = Run();
  if (!run) return curses;
  for (const auto& visit : run->ActiveModifiers.GetAll<engine::StageSymbolsGameModifier>()) {
    if (visit.StageNumber == stageIndex + 1) count(visit.SymbolsToAdd);
  }
  return curses;
}

Ptr<const IBaseEntityAsset> SpecialStageContext::GetFoe(std::int32_t stageIndex) const {
  if (!GetDifficulty(stageIndex)) return nullptr;
  const auto curses = GetCurses(stageIndex);
  return curses.IsEmpty() ? nullptr : _resourceProvider.GetEntity(curses.begin()->first);
}

OrderedMap<Guid, std::int32_t> SpecialStageContext::GetPresentCurses() const {
  OrderedMap<Guid, std::int32_t> curses;
  const Ptr<engine::Game> run = Run();
  if (!run) return curses;
  for (const engine::Symbol& symbol : run->Inventory.GetSymbols()) {
    if (_resourceProvider.GetSymbol(symbol.TypeId())->IsCurse()) ++curses[symbol.TypeId()];
  }
  return curses;
}

std::int32_t SpecialStageContext::CountCursesInNextSpin() const {
  const auto curses = _gameData.IsBetweenStages()
                          ? GetCurses(static_cast<std::int32_t>(_gameData.StageCompletedIndex().Data().Value()))
                          : GetPresentCurses();
  std::int32_t sum = 0;
  for (const auto& [id, count] : curses) sum += count;
  return sum;
}

std::vector<Ptr<const SymbolAsset>> SpecialStageContext::GetVillains(std::int32_t stageIndex) const {
  std::vector<Ptr<const SymbolAsset>> villains;
  for (const auto& [id, count] : GetCurses(stageIndex)) villains.push_back(_resourceProvider.GetSymbol(id));
  if (stageIndex + 1 != _gameData.WorldStagesCount() && villains.size() > 1) villains.resize(1);
  return villains;
}

Ptr<const IBaseEntityAsset> SpecialStageContext::GetBoss() const {
  const auto last = static_cast<std::int32_t>(_gameData.WorldStagesCount()) - 1;
  return GetDifficulty(last) == SpecialStageDisplayType::ExtremeStage ? GetFoe(last) : nullptr;
}

Ptr<const IBaseEntityAsset> SpecialStageContext::GetBossAhead() const {
  const std::int64_t stagesLeft = _gameData.WorldStagesCount() - 1 - _gameData.StageCompletedIndex().Data().Value();
  const bool isNear = stagesLeft >= 0 && stagesLeft <= StagesToPrepare;
  return isNear ? GetBoss() : nullptr;
}

std::vector<Ptr<const SymbolAsset>> SpecialStageContext::GetCursesAhead() const {
  std::vector<Ptr<const SymbolAsset>> ahead;
  const auto add = [&ahead](Ptr<const SymbolAsset> curse) {
    if (curse && std::ranges::count(ahead, curse) == 0) ahead.push_back(curse);
  };
  // Who dozes in the run's last spin does nothing more that one could prepare for.
  const bool isLastSpin = _gameData.StageCompletedIndex().Data().Value() + 1 == _gameData.WorldStagesCount() &&
                          _gameData.RemainingSpins().Value() <= 1;
  if (!isLastSpin) add(As<const SymbolAsset>(GetBossAhead()));
  const auto present = static_cast<std::int32_t>(_gameData.StageCompletedIndex().Data().Value());
  for (std::int32_t stage = present + 1; stage <= present + StagesToPrepare; ++stage) {
    for (const auto& villain : GetVillains(stage)) add(villain);
  }
  return ahead;
}

std::vector<Ptr<const SymbolAsset>> SpecialStageContext::GetCursesBeatenBy(const IBaseEntityAsset& item) const {
  std::vector<Ptr<const SymbolAsset>> beaten;
  const auto ask = [&](Ptr<const SymbolAsset> curse) {
    if (curse->Names(item)) beaten.push_back(curse);
  };
  for (const auto& [id, count] : GetPresentCurses()) ask(_resourceProvider.GetSymbol(id));
  if (beaten.empty()) std::ranges::for_each(GetCursesAhead(), ask);
  return beaten;
}

std::optional<SpecialStageDisplayType> SpecialStageContext::GetEndEvent(std::int32_t stageIndex) const {
  using enum SpecialStageDisplayType;
  if (stageIndex + 1 == _gameData.WorldStagesCount()) return std::nullopt;
  const auto stage = _resourceProvider.GetWorld(_gameData.WorldId()).StageAt(stageIndex);
  if (!stage) return std::nullopt;
  const Ref<const engine::IStageEndEventMetadata>& event = stage->EndEvent;

  if (event.As<const engine::InGameShopStageEndEventMetadata>() && IsMidRunShopUnlocked()) return MidRunShop;
  if (event.As<const engine::QuestionMarkStageEndEventMetadata>()) return QuestionMark;
  if (event.As<const engine::RelicPickStageEndEventMetadata>()) {
    if (GetMissingRelics(stageIndex) == 0) return RelicPicker;
    // Without a shop nobody can do anything about it.
    return _shop.IsFeatureUnlocked().Value() ? std::optional(RelicPickerLocked) : std::nullopt;
  }
  if (const auto pick = event.As<const engine::SymbolPickStageEndEventMetadata>()) {
    const engine::EntityPickMetadataEditorProxy& offer = pick->SymbolPickMetadataEditorProxy;
    if (offer.AmountOfUpgraded > 0) return PickSymbolUpgrade;
    if (!offer.ForceRarities.empty()) return GetForcedPickerRarityDisplayType(offer.ForceRarities.front());
  }
  if (const auto replacement = event.As<const engine::ReplaceSymbolsStageEndEventMetadata>()) {
    if (replacement->ReplacementStrategyType == engine::ReplacementStrategyType::UpgradeSymbol) {
      return StageEndSymbolUpgrade;
    }
  }
  return std::nullopt;
}

std::int32_t SpecialStageContext::GetMissingRelics(std::int32_t stageIndex) const {
  const RelicMetaContext::Slot slot = _relicSlots.TryGetSlotOfStage(stageIndex);
  const engine::HeroType hero = _gameData.CurrentHero();
  if (!slot || slot->IsUnlockedForGame(hero)) return 0;
  return slot->AmountOfRelicsNeededToUnlocked - _relicSlots.GetOwnedAmountOfRelics(*slot, hero);
}

SpecialStageContext::Types SpecialStageContext::GetChests(std::int32_t stageIndex) const {
  const auto milestone = _gameData.StageCompletedNumberToMilestone().Find(stageIndex + 1);
  if (!milestone) return {};
  Types chests;
  for (const ClientRewardData& reward : ToClientRewards((*milestone)->MilestoneRewards, _resourceProvider)) {
    if (reward.ChestId) chests.push_back(GetSpecialStageChestDisplayType(reward.Rarity.value()));
  }
  return chests;
}

bool SpecialStageContext::IsMidRunShopUnlocked() const {
  const auto& lockers = *_resourceProvider.GetGameConfig().Data().InGameFeaturesContentLockers;
  const auto locker = lockers.GetInGameFeatureContentLocker(engine::FeatureType::InGameShop);
  return !locker || IsUnlocked(_metaEngineBridge, *locker);
}

}  // namespace client
