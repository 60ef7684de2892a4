/*
 * Tells the player how many relics are missing for the next slot, and counts them up after a gain.
 * The model holds the owned and the needed amount; the view turns their difference into a coloured
 * sentence, while the controller hands the same amounts to a nested slot item that draws the ring.
 * For a sequence, each segment sets new data on the banner and then lets the ring run. The
 * sentence changes only when the ring has finished.
 */
#include "client/ui/relic_slots/info_banner.h"

#include <fmt/format.h>

#include <cmath>

#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/ui/text/terms/relics.h"
#include "client/ui/text/text.h"
#include "engine/model/enumerations/run_types.h"
#include "platform/scene/component_type.h"
#include "platform/text/format.h"
#include "platform/ui/input/button.h"

namespace client {

using namespace platform;

namespace {

constexpr Term SlotOpened{"RelicSlots/Unlocked"};

}  // namespace

std::string RelicKindName(bool isHeroSpecific) {
  return isHeroSpecific ? ScriptLocalization::Code::HeroRelics() : ScriptLocalization::Code::PermaItems();
}

RelicSlotInfoBannerModel RelicSlotInfoBannerModel::Create(const RelicMetaContext& slots, HeroKey hero,
                                                          const VarnholdResourceProvider& resourceProvider,
                                                          const RelicSlotMetaData& slot, bool canGoToShop) {
  // Without a hero, the relics are counted for the starting hero, and the model's Hero stays null.
  // The view then names the kind of relic instead of a hero.
  return {slot, slots.GetOwnedAmountOfRelics(slot, hero.value_or(engine::HeroType::StartingHero)),
          slot.AmountOfRelicsNeededToUnlocked, hero ? &resourceProvider.GetHero(*hero) : nullptr, canGoToShop};
}

void RelicSlotInfoBannerView::Describe(Description<RelicSlotInfoBannerView>& type) {
  using Self = RelicSlotInfoBannerView;
  type.Members<&Self::_ctaButton, &Self::_descriptionText, &Self::_heroRelicNeededAmountTextColor,
               &Self::_neededAmountTextColor>();
}

Task<> RelicSlotInfoBannerView::Activate() {
  // The subscription ends with the deactivation, so activating again doesn't add a second one.
  _ctaButtonClicked.ExecuteWhenButtonClicked(*_ctaButton).AddTo(UntilDeactivated());
  return View::Activate();
}

void RelicSlotInfoBannerView::HandleDataInternal() {
  SetDescriptionText(GetModel().MaxAmount - GetModel().CurrentAmount);
  _ctaButton->SetInteractable(GetModel().CanGoToShop);
}

void RelicSlotInfoBannerView::SetDescriptionText(std::int32_t amount) {
  // With 5 needed and 2 owned, the amount is 3. At 0, or below it if the player owns more than
  // needed, the text says that the slot is open.
  if (amount <= 0) return _descriptionText->SetText(SlotOpened());
  const bool isHeroSpecific = GetModel().Metadata->IsHeroSpecific;
  const Color colour = isHeroSpecific ? _heroRelicNeededAmountTextColor : _neededAmountTextColor;
  // Channels must lie between 0 and 1 to give two hex digits each. A colour of 1, 0.5, 0, 1
  // becomes FF8000FF, because 127.5 is rounded up to 128.
  const auto byte = [](float channel) { return std::lround(channel * 255); };
  const std::string open =
      fmt::format("<color=#{:02X}{:02X}{:02X}{:02X}>", byte(colour.R), byte(colour.G), byte(colour.B), byte(colour.A));
  const std::string kind =
      GetModel().Hero ? Format(ScriptLocalization::Code::Relics_Of_Hero(), open + GetModel().Hero->Name() + "</color>")
                      : RelicKindName(isHeroSpecific);
  // The colour tag around the hero's name is closed above. For the amount only the opening tags
  // are passed, so closing them is left to the localized text.
  _descriptionText->SetText(Format(ScriptLocalization::Code::Get_Relics_ToUnlockText(), open + "<b>", amount, kind));
}

void RelicSlotInfoBannerController::Describe(Description<RelicSlotInfoBannerController>& type) {
  type.Base<ControllerOfView>().Member<&RelicSlotInfoBannerController::_relicSlotItemController>(
      "_relicSlotItemController");
}

Task<> RelicSlotInfoBannerController::HandleDataInternal() {
  if (Data().Hero) _relicSlotItemController->GetView().SetHeroIcon(Data().Hero->Sprite());
  // The nested slot is put into the state NextUnlock whatever the metadata says, because its ring
  // doesn't run in other states.
  return _relicSlotItemController->SetData(RelicSlotModel::NextUnlock(*Data().Metadata, Data().CurrentAmount),
                                           /*andActivate=*/true);
}

Task<> RelicSlotInfoBannerController::ContinueTo(std::int32_t endProgressEnd, std::int32_t levelToMax,
                                                 CancellationToken token) {
  co_await _relicSlotItemController->ContinueTo(endProgressEnd, levelToMax, token);
  // The banner can be cancelled or destroyed while the ring runs. In both cases the sentence must
  // be left alone.
  if (!token.IsCancelled() && !IsDestroyed()) GetView().SetDescriptionText(levelToMax - endProgressEnd);
}

Task<> RelicSlotInfoBannerController::PlayRelicSlotInfoBannerSequence(Ptr<const HeroAsset> hero,
                                                                      const RelicSlotMetaData& slot,
                                                                      ProgressBarModel progress,
                                                                      CancellationToken token) {
  // The lambdas refer to this coroutine's parameters, which live until the sequence has ended. The
  // slot itself belongs to the caller and must exist for that long too.
  co_await PlaySequence(
      std::move(progress),
      [&](ProgressBarModelItem item) {
        // The start of the segment becomes the current amount, which is where the ring's run
        // begins. The shop button stays usable during the count.
        return SetData({slot, item.ProgressStart, item.ProgressMax, hero, true}, true);
      },
      [this](ProgressBarModelItem item, CancellationToken stop) {
        return ContinueTo(item.ProgressEnd, item.ProgressMax, stop);
      },
      token);
}

}  // namespace client
