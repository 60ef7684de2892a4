// A relic, with rules for showing the numbers of its levels.
//
// If a value is an item or a group, the texts contain it as <#id>, which DescriptionParser replaces by pictures.
#pragma once

#include <optional>

#include "client/infra/content/assets/entity_assets.h"
#include "platform/core/value.h"

namespace engine {
class RelicEntityMetadata;
using RelicParameterValues = platform::OrderedMap<std::string, platform::Value>;
}  // namespace engine

namespace client {

enum class BenefitToTextFormat : std::int32_t { Normal, Percentage, DoubleValuesColonsWithOr, NoDecimal, Entity };
constexpr auto ValuesOf(BenefitToTextFormat) {
  using enum BenefitToTextFormat;
  return platform::Enumeration<Normal, Percentage, DoubleValuesColonsWithOr, NoDecimal, Entity>;
}

// How one parameter is shown.
struct BenefitToText {
  static constexpr std::string_view UpgradeSpriteName = "green arrow small upgrade";

  std::string Prefix;
  BenefitToTextFormat Format = BenefitToTextFormat::Normal;

  std::string GetFormattedValueOnly(const platform::Value& value) const;
  std::string GetFormattedValueWithUpgrade(const platform::Value& value, const platform::Value& nextValue) const;

  static void Describe(platform::Description<BenefitToText>& type);

 private:
  std::string GetFormattedValue(float value) const;
  std::string GetFormattedValue(std::int64_t value) const;
};

struct BenefitLevelUpRowData {
  std::string Title;
  std::string LeftSideValue;
  std::string RightSideValue;
};

struct CounterVisualDataConfig {
  bool ShowCounter = false;
  bool AllowShowCounterIfZero = false;
  bool HideCounterInEndless = false;

  // A run is endless when it has completed as many stages as its world has. `isRunEndless` is absent if there is no
  // run.
  bool ShouldShowCounterFor(std::int64_t counter, std::optional<bool> isRunEndless) const;

  static void Describe(platform::Description<CounterVisualDataConfig>& type);
};

class EquipmentAsset final : public BaseEngineDataAssetWithId<engine::RelicEntityMetadata, IBaseEntityAsset> {
 public:
  const engine::IEntityMetadata& EntityMetadata() const override;
  std::optional<engine::HeroType> Hero() const override;
  const platform::OrderedSet<platform::Guid>& SynergiesWith() const { return _synergiesWith; }
  bool IsGenericItem() const { return !Hero(); }
  const CounterVisualDataConfig& CounterConfig() const { return _counterVisualDataConfig; }
  // Components of other items that work because of this relic. Nothing reads them yet.
  const std::vector<platform::Guid>& RelatedComponentsIds() const { return _relatedComponentsIds; }

  // A few words, for moments when the player has no time to read.
  std::string Gist() const;
  // The description with values for its {Parameters}. If the next level changes a value, both are shown.
  std::string GetInfoWithParams(const engine::RelicParameterValues& currentLevelParams,
                                platform::Ptr<const engine::RelicParameterValues> nextLevelParams = nullptr) const;
  // One row for each change. Throws if a changed parameter is missing in the present values.
  std::vector<BenefitLevelUpRowData> GetTextForParams(
      const engine::RelicParameterValues& paramValues,
      const engine::RelicParameterValues& nextLevelDiffParamValues) const;
  static std::vector<std::string> GetParamNamesFromText(std::string_view info);

  // For the loader, which finds the symbols and groups by these names of files.
  const std::vector<std::string>& AuthoredSynergies() const { return _synergies; }
  void AddSynergy(const platform::Guid& symbolId) { _synergiesWith.Add(symbolId); }
  // Returns an error if a rule or the description in the current language uses a parameter that the relic doesn't have.
  std::optional<std::string> ValidateVisualData() const;

  Needs GetNeeds() const override;
  static void Describe(platform::Description<EquipmentAsset>& type);

 private:
  std::string GetEntityTypeName() const override { return "Equipment"; }
  std::string GetEntityTermBaseNoCache() const override;
  BenefitToText GetBenefit(const std::string& parameter) const;

  CounterVisualDataConfig _counterVisualDataConfig;
  // By parameter. A parameter without a rule is shown as a plain number.
  platform::OrderedMap<std::string, BenefitToText> _benefitToTexts;
  std::vector<platform::Guid> _relatedComponentsIds;
  std::vector<std::string> _synergies;
  platform::OrderedSet<platform::Guid> _synergiesWith;
};

}  // namespace client
