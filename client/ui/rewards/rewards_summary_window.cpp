/*
 * Runs a reward summary as one coroutine: elements appear in turn, the player gets time to read,
 * the elements fly to their counters, and the window is cleared. ShowSummary drives these steps,
 * and _summaryObjects carries each element with its target from ShowElements to FlyElements. Taps
 * don't change the flow directly. They set a flag, cancel a token or give an answer, which the
 * steps check or wait for, so ShowSummary resets all three before it starts. Clear runs at the
 * end, also after an error, and only then can another summary open.
 */
#include "client/ui/rewards/rewards_summary_window.h"

#include "client/infra/content/assets/equipment_asset.h"
#include "client/infra/content/resource_provider.h"
#include "client/state/bars/top_bar_requests.h"
#include "client/ui/descriptions/description_parser.h"
#include "client/ui/fader/ui_fader.h"
#include "client/ui/reward_icons/reward_icon_provider.h"
#include "client/ui/scenes/scene_controller.h"
#include "client/ui/scenes/scenes_controller.h"
#include "client/ui/text/terms/term.h"
#include "client/utils/async/async_task_utils.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/async/task_extensions.h"
#include "platform/motion/node_tweens.h"
#include "platform/scene/component_type.h"
#include "platform/text/localization.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

namespace {

constexpr Term NameAndDescription{"Items/What It Does"};

// The targets of these rewards are in the run's scene, which may not be drawn now.
bool FliesIntoTheRun(ClientRewardType type) {
  using enum ClientRewardType;
  return type == SpinToken || type == RemoveToken || type == RerollToken;
}

Task<> HoldUntilEnd(Task<> task, Hold hold) {
  co_await task.End();
  hold.Dispose();
}

}  // namespace

void SummaryElement::Describe(Description<SummaryElement>& type) {
  type.Members<&SummaryElement::_body, &SummaryElement::_rewardItemDisplay, &SummaryElement::_whatItDoes,
               &SummaryElement::_rarityGlows, &SummaryElement::_focusImage, &SummaryElement::_rarityFocusColors,
               &SummaryElement::_enterDuration, &SummaryElement::_tellsPurpose>()
      .Tagged(Optional{"_whatItDoes"});
}

Task<> SummaryElement::Show(ClientRewardData reward, bool showInfoOnClick) {
  // Destroys the body here, because it may have another parent by then.
  UntilDestroyed().Add(Hold([body = _body] {
    if (body) body->Destroy();
  }));
  // A reward without a rarity counts as Common.
  const auto rarity = static_cast<std::size_t>(reward.Rarity.value_or(engine::RarityType::Common));
  _focusImage->SetColor(_rarityFocusColors.at(rarity));
  // Common has no glow, so the index is one lower: Rare is 1 and uses glow 0.
  if (rarity > 0) _rarityGlows.at(rarity - 1)->SetActive(true);
  // Read before the reward is moved into the tile below.
  const std::optional<Guid> relic =
      reward.ClientRewardType == ClientRewardType::Equipment ? reward.TypeId : std::nullopt;
  _rewardItemDisplay->Show({std::move(reward)}, {.ShowOnClick = showInfoOnClick}).Forget();
  if (_tellsPurpose) {
    _rewardItemDisplay->ShowPurpose();
    _rewardItemDisplay->LetterForVellum();
  }
  if (_whatItDoes) _whatItDoes->GetNode().Parent()->SetActive(relic.has_value());
  if (_whatItDoes && relic) {
    _whatItDoes->SetText(NameAndDescription(_needs->Resources.GetEquipment(*relic)->Name(),
                                            _needs->Descriptions.GetItemDescription(*relic, false, false)));
  }

  // Grows from half size on the real clock, so a slowed or paused game doesn't hold it up.
  _body->SetLocalScale({0.5f, 0.5f, 1});
  return TweenScale(*_body, {1, 1, 1}, _enterDuration).SetEase(Ease::OutElastic).SetClock(Clock::Real).Wait();
}

Task<Arrival> SummaryElement::Fly(Flight flight) {
  if (!_body) return Task<Arrival>::FromResult({});
  // If the appearance was cut short, the entrance may still be running, and its tween would change
  // the scale during the flight.
  KillTweensOf(*_body);
  flight.Carrier = _body;
  return _rewardItemDisplay->FlyToTarget(_rewardItemDisplay->RewardsData().front(), std::move(flight));
}

