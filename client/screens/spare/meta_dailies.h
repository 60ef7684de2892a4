// One popup for the daily quests and the daily gift, with a tab that leads to the season's screen. So far the game
// never opens it, because each of the three has its own button.
#pragma once

#include <optional>

#include "client/ui/dailies/tabs.h"
#include "client/ui/windows/choice_popup.h"
#include "platform/async/answer.h"

namespace client {

// If no tab is given, opens the quests if they are unlocked, and otherwise the gift. Ends when the popup has closed.
platform::Task<> ShowMetaDailies(ScenesController& scenes, std::optional<MetaDailyType> tabToOpen = {});

class MetaDailiesSceneController final : public ChoicePopup {
 public:
  struct Needs {
    const QuestsContentController& Quests;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  // Returns the tab that was open last.
  platform::Task<MetaDailyType> Converse(std::optional<MetaDailyType> openingTab);

  static void Describe(platform::Description<MetaDailiesSceneController>& type);

 private:
  void ShowPage(MetaDailyType tab);

  platform::Weak<MetaDailiesTabController> _metaDailiesTabController;
  platform::Weak<platform::Node> _questsHolder;
  platform::Weak<platform::Node> _giftHolder;

  platform::Late<Needs> _needs;
  platform::Answer<> _left;
};

}  // namespace client
