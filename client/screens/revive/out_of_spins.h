// Asks a player without spins whether to continue the run: for an advert, for gems or for money. It only makes sure
// that the player has watched or paid, or has enough gems. The caller revives the run and spends the gems.
#pragma once

#include <vector>

#include "client/screens/revive/revive_offer.h"
#include "client/ui/scenes/scene_controller.h"
#include "platform/async/answer.h"

namespace engine {
class IAnalyticsEventProvider;
}

namespace client {

class AdsManager;
class AnalyticsManager;
class AnalyticsOffersExposurePrepare;
class GameDataController;
class IToastProvider;
class PlayerDataController;
class ScenesController;
class TopBarRequestsQueueController;
class UiFader;
class VxTextTemplate;
struct AnalyticsOffersExposureEvent;

platform::Task<GameOverInputResultType> ShowOutOfSpinsPopup(ScenesController& scenes, GameOverData gameOverData);

class OutOfSpinsView final : public platform::Component {
 public:
  struct Needs {
    PlayerDataController& PlayerData;
    GameDataController& GameData;
    IToastProvider& Toasts;
    engine::IAnalyticsEventProvider& RunAnalytics;
    AnalyticsManager& Analytics;
    AdsManager& Ads;
    IAPManager& Store;
    ShopContext& Shop;
    IKinoaController& Kinoa;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // May be called only once. Each offer is reported to analytics once, whether it is bought or not.
  platform::Task<GameOverInputResultType> ShowGameOver(GameOverData gameOverData);

  static void Describe(platform::Description<OutOfSpinsView>& type);

 private:
  using Exposure = platform::Ref<AnalyticsOffersExposurePrepare>;
  using Payment = std::function<platform::Task<bool>()>;

  Exposure Expose(AnalyticsOffersExposureEvent event);
  void Offer(ReviveOfferController& panel, const ReviveOfferViewModel& offer, GameOverInputResultType result,
             Payment pay);
  void OfferGems(const GameOverData& data);
  void OfferAdvert(const GameOverData& data);
  platform::Task<> TryShowKinoaReviveOffer(std::vector<IKinoaMessagesController::Message> messages);
  platform::Task<bool> WatchAdvert();
  platform::Task<> Buy(GameOverInputResultType result, Payment pay);
  void GameOver();
  void SyncScore();

  platform::Weak<UiFader> _fader;
  platform::Weak<ReviveOfferController> _advertOffer;
  platform::Weak<ReviveOfferController> _gemOffer;
  platform::Weak<ReviveOfferController> _kinoaOffer;
  platform::Weak<platform::Node> _bestScoreArea;
  platform::Weak<VxTextTemplate> _currentScoreText;
  platform::Weak<VxTextTemplate> _missingCoinsText;
  platform::Weak<platform::Button> _closeButton;

  platform::Late<Needs> _needs;

  platform::Answer<GameOverInputResultType> _answer;
  std::optional<GameOverInputResultType> _buying;
  std::vector<Exposure> _exposures;
};

class OutOfSpinsSceneController final : public SceneController {
 public:
  struct Needs {
    TopBarRequestsQueueController& TopBar;
    const GameDataController& GameData;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  platform::Task<GameOverInputResultType> ShowUntilResult(GameOverData gameOverData);

  static void Describe(platform::Description<OutOfSpinsSceneController>& type);

 private:
  platform::Weak<OutOfSpinsView> _view;

  platform::Late<Needs> _needs;
};

}  // namespace client
