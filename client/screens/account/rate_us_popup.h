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
  struct Needs {
    platform::IAppReview& Review;
    platform::ILinkOpener& Links;
    const ServiceSettings& Settings;
    AnalyticsHandlers& Analytics;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  platform::Task<> Converse();

  static void Describe(platform::Description<RateUsPopup>& type);

 private:
  enum class Choice { Rate, HowToImprove, Write, Close };  // in the order of the scene's buttons

  platform::Weak<platform::Node> _mainPage;
  platform::Weak<platform::Node> _howToImprovePage;
  platform::Weak<platform::Node> _howToImproveButton;  // hidden if there is no mail address

  platform::Late<Needs> _needs;
};

// Opens the popup once, when the player reaches a certain level.
class RateUsHandler {
 public:
  struct Needs {
    ScenesController& Scenes;
    const PlayerDataController& PlayerData;
  };
  explicit RateUsHandler(const Needs& needs) : _needs(needs) {}

  platform::Task<> TryShow();

 private:
  const Needs _needs;
};

}  // namespace client
