#include "client/screens/chests/gatcha_reveal.h"

#include <algorithm>
#include <cmath>

#include "client/infra/content/assets/shop_assets.h"
#include "client/screens/chests/gatcha_blob.h"
#include "client/screens/chests/gatcha_open_model.h"
#include "client/ui/reward_icons/reward_icon_provider.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/text/text.h"
#include "client/ui/toasts/currency_counter.h"
#include "client/utils/async/handles_and_taps.h"
#include "client/utils/async/pause.h"
#include "client/utils/audio/audio_link_manager.h"
#include "platform/async/answer.h"
#include "platform/async/task_extensions.h"
#include "platform/motion/animator.h"
#include "platform/motion/node_tweens.h"
#include "platform/scene/component_type.h"
#include "platform/text/format.h"
#include "platform/text/localization.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

namespace {

constexpr Term OtherRelics{"RunEnd/Other Relics"};
constexpr Term InAll{"Chests/In All"};
constexpr Term FromSeveral{"Chests/From Chests"};

constexpr std::size_t BlobsInARow = 3;
constexpr float UpperRow = 140, LowerRow = -310;
constexpr float SizeOfOne = 1.3f, SizeInARow = 0.87f, SizeInTwoRows = 0.8f;  // neighbours' names must not touch
constexpr float RowAfterwards = -230, RowsAfterwards = -80, TimeToSettle = 0.4f;
constexpr float HurriedSpeed = 6;
constexpr float PauseBetweenSteps = 0.1f;
constexpr float PauseBetweenBlobs = 0.35f;
constexpr float TimeToPop = 1.2f;
constexpr float ArchHeight = 90;  // by which the middle bubble floats above its neighbours

std::string TitleOf(const GatchaOpenModel& opening) {
  if (opening.IsTreasure) return opening.ChestData->Name();
  if (!opening.Title.empty()) return TheLocalization().Translate(opening.Title);
  if (opening.HasGifts) return TheLocalization().Translate("Chests/Yours");
  if (opening.Chests == 1) return opening.ChestData->Name();
  return Format(TheLocalization().Translate("Chests/Several"), opening.Chests);
}

// For as long as the hold lasts.
Hold Reveal(Weak<Node> node) {
  node->SetActive(true);
  return Hold([node] {
    if (node) node->SetActive(false);
  });
}

}  // namespace

void GatchaReveal::Describe(Description<GatchaReveal>& type) {
  using Self = GatchaReveal;
  type.Members<&Self::_animator, &Self::_chestImages, &Self::_chestName, &Self::_remainingRewardsAmountText,
               &Self::_chest, &Self::_blobArea, &Self::_besides, &Self::_blob, &Self::_blobSpacing,
               &Self::_blobFlightTime, &Self::_blobDisappearTime, &Self::_screenButton, &Self::_openPrompt,
               &Self::_continuePrompt, &Self::_openNextButton, &Self::_skipToSummaryButton>();
}

Task<> GatchaReveal::ShowChest(const GatchaOpenModel& opening, std::int64_t inside) {
  for (const Weak<Image>& half : _chestImages) half->SetPicture(opening.ChestData->Icon());
  _chestName->SetText(TitleOf(opening));
  ShowRemaining(inside);
  _blobArea->SetAnchoredPosition({});
  return PlayChest("appearing");
}

Task<> GatchaReveal::ShowChestsOpening(Ref<const GatchaOpenModel> opening) {
  const Hold shown = Reveal(GetNode());
  co_await ShowChest(*opening, opening->Chests);
  const Hold music = _audioLink->PlayAndHold(AudioLinkType::GachaChestOpenMusicLoop);
  co_await PlayChest("firstOpening");
}

