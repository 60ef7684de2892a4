// A question mark with its picture and its story. The engine knows only the bare options, by their indices.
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

// One option with its words, which are the asset's "Option_0_Text", "Option_0_Response" and "Option_0_Button".
class QuestionMarkOptionMetadataClient {
 public:
  QuestionMarkOptionMetadataClient(const QuestionMarkAsset& asset, std::size_t index) : _asset(asset), _index(index) {}

  const engine::IQuestionMarkOptionMetadata& EngineMetadata() const;
  // {0}, {1}… are the values of the option's view rows.
  std::string OptionText() const;
  // What is told after the choice, and the button under it. An option that chance decides has a response for each end
  // that it can take, named after the symbol which that brings: "Option_0_Response_Tavern Die".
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
  // In the order of the engine's.
  std::vector<QuestionMarkOptionMetadataClient> Options() const;

  Needs GetNeeds() const override;
  static void Describe(platform::Description<QuestionMarkAsset>& type);

 private:
  friend class QuestionMarkOptionMetadataClient;

  std::string GetEntityTypeName() const override { return "QuestionMark"; }

  std::string _image;
  std::vector<std::size_t> _skipSummaryScreen;  // the options after which there is nothing to tell
  platform::OrderedMap<std::string, std::vector<std::int32_t>> _dice;  // by the symbol that they bring
};

// Whether choosing the option may lead on to a choice of symbols.
bool IsGeneratingSelectionInputState(platform::Ptr<const engine::IQuestionMarkOptionMetadata> optionMetadata);

}  // namespace client
