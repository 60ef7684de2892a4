/*
 * Plays the opening of one chest as nested coroutines: the chest's animation, then the rewards in
 * batches, where each batch is shown, opened, sent away and removed before the next. Prompts and
 * click subscriptions are locals, so each lasts only as long as the step that needs it. One
 * cancellation token, made after the first opening, reaches each wait below RevealAll, so a skip
 * ends whichever wait is running. The steps share the list of bubbles on screen and the count of
 * unopened rewards.
 */
#include "client/screens/chests/gatcha_reveal.h"

#include <algorithm>
#include <cmath>

#include "client/infra/content/assets/shop_assets.h"
#include "client/screens/chests/gatcha_blob.h"
#include "client/utils/async/pause.h"
#include "client/utils/audio/audio_link_manager.h"
#include "platform/async/answer.h"
#include "platform/async/task_extensions.h"
#include "platform/motion/animator.h"
#include "platform/motion/node_tweens.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

namespace {

constexpr std::size_t MaxAmountOfBlobs = 3;
constexpr float SizeOfOne = 1.3f, SizeOfSeveral = 0.87f;  // small enough that the names of neighbours don't touch
constexpr float HurriedSpeed = 6;
constexpr float PauseBetweenSteps = 0.1f;
constexpr float ArchHeight = 90;  // how much higher the middle bubble is than the others

// Shows the node until the hold ends.
Hold Reveal(Weak<Node> node) {
  // The node may be destroyed before the hold ends, so the callback tests it first.
  node->SetActive(true);
  return Hold([node] {
    if (node) node->SetActive(false);
  });
}

}  // namespace

void GatchaReveal::Describe(Description<GatchaReveal>& type) {
  using Self = GatchaReveal;
  type.Members<&Self::_animator, &Self::_chestImages, &Self::_chestName, &Self::_remainingRewardsAmountText,
               &Self::_chest, &Self::_blobArea, &Self::_blob, &Self::_blobSpacing, &Self::_blobFlightTime,
               &Self::_blobDisappearTime, &Self::_screenButton, &Self::_openPrompt, &Self::_continuePrompt,
               &Self::_openNextButton, &Self::_skipToSummaryButton>();
}

Task<> GatchaReveal::ShowGachaOpenSequence(const RelicChestAsset& chest, ClientRewards rewards) {
  const Hold shown = Reveal(GetNode());
  for (const Weak<Image>& half : _chestImages) half->SetPicture(chest.Icon());
  _chestName->SetText(chest.Name());
  ShowRemaining(std::ssize(rewards));
  co_await PlayChest("appearing");
  co_await WaitForPlayerClick(_openPrompt);

  const Hold music = _needs->Audio.PlayAndHold(AudioLinkType::GachaChestOpenMusicLoop);
  co_await PlayChest("firstOpening");

  // Made only now, so the waits before the first opening can't be skipped.
  CancellationSource skip;
  const Hold skippable = Reveal(_skipToSummaryButton->GetNode());
  const Subscription skipping = _skipToSummaryButton->Clicked.Add([skip]() mutable { skip.Cancel(); });
  // A skip leaves RevealBatch before its own RemoveBlobs, so the bubbles still on screen are
  // removed here.
  const Hold tidy([this] { RemoveBlobs(); });
  // Turns a skip into a normal end, so the caller goes on to the summary.
  co_await IgnoreCancellation(RevealAll(std::move(rewards), skip.Token()));
}

Task<> GatchaReveal::RevealAll(ClientRewards rewards, Token skipped) {
  // The spans point into the parameter, which lives in this coroutine's frame across all waits.
  // Seven rewards come as 3, 3 and 1, with "reopening" played twice between them.
  for (std::span<const ClientRewardData> left = rewards; !left.empty();) {
    const std::size_t count = std::min(MaxAmountOfBlobs, left.size());
    co_await RevealBatch(left.first(count), skipped);
    left = left.subspan(count);
    if (!left.empty()) co_await PlayChest("reopening", skipped);
  }
}

