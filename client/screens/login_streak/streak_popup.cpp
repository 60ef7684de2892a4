/*
 * Keeps the popup's rows and countdown in step with the login context until the player makes a
 * choice. The subscriptions are locals of Converse, so they end together with the conversation.
 * Each change of the streak is compared with the index stored at the last display, which tells new
 * days from those already seen.
 */
#include "client/screens/login_streak/streak_popup.h"

#include "client/contracts/screens/consecutive_login.h"
#include "client/state/quests/consecutive_login_context.h"
#include "client/ui/text/text.h"
#include "client/utils/data/json_pref_fields.h"
#include "client/utils/time/time_texts.h"
#include "platform/scene/component_type.h"

namespace client {

void ConsecutiveLoginBonusRow::Describe(platform::Description<ConsecutiveLoginBonusRow>& type) {
  using Self = ConsecutiveLoginBonusRow;
  type.Members<&Self::_loginDayIndex, &Self::_dayText, &Self::_claimed, &Self::_fresh>();
}

void ConsecutiveLoginBonusRow::Show(std::int32_t loginIndex, std::int32_t lastShownIndex) const {
  _dayText->SetParams(_loginDayIndex + 1);
  _claimed->SetActive(IsClaimedAt(loginIndex));
  // If the index goes from 1 to 2, the row with day index 2 is claimed and fresh, while row 1 is
  // only claimed. An index of 0 claims nothing, so going from 0 to 1 makes rows 0 and 1 fresh.
  _fresh->SetActive(IsClaimedAt(loginIndex) && !IsClaimedAt(lastShownIndex));
}

void ConsecutiveLoginPopup::Describe(platform::Description<ConsecutiveLoginPopup>& type) {
  using Self = ConsecutiveLoginPopup;
  type.Base<ChoicePopup>().Members<&Self::_rows, &Self::_countdown>();
}

platform::Task<> ConsecutiveLoginPopup::Converse() {
  const platform::Subscription streak =
      _needs->ConsecutiveLogin.LoginIndex().Subscribe([this](std::int32_t days) { ShowStreak(days); });
  const platform::Subscription countdown =
      _needs->ConsecutiveLogin.NextLoginRewardInSeconds().Subscribe([this](std::int32_t seconds) {
        _countdown->SetParams(GetTimeSpanString(platform::TimeSpan::FromSeconds(seconds), {.UseTwoDigit = true}));
      });
  co_await NextChoice();
}

void ConsecutiveLoginPopup::ShowStreak(std::int32_t loginIndex) const {
  StructPlayerPrefField<std::int32_t> lastShown(OfPlayer("LastShownLoginIndexKey"));
  for (const auto& row : _rows) row->Show(loginIndex, lastShown.Value());
  // Stored only after the rows have been shown, because otherwise no day would count as fresh.
  lastShown.Set(loginIndex);
}

platform::Task<> ShowConsecutiveLoginPopUp(ScenesController& scenes) {
  return ShowChoicePopup<ConsecutiveLoginPopup>(scenes, "ConsecutiveLogin");
}

}  // namespace client
