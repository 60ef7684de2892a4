// The two popups that show a message's offer. Both have one button, which claims, buys, plays an advert or opens a
// link. If that succeeds, the message is deleted, its rewards are shown, and the popup returns true.
#pragma once

#include "client/contracts/notices.h"
#include "client/liveops/templates/models.h"
#include "client/ui/windows/choice_popup.h"

namespace engine {
class IAnalyticsEventProvider;
}  // namespace engine
namespace platform {
class ILinkOpener;
class Image;
}  // namespace platform

namespace client {

class AlreadyLocalizedVxText;
class AnalyticsOffersExposurePrepare;
class IKinoaController;
class IKinoaMessagesController;
class PlayerDataController;
class RewardRow;
class RewardsSummaryWindow;

// The button with its picture and its price: `use: live_ops/offer_button`.
class KinoaOfferButton final : public platform::Component {
 public:
  void Show(const KinoaOfferModel& model) const;

  static void Describe(platform::Description<KinoaOfferButton>& type);

 private:
  platform::Weak<platform::Image> _picture;
  platform::Weak<platform::Node> _ownLook;
  platform::Weak<platform::Node> _ownWord;
  platform::Weak<AlreadyLocalizedVxText> _price;
  platform::Weak<platform::Node> _discount;
  platform::Weak<AlreadyLocalizedVxText> _previousPrice;
};

// The first choice is the main button, the second closes the popup.
class KinoaOfferPopup : public ChoicePopup {
 public:
  struct Needs {
    ILoadingScreen& LoadingScreen;
    IKinoaController& Kinoa;
    IKinoaMessagesController& Messages;
    PlayerDataController& PlayerData;
    engine::IAnalyticsEventProvider& Analytics;
    platform::ILinkOpener& Links;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  platform::Task<bool> Converse(platform::Ref<const KinoaOfferModel> model);

  static void Describe(platform::Description<KinoaOfferPopup>& type);

 private:
  using Exposure = platform::Ref<AnalyticsOffersExposurePrepare>;

  Timer ShowCountdown() const;
  platform::Task<bool> TryPreformAction(Exposure exposure);
  platform::Task<bool> Act(Exposure exposure);
  void OpenLink() const;

  platform::Weak<platform::Image> _mainImage;
  platform::Weak<KinoaOfferButton> _mainButton;
  platform::Weak<platform::Node> _timerArea;
  platform::Weak<AlreadyLocalizedVxText> _timerText;
  platform::Weak<RewardsSummaryWindow> _rewardsSummaryWindow;

  platform::Late<Needs> _needs;
  platform::Ref<const KinoaOfferModel> _model;
};

class KinoaLocalizationPopup final : public KinoaOfferPopup {
 public:
  platform::Task<bool> Converse(platform::Ref<const KinoaLocalizationTemplateModel> model);

  static void Describe(platform::Description<KinoaLocalizationPopup>& type);

 private:
  platform::Weak<AlreadyLocalizedVxText> _mainTitle;
  platform::Weak<platform::Node> _speechBubble;
  platform::Weak<AlreadyLocalizedVxText> _secondaryText;
  platform::Weak<AlreadyLocalizedVxText> _bottomText;
  platform::Weak<AlreadyLocalizedVxText> _disclaimerText;
  platform::Weak<platform::Image> _sticker;
  platform::Weak<AlreadyLocalizedVxText> _stickerText;
  platform::Weak<RewardRow> _rewards;
};

// Both wait until their scene is free.
platform::Task<bool> ShowKinoaTemplate(ScenesController& scenes,
                                       platform::Ref<const CustomOneButtonOneImageTemplateModel> model);
platform::Task<bool> ShowKinoaTemplate(ScenesController& scenes,
                                       platform::Ref<const KinoaLocalizationTemplateModel> model);

}  // namespace client
