// The chest comes into view, opens, and lets its rewards rise, up to six at a time. A tap beside a bubble opens all of
// them, and hurries what the chest is doing; from the first rewards on the player may skip the rest.
#pragma once

#include <span>
#include <vector>

#include "client/integration/rewards/client_rewards.h"
#include "platform/scene/component.h"
#include "platform/scene/template.h"

namespace platform {
class Animator;
class Button;
class Image;
class Label;
}  // namespace platform

namespace client {

class AlreadyLocalizedVxText;
class AudioLinkManager;
class GatchaBlob;
class RewardIconResourceProvider;
struct GatchaOpenModel;

class GatchaReveal final : public platform::Component {
 public:
  void Inject(AudioLinkManager& audioLink, const RewardIconResourceProvider& icons) {
    _audioLink = audioLink;
    _icons = icons;
  }

  // False if the player has skipped some of it. Its node is shown, with the last bubbles, until it is closed.
  platform::Task<bool> ShowGachaOpenSequence(platform::Ref<const GatchaOpenModel> opening);
  // Whose rewards only the summary tells.
  platform::Task<> ShowChestsOpening(platform::Ref<const GatchaOpenModel> opening);
  // The last rewards fly to their places.
  platform::Task<> CollectAndClose();
  void Close();

  static void Describe(platform::Description<GatchaReveal>& type);

 private:
  using Token = platform::CancellationToken;

  platform::Task<> ShowChest(const GatchaOpenModel& opening, std::int64_t inside);
  platform::Task<> RevealAll(ClientRewards rewards, bool burstByThemselves, Token skipped);
  platform::Task<> RevealBatch(std::span<const ClientRewardData> rewards, bool burstByThemselves, Token skipped);
  platform::Weak<GatchaBlob> Dullest() const;
  bool OpenDullest();
  platform::Task<> PutBlobsAway(Token skipped);
  void Present(const ClientRewardData& reward, std::size_t index, std::size_t count);
  void OnOpened(const GatchaBlob& blob);
  void ShowRemaining(std::int64_t amount);
  std::int32_t LeaveTheBest(ClientRewards& relics) const;
  std::string TextOf(const ClientRewards& currencies) const;
  void RemoveBlobs();
  platform::Task<> PlayChest(std::string state, Token skipped = {});
  platform::Task<> WaitForPlayerClick(platform::Weak<platform::Node> prompt, Token skipped = {});

  platform::Weak<platform::Animator> _animator;
  std::vector<platform::Weak<platform::Image>> _chestImages;
  platform::Weak<platform::Label> _chestName;
  platform::Weak<platform::Label> _remainingRewardsAmountText;
  platform::Weak<platform::Node> _chest;
  platform::Weak<platform::Node> _blobArea;
  platform::Weak<AlreadyLocalizedVxText> _besides;  // what isn't worth a bubble
  platform::Template<GatchaBlob> _blob;
  float _blobSpacing = 340;
  float _blobFlightTime = 0.35f;
  float _blobDisappearTime = 0.2f;
  platform::Weak<platform::Button> _screenButton;
  platform::Weak<platform::Node> _openPrompt;
  platform::Weak<platform::Node> _continuePrompt;
  platform::Weak<platform::Button> _openNextButton;
  platform::Weak<platform::Button> _skipToSummaryButton;

  platform::Ptr<AudioLinkManager> _audioLink;
  platform::Ptr<const RewardIconResourceProvider> _icons;
  std::vector<platform::Weak<GatchaBlob>> _shownBlobs;
  std::int64_t _remainingRewardsAmount = 0;
};

}  // namespace client
