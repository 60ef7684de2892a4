// The data that the screen shows of a question mark: its texts, and its options with whether they can be chosen.
#pragma once

#include <optional>

#include "client/screens/question_mark/option_view_getter.h"
#include "engine/config/run/question_mark.h"

namespace client {

class QuestionMarkAsset;

enum class QuestionMarkEventOptionType : std::int32_t { Available, UnavailableDueToCurrency, UnAvailable };
constexpr auto ValuesOf(QuestionMarkEventOptionType) {
  using enum QuestionMarkEventOptionType;
  return platform::Enumeration<Available, UnavailableDueToCurrency, UnAvailable>;
}

struct QuestionMarkEventOptionModel {
  static constexpr std::int32_t AdvertIndex = 999;

  static QuestionMarkEventOptionModel CreateAdOption(engine::QuestionMarkRvOptionType kind);

  std::int32_t OptionIndex = 0;
  engine::QuestionMarkRvOptionType QuestionMarkRvOptionType = engine::QuestionMarkRvOptionType::None;
  QuestionMarkEventOptionType Status = QuestionMarkEventOptionType::Available;
  std::vector<CurrencyRequirement> CurrencyRequirements = {};  // set if the option can't be chosen
  std::vector<ClientRewardType> CurrenciesToPay = {};
  std::string TranslatedText = {};
  std::string WhyLocked = {};
  std::string TranslatedResponseText = {};
  std::string TranslatedResponseButtonText = {};
  bool SkipSummary = false;
};

struct QuestionMarkEventModel {
  // For the question mark at which the run waits. Throws if the engine's answer lacks one of the options.
  static QuestionMarkEventModel Create(const QuestionMarkAsset& asset, bool hasRvOption,
                                       IMetaEngineBridge& metaEngineBridge,
                                       const QuestionMarkOptionClientViewGetter& viewGetter);
  // Includes the option with an advert.
  std::optional<QuestionMarkEventOptionModel> OptionAt(std::int32_t optionIndex) const;

  std::string EventImage;
  std::string LocalizedTitleText;
  std::string LocalizedDescriptionText;
  std::vector<QuestionMarkEventOptionModel> QuestionMarkEventOptions = {};
  engine::QuestionMarkRvOptionType QuestionMarkRvOptionType = engine::QuestionMarkRvOptionType::None;
};

}  // namespace client
