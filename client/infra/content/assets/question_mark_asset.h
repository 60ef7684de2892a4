// A question mark with its picture and its texts. The engine knows only the options, by their indices.
#pragma once

#include <cstdint>

#include "client/infra/content/assets/engine_data_asset.h"
#include "platform/core/ordered_map.h"

namespace engine {
class IQuestionMarkOptionMetadata;
class QuestionMarkMetadata;
}  // namespace engine

namespace client {

class QuestionMarkAsset;

// One option with its texts. They are the asset's "Option_0_Text", "Option_0_Response" and "Option_0_Button".
class QuestionMarkOptionMetadataClient {
 public:
  QuestionMarkOptionMetadataClient(const QuestionMarkAsset& asset, std::size_t index) : _asset(asset), _index(index) {}

  const engine::IQuestionMarkOptionMetadata& EngineMetadata() const;
  // {0}, {1}… are the values of the option's view rows.
  std::string OptionText() const;
  // The text after the choice, and the button under it. If the option has a random result, there is one response for
  // each result, with the name of the symbol that it gives: "Option_0_Response_Tavern Die".
  bool IsDecidedByChance() const;
  std::string OptionsResponseText(std::string_view symbol = {}) const;
  std::vector<std::int32_t> DiceFor(const std::string& symbol) const;
  std::string OptionsResponseButtonText() const;
  bool SkipSummaryScreen() const;

 private:
  platform::Ptr<const QuestionMarkAsset> _asset;
  std::size_t _index;
};

class QuestionMarkAsset final : public BaseEngineDataAssetWithId<engine::QuestionMarkMetadata> {
 public:
  std::string Image() const { return _image.empty() ? PictureIn("events") : _image; }
  std::string QuestionMarkTitle() const { return Name(); }
  std::string QuestionMarkDescription() const;
  // In the same order as the engine's options.
  std::vector<QuestionMarkOptionMetadataClient> Options() const;

  Needs GetNeeds() const override;
  static void Describe(platform::Description<QuestionMarkAsset>& type);

 private:
  friend class QuestionMarkOptionMetadataClient;

  std::string GetEntityTypeName() const override { return "QuestionMark"; }

  std::string _image;
  std::vector<std::size_t> _skipSummaryScreen;                         // the options after which no text is shown
  platform::OrderedMap<std::string, std::vector<std::int32_t>> _dice;  // by the symbol that they give
};

// Whether the player may have to choose symbols after this option.
bool IsGeneratingSelectionInputState(platform::Ptr<const engine::IQuestionMarkOptionMetadata> optionMetadata);

}  // namespace client
