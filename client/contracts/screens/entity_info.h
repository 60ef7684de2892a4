// The popups that tell what a symbol, a relic or a booster does.
#pragma once

#include <cstdint>
#include <functional>

#include "platform/async/task.h"
#include "platform/drawing/geometry.h"

namespace client {

class EntityBoosterAsset;
class ScenesController;
struct ShowEntityInformationModel;

// What the player is choosing a symbol for.
enum class ShowConfirmationType : std::int32_t { Duplicate, Boost, Upgrade, Transform, Remove };
enum class ShowEntityInformationCloseActionType : std::int32_t { Exit, Confirm };

// Until it is closed; a relic's has only to open. While a symbol's is open, another takes its place until it is closed
// in turn. `onUpgradedViewChosen` hears the player switch between a symbol's two forms.
platform::Task<ShowEntityInformationCloseActionType> ShowEntityInfoPopup(
    ScenesController& scenes, ShowEntityInformationModel model, std::function<void(bool)> onUpgradedViewChosen = {});

// Shows a symbol as it was, turns it into its upgraded form, and goes by itself.
platform::Task<> ShowEntityUpgradePopup(ScenesController& scenes, ShowEntityInformationModel model);

class IBoosterToolTipProvider {
 public:
  virtual platform::Task<> Show(const EntityBoosterAsset& booster, platform::Vector2 screenPosition) = 0;

 protected:
  virtual ~IBoosterToolTipProvider() = default;
};

}  // namespace client
