// Asks for a rating in the store, or for a letter from a player who would rather complain.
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
  enum class Choice { Rate, HowToImprove, Write, Close };  // as the scene lists them

  platform::Weak<platform::Node> _mainPage;
  platform::Weak<platform::Node> _howToImprovePage;
  platform::Weak<platform::Node> _howToImproveButton;  // hidden without an address to write to

  platform::Ptr<platform::IAppReview> _review;
  platform::Ptr<platform::ILinkOpener> _linkOpener;
  platform::Ptr<const ServiceSettings> _addresses;
  platform::Ptr<AnalyticsHandlers> _analytics;
};

// Asks the player what they think of the game, at one level and only once.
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
