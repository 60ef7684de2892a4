/*
 * Turns a relic's parameter values into text for the player. GetInfoWithParams fills the braces of
 * the translated description, and GetTextForParams builds the rows of a level-up; both look up a
 * display rule by parameter name and let it format the value. ReplaceParameters does the scanning
 * for GetInfoWithParams and GetParamNamesFromText alike, so ValidateVisualData checks the same
 * names that the description asks for. Parameter names are also translation keys for the row
 * titles, which is why GetNeeds requests them.
 */
#include "client/infra/content/assets/equipment_asset.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "client/infra/content/assets/asset_localization.h"
#include "engine/config/entities/relic_metadata.h"
#include "platform/core/description.h"
#include "platform/core/function_ref.h"
#include "platform/scene/yaml_reader.h"
#include "platform/text/format.h"

namespace client {

namespace {

// `words` is empty for {Name}, and "one|many" for {Name:one|many}.
using ValueOf = platform::FunctionRef<std::string(const std::string& name, std::string_view words)>;

// Scanning goes on behind each closing brace, so braces inside a returned value are not replaced
// again. "Gain {Amount}!" with 5 for Amount becomes "Gain 5!".
std::string ReplaceParameters(std::string_view text, ValueOf valueOf) {
  std::string result;
  while (true) {
    const std::size_t open = text.find('{');
    // Without an opening brace the search starts at npos and fails too, so the next check covers
    // both cases. An unclosed brace stays in the text as written.
    const std::size_t close = text.find('}', open);
    if (close == text.npos) return result.append(text);
    const std::string_view parameter = text.substr(open + 1, close - open - 1);
    const std::string_view name = parameter.substr(0, parameter.find(':'));
    // Without a colon, name.size() + 1 would lie past the end, where substr throws; the min gives
    // empty words instead. For "Amount:coin|coins" the words start at 7.
    const std::string_view words = parameter.substr(std::min(name.size() + 1, parameter.size()));
    result.append(text.substr(0, open)).append(valueOf(std::string(name), words));
    text.remove_prefix(close + 1);
  }
}

bool IsNumber(const platform::Value& value) {
  return std::holds_alternative<std::int64_t>(value) || std::holds_alternative<double>(value);
}

}  // namespace

std::string BenefitToText::GetFormattedValue(float value) const {
  switch (Format) {
    case BenefitToTextFormat::Percentage:
      // A real percentage is a fraction, so 0.25 gives 25%. The overload for whole numbers doesn't
      // multiply: there 25 gives 25%.
      return platform::Format("{0}{1:0.##}%", Prefix, value * 100);
    case BenefitToTextFormat::DoubleValuesColonsWithOr:
      return platform::Format("{0}{1:0.##}:{1:0.##}", Prefix, value);
    case BenefitToTextFormat::NoDecimal:
      return platform::Format("{0}{1:N0}", Prefix, value);
    default:
      return platform::Format("{0}{1:0.##}", Prefix, value);
  }
}

std::string BenefitToText::GetFormattedValue(std::int64_t value) const {
  switch (Format) {
    case BenefitToTextFormat::Percentage:
      return platform::Format("{0}{1:N0}%", Prefix, value);
    case BenefitToTextFormat::DoubleValuesColonsWithOr:
      return platform::Format("{0}{1:N0}:{1:N0}", Prefix, value);
    default:
      return platform::Format("{0}{1:N0}", Prefix, value);
  }
}

std::string BenefitToText::GetFormattedValueOnly(const platform::Value& value) const {
  // The cast picks the overload. A double converts equally well to float and to int64, so the call
  // would be ambiguous without it.
  if (const auto* const real = std::get_if<double>(&value)) return GetFormattedValue(static_cast<float>(*real));
  if (const auto* const whole = std::get_if<std::int64_t>(&value)) return GetFormattedValue(*whole);
  if (const auto* const id = std::get_if<platform::Guid>(&value)) return fmt::format("<#{}>", id->ToString());
  if (const auto* const set = std::get_if<platform::OrderedSet<std::int32_t>>(&value)) {
    std::vector<std::string> members;
    // Widening to int64 selects the overload for whole numbers. The prefix is repeated for each
    // member: 1 and 3 with "+" become "+1 or +3".
    for (const std::int64_t member : *set) members.push_back(GetFormattedValue(member));
    return fmt::format("{}", fmt::join(members, " or "));
  }
  throw platform::Exception("Unable to handle a relic parameter that is no number, set or id");
}

std::string BenefitToText::GetFormattedValueWithUpgrade(const platform::Value& value,
                                                        const platform::Value& nextValue) const {
  const std::string current = GetFormattedValueOnly(value);
  const std::string next = GetFormattedValueOnly(nextValue);
  // The current value's type alone decides the form: sets and ids get no arrow.
  if (!IsNumber(value)) return fmt::format("{}<color=green> ({})</color>", current, next);
  return fmt::format(R"({} <color=green>(<size=80%><sprite name="{}"></size>{})</color>)", current, UpgradeSpriteName,
                     next);
}

void BenefitToText::Describe(platform::Description<BenefitToText>& type) {
  type.Member<&BenefitToText::Prefix>("_prefix").Member<&BenefitToText::Format>("_format").Tagged(
      platform::Shorthand{"_format"});
}

bool CounterVisualDataConfig::ShouldShowCounterFor(std::int64_t counter, std::optional<bool> isRunEndless) const {
  if (!ShowCounter || (counter == 0 && !AllowShowCounterIfZero)) return false;
  // An absent isRunEndless doesn't equal false, so with HideCounterInEndless the counter is also
  // hidden when there is no run.
  return !HideCounterInEndless || isRunEndless == false;
}

void CounterVisualDataConfig::Describe(platform::Description<CounterVisualDataConfig>& type) {
  type.Member<&CounterVisualDataConfig::ShowCounter>("_showCounter")
      .Member<&CounterVisualDataConfig::AllowShowCounterIfZero>("_allowShowCounterIfZero")
      .Member<&CounterVisualDataConfig::HideCounterInEndless>("_hideCounterInEndless")
      .Tagged(platform::Shorthand{"_showCounter"});
}

const engine::IEntityMetadata& EquipmentAsset::EntityMetadata() const { return Data(); }

std::optional<engine::HeroType> EquipmentAsset::Hero() const { return Data().HeroType; }

// Returns by value because the fallback for a parameter without a rule is a temporary.
BenefitToText EquipmentAsset::GetBenefit(const std::string& parameter) const {
  const BenefitToText* const benefit = _benefitToTexts.Find(parameter);
  return benefit ? *benefit : BenefitToText();
}

std::string EquipmentAsset::Gist() const { return GetLocalizedString(AssetLocalization::GistKey); }

std::string EquipmentAsset::GetInfoWithParams(const engine::RelicParameterValues& currentLevelParams,
                                              platform::Ptr<const engine::RelicParameterValues> nextLevelParams) const {
  return ReplaceParameters(TranslatedInfo(), [&](const std::string& name, std::string_view words) {
    const platform::Value* const current = currentLevelParams.Find(name);
    // An unknown name stays in the text without its braces.
    if (!current) return name;
    // Word forms need a whole number; std::get throws for another type. This return comes before
    // the comparison, so the next level's value isn't shown here.
    if (!words.empty()) return platform::FormatNumber(std::get<std::int64_t>(*current), words);
    const BenefitToText benefit = GetBenefit(name);
    const platform::Value* const next = nextLevelParams ? nextLevelParams->Find(name) : nullptr;
    return next && *next != *current ? benefit.GetFormattedValueWithUpgrade(*current, *next)
                                     : benefit.GetFormattedValueOnly(*current);
  });
}

std::vector<BenefitLevelUpRowData> EquipmentAsset::GetTextForParams(
    const engine::RelicParameterValues& paramValues,
    const engine::RelicParameterValues& nextLevelDiffParamValues) const {
  std::vector<BenefitLevelUpRowData> rows;
  for (const auto& [name, nextValue] : nextLevelDiffParamValues) {
    const BenefitToText benefit = GetBenefit(name);
    rows.push_back({GetLocalizedString(name), benefit.GetFormattedValueOnly(paramValues.At(name)),
                    benefit.GetFormattedValueOnly(nextValue)});
  }
  return rows;
}

std::vector<std::string> EquipmentAsset::GetParamNamesFromText(std::string_view info) {
  std::vector<std::string> names;
  // emplace_back returns the new element, which also serves as the replacement. The resulting text
  // is dropped, and a name used twice is listed twice.
  ReplaceParameters(info, [&](const std::string& name, std::string_view) { return names.emplace_back(name); });
  return names;
}

std::optional<std::string> EquipmentAsset::ValidateVisualData() const {
  std::vector<std::string> allowed;
  for (const auto& parameter : Data().RelicParameters) allowed.push_back(parameter->Id);

  // Starts with the names in use and removes the allowed ones. If A and B are allowed, the text
  // uses A and C, and a rule exists for D, the error names C and D.
  std::vector<std::string> unknown = GetParamNamesFromText(TranslatedInfo());
  for (const auto& [name, benefit] : _benefitToTexts) unknown.push_back(name);
  std::erase_if(unknown, [&](const std::string& name) { return std::ranges::count(allowed, name) != 0; });
  if (unknown.empty()) return std::nullopt;
  return fmt::format("Unable to find Param {}. Allowed Params: {}", fmt::join(unknown, ", "), fmt::join(allowed, ", "));
}

auto EquipmentAsset::GetNeeds() const -> Needs {
  Needs needs = IBaseEntityAsset::GetNeeds();
  needs.TermKeys.emplace_back(AssetLocalization::GistKey);
  for (const auto& parameter : Data().RelicParameters) needs.TermKeys.push_back(parameter->Id);
  return needs;
}

std::string EquipmentAsset::GetEntityTermBaseNoCache() const { return AssetLocalization::GetEntityTermBase(Data()); }

void EquipmentAsset::Describe(platform::Description<EquipmentAsset>& type) {
  // _synergiesWith is not described here, because AddSynergy fills it.
  type.Members<&EquipmentAsset::_visualData>()
      .Member<&EquipmentAsset::_counterVisualDataConfig>("_counter")
      .Member<&EquipmentAsset::_benefitToTexts>("_benefits")
      .Members<&EquipmentAsset::_relatedComponentsIds, &EquipmentAsset::_synergies>();
}

}  // namespace client
