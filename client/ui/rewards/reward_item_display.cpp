/*
 * Fills a reward's tile with pictures and texts, plays its effects and sends it flying to its
 * targets. Show stores the rewards and options that the other methods read, and the texts are
 * rebuilt from them whenever the language, the lettering or the multiple changes. Each Show also
 * raises a counter, by which a waiting effect sequence finds out that a newer Show has replaced
 * it. The provider at the end creates tiles, starts Show without waiting for it and translates
 * boosters into show options.
 */
#include "client/ui/rewards/reward_item_display.h"

#include <algorithm>

#include "client/contracts/screens/rewards.h"
#include "client/infra/content/assets/equipment_asset.h"
#include "client/infra/content/resource_provider.h"
#include "client/state/quests/consecutive_login_context.h"
#include "client/ui/relics/relic_tile.h"
#include "client/ui/reward_icons/reward_icon_provider.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/text/text.h"
#include "client/ui/toasts/currency_names.h"
#include "client/utils/async/async_task_utils.h"
#include "platform/async/task_extensions.h"
#include "platform/motion/animator.h"
#include "platform/motion/tween.h"
#include "platform/scene/component_type.h"
#include "platform/text/localization.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/input/slider.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

namespace {

constexpr float AmountRaiseTime = 1;
constexpr Term MoreCopies{"Rewards/More Copies"};
constexpr Term WhatItDoes{"Items/What It Does"};

// Sets everything even if the image is switched off for lack of a picture, so a tile that is shown
// again keeps nothing of its previous reward.
void ShowRewardSprite(Image& image, const SpriteConfigModel& sprite) {
  image.SetEnabled(!sprite.Sprite.empty());
  image.SetPicture(sprite.Sprite);
  image.GetNode().SetLocalRotation({0, 0, sprite.ZRotation});
  image.GetNode().SetLocalScale({sprite.Scale, sprite.Scale, sprite.Scale});
}

// An inactive effect counts as finished, so one that wasn't asked for holds nothing up.
// NormalizedTime reaches 1 when the state has played through once.
bool IsPlaying(Animator& effect) { return effect.GetNode().IsActive() && effect.CurrentState().NormalizedTime < 1; }

}  // namespace

void RewardItemDisplay::Describe(Description<RewardItemDisplay>& type) {
  type.Members<&RewardItemDisplay::_rewardsFlyToTargetableBehaviourAble, &RewardItemDisplay::_boostEffectAnimator,
               &RewardItemDisplay::_chargerEffectAnimator, &RewardItemDisplay::_delaySetValueAfterBoostEffect,
               &RewardItemDisplay::_innerIcon, &RewardItemDisplay::_frame, &RewardItemDisplay::_text,
               &RewardItemDisplay::_name, &RewardItemDisplay::_copiesAmountText,
               &RewardItemDisplay::_copiesDisplayContainer, &RewardItemDisplay::_replicasSlider,
               &RewardItemDisplay::_replicasAmount, &RewardItemDisplay::_canUpgrade, &RewardItemDisplay::_clickArea,
               &RewardItemDisplay::_isNewContainer, &RewardItemDisplay::_flyA2BParticle>();
}

// Both handlers capture `this`, so the subscriptions have to end with the tile.
void RewardItemDisplay::Awake() {
  _clickArea->Clicked.Add([this] { OnClick(); }).AddTo(UntilDestroyed());
  TheLocalization().Localized.Add([this] { SayAnew(); }).AddTo(UntilDestroyed());
}

// Can be called before Show, which then uses the stored lettering. If there are rewards already,
// the texts are redone with the multiple on display, because their markup and a chest's count
// depend on the lettering.
void RewardItemDisplay::Letter(Lettering lettering) {
  _lettering = lettering;
  _text->VxText().TextRenderer().SetStyle(lettering == Lettering::SmallOnVellum ? "small-reward on-vellum"
                                                                                : "reward on-vellum");
  if (!_rewardsData.empty()) ShowTexts(_shownMultiple);
}

void RewardItemDisplay::SayAnew() {
  // The language can change before the first Show. ShowTexts needs at least one reward, as there
  // is no model without one.
  if (_rewardsData.empty()) return;
  ShowTexts(_shownMultiple);
  if (_showsPurpose) ShowPurpose();
}

