// Shows the probability of each rarity at the player's tier of luck and at the next, and how much luck the next one
// needs.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/model/enumerations/entity_types.h"
#include "platform/core/ordered_map.h"
#include "platform/scene/component.h"

namespace engine {
struct RelicPickerLuckConfig;
struct RelicPickerLuckLevelConfig;
}  // namespace engine

namespace platform {
class Label;
}

namespace client {

class IMetaEngineBridge;
class VxTextTemplate;

// The values as texts for the player.
struct RelicLuckTierOdds {
  static RelicLuckTierOdds Of(const engine::RelicPickerLuckLevelConfig& tier);

  platform::OrderedMap<engine::RarityType, std::string> RarityToProbabilities;
  std::string RaritiesGuaranteed;  // one line for each; may be empty
};

struct PickerRelicLuckToolTipModel {
  static PickerRelicLuckToolTipModel Create(std::int32_t currentLevelIndex, const engine::RelicPickerLuckConfig& config,
                                            IMetaEngineBridge& metaEngineBridge);

  std::int32_t RelicLuckLevelIndex = 0;
  RelicLuckTierOdds Current;
  std::optional<RelicLuckTierOdds> Next;
  bool IsNextLevelLocked = false;
  std::string MissingRequirementReasonText;
};

// Needs a TapAwayNotice on the same node.
class PickerRelicLuckToolTipController final : public platform::Component {
 public:
  void Show(const PickerRelicLuckToolTipModel& model) const;

  static void Describe(platform::Description<PickerRelicLuckToolTipController>& type);

 private:
  platform::Weak<VxTextTemplate> _currentTierTextTemplate;
  std::vector<platform::Weak<platform::Node>>
      _tierRows;  // beginning with Common; each has the nodes "current" and "next"
  platform::Weak<platform::Node> _nextTierArea;
  platform::Weak<platform::Node> _lockArea;
  // Each is hidden if its text is empty.
  platform::Weak<VxTextTemplate> _currentTierGuaranteedTextTemplate;
  platform::Weak<VxTextTemplate> _guaranteedNextTierTextTemplate;
  platform::Weak<VxTextTemplate> _unlockingInfoTextTemplate;
};

}  // namespace client
