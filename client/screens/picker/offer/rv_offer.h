// An offer after some picks: for an advert, the symbol that was just picked is upgraded or gets a booster. The popup
// shows the result.
#pragma once

#include "client/ui/scenes/scene_controller.h"
#include "platform/async/answer.h"

namespace client {

class AdsManager;
class PickerFlyHandler;
class ScenesController;
class ShowEntityInformationController;
class ShowEntityInformationModelFactory;
class SymbolInstance;

enum class PickerRVOfferType : std::int32_t { Upgrade, Boost };

struct PickerRVOfferModel {
  client::PickerRVOfferType PickerRVOfferType{};
  platform::Ref<const client::SymbolInstance> SymbolInstance;  // includes the offered booster
};

// Returns whether the advert was watched to the end. If it wasn't, the player can try again.
platform::Task<bool> ShowPickerRVOffer(ScenesController& scenes, PickerRVOfferModel model);

class PickerRVOfferController final : public SceneController {
 public:
  struct Needs {
    ShowEntityInformationModelFactory& Information;
    AdsManager& Ads;
    PickerFlyHandler& Flights;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  platform::Task<bool> ShowAndWaitForResponse(PickerRVOfferModel model);

  static void Describe(platform::Description<PickerRVOfferController>& type);

 private:
  platform::Task<> WatchVideo(std::string placement);

  platform::Late<Needs> _needs;

  platform::Weak<ShowEntityInformationController> _showEntityInformationController;
  platform::Weak<platform::Node> _upgradeOfferTitleText;
  platform::Weak<platform::Node> _boostOfferTitleText;
  platform::Weak<platform::Node> _flyingPosition;

  bool _isWatching = false;
  platform::Answer<bool> _answer;
};

}  // namespace client