std::string RewardItemDisplay::Purpose(bool explainsRelics) const {
  if (_isRewardPack || _rewardsData.empty()) return "";
  const ClientRewardData& reward = _rewardsData.front();
  if (reward.ClientRewardType == ClientRewardType::Equipment) {
    // The multiple has no influence on IsNew, so none is passed. The model is present because the
    // rewards aren't empty here.
    const bool isKnown = !VisualModel(std::nullopt).value().IsNew;
    const EquipmentAsset& relic = *_needs->Resources.GetEquipment(reward.TypeId.value());
    // A single copy of a known relic is described like a new relic. Only two or more copies get
    // the text about copies.
    if (isKnown && reward.Amount > 1) return MoreCopies(relic.Name());
    return explainsRelics ? WhatItDoes(relic.Name(), relic.Gist()) : relic.Name();
  }
  return PurposeOfCurrency(reward.ClientRewardType, reward.Amount);
}

void RewardItemDisplay::ShowPurpose() {
  // Set before the test for an empty text, so that SayAnew tries again after a change of language.
  _showsPurpose = true;
  std::string purpose = Purpose(/*explainsRelics=*/false);
  if (purpose.empty()) return;
  _name->GetNode().SetActive(true);
  _name->SetText(std::move(purpose));
}

// Show activates the click area only for packs and, with ShowOnClick, for relics, so the second
// branch can rely on a TypeId. Either helper may be absent, and the tap then does nothing.
void RewardItemDisplay::OnClick() const {
  const ClientRewardData& reward = _rewardsData.front();
  if (_isRewardPack) {
    if (_needs->PackToolTip) _needs->PackToolTip->ShowRewardPack(_rewardsData, GetNode().Position());
  } else if (_needs->EquipmentInformation) {
    _needs->EquipmentInformation->ShowEquipment(reward.TypeId.value(), _options.AllowUpgradeOptionIfPossible);
  }
}

Task<> RewardItemDisplay::Show(ClientRewards rewardsData, RewardShowOptions options) {
  _rewardsData = std::move(rewardsData);
  _options = options;
  // Tells a boost sequence of an earlier Show to stop at its next check. Killing the tweens does
  // the same for a running count, which would otherwise overwrite the new texts.
  ++_showCount;
  KillTweensOf(*this);
  // VisualModel reads the stored rewards and options, so both have to be set before this.
  const std::optional<ProvideRewardVisualModel> model = VisualModel(options.MultiplyAmountEnd);
  if (!model) co_return;

  _isRewardPack = model->IsRewardPack;
  _isNewContainer->SetActive(model->IsNew);
  ShowRewardSprite(*_innerIcon, model->IconData);
  ShowRewardSprite(*_frame, model->Frame);
  _replicasSlider->GetNode().SetActive(model->Replicas.has_value());
  // Shown from the exact cost upwards: with 10 required, 10 copies show it and 9 don't.
  _canUpgrade->SetActive(model->Replicas && model->Replicas->IsComplete());
  if (const auto& replicas = model->Replicas)
    ShowReplicas(*_replicasSlider, *_replicasAmount, replicas->Amount, replicas->RequiredAmount);
  // The start multiple takes precedence because RaiseAmount counts from it. With neither multiple,
  // the plain amount is shown.
  ShowTexts(options.MultiplyAmountStart ? options.MultiplyAmountStart : options.MultiplyAmountEnd);
  // Tiles without an action let taps through to the screen below.
  const bool isRelic = _rewardsData.front().ClientRewardType == ClientRewardType::Equipment;
  _clickArea->GetNode().SetActive(_isRewardPack || (isRelic && options.ShowOnClick));

  co_await (options.MultiplyAmountStart && options.MultiplyAmountEnd ? RaiseAmount() : PlayBoostSequence());
}

std::optional<ProvideRewardVisualModel> RewardItemDisplay::VisualModel(std::optional<float> multiplyAmount) const {
  return _needs->Icons.ProvideVisualModel(_rewardsData, _options.RewardPackType, multiplyAmount,
                                          _options.AlreadySetInData);
}

