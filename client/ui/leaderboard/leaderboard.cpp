/*
 * Builds a ranking list from row models and keeps the player's own row in view. The board's Show
 * replaces the rows, fills both edge copies from the same model as the own row and starts a tween
 * towards it. LateUpdate then compares the own row with the visible window and switches the copies
 * on or off. The two methods share _ownRow, which stays null if no model is marked as the
 * player's.
 */
#include "client/ui/leaderboard/leaderboard.h"

#include "client/state/tournament/tournament_data.h"
#include "client/ui/rewards/reward_item_display.h"
#include "client/ui/text/text.h"
#include "platform/scene/component_type.h"
#include "platform/text/markup.h"
#include "platform/ui/image.h"
#include "platform/ui/input/scroll_view.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

namespace {
constexpr float SecondsToOwnRow = 0.5f;
}

void TournamentPlayerRow::Describe(Description<TournamentPlayerRow>& type) {
  using Self = TournamentPlayerRow;
  type.Members<&Self::_rankText, &Self::_medal, &Self::_rankToColor, &Self::_avatarImage, &Self::_heroImage,
               &Self::_avatarName, &Self::_score, &Self::_rewardItemDisplay, &Self::_isMeBackground>();
}

// Sets or hides each optional part on every call, so a row can be shown again with another model,
// as the two edge copies are.
void TournamentPlayerRow::Show(const TournamentPlayerRowModel& model) const {
  const auto rank = static_cast<std::size_t>(model.RankIndex);
  // RankIndex counts from 0: index 0 is displayed as 1 and takes the first medal colour. With
  // three colours, index 3 has no medal.
  _rankText->SetText(std::to_string(rank + 1));
  _medal->GetNode().SetActive(rank < _rankToColor.size());
  if (rank < _rankToColor.size()) _medal->SetColor(_rankToColor[rank]);
  _avatarImage->SetEnabled(!model.AvatarImage.empty());
  if (!model.AvatarImage.empty()) _avatarImage->SetPicture(model.AvatarImage);
  _heroImage->SetPicture(model.HeroImage);
  // The name is escaped so that characters in it that look like markup appear as text and don't
  // format the label.
  _avatarName->SetText(EscapeMarkup(model.AvatarName));
  _score->SetParams(model.Score);
  _isMeBackground->SetActive(model.IsYou);
  _rewardItemDisplay->GetNode().SetActive(!model.Rewards.empty());
  // The reward node is already hidden here, so an empty list needs no conversion and starts no
  // task.
  if (model.Rewards.empty()) return;
  _rewardItemDisplay
      ->Show(ToClientRewards(model.Rewards, _needs->Resources),
             {.AlreadySetInData = false, .RewardPackType = model.RewardPackType})
      .Forget();
}

void TournamentLeaderBoard::Describe(Description<TournamentLeaderBoard>& type) {
  using Self = TournamentLeaderBoard;
  type.Members<&Self::_scrollRect, &Self::_playerRowsParent, &Self::_row, &Self::_topCopy, &Self::_bottomCopy>();
}

void TournamentLeaderBoard::Show(std::span<const TournamentPlayerRowModel> rows) {
  // Inactive rows are included, otherwise they would survive and pile up with each call.
  for (const auto old : _playerRowsParent->GetAllInChildren<TournamentPlayerRow>(Inactive::Include))
    old->GetNode().Destroy();
  _ownRow = nullptr;
  float ownPosition = 1;  // the top
  for (std::size_t index = 0; index < rows.size(); ++index) {
    TournamentPlayerRow& row = _row.Instantiate(*_playerRowsParent);
    row.Show(rows[index]);
    // Only the player's row goes on from here. If several models were marked, the last one would
    // decide the copies and the scroll target.
    if (!rows[index].IsYou) continue;
    _ownRow = row;
    _topCopy->Show(rows[index]);
    _bottomCopy->Show(rows[index]);
    // The position runs from 1 at the top to 0 at the bottom: index 3 of 7 rows gives 1 - 3/6 =
    // 0.5. The check for index 0 also avoids dividing by zero when there is a single row.
    if (index > 0) ownPosition = 1 - static_cast<float>(index) / static_cast<float>(rows.size() - 1);
  }
  // A tween from an earlier call would otherwise keep setting the scroll position against the new
  // one.
  _scrolling.Kill();
  _scrolling = TweenValue(1.0f, ownPosition, SecondsToOwnRow, [this](float y) {
                 _scrollRect->SetNormalizedPosition({0, y});
               }).SetTarget(*this);
}

void TournamentLeaderBoard::LateUpdate() {
  constexpr float Slack = 2;
  const Rect window = _scrollRect->GetNode().WorldRect();
  // Without an own row the window is compared with itself, so neither copy is shown.
  const Rect own = _ownRow ? _ownRow->GetNode().WorldRect() : window;
  // A row that sticks out by up to 2 still counts as visible. Beyond that, the copy at the edge
  // where it leaves appears, even if part of the row can still be seen.
  _topCopy->GetNode().SetActive(own.Max().Y > window.Max().Y + Slack);
  _bottomCopy->GetNode().SetActive(own.Y < window.Y - Slack);
}

}  // namespace client
