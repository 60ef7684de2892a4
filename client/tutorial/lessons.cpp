/*
 * Teaches four features step by step in ordinary runs. Three lessons are coroutines that wait in
 * UntilDue() until the board is free and their own condition holds, while the one for the booster
 * pack starts directly when a shop opens. All four go through Teach(), which gives the guide one
 * cue for each step and waits until the lesson's isOver holds. They share TutorialGlobalData,
 * where the cues write the present step and Teach() writes 0 at the end.
 */
#include "client/tutorial/lessons.h"

#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/assets/equipment_asset.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/integration/mirrors/player_data.h"
#include "client/run/machine/game_state_handler.h"
#include "client/screens/mid_run_shop/model.h"
#include "client/state/shop/shop_context.h"
#include "client/state/tutorial/tutorial_global_data.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/ui/relics/relic_tile.h"
#include "client/ui/scenes/scenes_controller.h"
#include "engine/config/game_config.h"
#include "engine/config/shop/relic_shop.h"
#include "engine/config/tutorial/tutorial_config.h"
#include "engine/dto/equipment_dto.h"
#include "engine/dto/premium_shop_dto.h"
#include "engine/model/run/input_states.h"
#include "platform/async/application.h"

namespace client {

using platform::Task;

void FeatureLessons::Start() {
  const bool hasTutorial = !_needs->Resources.GetGameConfig().Data().TutorialConfig->TutorialWorldId.IsEmpty();
  if (!hasTutorial || _needs->GameData.IsInTutorial().Value()) return;
  TeachChest().Forget();
  TeachUpgrade().Forget();
  if (!_hasSeenSpinMultiplier.Value()) TeachSpinMultiplier().Forget();
  _needs->Events.MidRunShopOpened().Subscribe([this](auto shop) { OnMidRunShopOpened(*shop); }).AddTo(UntilDestroyed());
}

Task<> FeatureLessons::TeachChest() {
  const ShopContext& shop = _needs->Shop;
  const auto isOver = [&shop] { return !shop.IsFirstTimeOpeningRvGift().Value(); };
  if (isOver()) co_return;
  // An unknown number of gifts counts as 0. The lesson also stays back if the gift is opened while
  // it waits.
  co_await UntilDue([&] { return !isOver() && shop.HourlyGiftsAmount().Value().value_or(0) > 0; });
  co_await Teach(TutorialFeatureType::ShowChest,
                 {{10, "shopTab", "Tutorial/Shop Is Open"},
                  {20, "freeChest", "Tutorial/Free Chest"},
                  {30, "confirmButton", "Tutorial/Open It"}},
                 isOver);
}

Task<> FeatureLessons::TeachUpgrade() {
  const OwnedEquipment& owned = _needs->Relics.Owned();
  // Any relic above level index 0 ends the lesson, not only the one that is upgraded for free.
  const auto isOver = [&owned] {
    return std::ranges::any_of(owned, [](const auto& relic) { return relic.second->EquipmentLevelIndex() > 0; });
  };
  if (isOver()) co_return;
  const platform::Guid id =
      _needs->PlayerData.PremiumShopDto().Value()->Metadata->RelicChestFtueConfig.FreeUpgradeItemId;
  co_await UntilDue([&] {
    const auto* const relic = owned.Find(id);
    return relic && IsUpgradable(**relic) && _needs->Relics.IsFeatureUnlocked().Value() && !isOver() &&
           _needs->PlayerData.CanPay(engine::MetaGameResourceType::SoftCurrency,
                                     (*relic)->LevelUpCost()->SoftCurrencyCost);
  });

  TutorialGlobalData& tutorial = _needs->Tutorial;
  // Set before Teach() so that the item is known from the first step on. The hold resets it when
  // the coroutine ends, after the steps are over.
  tutorial.TutorialFreePermaItem = id;
  const platform::Hold named([&tutorial] { tutorial.TutorialFreePermaItem.reset(); });
  co_await Teach(TutorialFeatureType::ShowPermaItems,
                 {{15, "returnBackButton", "Tutorial/Leave The Shop"},
                  {20, "relicsTab", "Tutorial/Your Relics"},
                  {30, _needs->Resources.GetEquipment(id)->FileStem(), "Tutorial/Enough Copies"},
                  {50, "upgradeButton", "Tutorial/Upgrade It"}},
                 isOver);
}

Task<> FeatureLessons::TeachSpinMultiplier() {
  co_await UntilDue([this] {
    const auto state = _needs->Loop.NextInputState().Value().As<const engine::PreSpinInputState>();
    return state && state->SpinInvestmentOptions.size() > 1;
  });
  // Stored before the lesson is shown, so this one isn't repeated if the game is closed in the
  // middle of it.
  _hasSeenSpinMultiplier.Set(true);
  bool hasTried = false;
  // Declared after hasTried, so the subscription ends before the variable that it writes to.
  const platform::Subscription trying = _needs->Events.MultipleSpinAmountChange().Subscribe([&] { hasTried = true; });
  co_await Teach(TutorialFeatureType::ShowSpinMultiplier, {{20, "stake", "Tutorial/Stake"}},
                 [&] { return hasTried || !_needs->Loop.IsWaitingForSpinClick().Value(); });
}

void FeatureLessons::OnMidRunShopOpened(const MidRunShopModel& shop) {
  // Only the first offer is looked at: a free pack in second place doesn't start the lesson.
  const bool hasFreePack = !shop.BoosterPackOffer.empty() && shop.BoosterPackOffer.front().IsFree();
  // If the guide is busy, the lesson is dropped for this opening of the shop and not put off as in
  // UntilDue().
  if (!hasFreePack || !shop.IsFirstTimeOpeningMidRunShop || shop.IsReopenFromMidRunShop ||
      TutorialGuide::instance()->IsBusy())
    return;
  const auto& scenes = _needs->Scenes.OpenedScenesIndex();
  Teach(TutorialFeatureType::ShowBoosterPack,
        {{20, "pack", "Tutorial/Free Pack"}, {30, "confirmButton", "Tutorial/Take The Pack"}},
        [&scenes] {
          // Covers both ways out: the pack is being opened, or the shop was left without it.
          return scenes.Contains(SceneConsts::BoosterPackOpening) || !scenes.Contains(SceneConsts::MidRunShop);
        })
      .Forget();
}

Task<> FeatureLessons::UntilDue(Condition isDue) const {
  return platform::Application::Loop().WaitUntil([this, isDue] {
    // isDue comes last, so a lesson's own checks run only while the board is free.
    return _needs->Loop.IsWaitingForSpinClick().Value() && !_needs->Events.DelayChestFTUE().Value() &&
           !TutorialGuide::instance()->IsBusy() && isDue();
  });
}

Task<> FeatureLessons::Teach(TutorialFeatureType feature, std::vector<Step> steps, Condition isOver) {
  TutorialGlobalData& tutorial = _needs->Tutorial;
  std::vector<TutorialGuide::Cue> cues;
  for (const Step& step : steps) {
    // The callback keeps a copy of the step, because it is used after this loop has ended.
    cues.push_back(
        {step.Target, step.Term, [&tutorial, feature, step] { tutorial.SetFeatureState(feature, step.Number); }});
  }
  // The two holds are released in reverse order: first the one for pointing, then this one, so the
  // 0 is written last and no cue's step is left behind.
  const platform::Hold running([&tutorial, feature] { tutorial.SetFeatureState(feature, 0); });
  const platform::Hold pointing = TutorialGuide::instance()->PointAt(std::move(cues));
  co_await platform::Application::Loop().WaitUntil(isOver);
}

}  // namespace client
