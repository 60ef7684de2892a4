// The number of tracks that the player has finished in a row, the bonus for it, and the time for finishing the next.
// When the time is over, the player can keep the streak for an advert or lose it. A short streak ends without a popup.
#pragma once

#include "client/screens/quests/quest_models.h"
#include "client/ui/fader/ui_fader.h"
#include "client/ui/rewards/reward_item_display.h"
#include "client/ui/text/text.h"
#include "client/utils/time/timer.h"
#include "platform/ui/input/button.h"

namespace engine {
class IAnalyticsEventProvider;
}

namespace client {

class AdsManager;

// One length of the streak with its bonus.
class QuestStreakRewardItemView final : public platform::Component {
 public:
  void Show(ClientRewardData reward, std::int32_t streakNumber, bool isInForce);

  static void Describe(platform::Description<QuestStreakRewardItemView>& type);

 private:
  platform::Weak<RewardItemDisplay> _rewardItemDisplay;
  platform::Weak<VxTextTemplate> _streakNumberText;
  platform::Weak<platform::Node> _inForce;
};

class QuestStreakController final : public platform::Component {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    IMetaEngineBridge& MetaBridge;
    PlayerDataController& PlayerData;
    AdsManager& Ads;
    engine::IAnalyticsEventProvider& Analytics;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  void Show(QuestStreakModel model);

  static void Describe(platform::Description<QuestStreakController>& type);

 private:
  void Awake() override;
  void OnDestroy() override { _timer.Dispose(); }
  void ShowBonuses() const;
  void OnLapsed();
  platform::Task<> Resolve(bool watchAd);

  platform::Weak<AlreadyLocalizedVxText> _levelText;
  // Each list has three texts, of which one is shown: without a streak, with one, and with the longest.
  std::vector<platform::Weak<VxTextTemplate>> _bonusTexts;
  std::vector<platform::Weak<VxTextTemplate>> _infoTexts;
  std::vector<platform::Weak<QuestStreakRewardItemView>> _rewardItems;
  platform::Weak<platform::Node> _timerArea;
  platform::Weak<AlreadyLocalizedVxText> _timerText;
  platform::Weak<UiFader> _resetPopup;
  platform::Weak<RewardItemDisplay> _resetReward;
  platform::Weak<platform::Button> _watchAdButton;
  std::vector<platform::Weak<platform::Button>> _noThanksButtons;

  platform::Late<Needs> _needs;
  QuestStreakModel _model;
  Timer _timer;
  bool _isResolving = false;
};

}  // namespace client
