/*
 * Presents one unlock, either a symbol or a feature, in the same name and description texts. Show
 * picks the kind: a symbol fills a tile, while a feature gets a new icon and has its destination
 * remembered. FlyToItsPlace then uses up that icon and destination, so it comes after Show.
 */
#include "client/screens/rewards/unlock_display.h"

#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/ui/descriptions/description_parser.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/text/text.h"
#include "client/ui/tiles/entity_tile.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"

namespace client {

using namespace platform;

namespace {

TargetableType GetTargetableType(UnlockFeaturesType feature) {
  switch (feature) {
    case UnlockFeaturesType::SeasonPass:
      return TargetableType::SeasonPass;
    case UnlockFeaturesType::DailyQuest:
      return TargetableType::DailyQuest;
    case UnlockFeaturesType::DailyReward:
      return TargetableType::DailyReward;
    case UnlockFeaturesType::Shop:
      return TargetableType::Shop;
    case UnlockFeaturesType::Achievements:
      return TargetableType::Achievements;
    case UnlockFeaturesType::RetentionMilestones:
      return TargetableType::RetentionMilestones;
    case UnlockFeaturesType::ConsecutiveLogins:
      return TargetableType::ConsecutiveLogins;
    case UnlockFeaturesType::Tournament:
      return TargetableType::Tournament;
    case UnlockFeaturesType::RelicTab:
      return TargetableType::RelicTab;
  }
  // Reached by a value without a case, so a new feature needs one above before it can be shown.
  throw Exception("Not suppose to give " + ToString(feature));
}

}  // namespace

void UnlockDisplay::Describe(Description<UnlockDisplay>& type) {
  type.Members<&UnlockDisplay::_stepStateAnimator, &UnlockDisplay::_symbolTile,
               &UnlockDisplay::_unlockFeatureStartingPosition, &UnlockDisplay::_featureIcon,
               &UnlockDisplay::_unlockFeatureTypeToIcons, &UnlockDisplay::_name, &UnlockDisplay::_description>();
}

// Must come before Show, which uses these services through the pointers kept here.
void UnlockDisplay::Inject(const VarnholdResourceProvider& resourceProvider, DescriptionParser& descriptions,
                           const TargetableProviderHolder& targetableProvider) {
  _resourceProvider = resourceProvider;
  _descriptions = descriptions;
  _targetableProvider = targetableProvider;
}

Task<> UnlockDisplay::Show(Unlock unlock) {
  // An unlock holds either a feature or the id of a symbol, so whatever isn't a feature is read as
  // an id.
  if (const auto feature = std::get_if<UnlockFeaturesType>(&unlock)) {
    ShowFeature(*feature);
  } else {
    co_await ShowSymbol(std::get<Guid>(unlock));
  }
}

Task<> UnlockDisplay::ShowSymbol(Guid symbolId) {
  const SymbolAsset& symbol = *_resourceProvider->GetSymbol(symbolId);
  // Asks for activation only if the tile isn't active yet.
  co_await _symbolTile->SetData({.Entity = OptionalEntityInstance(symbol), .ShowInformationWhenClicked = false},
                                /*andActivate=*/!_symbolTile->IsActive());
  // Set after the wait, so the symbol layout appears only once its tile has the data.
  _stepStateAnimator->SetState(SequenceType::Symbols);
  _name->SetText(symbol.Name());
  _description->SetText(
      _descriptions->GetItemDescription(symbolId, /*upgradedSymbol=*/false, /*showRelicUpgradeNumbers=*/true));
}

void UnlockDisplay::ShowFeature(UnlockFeaturesType feature) {
  // Remembered for FlyToItsPlace, which isn't told the feature.
  _place = GetTargetableType(feature);
  _shownIcon = _featureIcon.Instantiate(*_unlockFeatureStartingPosition);
  _shownIcon->GetNode().Get<Image>()->SetPicture(_unlockFeatureTypeToIcons.At(feature));
  _stepStateAnimator->SetState(SequenceType::Features);
  // Name and description share this prefix. A feature whose text is Shop gets the terms
  // Rewards/Feature/Shop/Name and Rewards/Feature/Shop/Description.
  const std::string terms = "Rewards/Feature/" + platform::ToString(feature);
  _name->SetText(Term{terms + "/Name"}());
  _description->SetText(Term{terms + "/Description"}());
}

Task<> UnlockDisplay::FlyToItsPlace() {
  // Taking the icon out makes a second call, or one after a symbol, return at once.
  const Weak<GenericFlyToTargetable> icon = std::exchange(_shownIcon, {});
  if (!icon) co_return;
  // Removes the icon also when the flight is cancelled or throws. The check is needed because the
  // node may have been destroyed in the meantime.
  const Hold flying([icon] {
    if (icon) icon->GetNode().Destroy();
  });
  // The token ends the flight if this component is destroyed on the way.
  co_await icon->FlyToTarget({.Target = _targetableProvider->GeFlyTarget(_place), .CancellationToken = DestroyToken()});
}

}  // namespace client
