// What the top bar is made of. Each follows the shown side of its numbers, so it waits for rewards that are in flight.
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

// Gems or coins. It counts to each new amount, and its plus leads to the shop once that sells them.
class TopBarItem final : public platform::Component {
 public:
  void Inject(PlayerDataController& playerData, ScenesController& scenes);

  static void Describe(platform::Description<TopBarItem>& type);

 private:
  void OnEnable() override;
  void OnDisable() override { _counting.Kill(); }
  void CountTo(std::int64_t amount);
  void Show(std::int64_t amount);

  ShopSectionType _shopSectionType = ShopSectionType::Gems;  // which also says the currency
  platform::Weak<VxTextTemplate> _amount;
  platform::Weak<platform::Button> _plusButton;

  platform::Ptr<PlayerDataController> _playerData;
  platform::Ptr<ScenesController> _scenes;
  std::int64_t _shown = 0;
  platform::Tween _counting;
};

// A tap opens the map of the player's progress.
class TopBarPlayerLevelView final : public platform::Component {
 public:
  void Inject(PlayerDataController& playerData, ScenesController& scenes, NavigationTabs tabs);

  static void Describe(platform::Description<TopBarPlayerLevelView>& type);

 private:
  void OnEnable() override;
  void Show();
  void OpenMap();

  platform::Weak<platform::Label> _level;
  platform::Weak<platform::Slider> _fillArea;
  platform::Weak<VxTextTemplate> _heroExperience;
  platform::Weak<platform::Button> _infoButton;

  platform::Ptr<PlayerDataController> _playerData;
  platform::Ptr<ScenesController> _scenes;
  platform::Ptr<INavigationTab> _map;
};

class TopBarHeroBestStageView final : public platform::Component {
 public:
  void Inject(HeroesData& heroes) { _heroes = heroes; }
  void SetData(const TopBarHeroBestStageModel& model);

  static void Describe(platform::Description<TopBarHeroBestStageView>& type);

 private:
  void ShowHero(engine::HeroType hero);

  platform::Weak<platform::Image> _heroIcon;
  platform::Weak<VxTextTemplate> _bestStageText;

  platform::Ptr<HeroesData> _heroes;
  platform::Subscription _selection;
  platform::Subscription _stage;
};

// The time that is left, and the score of the present run.
class TopBarTournamentView final : public platform::Component {
 public:
  void Inject(TournamentContext& tournament) { _tournament = tournament; }
  void SetData(const TopBarTournamentModel& model);

  static void Describe(platform::Description<TopBarTournamentView>& type);

 private:
  platform::Weak<VxTextTemplate> _highestScoreText;
  platform::Weak<platform::Label> _tournamentRemainingTimeText;

  platform::Ptr<TournamentContext> _tournament;
  platform::Subscription _countdowns;
  platform::Subscription _score;
  platform::Subscription _time;
};

}  // namespace client
