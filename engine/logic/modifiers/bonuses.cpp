#include "engine/logic/modifiers/bonuses.h"

#include "engine/logic/economy/in_game_shop_service.h"
#include "engine/model/run/in_game_shop.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Guid;
using platform::Make;
using platform::Object;
using platform::Ptr;
using platform::Ref;

namespace {

template <class Module>
Module& GetOrAddModule(const IGameContext& context, IDebug& debug) {
  GameModuleProvider& modules = context.Game()->GameModuleProvider;
  if (!modules.TryGet<Module>()) modules.Add(Make<Module>(), debug);
  return *modules.TryGet<Module>();
}

// Open shops show the run's discounts and the prices that follow from them, so they are updated too.
void UpdateOpenShops(const IGameContext& context) {
  for (const auto& state : context.Game()->InputQueue.Query([](const IGameInputState&) { return true; })) {
    const auto shop = platform::As<InGameShopInputState>(state);
    if (shop) context.Container().GetInstance<InGameShopService>().RegeneratePrices(context, *shop);
  }
}

}  // namespace

DiscountInGameShopGameModifer::DiscountInGameShopGameModifer(const Guid& id, SourceType sourceType,
                                                             float discountDecimalPercentage)
    : IGameModifier(id, sourceType), DiscountDecimalPercentage(discountDecimalPercentage) {}

void DiscountInGameShopGameModifer::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                        Ptr<const Object> source) const {
  assert.IsTrue(DiscountDecimalPercentage >= 0, "DiscountPercentage must be greater than or equal to 0", source);
  assert.IsTrue(DiscountDecimalPercentage <= 1, "DiscountPercentage must be less than or equal to 1", source);
}

void DiscountInGameShopGameModifer::Describe(Description<DiscountInGameShopGameModifer>& type) {
  type.Named("Varnhold.GameLogic.Logic.Modifiers.DiscountInGameShopGameModifer", "Varnhold.GameLogic")
      .Base<IGameModifier>()
      .Member<&DiscountInGameShopGameModifer::DiscountDecimalPercentage>("DiscountDecimalPercentage");
}

Ref<const IGameModifier> DiscountGameModiferMetadata::CreateModifier(SourceType sourceType) const {
  return Make<DiscountInGameShopGameModifer>(Id, sourceType, DiscountPercentage);
}

void DiscountGameModiferMetadata::Describe(Description<DiscountGameModiferMetadata>& type) {
  type.Named("Varnhold.GameLogic.Logic.Modifiers.DiscountGameModiferMetadata", "Varnhold.GameLogic")
      .Base<BaseGameModifierMetadata>()
      .Member<&DiscountGameModiferMetadata::DiscountPercentage>("DiscountPercentage");
}

void DiscountInGameShopGameModiferHandler::OnModifierAdded(const IGameContext& context,
                                                           const DiscountInGameShopGameModifer& modifier) {
  auto& discounts = GetOrAddModule<InGameShopPriceDiscountModule>(context, _debug);
  discounts.AddDiscount(modifier.Source, modifier.DiscountDecimalPercentage);
  UpdateOpenShops(context);
}

void DiscountInGameShopGameModiferHandler::OnModifierRemoved(const IGameContext& context,
                                                             const DiscountInGameShopGameModifer& modifier) {
  if (const auto discounts = context.Game()->GameModuleProvider.TryGet<InGameShopPriceDiscountModule>()) {
    discounts->RemoveDiscount(modifier.Source, modifier.DiscountDecimalPercentage);
    UpdateOpenShops(context);
  }
}

IncreaseXpGameModifier::IncreaseXpGameModifier(const Guid& id, SourceType sourceType, float xpMultiplier)
    : IGameModifier(id, sourceType), XpMultiplier(xpMultiplier) {}

void IncreaseXpGameModifier::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.IsTrue(XpMultiplier >= 1, "XpMultiplier must be greater than 1", source);
}

