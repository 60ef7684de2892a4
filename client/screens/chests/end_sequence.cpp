/*
 * Runs the last part of opening a chest: rewards, progress bars, the player's choice, then the
 * flight of the rewards. `ShowEndSequence` starts the summary and leaves it running while the
 * later steps play, and `SkipWait` lets it finish once a choice is made. The bars and the offer
 * are set up anew from the `GatchaOpenModel` each time, because the same component serves one
 * chest after another.
 */
#include "client/screens/chests/end_sequence.h"

#include <algorithm>
#include <cmath>

#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/screens/chests/level_popups.h"
#include "client/state/chests/gacha_level.h"
#include "client/ui/chests/gacha_progress_bar.h"
#include "client/ui/relic_slots/info_banner.h"
#include "client/ui/rewards/rewards_summary_window.h"
#include "client/ui/text/text.h"
#include "client/utils/async/async_task_utils.h"
#include "client/utils/async/pause.h"
#include "client/utils/audio/audio_link_manager.h"
#include "engine/config/shop/relic_chest.h"
#include "platform/device/input.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/ui/canvas.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;
using EndSequence = GachaEndInputSequence;

void EndSequence::Describe(Description<EndSequence>& type) {
  type.Members<&EndSequence::_rewardsSummaryWindow, &EndSequence::_places, &EndSequence::_progress,
               &EndSequence::_shopLevel, &EndSequence::_untilBetter, &EndSequence::_relicSlotInfoBannerController,
               &EndSequence::_gachaProgressBarController, &EndSequence::_chestXPText, &EndSequence::_inputs,
               &EndSequence::_priceText, &EndSequence::_originalPriceText, &EndSequence::_chestAmountText,
               &EndSequence::_closeButtons, &EndSequence::_tryBuyAnotherChestButton,
               &EndSequence::_openAnotherChestButton, &EndSequence::_tryWatchAdButton, &EndSequence::_playNewHeroButton,
               &EndSequence::_fakeNavBarAnimator>();
}

void EndSequence::Awake() {
  // Hides the promise at the last level: with a last index of 4 it is shown for levels 0 to 3. The
  // subscription follows the level's visual value and lasts until the component is destroyed.
  const auto onLevel = [this, last = LastGachaLevelIndex(_needs->Resources)](std::int32_t level) {
    _untilBetter->SetActive(level < last);
  };
  _needs->GachaLevel.GachaLevelIndex().Visual().Subscribe(onLevel).AddTo(UntilDestroyed());
}

Task<GatchaEndActionResult> EndSequence::ShowEndSequence(Ref<GatchaOpenModel> opening) {
  GetNode().SetActive(true);
  // Sets scale and size before the summary places the rewards in them.
  MakeRoomFor(*opening);
  // Clears the signal of an earlier chest, which would otherwise end the wait below at once.
  _allShown.Reset();
  // Kept as a task, because it ends only after the rewards have gone. Its callback signals the
  // earlier moment when all of them are shown.
  const Task<> summary =
      _rewardsSummaryWindow->ShowSummary(opening->Rewards, /*showInfoOnClick=*/true, [this] { _allShown.Give(); });
  co_await _allShown.Wait();
  {
    // Ignores taps on the rewards for a moment. A player who taps quickly would otherwise open the information of one
    // of them.
    const Weak<CanvasGroup> rewards = _rewardsSummaryWindow->GetNode().GetOrAdd<CanvasGroup>();
    rewards->SetInteractable(false);
    // Gives the taps back when the block is left, also by an exception. The check is needed
    // because the node may be gone by then.
    const Hold still([rewards] {
      if (rewards) rewards->SetInteractable(true);
    });
    co_await PlayProgress(opening);
  }
  const GatchaEndActionResult result = co_await ShowUserInputs(opening);

  _progress->SetActive(false);
  _fakeNavBarAnimator->SetBool("Show", true);
  _needs->Audio.PlaySound(AudioLinkType::GachaCardCollect);
  // Lets the summary go on from its wait. The node is hidden only after the summary has ended, or
  // the flight would be cut off.
  _rewardsSummaryWindow->SkipWait();
  co_await UnlessClosed(summary);
  GetNode().SetActive(false);
  co_return result;
}

// Hides the bar if this chest doesn't change it.
bool EndSequence::ShowsProgress(const GatchaOpenModel& opening) {
  return opening.NextRelicSlot.Metadata || opening.ChestData->Data().XpForOpening > 0;
}

// Makes the rewards as large as possible in the room above the bars.
void EndSequence::MakeRoomFor(const GatchaOpenModel& opening) const {
  constexpr Vector2 Place{326, 366};  // includes the gap to the next one
  constexpr float HeightOfProgress = 320;
  const float foot = ShowsProgress(opening) ? HeightOfProgress : 0;
  const Vector2 room = _places->Parent()->Size() - Vector2{0, foot};
  // Takes the columns that fit the width, then checks the height of the rows. With 5 rewards in a
  // room of 1000 by 1200, a scale of 1.3 gives 2 columns and 3 rows, 1427 high, which is too much.
  // Nine steps of 2% lead to about 1.08 and a height of 1190, which fits. A room narrower than one
  // place gives zero columns and so endless rows, and the scale shrinks further.
  const auto fits = [&](float scale) {
    const float rows = std::ceil(static_cast<float>(opening.Rewards.size()) / std::floor(room.X / scale / Place.X));
    return rows * Place.Y * scale <= room.Y;
  };
  float scale = 1.3f;
  while (!fits(scale)) scale *= 0.98f;
  // Moves up by half of the height that the bars take, 160 for 320, which centres the rewards in
  // the rest.
  _places->SetAnchoredPosition({0, foot / 2});
  _places->SetLocalScale({scale, scale, 1});
  // Divides by the scale because the local scale multiplies it again: a width of 1080 at 1.2 is
  // set as 900 and appears as 1080.
  _places->SetSize(room / scale);
}

