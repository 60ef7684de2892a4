// The component on the root node of the chests' scene. Opens one chest after another, as long as the player wants more
// and gets them.
#pragma once

#include "client/screens/chests/purchase_chest_handler.h"
#include "client/ui/scenes/scene_consts.h"
#include "client/ui/scenes/scene_controller.h"

namespace engine {
class IAnalyticsEventProvider;
}

namespace client {

class AdsManager;
class AudioLinkManager;
class GachaEndInputSequence;
class GatchaReveal;
class TopBarRequestsQueueController;

class GatchaSceneController final : public SceneController {
 public:
  static constexpr auto AdvertPlacement = "DefaultRewardedVideo_s21";

  void Inject(const VarnholdResourceProvider& resourceProvider, PurchaseChestHandler& purchaseChestHandler,
              TopBarRequestsQueueController& topBar, TutorialGlobalEvents& tutorialEvents, AudioLinkManager& audioLink,
              AdsManager& adsManager, engine::IAnalyticsEventProvider& analytics);

  // Returns the player's last choice. Absent if the first chest couldn't be opened. Then nothing was shown. If a later
  // chest fails, that is reported and counts as leaving.
  using LastChoice = platform::Task<std::optional<GatchaEndActionResult>>;
  LastChoice TryOpenChest(platform::Guid chestId, bool onlyIfHasFree, bool isHeroChest);

  static void Describe(platform::Description<GatchaSceneController>& type);

 private:
  using Opening = PurchaseChestHandler::Opening;
  using Exposure = PurchaseChestHandler::Exposure;

  platform::Task<GatchaEndActionResult> OpenOneAfterAnother(Opening opening);
  platform::Task<> RevealRewards(Opening opening);
  Exposure ExposeNextChest(const GatchaOpenModel& opening) const;
  platform::Task<Opening> NextChest(GatchaEndActionResult choice, Opening last, Exposure exposure);

  platform::Weak<platform::Node> _screen;
  platform::Weak<GatchaReveal> _reveal;
  platform::Weak<GachaEndInputSequence> _endSequence;

  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<PurchaseChestHandler> _purchaseChestHandler;
  platform::Ptr<TopBarRequestsQueueController> _topBarRequestController;
  platform::Ptr<TutorialGlobalEvents> _tutorialGlobalEvents;
  platform::Ptr<AudioLinkManager> _audioLink;
  platform::Ptr<AdsManager> _adsManager;
  platform::Ptr<engine::IAnalyticsEventProvider> _analyticsEventProvider;
};

}  // namespace client