void RewardItemDisplay::ShowTexts(std::optional<float> multiplyAmount) {
  // Kept so that Letter and SayAnew can redraw the same amount, even in the middle of a count.
  _shownMultiple = multiplyAmount;
  const ProvideRewardVisualModel model = VisualModel(multiplyAmount).value();
  const bool isOnlyCounted = _lettering == Lettering::SmallOnVellum && _rewardsData.size() == 1 &&
                             _rewardsData.front().ClientRewardType == ClientRewardType::EquipmentChest;
  const std::string text = model.DisplayTextWithIcon();
  _text->SetText(isOnlyCounted                       ? "×" + std::to_string(_rewardsData.front().Amount)
                 : _lettering == Lettering::Anywhere ? text
                                                     : ForVellum(text));
  _copiesAmountText->SetParams(model.CopiesAmount());
  // A single copy needs no badge, and neither does a tile whose main text is the count. Three
  // chests show ×3 as their text in small lettering, and in the other letterings their name with
  // the badge.
  _copiesDisplayContainer->SetActive(model.CopiesAmount() > 1 && !isOnlyCounted);
}

Task<> RewardItemDisplay::PlayBoostSequence() {
  // Copies the count at the start of the sequence, so any later Show makes the two differ.
  const auto isOvertaken = [this, show = _showCount] { return IsDestroyed() || show != _showCount; };
  // Both nodes are set either way, which also switches off an effect left running by an earlier
  // Show.
  _chargerEffectAnimator->GetNode().SetActive(_options.ShowChargerEffect);
  _boostEffectAnimator->GetNode().SetActive(_options.ShowBoostEffect);
  // Nothing was multiplied and nothing plays, so the texts from Show are final.
  if (!_options.MultiplyAmountEnd && !_options.ShowChargerEffect && !_options.ShowBoostEffect) co_return;

  // The tile may be gone after this delay. The condition below therefore tests isOvertaken() first
  // and reads the animators only if this run is still the current one.
  co_await DelaySeconds(_delaySetValueAfterBoostEffect);
  // Waits for the animator's state by itself. The usual wait would report an error if the tile flies away before its
  // animation ends.
  co_await WaitUntil(
      [&] { return isOvertaken() || !(IsPlaying(*_boostEffectAnimator) || IsPlaying(*_chargerEffectAnimator)); });
  // A newer Show may have switched on its own effects and set its own texts, which this run must
  // not touch.
  if (isOvertaken()) co_return;
  _chargerEffectAnimator->GetNode().SetActive(false);
  _boostEffectAnimator->GetNode().SetActive(false);
  // Replaces the multiplied amount with the reward's full one.
  ShowTexts(std::nullopt);
}

// The target is what lets KillTweensOf in Show find this tween. For a resource with an amount of
// 40, multiples from 1 to 2 count from 40 to 80.
Task<> RewardItemDisplay::RaiseAmount() {
  return TweenValue(*_options.MultiplyAmountStart, *_options.MultiplyAmountEnd, AmountRaiseTime,
                    [this](float multiplyAmount) { ShowTexts(multiplyAmount); })
      .SetTarget(*this)
      .Wait();
}

Task<Arrival> RewardItemDisplay::FlyToTarget(Flight flight) {
  // A carrier moves in place of the tile if there is one. Weak references are used because the
  // nodes may be destroyed during a flight.
  const Weak<Node> moving = flight.Carrier ? flight.Carrier : Weak<Node>(GetNode());
  const Weak<Node> home = flight.HolderDuringFlight ? flight.HolderDuringFlight : Weak<Node>(moving->Parent());
  // Place and scale are noted before the first flight changes them, so that each later reward can
  // start from them.
  const Vector2 start = moving->Position();
  const Vector3 scale = moving->LocalScale();
  std::vector<Task<>> effects;
  // Iterates over a copy, since a Show during a flight would replace _rewardsData under the loop.
  for (const ClientRewardData& reward : ClientRewards(_rewardsData)) {
    // Checked before each reward because the previous flight suspended this task, and the nodes
    // may have gone meanwhile.
    if (IsDestroyed() || !moving || !home) break;
    // The rewards of a pack start at the pack's place.
    if (!effects.empty()) {
      // The parent comes first because the scale is relative to it.
      moving->SetParent(*home);
      moving->SetLocalScale(scale);
      moving->SetPosition(start);
    }
    flight.Target = _needs->Targets.GeFlyTarget(reward.ClientRewardType);
    // Waits for the flight, so the rewards go one by one, but only collects the end of its
    // effects.
    effects.push_back((co_await FlyToTarget(reward, flight)).EffectEnded);
  }
  // The caller continues after the last arrival and can wait separately for the effects of all
  // flights made.
  co_return {WhenAll(std::move(effects))};
}