// Needs a next slot in the model; `PlayProgress` calls it only if there is one.
ProgressBarModel EndSequence::RelicSlotProgress(const GatchaOpenModel& opening) const {
  const RelicSlotMetaData& first = *opening.NextRelicSlot.Metadata;
  const HeroKey hero = first.KeyFor(opening.NextRelicSlot.Hero);
  const auto relicsNeeded = [slots = &_needs->Slots, &first](std::int32_t index) -> std::optional<std::int32_t> {
    const auto slot = slots->TryGetRelicSlotMetaData(first.IsHeroSpecific, index);
    return slot ? std::optional(slot->AmountOfRelicsNeededToUnlocked) : std::nullopt;
  };
  // Counts to the slot that is now the next. If all slots are unlocked, counts to the end of the last one.
  const std::int32_t relics = _needs->Slots.RelicAmount(hero);
  // The needed amounts are totals, as relics aren't subtracted from slot to slot. With needs of 5,
  // 10 and 20, 12 relics move from slot 0 to slot 2 and the bar ends at 12. With 25 relics it also
  // stops at slot 2, as there is no slot 3, and the amount is capped at 20.
  std::int32_t last = first.SlotIndex;
  while (relics >= relicsNeeded(last) && relicsNeeded(last + 1)) ++last;
  return ProgressBarModel::CreateRelicSlotProgress({first.SlotIndex, opening.PreRelicAmount},
                                                   {last, std::min(relics, *relicsNeeded(last))}, relicsNeeded);
}

Task<> EndSequence::PlayProgress(Ref<GatchaOpenModel> opening) {
  const auto [slot, hero] = opening->NextRelicSlot;
  const std::int32_t experience = opening->ChestData->Data().XpForOpening;
  _chestXPText->SetParams(experience);
  _shopLevel->SetActive(experience > 0);
  _progress->SetActive(ShowsProgress(*opening));
  // Collects the bars so that they run side by side; the method goes on when all have ended.
  std::vector<Task<>> bars;
  if (slot) {
    const Ptr<const HeroAsset> heroAsset = hero ? Ptr<const HeroAsset>(_needs->Resources.GetHero(*hero)) : nullptr;
    bars.push_back(_relicSlotInfoBannerController->PlayRelicSlotInfoBannerSequence(
        heroAsset, *slot, RelicSlotProgress(*opening), DestroyToken()));
  } else {
    // The banner may still be active from an earlier chest that had a slot.
    bars.push_back(_relicSlotInfoBannerController->DeactivateIfActive());
  }
  if (experience > 0) {
    bars.push_back(_gachaProgressBarController->SlideToDataValues(
        [scenes = &_needs->Scenes](std::int32_t levelIndex) { return ShowGachaLevelUpPopup(*scenes, levelIndex); }));
  }
  co_await UnlessClosed(WhenAll(std::move(bars)));
  opening->ChestExperience.Dispose();
}

// Players who tap quickly would buy another chest without having seen its price. A canvas group ignores their taps,
// because the button itself would turn grey and back.
Task<> EndSequence::SellOnceTapsHaveStopped() {
  constexpr float SecondsOfRest = 0.6f;
  // Each new press starts the rest again: after one at 10.0 seconds the button opens at 10.6, but
  // another at 10.4 moves this to 11.0.
  const auto hasStopped = [] {
    return Application::Loop().Seconds(Clock::Real) >= TheInput().WhenPointerLastWentDown() + SecondsOfRest;
  };
  const Weak<CanvasGroup> button = _tryBuyAnotherChestButton->GetNode().GetOrAdd<CanvasGroup>();
  button->SetInteractable(false);
  co_await WaitUntil(hasStopped, DestroyToken());
  button->SetInteractable(true);
}

Task<GatchaEndActionResult> EndSequence::ShowUserInputs(Ref<GatchaOpenModel> opening) {
  const std::int32_t price = opening->NextPrice.value_or(0);
  _priceText->SetParams(price);
  // Shows the original price only beside a lower one, such as 100 beside 80, and not if both are
  // equal.
  _originalPriceText->GetNode().SetActive(price < opening->OriginalPrice);
  _originalPriceText->SetText(std::to_string(opening->OriginalPrice));
  _chestAmountText->SetParams(opening->AmountOfSameChestType);
  _inputs->SetInteger("StateAnimator", static_cast<std::int32_t>(opening->GetGatchaActionInput()));

  using enum GatchaEndActionResult;
  Answer<GatchaEndActionResult> choice;
  // Removes the handlers when this coroutine ends. They refer to the local `choice`, while the
  // buttons live on and are used for the next chest.
  DisposalList taps;
  const auto offer = [&](Button& button, GatchaEndActionResult result) {
    button.Clicked.Add([&choice, result] { choice.Give(result); }).AddTo(taps);
  };
  for (const Weak<Button>& button : _closeButtons) offer(*button, Exit);
  offer(*_tryBuyAnotherChestButton, TryBuyAnother);
  offer(*_openAnotherChestButton, OpenAnotherChest);
  offer(*_tryWatchAdButton, WatchAd);
  offer(*_playNewHeroButton, PlayNewHero);
  // Runs beside the wait for a choice, so the other buttons can be used at once.
  SellOnceTapsHaveStopped().Forget();
  const GatchaEndActionResult result = co_await choice.Wait();
  // Takes the offer away as soon as a choice is made, before the rewards fly.
  _inputs->SetInteger("StateAnimator", static_cast<std::int32_t>(GatchaActionInputType::Hide));
  co_return result;
}

}  // namespace client
