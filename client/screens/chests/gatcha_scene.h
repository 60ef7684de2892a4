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
  struct Needs {
    const VarnholdResourceProvider& Resources;
    PurchaseChestHandler& PurchaseChest;
    TopBarRequestsQueueController& TopBar;
    TutorialGlobalEvents& TutorialEvents;
    AudioLinkManager& Audio;
    AdsManager& Ads;
    engine::IAnalyticsEventProvider& Analytics;
  };

  static constexpr auto AdvertPlacement = "DefaultRewardedVideo_s21";

  void Inject(const Needs& needs) { _needs = needs; }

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

  platform::Late<Needs> _needs;
};

}  // namespace client
