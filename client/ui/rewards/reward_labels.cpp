/*
 * Puts amounts and rewards into small widgets, and lets the experience label fly to its counter
 * and remove itself. The public calls that show a currency all end in one private Show, which
 * marks the label as set so that a later Awake leaves it visible. The static functions create
 * widgets from templates and then fill them: one label for a flight, or one banner for each summed
 * reward, whose text comes from RewardBannerModel.
 */
#include "client/ui/rewards/reward_labels.h"

#include "client/ui/text/currency.h"
#include "client/ui/text/rarity.h"
#include "client/ui/text/terms/words.h"
#include "client/ui/text/text.h"
#include "client/utils/audio/audio_link_manager.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;

void CurrencyItemDisplay::Describe(Description<CurrencyItemDisplay>& type) {
  type.Members<&CurrencyItemDisplay::_text>();
}

void CurrencyItemDisplay::Awake() {
  // Show can run before Awake. Without the flag, Awake would then hide an amount that is already
  // set.
  if (!_wasSet) Hide();
}

void CurrencyItemDisplay::Show(std::int64_t amount, VisualResourceType type) { Show(amount, GetCurrencyIcon(type)); }

void CurrencyItemDisplay::Show(std::int64_t amount, engine::MetaGameResourceType type) {
  Show(amount, type == engine::MetaGameResourceType::HardCurrency ? VisualResourceType::HardCurrency
                                                                  : VisualResourceType::SoftCurrency);
}

void CurrencyItemDisplay::Show(std::int64_t amount, const std::string& icon) {
  _wasSet = true;
  _text->GetNode().SetActive(true);
  _text->SetParams(amount, icon);
}

void CurrencyItemDisplay::Hide() { _text->GetNode().SetActive(false); }

void ExperienceRewardDisplay::Describe(Description<ExperienceRewardDisplay>& type) {
  type.Members<&ExperienceRewardDisplay::_text, &ExperienceRewardDisplay::_rewardsFlyToTargetableBehaviour>();
}

Task<> ExperienceRewardDisplay::SpawnFlyToTargetAndDestroy(std::int32_t amount, Node& parent, Vector2 startingLocation,
                                                           CancellationToken cancellationToken) {
  // A flight cancelled before it starts creates no label, and its task ends normally instead of
  // throwing.
  if (cancellationToken.IsCancelled()) return Task<>::CompletedTask();
  ExperienceRewardDisplay& label = Template<ExperienceRewardDisplay>("rewards/experience").Instantiate(parent);
  label.GetNode().SetPosition(startingLocation);
  return label.FlyAndDestroy(amount, std::move(cancellationToken));
}

Task<> ExperienceRewardDisplay::FlyAndDestroy(std::int32_t amount, CancellationToken cancellationToken) {
  // Destroys the label on every way out, also when the flight throws. The reference is weak
  // because the node may be gone by then.
  const Hold leaving([node = Weak<Node>(GetNode())] {
    if (node) node->Destroy();
  });
  _text->SetParams(amount);
  const Flight flight{.Target = _needs->Targets.GeFlyTarget(TargetableType::HeroExperience),
                      .CancellationToken = cancellationToken};
  co_await _rewardsFlyToTargetableBehaviour->FlyToRewardTarget(ClientRewardType::Experience, amount, flight);
  if (!cancellationToken.IsCancelled()) _needs->Audio.PlaySound(AudioLinkType::ExperienceRewardA2BArrival);
}

RewardBannerModel RewardBannerModel::Create(ClientRewardData rewardData) {
  if (rewardData.ClientRewardType != ClientRewardType::EquipmentChest) return {std::move(rewardData), {}};
  // A chest must have a rarity, because value() throws without one. The text is built before
  // rewardData is moved into the result.
  const std::string description =
      EnumLocalization::GetText(rewardData.Rarity.value()) + " " + ScriptLocalization::Code::Chest();
  return {std::move(rewardData), description};
}

void RewardBannerController::Describe(Description<RewardBannerController>& type) {
  type.Members<&RewardBannerController::_rewardItemDisplay, &RewardBannerController::_description>();
}

std::vector<Weak<RewardBannerController>> RewardBannerController::CreateBanners(
    std::span<const ClientRewardData> rewards, Node& holder) {
  std::vector<Weak<RewardBannerController>> banners;
  // The span is const, so these are not its elements, and moving them into the models leaves the
  // caller's rewards intact.
  for (ClientRewardData& reward : Aggregate(rewards)) {
    banners.emplace_back(Template<RewardBannerController>("rewards/banner").Instantiate(holder));
    banners.back()->SetData(RewardBannerModel::Create(std::move(reward)));
  }
  return banners;
}

void RewardBannerController::SetData(RewardBannerModel model) {
  // Not awaited, so the description is set without waiting for the tile.
  _rewardItemDisplay->Show({std::move(model.RewardData)}).Forget();
  _description->SetText(std::move(model.Description));
}

}  // namespace client
