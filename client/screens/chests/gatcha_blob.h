// A bubble with one reward. It rises from the chest and bursts when the player taps it.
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
  struct Needs {
    const VarnholdResourceProvider& Resources;
    AudioLinkManager& Audio;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  void Show(ClientRewardData reward);
  // Only the first call has an effect.
  void Open();
  bool IsBlobOpen() const { return _isBlobOpen; }
  // True if it contains a relic that all heroes can use.
  bool IsGeneric() const { return _isGeneric; }
  // True if the player didn't have this relic before. The open bubble then shows what the relic does.
  bool IsNew() const;
  void Disappear();

  platform::Event<> Opened;

  static void Describe(platform::Description<GatchaBlob>& type);

 private:
  platform::Weak<platform::Animator> _animator;
  platform::Weak<platform::Button> _openBlobButton;
  platform::Weak<RewardItemDisplay> _rewardItemDisplay;
  platform::Weak<platform::Label> _whatItDoes;
  // The colour of the light around the bubble shows the reward's rarity.
  platform::Weak<platform::Image> _halo;
  std::vector<platform::Color> _haloColors;                        // by rarity, beginning with Common
  std::vector<platform::Weak<platform::Node>> _openBlobParticles;  // by rarity, beginning with Common
  platform::Weak<platform::Node> _softCurrencyParticle;

  platform::Late<Needs> _needs;
  platform::Weak<platform::Node> _particles;
  bool _isGeneric = false;
  bool _isBlobOpen = false;
};

}  // namespace client
