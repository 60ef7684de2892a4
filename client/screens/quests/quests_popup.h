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
  void Inject(IMetaEngineBridge& metaEngineBridge) { _metaEngineBridge = metaEngineBridge; }
  platform::Task<> Converse();

 private:
  platform::Ptr<IMetaEngineBridge> _metaEngineBridge;
};

// Opens the window at the start of the game if there is an unclaimed quest, and later when QuestsContentController
// requests it.
class QuestShowerCoordinator final : public IPopupStep {
 public:
  QuestShowerCoordinator(ScenesController& scenes, QuestsContentController& quests)
      : _scenes(scenes), _quests(quests) {}

  PopupTurn Turn() const override { return PopupTurn::Last; }
  platform::Task<> TryShow(PopupMoment moment) override;

 private:
  ScenesController& _scenes;
  QuestsContentController& _quests;
};

// The button appears for the first time only when no popup is open.
class DailyQuestsButton final : public FeatureButton {
 public:
  void Inject(ScenesController& scenes, const QuestsContentController& quests, const GameDataController& gameData,
              const IInGameNotificationCoordinator& coordinator);

 private:
  void Start() override;
  platform::Task<> Open() override { return ShowQuestsWindow(*_scenes); }
  void OnDataOrLobbyBusyChanged();

  platform::Ptr<ScenesController> _scenes;
  platform::Ptr<const QuestsContentController> _quests;
  platform::Ptr<const GameDataController> _gameData;
  platform::Ptr<const IInGameNotificationCoordinator> _coordinator;
};

// A tab for windows with several lists of quests. There is only the list of daily quests so far, so no window has tabs.
class QuestTabController final : public FeatureButton {
 public:
  void Inject(const QuestsContentController& quests) { _quests = quests; }
  void SetSelected(bool isSelected) const { SetState(isSelected ? LockedFeature::Selected : LockedFeature::Unlocked); }

  platform::Event<> ButtonClicked;

 private:
  void Start() override;
  platform::Task<> Open() override;

  platform::Ptr<const QuestsContentController> _quests;
};

// The lobby's button. It also counts the rewards of the season.
class MetaDailiesButtonController final : public FeatureButton {
 public:
  void Inject(ScenesController& scenes, const QuestsContentController& quests, const SeasonPassContext& seasonPass);

 private:
  void Start() override;
  platform::Task<> Open() override { return ShowQuestsWindow(*_scenes); }

  platform::Ptr<ScenesController> _scenes;
  platform::Ptr<const QuestsContentController> _quests;
  platform::Ptr<const SeasonPassContext> _seasonPass;
  platform::ReactiveProperty<std::int32_t> _rewardAmount;
};

}  // namespace client