void RewardsSummaryWindow::Describe(Description<RewardsSummaryWindow>& type) {
  type.Members<
          &RewardsSummaryWindow::_summaryElementPrefab, &RewardsSummaryWindow::_summaryElementsContainer,
          &RewardsSummaryWindow::_timeBetweenSummaryElements, &RewardsSummaryWindow::_timeBetweenFlyingSummaryElements,
          &RewardsSummaryWindow::_timeFlyingSummaryElements, &RewardsSummaryWindow::_timeFlyingScaleDownSummaryElements,
          &RewardsSummaryWindow::_clickToContinueFlyToTarget, &RewardsSummaryWindow::_waitForClickOnScreenToContinue,
          &RewardsSummaryWindow::_fadeBackgroundWhenFlying, &RewardsSummaryWindow::_scaleOfOneAlone,
          &RewardsSummaryWindow::_askForTap, &RewardsSummaryWindow::_fader, &RewardsSummaryWindow::_plainElementPrefab,
          &RewardsSummaryWindow::_plainElementsContainer>()
      .Tagged(Optional{"_askForTap"})
      .Tagged(Optional{"_fader"})
      .Tagged(Optional{"_plainElementPrefab"})
      .Tagged(Optional{"_plainElementsContainer"})
      .Tagged(Operation::Of<&RewardsSummaryWindow::SkipWait>())
      .Tagged(Operation::Of<&RewardsSummaryWindow::SkipSummaryPresentation>());
}

Task<> RewardsSummaryWindow::ShowSummary(ClientRewards rewards, bool showInfoOnClick,
                                         std::function<void()> onShownBeforeFly) {
  // The callback is taken out before it is called, so the calls below run it once at most.
  const auto tellShown = [&] {
    if (const auto tell = std::exchange(onShownBeforeFly, nullptr)) tell();
  };
  // This check comes before the Hold, because Clear would otherwise remove the elements of the
  // summary that is already open.
  if (std::exchange(_isShowSummary, true)) {
    CrashlyticsBridge::LogException("ShowSummary already showing");
    co_return tellShown();
  }
  Hold showing([this] { Clear(); });
  _isAppearanceCutShort = false;
  // A cancelled source stays cancelled. Without a new one, a skip in the last summary would also
  // end the pauses of this one.
  _skipped = {};
  _clickedAfterSummary.Reset();
  GetNode().SetActive(true);
  Hold topBar =
      _needs->TopBar.ShowResourcesOnly(*this, {TopBarItemType::Gem, TopBarItemType::Coins}, SettingsIcon::Shown);
  if (_fader) _fader->Display().Forget();

  try {
    co_await ShowElements(std::move(rewards), showInfoOnClick);
    tellShown();
    co_await WaitToBeRead();
    if (_fadeBackgroundWhenFlying && _fader) _fader->Hide();
    // The top bar stays until the effects after arrival have ended, but ShowSummary doesn't wait
    // for them.
    HoldUntilEnd((co_await FlyElements()).EffectEnded, std::move(topBar)).Forget();
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException(error);
  }
  // Clears before the callback that remains after a failure, so that it finds the window closed
  // and can open a new summary.
  showing.Dispose();
  tellShown();
}

// Gives the player time to read about rewards that are new.
Task<> RewardsSummaryWindow::WaitToBeRead() {
  constexpr float TimeToRead = 2.5f;
  constexpr float TimeToGlance = 0.8f;
  const bool isWorthReading = std::ranges::any_of(_summaryObjects, &SummaryObject::StandsOut);
  if (isWorthReading && _askForTap) _askForTap->SetActive(true);
  // A tap is required if the window is set so, or if a reward stands out and there is a prompt.
  // Otherwise the pause is 2.5 seconds with a reward that stands out and 0.8 without.
  if (_clickToContinueFlyToTarget || (isWorthReading && _askForTap)) {
    co_await _clickedAfterSummary.Wait();
  } else {
    const float seconds = isWorthReading ? TimeToRead : TimeToGlance;
    // IgnoreCancellation turns a skip into a normal end. As an exception it would leave
    // ShowSummary's try block before the flights.
    co_await IgnoreCancellation(DelaySeconds(seconds, /*ignoreTimeScale=*/true, FramePhase::Update, _skipped.Token()));
  }
}

