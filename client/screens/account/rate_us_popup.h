// Asks the player to rate the game in the store, or to write a mail about what is wrong.
#pragma once

#include "client/ui/windows/choice_popup.h"

namespace platform {
class IAppReview;
class ILinkOpener;
}  // namespace platform

namespace client {

class AnalyticsHandlers;
class PlayerDataController;
struct ServiceSettings;

class RateUsPopup final : public ChoicePopup {
 public:
  void Inject(platform::IAppReview& review, platform::ILinkOpener& linkOpener, const ServiceSettings& addresses,
              AnalyticsHandlers& analytics);
  platform::Task<> Converse();

  static void Describe(platform::Description<RateUsPopup>& type);

 private:
  enum class Choice { Rate, HowToImprove, Write, Close };  // in the order of the scene's buttons

  platform::Weak<platform::Node> _mainPage;
  platform::Weak<platform::Node> _howToImprovePage;
  platform::Weak<platform::Node> _howToImproveButton;  // hidden if there is no mail address

  platform::Ptr<platform::IAppReview> _review;
  platform::Ptr<platform::ILinkOpener> _linkOpener;
  platform::Ptr<const ServiceSettings> _addresses;
  platform::Ptr<AnalyticsHandlers> _analytics;
};

// Opens the popup once, when the player reaches a certain level.
class RateUsHandler {
 public:
  RateUsHandler(ScenesController& scenes, const PlayerDataController& playerData)
      : _scenes(scenes), _playerData(playerData) {}

  platform::Task<> TryShow();

 private:
  ScenesController& _scenes;
  const PlayerDataController& _playerData;
};

}  // namespace client