Task<bool> GatchaReveal::ShowGachaOpenSequence(Ref<const GatchaOpenModel> opening) {
  GetNode().SetActive(true);
  ClientRewards finds = opening->InBubbles();
  const std::int32_t others = opening->IsTreasure ? LeaveTheBest(finds) : 0;
  std::string besides = TextOf(opening->Besides());
  // A treasure's page has only its own name.
  const bool areMore = opening->IsTreasure && opening->Chests > 1;
  if (others > 0) {
    besides += "\n" + (areMore ? InAll(opening->Chests, others) : OtherRelics(others));
  } else if (areMore) {
    besides += "\n" + FromSeveral(opening->Chests);
  }
  _besides->SetText(std::move(besides));
  co_await ShowChest(*opening, std::ssize(finds));
  // The tutorial's hasn't been tapped yet, and a treasure is worth it.
  if (opening->IsExitForced || opening->IsTreasure) co_await WaitForPlayerClick(_openPrompt);

  const Hold music = _audioLink->PlayAndHold(AudioLinkType::GachaChestOpenMusicLoop);
  co_await PlayChest("firstOpening");

  CancellationSource skip;
  const Hold skippable = finds.size() > GatchaOpenModel::MostBubbles ? Reveal(_skipToSummaryButton->GetNode()) : Hold();
  const Subscription skipping = _skipToSummaryButton->Clicked.Add([skip]() mutable { skip.Cancel(); });
  co_await IgnoreCancellation(RevealAll(finds, /*burstByThemselves=*/opening->IsTogether(), skip.Token()));
  _animator->Play("emptied");
  // There is room in the middle then, where the chest has been.
  const bool isOneRow = _shownBlobs.size() <= BlobsInARow;
  TweenAnchoredPosition(*_blobArea, {0, isOneRow ? RowAfterwards : RowsAfterwards}, TimeToSettle);
  co_return !skip.Token().IsCancelled();
}

Task<> GatchaReveal::CollectAndClose() {
  std::vector<Task<>> flights;
  for (const Weak<GatchaBlob>& blob : _shownBlobs) flights.push_back(blob->FlyAway());
  co_await UnlessClosed(WhenAll(std::move(flights)));
  Close();
}

void GatchaReveal::Close() {
  RemoveBlobs();
  GetNode().SetActive(false);
}

Task<> GatchaReveal::RevealAll(ClientRewards rewards, bool burstByThemselves, Token skipped) {
  for (std::span<const ClientRewardData> left = rewards; !left.empty();) {
    const std::size_t count = std::min(GatchaOpenModel::MostBubbles, left.size());
    co_await RevealBatch(left.first(count), burstByThemselves, skipped);
    left = left.subspan(count);
    if (left.empty()) co_return;
    co_await WaitForPlayerClick(_continuePrompt, skipped);
    co_await PutBlobsAway(skipped);
    co_await PlayChest("reopening", skipped);
  }
}

Task<> GatchaReveal::RevealBatch(std::span<const ClientRewardData> rewards, bool burstByThemselves, Token skipped) {
  for (std::size_t i = 0; i < rewards.size(); ++i) {
    Present(rewards[i], i, rewards.size());
    co_await UnlessClosed(DelaySeconds(PauseBetweenSteps, skipped));
  }
  co_await UnlessClosed(DelaySeconds(_blobFlightTime, skipped));
  {
    // Whoever reached for it as they burst by themselves hit what came in its place, and had closed the page.
    const Hold offered = burstByThemselves ? Hold() : Reveal(_openNextButton->GetNode());
    // One alone isn't worth a tap of its own.
    bool isAsked = _shownBlobs.size() == 1;
    // They burst one after another by themselves then, and a further tap hurries the next.
    const auto open = [&] {
      if (std::exchange(isAsked, true)) OpenDullest();
    };
    const Subscription byButton = _openNextButton->Clicked.Add(open);
    const Subscription byAnyTap = _screenButton->Clicked.Add(open);
    // What several chests bring isn't worth a tap more than one's, but whoever pops it sees it sooner.
    const Task<> patience = burstByThemselves ? DelaySeconds(TimeToPop) : Task<>::CompletedTask();
    const auto burst = [&] { return burstByThemselves && patience.IsCompleted(); };
    co_await WaitUntil([&] { return isAsked || !Dullest() || burst(); }, skipped);
    while (OpenDullest()) co_await UnlessClosed(DelaySeconds(PauseBetweenBlobs, skipped));
  }
}

// Of those that are closed: the best comes last, with a moment of its own.
Weak<GatchaBlob> GatchaReveal::Dullest() const {
  Weak<GatchaBlob> dullest;
  for (const Weak<GatchaBlob>& blob : _shownBlobs) {
    if (!blob->IsBlobOpen() && (!dullest || blob->Rarity() < dullest->Rarity())) dullest = blob;
  }
  return dullest;
}

