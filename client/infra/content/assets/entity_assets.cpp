/*
 * Derives what the client shows for boosters, symbols and relics from the engine's records and
 * from visual data kept beside them. The shared base reaches the record through the virtual
 * EntityMetadata, which SymbolAsset answers with its own data. Texts that an item may lack are
 * looked up with Find and are left out of GetNeeds, while the others are translated directly.
 */
#include "client/infra/content/assets/entity_assets.h"

#include "client/infra/content/assets/asset_localization.h"
#include "engine/config/entities/booster_metadata.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/model/entity/meta_components.h"
#include "platform/core/description.h"
#include "platform/core/type_name.h"
#include "platform/text/localization.h"

namespace client {

std::string EntityBoosterAsset::TranslatedInfo() const { return GetLocalizedString(AssetLocalization::EntityInfoKey); }

std::string EntityBoosterAsset::Gist() const { return GetLocalizedString(AssetLocalization::GistKey); }

// A new text that the asset always reads must be added here too, or the validation won't notice
// when it is missing.
auto EntityBoosterAsset::GetNeeds() const -> Needs { return {{Icon()}, {"Name", "Info", "Gist"}}; }

void EntityBoosterAsset::Describe(platform::Description<EntityBoosterAsset>& type) {
  type.Members<&EntityBoosterAsset::_boosterMaterial, &EntityBoosterAsset::_animationAsset>();
}

void EntityVisualData::Describe(platform::Description<EntityVisualData>& type) {
  // Most keys are the field's name with an underscore, but ShowEntityInLibrary is read from
  // "_showInLibrary".
  type.Member<&EntityVisualData::Sprite>("_sprite")
      .Member<&EntityVisualData::ForceHideCounter>("_forceHideCounter")
      .Member<&EntityVisualData::ShowEntityInLibrary>("_showInLibrary")
      .Member<&EntityVisualData::CounterColor>("_counterColor")
      .Member<&EntityVisualData::IdleAnimation>("_idleAnimation")
      .Member<&EntityVisualData::SpawnAnimation>("_spawnAnimation")
      .Member<&EntityVisualData::DestroyAnimation>("_destroyAnimation")
      .Member<&EntityVisualData::CounterChangedAnimation>("_counterChangedAnimation")
      .Member<&EntityVisualData::AwaitSpawnAnimation>("_awaitSpawnAnimation")
      .Member<&EntityVisualData::AwaitDestroyAnimation>("_awaitDestroyAnimation")
      .Member<&EntityVisualData::ComponentAnimations>("_componentAnimations")
      .Member<&EntityVisualData::SpawnSoundParam>("_spawnSoundParam")
      .Member<&EntityVisualData::DestroySoundParam>("_destroySoundParam")
      .Member<&EntityVisualData::ComponentSoundParam>("_componentSoundParam");
}

// Hides the base method instead of overriding it. Attach still calls this one, because it goes
// through its Base parameter, which is IBaseEntityAsset for symbols.
void IBaseEntityAsset::Identify(const platform::Guid& id, std::string fileStem, std::string_view recordName) {
  IEngineAssetWithGuid::Identify(id, std::move(fileStem), recordName);
  // Only a default, such as "items/lance" for the stem "lance": Attach runs before the asset's own
  // fields are read, so a "_sprite" entry can replace it.
  _visualData.Sprite = PictureIn("items");
}

engine::EntityType IBaseEntityAsset::EntityType() const { return EntityMetadata().Type(); }

engine::RarityType IBaseEntityAsset::Rarity() const { return EntityMetadata().Rarity; }

platform::Ptr<const engine::IContentLocker> IBaseEntityAsset::LockConditions() const {
  // Looks at the components without the upgrade, so a lock that only the upgraded form has isn't
  // found.
  const auto lock = EntityMetadata().GetComponents(false).Get<engine::LockedContentComponent>(true);
  return lock ? lock->LockConditions.Get() : nullptr;
}

std::string IBaseEntityAsset::TranslatedInfo() const { return GetLocalizedString(AssetLocalization::EntityInfoKey); }

std::optional<std::string> IBaseEntityAsset::Example() const {
  return platform::TheLocalization().Find(GetTerm(AssetLocalization::ExampleKey));
}

std::string IBaseEntityAsset::GetAnimationForComponentId(const platform::Guid& componentId,
                                                         platform::Ptr<const EntityBoosterAsset> booster) const {
  // A component of the booster gets the booster's animation even if that is empty; the item's own
  // animations aren't tried then.
  if (booster && booster->Data().Components->Get(componentId)) return booster->AnimationAsset();

  const auto authoredFor = [this](const platform::Guid& id, bool isUpgraded) -> const std::string* {
    // The id leads to the component, but the animation is stored under the name of the component's
    // actual class. Components of the same class therefore share one animation within an item.
    const engine::IGameComponent* const component = EntityMetadata().GetComponents(isUpgraded).Get(id).Get();
    return component ? _visualData.ComponentAnimations.Find(platform::ShortTypeName(typeid(*component))) : nullptr;
  };
  const std::string* animation = authoredFor(componentId, false);
  if (!animation) animation = authoredFor(componentId, true);
  // Suppose an upgrade swaps an old component for a new one whose class has no animation here.
  // Both lookups by the new id fail, so the old component's id is tried among the normal
  // components, and the upgraded item keeps the old animation.
  if (!animation) animation = authoredFor(GetReplacedComponentId(componentId), false);
  return animation ? *animation : std::string();
}

auto IBaseEntityAsset::GetNeeds() const -> Needs { return {{Sprite()}, {"Name", "Info"}}; }

const engine::IEntityMetadata& SymbolAsset::EntityMetadata() const { return Data(); }

std::optional<engine::HeroType> SymbolAsset::Hero() const { return Data().HeroPoolType; }

std::int32_t SymbolAsset::BaseWorth(const engine::IGameContext& gameContext, bool isUpgraded) const {
  return Data().GetBaseValue(isUpgraded).Get(gameContext);
}

std::string SymbolAsset::UpgradedInfo() const {
  const auto upgraded = platform::TheLocalization().Find(GetTerm(AssetLocalization::UpgradedEntityInfoKey));
  return upgraded ? *upgraded : TranslatedInfo();
}

// Uses the record, not the stored name, to include the hero. Identify calls this after Attach has
// set the record, so Data() can be used.
std::string SymbolAsset::GetEntityTermBaseNoCache() const { return AssetLocalization::GetEntityTermBase(Data()); }

platform::Guid SymbolAsset::GetReplacedComponentId(const platform::Guid& componentId) const {
  for (const auto& upgrade : Data().Upgrades) {
    const auto replacing = platform::As<const engine::ReplacingUpgradeSymbolComponent>(upgrade);
    // Component is what the upgrade brings in. ReplacementComponentId, despite its name, serves as
    // the id of the component that had to make way.
    if (replacing && replacing->Component->Id == componentId) return replacing->ReplacementComponentId;
  }
  // An empty id means that no upgrade brought this component in.
  return {};
}

void SymbolAsset::Describe(platform::Description<SymbolAsset>& type) {
  type.Members<&SymbolAsset::_visualData, &SymbolAsset::_isCurse, &SymbolAsset::_isAsleep,
               &SymbolAsset::_hasRandomWorth, &SymbolAsset::_goesByTheToll>();
}

// The order decides when several apply. A curse that is awake is "villain" even if boosted or
// upgraded. An upgraded symbol whose booster has an empty material still becomes "upgraded". A
// sleeping curse is coloured like any other symbol, and a relic skips the first test because the
// cast gives null.
std::string TintOf(const IBaseEntityAsset& item, bool isUpgraded, platform::Ptr<const EntityBoosterAsset> booster) {
  const auto symbol = platform::As<const SymbolAsset>(item);
  if (symbol && symbol->IsCurse() && !symbol->IsAsleep()) return "villain";
  if (booster && !booster->BoosterMaterial().empty()) return booster->BoosterMaterial();
  return isUpgraded ? "upgraded" : "";
}

}  // namespace client
