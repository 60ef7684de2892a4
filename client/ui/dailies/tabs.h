// The tabs for things that are renewed each day or season. Each tab knows whether it is locked, and how many rewards
// wait there. The screen has to show the right page and to close itself.
//
//   MetaDailiesTabController: {tabs: [questsPage]}
//   children: [{name: questsPage, use: dailies/tab, type: DailyQuest, icon: icons/book, term: Bars/Quests}]
#pragma once

#include <cstdint>
#include <vector>

#include "client/ui/states/state_animator.h"
#include "platform/reactive/event.h"
#include "platform/reactive/property.h"

namespace platform {
class Button;
}

namespace client {

class AlreadyLocalizedVxText;
class DailyBonusClientModel;
class QuestsContentController;
class SeasonPassContext;

enum class MetaDailyType : std::int32_t { SeasonPass, DailyQuest, DailyGift };
constexpr auto ValuesOf(MetaDailyType) {
  using enum MetaDailyType;
  return platform::Enumeration<SeasonPass, DailyQuest, DailyGift>;
}

class MetaDailyTab final : public platform::Component {
 public:
  struct Needs {
    const SeasonPassContext& SeasonPass;
    const QuestsContentController& Quests;
    const DailyBonusClientModel& DailyBonus;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  MetaDailyType Type() const { return _metaDailyType; }
  const platform::Event<>& TabClicked() const;
  void SetSelected(bool isSelected) { _isSelected.Set(isSelected); }

  static void Describe(platform::Description<MetaDailyTab>& type);

 private:
  struct Status {
    bool IsLocked;
    bool HasReward;
    std::int32_t Amount;
  };

  void Start() override;
  Status GetStatus() const;
  void SyncVisualState() const;

  MetaDailyType _metaDailyType{};
  platform::Weak<platform::Button> _button;
  platform::Weak<LockedFeaturesStateAnimator> _stateAnimator;
  platform::Weak<platform::Node> _notificationArea;  // hidden on the selected tab
  platform::Weak<AlreadyLocalizedVxText> _amountText;

  platform::Late<Needs> _needs;
  platform::ReactiveProperty<bool> _isSelected;
};

class MetaDailiesTabController final : public platform::Component {
 public:
  platform::ReadOnlyReactiveProperty<MetaDailyType> CurrentUsedMetaDailyType() const {
    return _currentUsedMetaDailyType;
  }
  // Does the same as a tap, but also opens locked tabs.
  void Open(MetaDailyType tab) { _currentUsedMetaDailyType.Set(tab); }

  platform::Event<> CloseRequested;

  static void Describe(platform::Description<MetaDailiesTabController>& type);

 private:
  void Awake() override;

  std::vector<platform::Weak<MetaDailyTab>> _tabs;
  platform::Weak<platform::Button> _exitButton;
  platform::Weak<platform::Button> _backgroundBlocker;
  platform::ReactiveProperty<MetaDailyType> _currentUsedMetaDailyType{MetaDailyType::SeasonPass};
};

}  // namespace client