SummaryElement& RewardsSummaryWindow::AddElement(bool standsOut) const {
  // The plain container alone decides, so a window that has it needs the plain prefab too. Without
  // it, plain rewards use the main container.
  return standsOut || !_plainElementsContainer ? _summaryElementPrefab.Instantiate(*_summaryElementsContainer)
                                               : _plainElementPrefab.Instantiate(*_plainElementsContainer);
}

Task<> RewardsSummaryWindow::ShowElements(ClientRewards rewards, bool showInfoOnClick) {
  for (const ClientRewardData& reward : rewards) {
    // Waits for the bars, because there are no targets between two runs. This bar is the later one.
    co_await Application::Loop().WaitUntil(
        [this] { return static_cast<bool>(_needs->Scenes.GetLoadedSceneController(SceneConsts::NavigationBar)); });
    if (IsDestroyed()) throw ScopeClosed();
    const bool standsOut = _needs->Icons.StandsOut(reward);
    SummaryElement& element = AddElement(standsOut);
    if (rewards.size() == 1) element.GetNode().SetLocalScale({_scaleOfOneAlone, _scaleOfOneAlone, 1});
    const Weak<Targetable> target = _needs->Targets.GeFlyTarget(reward.ClientRewardType);
    // The target's hold starts with the element's appearance and lasts until its flight or Clear.
    // Without a target the element gets no flight, and stays until Clear.
    _summaryObjects.push_back({element, standsOut, target, !FliesIntoTheRun(reward.ClientRewardType),
                               target ? target->ShowAcquire() : Hold()});
    const Task<> entrance = element.Show(reward, showInfoOnClick);

    // The flag is read twice, because a tap can come during the pause. SkipSummaryPresentation
    // lets the current pause run out and drops later waits. SkipWait ends the pause early, but the
    // entrance is still awaited.
    if (!_isAppearanceCutShort)
      co_await IgnoreCancellation(
          DelaySeconds(_timeBetweenSummaryElements, /*ignoreTimeScale=*/true, FramePhase::Update, _skipped.Token()));
    if (!_isAppearanceCutShort) co_await entrance;
  }
}

Task<Arrival> RewardsSummaryWindow::FlyElements() {
  std::vector<Task<Arrival>> flights;
  for (auto object = _summaryObjects.rbegin(); object != _summaryObjects.rend(); ++object) {
    if (object->Element && object->Target) {
      flights.push_back(object->Element->Fly({.Target = object->Target,
                                              .HolderDuringFlight = GetNode(),
                                              .TimeFlying = _timeFlyingSummaryElements,
                                              .TimeScaleDown = _timeFlyingScaleDownSummaryElements,
                                              .BeChildOfTarget = object->BeChildOfTarget}));
      object->TargetShown.Dispose();  // the flight has its own hold now
    }
    co_await DelaySeconds(_timeBetweenFlyingSummaryElements);
  }
  std::vector<Task<>> effects;
  // The flights already run side by side, so awaiting them in turn takes only as long as the last
  // arrival. The returned effects can go on after that.
  for (const Task<Arrival>& flight : flights) effects.push_back((co_await flight).EffectEnded);
  co_return {WhenAll(std::move(effects))};
}

void RewardsSummaryWindow::Clear() {
  // The list is emptied first, and the old one releases any remaining target holds when the loop
  // ends.
  for (const SummaryObject& object : std::exchange(_summaryObjects, {})) {
    if (object.Element) object.Element->GetNode().Destroy();
  }
  if (!IsDestroyed()) GetNode().SetActive(false);
  _isShowSummary = false;
}

void RewardsSummaryWindow::SkipWait() {
  if (!_isShowSummary) return;
  _skipped.Cancel();
  _clickedAfterSummary.Give();
}

void RewardsSummaryWindow::OnPointerClick(const PointerEvent&) {
  _waitForClickOnScreenToContinue ? SkipWait() : SkipSummaryPresentation();
}

}  // namespace client
