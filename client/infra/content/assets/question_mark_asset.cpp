/*
 * Joins the engine's options of a question mark with their texts, dice and screen settings.
 * Options() makes a light view for each option, which holds only the asset and an index; that
 * index finds the engine's metadata, builds the translation keys and is looked up among the
 * skipped summaries. Reordering the engine's options therefore means changing the texts and
 * _skipSummaryScreen to match.
 */
#include "client/infra/content/assets/question_mark_asset.h"

#include <fmt/format.h>

#include <algorithm>

#include "client/infra/content/assets/asset_localization.h"
#include "engine/config/run/question_mark.h"
#include "engine/config/run/question_mark_options.h"
#include "platform/core/description.h"

namespace client {

namespace {

std::string OptionKey(std::size_t index, std::string_view part) { return fmt::format("Option_{}_{}", index, part); }

}  // namespace

const engine::IQuestionMarkOptionMetadata& QuestionMarkOptionMetadataClient::EngineMetadata() const {
  // at() throws if the index is not below the number of the engine's options.
  return *_asset->Data().Options.at(_index);
}

std::string QuestionMarkOptionMetadataClient::OptionText() const {
  return _asset->GetLocalizedString(OptionKey(_index, "Text"));
}

bool QuestionMarkOptionMetadataClient::IsDecidedByChance() const {
  return platform::Is<engine::QuestionMarkOrOptionMetadata>(EngineMetadata());
}

std::string QuestionMarkOptionMetadataClient::OptionsResponseText(std::string_view symbol) const {
  const std::string key = OptionKey(_index, "Response");
  return _asset->GetLocalizedString(symbol.empty() ? key : fmt::format("{}_{}", key, symbol));
}

std::vector<std::int32_t> QuestionMarkOptionMetadataClient::DiceFor(const std::string& symbol) const {
  const auto dice = _asset->_dice.Find(symbol);
  // A symbol without an entry gives an empty list, not an error.
  return dice ? *dice : std::vector<std::int32_t>();
}

std::string QuestionMarkOptionMetadataClient::OptionsResponseButtonText() const {
  return _asset->GetLocalizedString(OptionKey(_index, "Button"));
}

bool QuestionMarkOptionMetadataClient::SkipSummaryScreen() const {
  return std::ranges::count(_asset->_skipSummaryScreen, _index) != 0;
}

std::string QuestionMarkAsset::QuestionMarkDescription() const {
  return GetLocalizedString(AssetLocalization::DescriptionKey);
}

std::vector<QuestionMarkOptionMetadataClient> QuestionMarkAsset::Options() const {
  std::vector<QuestionMarkOptionMetadataClient> options;
  // Each view points back to this asset, so it must not outlive it.
  for (std::size_t index = 0; index < Data().Options.size(); ++index) options.emplace_back(*this, index);
  return options;
}

auto QuestionMarkAsset::GetNeeds() const -> Needs {
  Needs needs{{Image()}, {"Name", "Description"}};
  // The index is counted by hand and matches the option because Options() also starts at 0 and
  // keeps the order.
  for (std::size_t index = 0; const QuestionMarkOptionMetadataClient& option : Options()) {
    needs.TermKeys.push_back(OptionKey(index, "Text"));
    if (!option.SkipSummaryScreen()) needs.TermKeys.push_back(OptionKey(index, "Button"));
    // An option decided by chance has a response for each symbol, so the key without a symbol is
    // not requested for it.
    if (!option.SkipSummaryScreen() && !option.IsDecidedByChance())
      needs.TermKeys.push_back(OptionKey(index, "Response"));
    ++index;
  }
  return needs;
}

void QuestionMarkAsset::Describe(platform::Description<QuestionMarkAsset>& type) {
  type.Members<&QuestionMarkAsset::_image, &QuestionMarkAsset::_skipSummaryScreen, &QuestionMarkAsset::_dice>();
}

// Searches nested options recursively. One matching branch is enough, even in an option decided by
// chance, where another result may be drawn.
bool IsGeneratingSelectionInputState(platform::Ptr<const engine::IQuestionMarkOptionMetadata> optionMetadata) {
  if (const auto either = platform::As<const engine::QuestionMarkOrOptionMetadata>(optionMetadata)) {
    return std::ranges::any_of(either->Options,
                               [](const auto& option) { return IsGeneratingSelectionInputState(option->Result); });
  }
  if (const auto all = platform::As<const engine::QuestionMarkAndOptionMetadata>(optionMetadata)) {
    // These options are metadata themselves, while those of the case above wrap theirs in Result.
    return std::ranges::any_of(all->Options,
                               [](const auto& option) { return IsGeneratingSelectionInputState(option); });
  }
  return platform::Is<engine::QuestionMarkReplaceSymbolsOptionMetadata>(optionMetadata) ||
         platform::Is<engine::QuestionMarkDuplicateOptionMetadata>(optionMetadata) ||
         platform::Is<engine::QuestionMarkSelectableBoostSymbolsOptionsMetadata>(optionMetadata);
}

}  // namespace client
