// The day's quests and the day's gift in one popup, with a tab that leads on to the season's own screen. No flow of the
// game opens it: each of the three has its own way in.
#pragma once

#include <optional>

#include "client/ui/dailies/tabs.h"
#include "client/ui/windows/choice_popup.h"
#include "platform/async/answer.h"

namespace client {

// Without a tab, on the quests if the player has reached them, and else on the gift. Ends when it has gone.
platform::Task<> ShowMetaDailies(ScenesController& scenes, std::optional<MetaDailyType> tabToOpen = {});

class MetaDailiesSceneController final : public ChoicePopup {
 public:
  void Inject(const QuestsContentController& questsContentController) {
    _questsContentController = questsContentController;
  }
  // Gives the tab on which it was left.
  platform::Task<MetaDailyType> Converse(std::optional<MetaDailyType> openingTab);

  static void Describe(platform::Description<MetaDailiesSceneController>& type);

 private:
  void ShowPage(MetaDailyType tab);

  platform::Weak<MetaDailiesTabController> _metaDailiesTabController;
  platform::Weak<platform::Node> _questsHolder;
  platform::Weak<platform::Node> _giftHolder;

  platform::Ptr<const QuestsContentController> _questsContentController;
  platform::Answer<> _left;
};

}  // namespace client
