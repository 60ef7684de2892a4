/*
 * Turns a world's content and the player's progress into the list of what is special about a
 * stage. Initialize() decides whether this run can still set a record, then follows the visual
 * stage index; each change goes through TryPlaySpecialStage(), which may mark the record's stage
 * and then publishes the new list. The same list can be asked for any stage without publishing it.
 * Only the record depends on state kept here; the rest is looked up at each call.
 */
#include "client/run/special_stages/special_stage_context.h"

#include <algorithm>

#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/content/resource_query.h"
#include "client/infra/requests/unlock_query.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/rewards/client_rewards.h"
#include "engine/api/forecast.h"
#include "engine/config/game_config.h"
#include "engine/config/lockers/feature_lockers.h"
#include "engine/config/worlds/stage.h"
#include "engine/config/worlds/stage_events.h"
#include "engine/config/worlds/world.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/enumerations/run_types.h"

namespace client {

using namespace platform;

void SpecialStageContext::Initialize() {
  const std::optional<std::int32_t> best = _needs.GameData.BestStageIndex();
  // There is no record to beat without an earlier best, in a tournament, or when the run opens
  // with as many stages completed as the best index. This must be settled before the subscription
  // below, whose handler uses it.
  _shouldShowNewHighScore = best && *best != _needs.GameData.StagesCompleted() && !_needs.GameData.IsInTournament();
  _needs.GameData.PresentStageIndex()
      .Visual()
      .Subscribe([this](std::int64_t stage) { TryPlaySpecialStage(static_cast<std::int32_t>(stage)); })
      .AddTo(_subscriptions);
}

void SpecialStageContext::TryPlaySpecialStage(std::int32_t stage) {
  // The order of the conditions matters: the flag is used up only once new ground is reached. The
  // stage must be stored before the list is built in the next line, because the list compares
  // against it.
  if (IsNewGround(stage) && std::exchange(_shouldShowNewHighScore, false)) _recordStage = stage;
  _specialStageDisplayTypes.Set(GetCurrentStageDisplaysData(stage));
}

bool SpecialStageContext::IsNewGround(std::int32_t stageIndex) const {
  // With a best index of 6, stage 6 is already new and stage 5 isn't. Without a best, everything
  // from stage 0 on is new.
  return stageIndex >= _needs.GameData.BestStageIndex().value_or(0);
}

SpecialStageContext::Types SpecialStageContext::GetCurrentStageDisplaysData(std::int32_t stageIndex) const {
  Types types;
  if (const auto difficulty = GetDifficulty(stageIndex)) types.push_back(*difficulty);
  if (const auto endEvent = GetEndEvent(stageIndex)) types.push_back(*endEvent);
  // While no record stage is set, the empty optional equals no index. This stands before the early
  // return, so that it rests on the stored stage alone.
  if (stageIndex == _recordStage) types.push_back(SpecialStageDisplayType::NewHighScore);
  // Chests and unlocks are left out for stages that an earlier run has already reached.
  if (!IsNewGround(stageIndex)) return types;
  std::ranges::copy(GetChests(stageIndex), std::back_inserter(types));
  if (!_needs.Query.GetEntitiesThatUnlocksWhenFinishStage(_needs.GameData.CurrentHero(), stageIndex).empty())
    types.push_back(SpecialStageDisplayType::EntitiesUnlock);
  return types;
}

engine::Toll SpecialStageContext::GetToll(std::int32_t stageIndex) const {
  return engine::GetToll(_needs.Contexts.GetGameContext(nullptr, nullptr), stageIndex);
}

std::optional<SpecialStageDisplayType> SpecialStageContext::GetDifficulty(std::int32_t stageIndex) const {
  const StageDifficulty difficulty =
      _needs.Resources.GetWorldAsset(_needs.GameData.WorldId())->GetStageDifficulty(stageIndex);
  // Whatever is neither normal nor hard is shown as extreme, so a further difficulty would need
  // its own case here.
  if (difficulty == StageDifficulty::Normal) return std::nullopt;
  return difficulty == StageDifficulty::Hard ? SpecialStageDisplayType::HardStage
                                             : SpecialStageDisplayType::ExtremeStage;
}

std::optional<SpecialStageDisplayType> SpecialStageContext::GetEndEvent(std::int32_t stageIndex) const {
  using enum SpecialStageDisplayType;
  // With 10 stages, index 9 has nothing after it, whatever event its content names.
  if (stageIndex + 1 == _needs.GameData.WorldStagesCount()) return std::nullopt;
  const auto stage = _needs.Resources.GetWorld(_needs.GameData.WorldId()).StageAt(stageIndex);
  if (!stage) return std::nullopt;
  const Ref<const engine::IStageEndEventMetadata>& event = stage->EndEvent;

  // A locked shop doesn't return here but falls through to the checks below.
  if (event.As<const engine::InGameShopStageEndEventMetadata>() && IsMidRunShopUnlocked()) return MidRunShop;
  if (event.As<const engine::QuestionMarkStageEndEventMetadata>()) return QuestionMark;
  if (event.As<const engine::RelicPickStageEndEventMetadata>()) return RelicPicker;
  if (const auto pick = event.As<const engine::SymbolPickStageEndEventMetadata>()) {
    const engine::EntityPickMetadataEditorProxy& offer = pick->SymbolPickMetadataEditorProxy;
    // Upgrades take precedence over forced rarities, and of several rarities only the first
    // decides. A pick with neither isn't special and ends in the empty result.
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

SpecialStageContext::Types SpecialStageContext::GetChests(std::int32_t stageIndex) const {
  // Milestones are keyed by the number of stages completed, so finishing index 4 looks up 5.
  const auto milestone = _needs.GameData.StageCompletedNumberToMilestone().Find(stageIndex + 1);
  if (!milestone) return {};
  Types chests;
  for (const ClientRewardData& reward : ToClientRewards((*milestone)->MilestoneRewards, _needs.Resources)) {
    // Rewards that aren't chests are passed over. Each chest must come with a rarity, because
    // value() demands one.
    if (reward.ChestId) chests.push_back(GetSpecialStageChestDisplayType(reward.Rarity.value()));
  }
  return chests;
}

bool SpecialStageContext::IsMidRunShopUnlocked() const {
  const auto& lockers = *_needs.Resources.GetGameConfig().Data().InGameFeaturesContentLockers;
  const auto locker = lockers.GetInGameFeatureContentLocker(engine::FeatureType::InGameShop);
  // A feature without a locker counts as unlocked; testing that first also keeps the absent locker
  // from being dereferenced.
  return !locker || IsUnlocked(_needs.MetaBridge, *locker);
}

}  // namespace client
