// The quests' window as a popup over the run, and what opens it: its buttons, and the run itself.
#pragma once

#include "client/contracts/run/run_notifications.h"
#include "client/contracts/screens/quests.h"
#include "client/ui/buttons/feature_button.h"
#include "client/ui/windows/choice_popup.h"

namespace client {

class GameDataController;
class IMetaEngineBridge;
class QuestsContentController;
class QuestsWindow;
class SeasonPassContext;

class QuestsSceneController final : public ChoicePopup {
 public:
  void Inject(IMetaEngineBridge& metaEngineBridge) { _metaEngineBridge = metaEngineBridge; }
  // One that has come unasked, for what can be claimed, also goes by itself.
  platform::Task<> Converse(bool isUnasked);

  static void Describe(platform::Description<QuestsSceneController>& type);

 private:
  platform::Weak<QuestsWindow> _quests;
  platform::Ptr<IMetaEngineBridge> _metaEngineBridge;
};

// Opens it while a finished quest waits to be claimed: at a launch, and as a later run is entered if the quests
// ask for it.
class QuestShowerCoordinator final : public IGreeter {
 public:
  QuestShowerCoordinator(ScenesController& scenes, QuestsContentController& quests, const GameDataController& gameData)
      : _scenes(scenes), _quests(quests), _gameData(gameData) {}

  Greeting Kind() const override { return Greeting::Reward; }
  platform::Task<bool> TryShow(PopupMoment moment) override;

 private:
  ScenesController& _scenes;
  QuestsContentController& _quests;
  const GameDataController& _gameData;
};

// It saves its first appearance for a moment without popups.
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

// A tab for a window with several lists of quests. There is only the daily one so far, so no window has tabs.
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

// The lobby's, which counts the season's rewards too.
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