Task<> GatchaReveal::RevealBatch(std::span<const ClientRewardData> rewards, Token skipped) {
  for (std::size_t i = 0; i < rewards.size(); ++i) {
    Present(rewards[i], i, rewards.size());
    co_await UnlessClosed(DelaySeconds(PauseBetweenSteps, skipped));
  }
  co_await UnlessClosed(DelaySeconds(_blobFlightTime, skipped));
  {
    const Hold offered = Reveal(_openNextButton->GetNode());
    // Also runs over bubbles that are open already, which is harmless because only the first Open
    // has an effect.
    const auto openAll = [this] {
      for (const Weak<GatchaBlob>& blob : _shownBlobs) blob->Open();
    };
    const Subscription byButton = _openNextButton->Clicked.Add(openAll);
    const Subscription byTapBeside = _screenButton->Clicked.Add(openAll);
    // Watches the bubbles and not the buttons, so it also ends when the player has tapped them one
    // by one.
    co_await WaitUntil(
        [this] { return std::ranges::all_of(_shownBlobs, [](const auto& blob) { return blob->IsBlobOpen(); }); },
        skipped);
  }
  co_await WaitForPlayerClick(_continuePrompt, skipped);
  for (const Weak<GatchaBlob>& blob : _shownBlobs) blob->Disappear();
  co_await UnlessClosed(DelaySeconds(_blobDisappearTime + PauseBetweenSteps, skipped));
  RemoveBlobs();
}

void GatchaReveal::Present(const ClientRewardData& reward, std::size_t index, std::size_t count) {
  // Distance from the middle in steps: -1, 0, 1 for three bubbles, -0.5 and 0.5 for two, 0 for
  // one. With a spacing of 340, three end at (-340, -90), (0, 0) and (340, -90).
  const float fromMiddle = static_cast<float>(index) - static_cast<float>(count - 1) / 2;
  GatchaBlob& blob = _blob.Instantiate(*_blobArea);
  _shownBlobs.emplace_back(blob);
  blob.Show(reward);
  // Nobody keeps the subscription. The event belongs to the bubble that the callback refers to.
  blob.Opened.Add([this, &blob] { OnOpened(blob); }).Detach();
  // The start of the flight, so it must be set before the tween.
  blob.GetNode().SetPosition(_chest->WorldRect().Center());
  const float size = count == 1 ? SizeOfOne : SizeOfSeveral;
  blob.GetNode().SetLocalScale({size, size, 1});
  TweenAnchoredPosition(blob.GetNode(), {fromMiddle * _blobSpacing, -std::abs(fromMiddle) * ArchHeight},
                        _blobFlightTime)
      .SetEase(Ease::OutBack);
}

void GatchaReveal::OnOpened(const GatchaBlob& blob) {
  ShowRemaining(_remainingRewardsAmount - 1);
  if (blob.IsGeneric()) _animator->Play("shaking");
}

void GatchaReveal::ShowRemaining(std::int64_t amount) {
  _remainingRewardsAmount = amount;
  _remainingRewardsAmountText->SetText(std::to_string(amount));
}

void GatchaReveal::RemoveBlobs() {
  // Empties the list first, so the second call, from the end of the sequence, finds nothing to
  // destroy twice.
  for (const Weak<GatchaBlob>& blob : std::exchange(_shownBlobs, {})) {
    if (blob) blob->GetNode().Destroy();
  }
}

// Ends when the animator leaves the state.
Task<> GatchaReveal::PlayChest(std::string state, Token skipped) {
  // An earlier run that was cancelled in its wait may have left the hurried speed.
  _animator->SetSpeed(1);
  _animator->Play(state);
  const Subscription hurrying = _screenButton->Clicked.Add([this] { _animator->SetSpeed(HurriedSpeed); });
  co_await WaitUntil([&] { return _animator->CurrentState().Name != state; }, skipped);
  _animator->SetSpeed(1);
}

Task<> GatchaReveal::WaitForPlayerClick(Weak<Node> prompt, Token skipped) {
  const Hold asking = Reveal(prompt);
  Answer<> tap;
  // Declared after the answer it refers to, so it ends first.
  const Subscription listening = _screenButton->Clicked.Add([&tap] { tap.Give(); });
  co_await AbandonOn(tap.Wait(), skipped);
}

}  // namespace client
