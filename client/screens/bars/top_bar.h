// The bar above all screens. It shows what the topmost page requests. Currencies are hidden until the player's second
// level. A counter is also visible while a reward flies to it.
#pragma once

#include "client/screens/bars/top_bar_widgets.h"

namespace client {

class HeroXPView;
class Targetable;

class TopBar final : public platform::Component {
 public:
  struct Needs {
    TopBarRequestsQueueController& TopBar;
    PlayerDataController& PlayerData;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<TopBar>& type);

 private:
  void Awake() override;
  void Update() override;
  void SyncTopBarItems();

  platform::Weak<Targetable> _gemDisplay;
  platform::Weak<Targetable> _coinsDisplay;
  platform::Weak<platform::Node> _playerLevel;
  platform::Weak<HeroXPView> _heroXPBar;
  platform::Weak<TopBarHeroBestStageView> _heroBestStage;
  platform::Weak<TopBarTournamentView> _tournament;
  platform::Weak<platform::Node> _topBarSettingButton;

  platform::Late<Needs> _needs;
  int _frames = 0;
};

}  // namespace client
