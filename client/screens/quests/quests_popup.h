// The quests' window as a popup over the run, and everything that opens it: its buttons and the run itself.
#pragma once

#include "client/contracts/run/run_notifications.h"
#include "client/contracts/screens/quests.h"
#include "client/ui/buttons/feature_button.h"
#include "client/ui/windows/choice_popup.h"

namespace client {

class GameDataController;
class IMetaEngineBridge;
class QuestsContentController;
class SeasonPassContext;

class QuestsSceneController final : public ChoicePopup {
 public:
  struct Needs {
    IMetaEngineBridge& MetaBridge;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  platform::Task<> Converse();

 private:
  platform::Late<Needs> _needs;
};

// Opens the window at the start of the game if there is an unclaimed quest, and later when QuestsContentController
// requests it.
class QuestShowerCoordinator final : public IPopupStep {
 public:
  struct Needs {
    ScenesController& Scenes;
    QuestsContentController& Quests;
  };
  explicit QuestShowerCoordinator(const Needs& needs) : _needs(needs) {}

  PopupTurn Turn() const override { return PopupTurn::Last; }
  platform::Task<> TryShow(PopupMoment moment) override;

 private:
  const Needs _needs;
};

// The button appears for the first time only when no popup is open.
class DailyQuestsButton final : public FeatureButton {
 public:
  struct Needs {
    ScenesController& Scenes;
    const QuestsContentController& Quests;
    const GameDataController& GameData;
    const IInGameNotificationCoordinator& RunNotifications;
  };
  void Inject(const Needs& needs) { _needs = needs; }

 private:
  void Start() override;
  platform::Task<> Open() override { return ShowQuestsWindow(_needs->Scenes); }
  void OnDataOrLobbyBusyChanged();

  platform::Late<Needs> _needs;
};

// A tab for windows with several lists of quests. There is only the list of daily quests so far, so no window has tabs.
class QuestTabController final : public FeatureButton {
 public:
  struct Needs {
    const QuestsContentController& Quests;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  void SetSelected(bool isSelected) const { SetState(isSelected ? LockedFeature::Selected : LockedFeature::Unlocked); }

  platform::Event<> ButtonClicked;

 private:
  void Start() override;
  platform::Task<> Open() override;

  platform::Late<Needs> _needs;
};

// The button in the lobby, which the game never opens. It also counts the rewards of the season.
class MetaDailiesButtonController final : public FeatureButton {
 public:
  struct Needs {
    ScenesController& Scenes;
    const QuestsContentController& Quests;
    const SeasonPassContext& SeasonPass;
  };
  void Inject(const Needs& needs) { _needs = needs; }

 private:
  void Start() override;
  platform::Task<> Open() override { return ShowQuestsWindow(_needs->Scenes); }

  platform::Late<Needs> _needs;
  platform::ReactiveProperty<std::int32_t> _rewardAmount;
};

}  // namespace client
