/*
 * Drives one closed reward that the player opens with a tap. `Show` prepares everything the
 * opening needs, namely the reward's display, the particles and whether the sound is the generic
 * one, and `Open` then uses it once and raises `Opened`. `Disappear` only triggers the matching
 * animation.
 */
#include "client/screens/chests/gatcha_blob.h"

#include "client/infra/content/asset_queries.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/assets/equipment_asset.h"
#include "client/infra/content/resource_provider.h"
#include "client/utils/audio/audio_link_manager.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

void GatchaBlob::Describe(Description<GatchaBlob>& type) {
  type.Members<&GatchaBlob::_animator, &GatchaBlob::_openBlobButton, &GatchaBlob::_rewardItemDisplay,
               &GatchaBlob::_whatItDoes, &GatchaBlob::_halo, &GatchaBlob::_haloColors, &GatchaBlob::_openBlobParticles,
               &GatchaBlob::_softCurrencyParticle>();
}

void GatchaBlob::Show(ClientRewardData reward) {
  if (reward.ClientRewardType == ClientRewardType::Equipment) {
    const auto relic = _needs->Resources.GetEquipment(reward.TypeId.value());
    // The rarity's number is the index into both the colours and the particles, so each list needs
    // an entry for every rarity, in the enum's order.
    const auto rarity = static_cast<std::size_t>(relic->Rarity());
    _halo->SetColor(_haloColors.at(rarity));
    _particles = _openBlobParticles.at(rarity);
    _isGeneric = IsGenericAsset(*relic);
  } else if (reward.ClientRewardType == ClientRewardType::SoftCurrency ||
             reward.ClientRewardType == ClientRewardType::HardCurrency) {
    _particles = _softCurrencyParticle;
  }
  // The reward is moved away here, so anything that reads it has to come before. Newness and
  // purpose are asked of the display afterwards.
  _rewardItemDisplay->Show({std::move(reward)}, {.ShowOnClick = true}).Forget();
  _whatItDoes->GetNode().Parent()->SetActive(IsNew());
  _whatItDoes->SetText(_rewardItemDisplay->Purpose());
  _openBlobButton->Clicked.Add([this] { Open(); }).AddTo(UntilDestroyed());
}

bool GatchaBlob::IsNew() const { return _rewardItemDisplay->IsNew(); }

void GatchaBlob::Open() {
  // Marks the blob as open and returns the former value in one step, so a second tap neither
  // replays the effects nor raises `Opened` again.
  if (std::exchange(_isBlobOpen, true)) return;
  if (_particles) _particles->SetActive(true);
  _needs->Audio.PlaySound(_isGeneric ? AudioLinkType::GachaBlobOpenOmni : AudioLinkType::GachaBlobOpen);
  _animator->SetTrigger("Open");
  Opened.SafeInvoke();
}

void GatchaBlob::Disappear() { _animator->SetTrigger("Disappear"); }

}  // namespace client
