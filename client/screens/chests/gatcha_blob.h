// A bubble that rises from the chest with one reward in it, and bursts at a tap.
#pragma once

#include <vector>

#include "client/ui/rewards/reward_item_display.h"
#include "platform/drawing/color.h"
#include "platform/reactive/event.h"

namespace platform {
class Label;
}

namespace client {

class AudioLinkManager;

class GatchaBlob final : public platform::Component {
 public:
  void Inject(const VarnholdResourceProvider& resourceProvider, AudioLinkManager& audioLink);

  void Show(ClientRewardData reward);
  // Only the first time does anything.
  void Open();
  bool IsBlobOpen() const { return _isBlobOpen; }
  // It holds a relic that every hero may use.
  bool IsGeneric() const { return _isGeneric; }
  // The player has not had it before. Then the bubble leaves a note of what it does.
  bool IsNew() const;
  void Disappear();

  platform::Event<> Opened;

  static void Describe(platform::Description<GatchaBlob>& type);

 private:
  platform::Weak<platform::Animator> _animator;
  platform::Weak<platform::Button> _openBlobButton;
  platform::Weak<RewardItemDisplay> _rewardItemDisplay;
  platform::Weak<platform::Label> _whatItDoes;
  // The light around it gives away how rare it is.
  platform::Weak<platform::Image> _halo;
  std::vector<platform::Color> _haloColors;                        // from Common on
  std::vector<platform::Weak<platform::Node>> _openBlobParticles;  // likewise
  platform::Weak<platform::Node> _softCurrencyParticle;

  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<AudioLinkManager> _audioLink;
  platform::Weak<platform::Node> _particles;
  bool _isGeneric = false;
  bool _isBlobOpen = false;
};

}  // namespace client
