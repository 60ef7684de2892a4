/*
 * Runs a popup with pages for the quests and the gift until the player closes it or chooses the
 * season tab. Both ways out complete _left, which Converse awaits before it returns the last tab.
 * ShowMetaDailies opens the season pass from that result, so only after the popup has ended.
 */
#include "client/screens/spare/meta_dailies.h"

#include "client/contracts/screens/season_pass.h"
#include "client/state/quests/quests_content.h"
#include "platform/scene/component_type.h"

namespace client {

platform::Task<> ShowMetaDailies(ScenesController& scenes, std::optional<MetaDailyType> tabToOpen) {
  const MetaDailyType last = co_await ShowChoicePopup<MetaDailiesSceneController>(scenes, "MetaDailies", tabToOpen);
  if (last == MetaDailyType::SeasonPass) co_await ShowSeasonPass(scenes);
}

void MetaDailiesSceneController::Describe(platform::Description<MetaDailiesSceneController>& type) {
  using Self = MetaDailiesSceneController;
  type.Base<ChoicePopup>().Members<&Self::_metaDailiesTabController, &Self::_questsHolder, &Self::_giftHolder>();
}

platform::Task<MetaDailyType> MetaDailiesSceneController::Converse(std::optional<MetaDailyType> openingTab) {
  MetaDailiesTabController& tabs = *_metaDailiesTabController;
  const bool hasQuests = _needs->Quests.IsFeatureUnlocked().Value();
  tabs.Open(openingTab.value_or(hasQuests ? MetaDailyType::DailyQuest : MetaDailyType::DailyGift));
  // Both subscriptions are kept in locals so that they last through the wait below and end with
  // this coroutine.
  const platform::Subscription pages =
      tabs.CurrentUsedMetaDailyType().Subscribe([this](MetaDailyType tab) { ShowPage(tab); });
  const platform::Subscription closing = tabs.CloseRequested.Add([this] { _left.Give(); });
  co_await _left.Wait();
  co_return tabs.CurrentUsedMetaDailyType().Value();
}

void MetaDailiesSceneController::ShowPage(MetaDailyType tab) {
  if (tab == MetaDailyType::SeasonPass) {
    // The season has no page here. Leaving while its tab is current makes Converse return
    // SeasonPass.
    _left.Give();
    return;
  }
  _questsHolder->SetActive(tab == MetaDailyType::DailyQuest);
  _giftHolder->SetActive(tab == MetaDailyType::DailyGift);
}

}  // namespace client
