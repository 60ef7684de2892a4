/*
 * Combines a question mark's asset with the engine's eligibility answer into the model that the
 * screen shows. Options are numbered by their position in the asset, and this index both finds the
 * eligibility and later leads from a choice back to its option. The option with an advert stands
 * outside the list and is built on demand under an index of its own. A locked option also carries
 * the currency it lacks and, where one fits, a reason in words.
 */
#include "client/screens/question_mark/event_model.h"

#include <fmt/format.h>

#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/content/assets/question_mark_asset.h"
#include "client/ui/text/terms/run.h"
#include "client/ui/text/terms/words.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/config/run/question_mark_options.h"
#include "platform/text/format.h"

namespace client {

namespace Code = ScriptLocalization::Code;

namespace {

constexpr Term TooFew{"Events/Too Few"};
constexpr Term TooFewLeft{"Events/Too Few Left"};
constexpr Term NoUse{"Events/No Use"};

// An option that takes no symbols gets NoUse. One that takes three gets TooFew, but if it is a
// combination whose first part already takes symbols, it gets TooFewLeft.
Term WhyLocked(const engine::BaseQuestionMarkOptionMetadata& option) {
  if (option.SymbolsTaken() == 0) return NoUse;
  // If an option does several things, the first may take the symbols that the next one needs.
  const auto several = As<const engine::QuestionMarkAndOptionMetadata>(option);
  return several && several->Options.front()->SymbolsTaken() > 0 ? TooFewLeft : TooFew;
}

// Puts the engine's numbers into the option's text. If that fails, the error is logged and the raw
// text with its placeholders is returned, so that one bad text doesn't stop the whole event.
std::string FilledText(const QuestionMarkOptionMetadataClient& option,
                       const QuestionMarkOptionClientViewGetter& getter) {
  const std::string text = option.OptionText();
  // A text without placeholders needs no numbers, so the getter isn't asked.
  if (text.find('{') == text.npos) return text;
  try {
    const std::vector<OptionNumber> numbers = getter.GetClientViewData(option.EngineMetadata());
    std::vector<platform::FormatArgument> arguments;
    for (const OptionNumber& number : numbers) arguments.emplace_back(number.Value);
    return platform::FormatWith(text, arguments);
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException(error);
    return text;
  }
}

}  // namespace

// Leaves Status at Available and TranslatedText empty. An advert has no entry in the eligibility
// answer.
QuestionMarkEventOptionModel QuestionMarkEventOptionModel::CreateAdOption(engine::QuestionMarkRvOptionType kind) {
  const bool claimsAll = kind == engine::QuestionMarkRvOptionType::RvClaimAll;
  return {.OptionIndex = AdvertIndex,
          .QuestionMarkRvOptionType = kind,
          .TranslatedResponseText =
              claimsAll ? Code::QuestionMarkCollectAllTheRewards() : Code::QuestionMarkDoubleTheReward(),
          .TranslatedResponseButtonText = Code::Collect()};
}

QuestionMarkEventModel QuestionMarkEventModel::Create(const QuestionMarkAsset& asset, bool hasRvOption,
                                                      IMetaEngineBridge& metaEngineBridge,
                                                      const QuestionMarkOptionClientViewGetter& viewGetter) {
  // Asked once before the loop, so that the options are judged by the same answer.
  const std::vector<bool> eligibility =
      metaEngineBridge.IsQuestionOptionIsEligible().Result().Body.value().QuestionMarkEligibility;
  QuestionMarkEventModel event{asset.Image(), asset.QuestionMarkTitle(), asset.QuestionMarkDescription()};
  if (hasRvOption) event.QuestionMarkRvOptionType = asset.Data().RvOptionType;

  for (const QuestionMarkOptionMetadataClient& option : asset.Options()) {
    // Equals the option's position in the asset, because the loop adds locked options too. Leaving
    // one out would give those behind it the wrong eligibility.
    const std::size_t index = event.QuestionMarkEventOptions.size();
    // With three options and two answers, index 2 throws here. Surplus answers are ignored.
    if (index >= eligibility.size()) {
      throw platform::Exception(
          fmt::format("Option {0} is out of range Of Eligibility options {1}", index, eligibility.size()));
    }
    QuestionMarkEventOptionModel model{.OptionIndex = static_cast<std::int32_t>(index),
                                       .CurrenciesToPay = viewGetter.CurrenciesToPay(option.EngineMetadata()),
                                       .TranslatedText = FilledText(option, viewGetter),
                                       .SkipSummary = option.SkipSummaryScreen()};
    if (!model.SkipSummary) {
      // The outcome of a random option isn't known yet. Its text stays empty here and comes with
      // the result.
      if (!option.IsDecidedByChance()) model.TranslatedResponseText = option.OptionsResponseText();
      model.TranslatedResponseButtonText = option.OptionsResponseButtonText();
    }
    if (!eligibility[index]) {
      model.CurrencyRequirements = viewGetter.CheckIfQuestionMarkOptionRequirePay(option.EngineMetadata());
      // Missing currency can be bought, so the screen makes an offer for it. Without such a
      // requirement there is nothing to pay for.
      model.Status = model.CurrencyRequirements.empty() ? QuestionMarkEventOptionType::UnAvailable
                                                        : QuestionMarkEventOptionType::UnavailableDueToCurrency;
      const auto locked = As<const engine::BaseQuestionMarkOptionMetadata>(option.EngineMetadata());
      // An option that takes no symbols but costs currency gets no reason, since NoUse would
      // mislead there. If it is free and takes no symbols, it gets NoUse.
      if (locked->SymbolsTaken() > 0 || model.CurrenciesToPay.empty()) model.WhyLocked = WhyLocked(*locked)();
    }
    event.QuestionMarkEventOptions.push_back(std::move(model));
  }
  return event;
}

// Returns a copy, so the caller can change its texts without touching the model. An index outside
// the list gives nullopt.
std::optional<QuestionMarkEventOptionModel> QuestionMarkEventModel::OptionAt(std::int32_t optionIndex) const {
  // Has to come before the range check, which would reject the advert's index.
  if (optionIndex == QuestionMarkEventOptionModel::AdvertIndex) {
    return QuestionMarkEventOptionModel::CreateAdOption(QuestionMarkRvOptionType);
  }
  if (optionIndex < 0 || optionIndex >= std::ssize(QuestionMarkEventOptions)) return std::nullopt;
  return QuestionMarkEventOptions[static_cast<std::size_t>(optionIndex)];
}

}  // namespace client