Task<> RewardItemDisplay::FlyAndDestroy(Flight flight) {
  co_await FlyToTarget(std::move(flight));
  // Something else may have destroyed the tile during the flight.
  if (!IsDestroyed()) GetNode().Destroy();
}

Task<Arrival> RewardItemDisplay::FlyToTarget(ClientRewardData reward, Flight flight) {
  // Leaves before the particle is switched on, with an empty Arrival.
  if (reward.Amount <= 0) co_return {};
  _flyA2BParticle->SetActive(true);
  const Arrival arrival = co_await _rewardsFlyToTargetableBehaviourAble->FlyToRewardTarget(
      reward.ClientRewardType, reward.Amount, std::move(flight));
  // The particle's node may have been destroyed during the flight, so the reference is tested
  // again.
  if (_flyA2BParticle) _flyA2BParticle->SetActive(false);
  co_return arrival;
}

Weak<RewardItemDisplay> RewardItemDisplayPrefabsProvider::CreateRewardItem(ClientRewardData reward, Node& holder,
                                                                           RewardShowOptions options) const {
  RewardItemDisplay& tile = Template<RewardItemDisplay>("rewards/tile").Instantiate(holder);
  // Not awaited, so the caller gets the tile while its effects still run.
  tile.Show({std::move(reward)}, options).Forget();
  return tile;
}

Weak<RewardItemDisplay> RewardItemDisplayPrefabsProvider::CreateRewardItem(ClientRewardData reward, Node& holder,
                                                                           BoosterModel boost) const {
  // The amount already includes the boost, and the inverse takes it out for the start. A reward of
  // 100 with a strength of 2 begins as 50, and PlayBoostSequence ends with 100. BoostStrength must
  // not be 0.
  return CreateRewardItem(std::move(reward), holder,
                          RewardShowOptions{.ShowOnClick = true,
                                            .ShowChargerEffect = boost.IsFromConsecutiveLogin,
                                            .MultiplyAmountEnd = 1 / boost.BoostStrength});
}

Weak<RewardItemDisplay> RewardItemDisplayPrefabsProvider::CreateRewardItemWithCharger(ClientRewardData reward,
                                                                                      Node& holder,
                                                                                      bool alreadySetInData) const {
  const ClientRewardType type = reward.ClientRewardType;
  // Only season pass currency asks for the login streak's effect. Other types get a plain tile.
  const auto strength =
      type == ClientRewardType::SeasonPassCurrency ? _needs->ConsecutiveLogin.GetActiveEffect(type) : std::nullopt;
  return strength ? CreateRewardItem(std::move(reward), holder,
                                     BoosterModel{type, *strength, /*IsFromConsecutiveLogin=*/true})
                  : CreateRewardItem(std::move(reward), holder,
                                     RewardShowOptions{.AlreadySetInData = alreadySetInData,
                                                       .ShowOnClick = true,
                                                       .AllowUpgradeOptionIfPossible = false});
}

std::vector<Weak<RewardItemDisplay>> RewardItemDisplayPrefabsProvider::CreateRewardItems(
    std::span<const ClientRewardData> rewards, Node& holder, std::span<const BoosterModel> boosts,
    bool alreadySetInData) const {
  std::vector<Tile> tiles;
  for (const ClientRewardData& reward : rewards) {
    // The first booster for the reward's type decides, and further ones for that type have no
    // effect.
    const auto boost = std::ranges::find(boosts, reward.ClientRewardType, &BoosterModel::RewardType);
    // Tiles come in the order of the rewards. The braces fill the first member of
    // RewardShowOptions, so AlreadySetInData has to stay first there.
    tiles.push_back(boost != boosts.end() ? CreateRewardItem(reward, holder, *boost)
                                          : CreateRewardItem(reward, holder, RewardShowOptions{alreadySetInData}));
  }
  return tiles;
}

}  // namespace client
