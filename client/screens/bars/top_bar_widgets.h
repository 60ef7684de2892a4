// The parts of the top bar. Each shows the visual values of its numbers, so it changes only when flying rewards arrive.
#pragma once

#include "client/contracts/screens/shop.h"
#include "client/state/bars/top_bar_requests.h"
#include "client/ui/scenes/navigation_tab.h"
#include "platform/motion/tween.h"
#include "platform/scene/component.h"

namespace platform {
class Button;
class Image;
class Label;
class Slider;
}  // namespace platform

namespace client {

class HeroesData;
class TournamentContext;
class VxTextTemplate;

// Gems or florins. Counts up or down to each new amount. Its plus opens the shop.
class TopBarItem final : public platform::Component {
 public:
  struct Needs {
    PlayerDataController& PlayerData;
    ScenesController& Scenes;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  void ShowPlus(bool isShown) const;

  static void Describe(platform::Description<TopBarItem>& type);

 private:
  void OnEnable() override;
  void OnDisable() override { _counting.Kill(); }
  void CountTo(std::int64_t amount);
  void Show(std::int64_t amount);

  ShopSectionType _shopSectionType = ShopSectionType::Gems;  // also decides which currency is shown
  platform::Weak<VxTextTemplate> _amount;
  platform::Weak<platform::Button> _plusButton;

  platform::Late<Needs> _needs;
  std::int64_t _shown = 0;
  platform::Tween _counting;
};

// A tap opens the map of player levels.
class TopBarPlayerLevelView final : public platform::Component {
 public:
  struct Needs {
    PlayerDataController& PlayerData;
    ScenesController& Scenes;
    NavigationTabs Tabs;
  };
  void Inject(const Needs& needs);

  static void Describe(platform::Description<TopBarPlayerLevelView>& type);

 private:
  void OnEnable() override;
  void Show();
  void OpenMap();

  platform::Weak<platform::Label> _level;
  platform::Weak<platform::Slider> _fillArea;
  platform::Weak<VxTextTemplate> _heroExperience;
  platform::Weak<platform::Button> _infoButton;

  platform::Late<Needs> _needs;
  platform::Ptr<INavigationTab> _map;
};

class TopBarHeroBestStageView final : public platform::Component {
 public:
  struct Needs {
    HeroesData& Heroes;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  void SetData(const TopBarHeroBestStageModel& model);

  static void Describe(platform::Description<TopBarHeroBestStageView>& type);

 private:
  void ShowHero(engine::HeroType hero);

  platform::Weak<platform::Image> _heroIcon;
  platform::Weak<VxTextTemplate> _bestStageText;

  platform::Late<Needs> _needs;
  platform::Subscription _selection;
  platform::Subscription _stage;
};

// The tournament's remaining time and the score of the present run.
class TopBarTournamentView final : public platform::Component {
 public:
  struct Needs {
    TournamentContext& Tournament;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  void SetData(const TopBarTournamentModel& model);

  static void Describe(platform::Description<TopBarTournamentView>& type);

 private:
  platform::Weak<VxTextTemplate> _highestScoreText;
  platform::Weak<platform::Label> _tournamentRemainingTimeText;

  platform::Late<Needs> _needs;
  platform::Subscription _countdowns;
  platform::Subscription _score;
  platform::Subscription _time;
};

}  // namespace client
