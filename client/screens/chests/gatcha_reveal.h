// The first part of opening a chest. The chest appears, opens after a tap, and releases its rewards in bubbles, at most
// three at a time. A tap on a bubble opens that one. A tap beside them opens all. After the first rewards the player
// can skip the rest.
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

class AudioLinkManager;
class GatchaBlob;
class RelicChestAsset;

class GatchaReveal final : public platform::Component {
 public:
  struct Needs {
    AudioLinkManager& Audio;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // Its node is visible until this ends. The rewards appear in their order.
  platform::Task<> ShowGachaOpenSequence(const RelicChestAsset& chest, ClientRewards rewards);

  static void Describe(platform::Description<GatchaReveal>& type);

 private:
  using Token = platform::CancellationToken;

  platform::Task<> RevealAll(ClientRewards rewards, Token skipped);
  platform::Task<> RevealBatch(std::span<const ClientRewardData> rewards, Token skipped);
  void Present(const ClientRewardData& reward, std::size_t index, std::size_t count);
  void OnOpened(const GatchaBlob& blob);
  void ShowRemaining(std::int64_t amount);
  void RemoveBlobs();
  platform::Task<> PlayChest(std::string state, Token skipped = {});
  platform::Task<> WaitForPlayerClick(platform::Weak<platform::Node> prompt, Token skipped = {});

  platform::Weak<platform::Animator> _animator;
  std::vector<platform::Weak<platform::Image>> _chestImages;
  platform::Weak<platform::Label> _chestName;
  platform::Weak<platform::Label> _remainingRewardsAmountText;
  platform::Weak<platform::Node> _chest;
  platform::Weak<platform::Node> _blobArea;
  platform::Template<GatchaBlob> _blob;
  float _blobSpacing = 340;
  float _blobFlightTime = 0.35f;
  float _blobDisappearTime = 0.2f;
  platform::Weak<platform::Button> _screenButton;
  platform::Weak<platform::Node> _openPrompt;
  platform::Weak<platform::Node> _continuePrompt;
  platform::Weak<platform::Button> _openNextButton;
  platform::Weak<platform::Button> _skipToSummaryButton;

  platform::Late<Needs> _needs;
  std::vector<platform::Weak<GatchaBlob>> _shownBlobs;
  std::int64_t _remainingRewardsAmount = 0;
};

}  // namespace client
