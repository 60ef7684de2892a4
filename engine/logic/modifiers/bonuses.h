// Bonuses that other services apply. The run's modules keep them by source, so that a screen can say where each comes
// from.
#pragma once

#include "engine/logic/modifiers/modifier_handler.h"
#include "engine/logic/modifiers/modifier_metadata.h"

namespace engine {

// Lowers every price in the run's shops by a share. The misspelled name is the one in content and saves.
class DiscountInGameShopGameModifer final : public IGameModifier {
 public:
  DiscountInGameShopGameModifer() = default;
  DiscountInGameShopGameModifer(const platform::Guid& id, SourceType sourceType, float discountDecimalPercentage);

  float DiscountDecimalPercentage = 0;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<DiscountInGameShopGameModifer>& type);
};

class DiscountGameModiferMetadata final : public BaseGameModifierMetadata {
 public:
  float DiscountPercentage = 0;  // a share: 0.1 takes 10% off

  platform::Ref<const IGameModifier> CreateModifier(SourceType sourceType) const override;

  static void Describe(platform::Description<DiscountGameModiferMetadata>& type);
};

class DiscountInGameShopGameModiferHandler final : public BaseModifierHandler<DiscountInGameShopGameModifer> {
 public:
  explicit DiscountInGameShopGameModiferHandler(IDebug& debug) : _debug(debug) {}

 private:
  void OnModifierAdded(const IGameContext& context, const DiscountInGameShopGameModifer& modifier) override;
  void OnModifierRemoved(const IGameContext& context, const DiscountInGameShopGameModifer& modifier) override;

  IDebug& _debug;
};

// Multiplies the experience that the run earns.
class IncreaseXpGameModifier final : public IGameModifier {
 public:
  IncreaseXpGameModifier() = default;
  IncreaseXpGameModifier(const platform::Guid& id, SourceType sourceType, float xpMultiplier);

  float XpMultiplier = 0;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<IncreaseXpGameModifier>& type);
};

class XpGameModifierMetadata final : public BaseGameModifierMetadata {
 public:
  float XpMultiplier = 0;

  platform::Ref<const IGameModifier> CreateModifier(SourceType sourceType) const override;

  static void Describe(platform::Description<XpGameModifierMetadata>& type);
};

class IncreaseXpGameModifierHandler final : public BaseModifierHandler<IncreaseXpGameModifier> {
 public:
  explicit IncreaseXpGameModifierHandler(IDebug& debug) : _debug(debug) {}

 private:
  void OnModifierAdded(const IGameContext& context, const IncreaseXpGameModifier& modifier) override;
  void OnModifierRemoved(const IGameContext& context, const IncreaseXpGameModifier& modifier) override;

  IDebug& _debug;
};

// Multiplies the season-pass currency that stages pay.
class SeasonPassCurrencyModifier final : public IGameModifier {
 public:
  SeasonPassCurrencyModifier() = default;
  SeasonPassCurrencyModifier(const platform::Guid& id, SourceType sourceType, float currencyMultiplier);

  float CurrencyMultiplier = 0;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<SeasonPassCurrencyModifier>& type);
};

class SeasonPassCurrencyModifierMetadata final : public BaseGameModifierMetadata {
 public:
  float CurrencyMultiplier = 0;

  platform::Ref<const IGameModifier> CreateModifier(SourceType sourceType) const override;

  static void Describe(platform::Description<SeasonPassCurrencyModifierMetadata>& type);
};

class SeasonPassCurrencyModifierHandler final : public BaseModifierHandler<SeasonPassCurrencyModifier> {
 public:
  explicit SeasonPassCurrencyModifierHandler(IDebug& debug) : _debug(debug) {}

 private:
  void OnModifierAdded(const IGameContext& context, const SeasonPassCurrencyModifier& modifier) override;
  void OnModifierRemoved(const IGameContext& context, const SeasonPassCurrencyModifier& modifier) override;

  IDebug& _debug;
};

}  // namespace engine