bool GatchaReveal::OpenDullest() {
  const Weak<GatchaBlob> blob = Dullest();
  if (blob) blob->Open();
  return static_cast<bool>(blob);
}

Task<> GatchaReveal::PutBlobsAway(Token skipped) {
  for (const Weak<GatchaBlob>& blob : _shownBlobs) blob->Disappear();
  co_await UnlessClosed(DelaySeconds(_blobDisappearTime + PauseBetweenSteps, skipped));
  RemoveBlobs();
}

void GatchaReveal::Present(const ClientRewardData& reward, std::size_t index, std::size_t count) {
  const bool isOneRow = count <= BlobsInARow;
  const std::size_t upper = isOneRow ? count : (count + 1) / 2;
  const bool isUpper = index < upper;
  const std::size_t before = isUpper ? index : index - upper, inRow = isUpper ? upper : count - upper;
  const float fromMiddle = static_cast<float>(before) - static_cast<float>(inRow - 1) / 2;
  const float height = isOneRow ? -std::abs(fromMiddle) * ArchHeight : isUpper ? UpperRow : LowerRow;

  GatchaBlob& blob = _blob.Instantiate(*_blobArea);
  _shownBlobs.emplace_back(blob);
  blob.Show(reward);
  blob.Opened.Add([this, &blob] { OnOpened(blob); }).Detach();
  blob.GetNode().SetPosition(_chest->WorldRect().Center());
  const float size = count == 1 ? SizeOfOne : isOneRow ? SizeInARow : SizeInTwoRows;
  blob.GetNode().SetLocalScale({size, size, 1});
  TweenAnchoredPosition(blob.GetNode(), {fromMiddle * _blobSpacing, height}, _blobFlightTime).SetEase(Ease::OutBack);
}

void GatchaReveal::OnOpened(const GatchaBlob& blob) {
  ShowRemaining(_remainingRewardsAmount - 1);
  if (blob.IsGeneric()) _animator->Play("shaking");
}

void GatchaReveal::ShowRemaining(std::int64_t amount) {
  _remainingRewardsAmount = amount;
  _remainingRewardsAmountText->SetText(std::to_string(amount));
}

// As many as there are bubbles at once. Gives how many it has taken away.
std::int32_t GatchaReveal::LeaveTheBest(ClientRewards& relics) const {
  std::int32_t taken = 0;
  for (; relics.size() > GatchaOpenModel::MostBubbles; ++taken) {
    const auto dull =
        std::ranges::find_if_not(relics, [this](const ClientRewardData& relic) { return _icons->StandsOut(relic); });
    relics.erase(dull == relics.end() ? relics.begin() : dull);
  }
  return taken;
}

std::string GatchaReveal::TextOf(const ClientRewards& currencies) const {
  std::string text;
  for (const ClientRewardData& currency : currencies) {
    text += (text.empty() ? "+" : "\n+") + _icons->ProvideVisualModel({&currency, 1})->DisplayTextWithIcon() + " " +
            PurposeOfCurrency(currency.ClientRewardType, currency.Amount);
  }
  return text;
}

void GatchaReveal::RemoveBlobs() {
  for (const Weak<GatchaBlob>& blob : std::exchange(_shownBlobs, {})) {
    if (blob) blob->GetNode().Destroy();
  }
}

// Until the state gives way to the next.
Task<> GatchaReveal::PlayChest(std::string state, Token skipped) {
  _animator->SetSpeed(1);
  _animator->Play(state);
  const Subscription hurrying = _screenButton->Clicked.Add([this] { _animator->SetSpeed(HurriedSpeed); });
  co_await WaitUntil([&] { return _animator->CurrentState().Name != state; }, skipped);
  _animator->SetSpeed(1);
}

Task<> GatchaReveal::WaitForPlayerClick(Weak<Node> prompt, Token skipped) {
  const Hold asking = Reveal(prompt);
  Answer<> tap;
  const Subscription listening = _screenButton->Clicked.Add([&tap] { tap.Give(); });
  co_await AbandonOn(tap.Wait(), skipped);
}

}  // namespace client