void IncreaseXpGameModifier::Describe(Description<IncreaseXpGameModifier>& type) {
  type.Named("Varnhold.GameLogic.Logic.Modifiers.IncreaseXpGameModifier", "Varnhold.GameLogic")
      .Base<IGameModifier>()
      .Member<&IncreaseXpGameModifier::XpMultiplier>("XpMultiplier");
}

Ref<const IGameModifier> XpGameModifierMetadata::CreateModifier(SourceType sourceType) const {
  return Make<IncreaseXpGameModifier>(Id, sourceType, XpMultiplier);
}

void XpGameModifierMetadata::Describe(Description<XpGameModifierMetadata>& type) {
  type.Named("Varnhold.GameLogic.Logic.Modifiers.XpGameModifierMetadata", "Varnhold.GameLogic")
      .Base<BaseGameModifierMetadata>()
      .Member<&XpGameModifierMetadata::XpMultiplier>("XpMultiplier");
}

void IncreaseXpGameModifierHandler::OnModifierAdded(const IGameContext& context,
                                                    const IncreaseXpGameModifier& modifier) {
  GetOrAddModule<XpBonusGameModule>(context, _debug).AddXpBonus(modifier.Source, modifier.XpMultiplier);
}

void IncreaseXpGameModifierHandler::OnModifierRemoved(const IGameContext& context,
                                                      const IncreaseXpGameModifier& modifier) {
  if (const auto bonuses = context.Game()->GameModuleProvider.TryGet<XpBonusGameModule>()) {
    bonuses->RemoveXpBonus(modifier.Source, modifier.XpMultiplier);
  }
}

SeasonPassCurrencyModifier::SeasonPassCurrencyModifier(const Guid& id, SourceType sourceType, float currencyMultiplier)
    : IGameModifier(id, sourceType), CurrencyMultiplier(currencyMultiplier) {}

void SeasonPassCurrencyModifier::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                     Ptr<const Object> source) const {
  assert.IsTrue(CurrencyMultiplier >= 0, "CurrencyMultiplier must be greater than 0", source);
}

void SeasonPassCurrencyModifier::Describe(Description<SeasonPassCurrencyModifier>& type) {
  type.Named("Varnhold.GameLogic.Logic.Modifiers.SeasonPassCurrencyModifier", "Varnhold.GameLogic")
      .Base<IGameModifier>()
      .Member<&SeasonPassCurrencyModifier::CurrencyMultiplier>("CurrencyMultiplier");
}

Ref<const IGameModifier> SeasonPassCurrencyModifierMetadata::CreateModifier(SourceType sourceType) const {
  return Make<SeasonPassCurrencyModifier>(Id, sourceType, CurrencyMultiplier);
}

void SeasonPassCurrencyModifierMetadata::Describe(Description<SeasonPassCurrencyModifierMetadata>& type) {
  type.Named("Varnhold.GameLogic.Logic.Modifiers.SeasonPassCurrencyModifierMetadata", "Varnhold.GameLogic")
      .Base<BaseGameModifierMetadata>()
      .Member<&SeasonPassCurrencyModifierMetadata::CurrencyMultiplier>("CurrencyMultiplier");
}

void SeasonPassCurrencyModifierHandler::OnModifierAdded(const IGameContext& context,
                                                        const SeasonPassCurrencyModifier& modifier) {
  GetOrAddModule<SeasonPassCurrencyBonusGameModule>(context, _debug)
      .AddBonus(modifier.Source, modifier.CurrencyMultiplier);
}

void SeasonPassCurrencyModifierHandler::OnModifierRemoved(const IGameContext& context,
                                                          const SeasonPassCurrencyModifier& modifier) {
  auto& bonuses = GetOrAddModule<SeasonPassCurrencyBonusGameModule>(context, _debug);
  bonuses.RemoveBonus(modifier.Source, modifier.CurrencyMultiplier);
  if (modifier.CurrencyMultiplier != 0) return;
  // Removing a factor of 0 also removes the other factors of its source, so those are added again.
  for (const SeasonPassCurrencyModifier& other : GetAllRelevantModifiers(*context.Game())) {
    if (other.Source == modifier.Source) bonuses.AddBonus(other.Source, other.CurrencyMultiplier);
  }
}

}  // namespace engine
