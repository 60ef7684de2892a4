/*
 * Turns an achievement entry into a model that can be sorted, and draws that model as a row. Show
 * fills the row and builds its reward tiles. A tap on the claim button only raises ClaimClicked,
 * so whoever owns the row sends the claim and then calls FlyRewards or Show. The animator's state
 * also decides whether a tap counts.
 */
#include "client/screens/achievements/achievement_row.h"

#include "client/infra/content/resource_provider.h"
#include "client/ui/descriptions/description_parser.h"
#include "platform/async/task_extensions.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;
using enum AchievementRowViewState;

AchievementRowModel AchievementRowModel::Create(AchievementClientDto entry, std::int32_t maxAchievementLevel) {
  // At level 3 of 3 with nothing to claim this is true. At the same level with a reward waiting it
  // is false, so the row can still be claimed. It is computed before the entry is moved away.
  const bool isFinished = !entry.IsClaimable() && entry.Dto.CurrentLevelIndex >= maxAchievementLevel;
  return {std::move(entry), isFinished};
}

float AchievementRowModel::Ratio() const {
  // Avoids a division by zero. A row with no target and no progress gets -1, which sorts below a
  // row at 0 of 10, whose ratio is 0.
  if (Entry.TargetProgress == 0) return Entry.Dto.CurrentProgress > 0 ? 1 : -1;
  return static_cast<float>(Entry.Dto.CurrentProgress) / static_cast<float>(Entry.TargetProgress);
}

bool AchievementRowModel::StandsBefore(const AchievementRowModel& other) const {
  const auto merits = [](const AchievementRowModel& row) {
    // Tuples compare from left to right and true is greater than false, so a claimable row at 0.2
    // stands before an unclaimable one at 0.9. Equal rows fall back to the id, which keeps the
    // order the same at each rebuild.
    return std::tuple(row.Entry.IsClaimable(), row.HasFinishedMaxLevelAndClaimed, row.Ratio(),
                      row.Entry.Dto.CurrentLevelIndex);
  };
  return merits(*this) != merits(other) ? merits(*this) > merits(other) : Entry.Dto.Id < other.Entry.Dto.Id;
}

void AchievementRowView::Awake() {
  _claimButton->Clicked
      .Add([this] {
        // A second tap finds ClaimAnimationPlaying and is dropped until Show sets the state again.
        if (_stateAnimator->State() != Claimable) return;
        _stateAnimator->SetState(ClaimAnimationPlaying);
        ClaimClicked.Invoke();
      })
      .AddTo(UntilDestroyed());
}

void AchievementRowView::Show(const AchievementRowModel& model) {
  const AchievementClientDto& entry = model.Entry;
  _medalImage->SetPicture(entry.Icon);
  // At level index 2 the first two marks are on and the others off.
  for (std::int32_t tier = 0; const Weak<Node>& mark : _tierMarks)
    mark->SetActive(tier++ < entry.Dto.CurrentLevelIndex);
  _medalName->SetText(entry.Name);
  _descriptionText->SetText(_needs->Descriptions.ParseDescription(entry.Description));
  _progressText->SetParams(entry.Dto.CurrentProgress, entry.TargetProgress);
  _progressSlider->SetValue(model.Ratio());
  _stateAnimator->SetState(model.HasFinishedMaxLevelAndClaimed ? MaxedOutAndClaimed
                           : entry.IsClaimable()               ? Claimable
                                                               : InProgress);

  for (const Weak<RewardItemDisplay>& tile : _tiles) tile->GetNode().Destroy();
  _tiles = _needs->RewardTiles.CreateRewardItems(ToClientRewards(entry.Rewards, _needs->Resources), *_rewardsHolder);
  for (const Weak<RewardItemDisplay>& tile : _tiles) tile->LetterSmallForVellum();
}

Task<> AchievementRowView::FlyRewards(Node& holderDuringFlight) {
  std::vector<Task<>> flights;
  // Empties the list first, so a Show during the flight can't destroy tiles that are still flying.
  for (const Weak<RewardItemDisplay>& tile : std::exchange(_tiles, {}))
    flights.push_back(tile->FlyAndDestroy({.HolderDuringFlight = holderDuringFlight}));
  return WhenAll(std::move(flights));
}

void AchievementRowView::Describe(Description<AchievementRowView>& type) {
  using Self = AchievementRowView;
  type.Members<&Self::_medalImage, &Self::_tierMarks, &Self::_medalName, &Self::_descriptionText, &Self::_progressText,
               &Self::_progressSlider, &Self::_rewardsHolder, &Self::_claimButton, &Self::_stateAnimator>();
}

}  // namespace client
