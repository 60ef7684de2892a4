// The odds of each rarity at the player's tier of luck and at the next, and what the next still asks of them.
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

// In the player's words.
struct RelicLuckTierOdds {
  static RelicLuckTierOdds Of(const engine::RelicPickerLuckLevelConfig& tier);

  platform::OrderedMap<engine::RarityType, std::string> RarityToProbabilities;
  std::string RaritiesGuaranteed;  // a line for each; may be empty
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

// Stands beside a TapAwayNotice.
class PickerRelicLuckToolTipController final : public platform::Component {
 public:
  void Show(const PickerRelicLuckToolTipModel& model) const;

  static void Describe(platform::Description<PickerRelicLuckToolTipController>& type);

 private:
  platform::Weak<VxTextTemplate> _currentTierTextTemplate;
  std::vector<platform::Weak<platform::Node>> _tierRows;  // from common on; each has "current" and "next"
  platform::Weak<platform::Node> _nextTierArea;
  platform::Weak<platform::Node> _lockArea;
  // Each of these is hidden when it has nothing to say.
  platform::Weak<VxTextTemplate> _currentTierGuaranteedTextTemplate;
  platform::Weak<VxTextTemplate> _guaranteedNextTierTextTemplate;
  platform::Weak<VxTextTemplate> _unlockingInfoTextTemplate;
};

}  // namespace client
