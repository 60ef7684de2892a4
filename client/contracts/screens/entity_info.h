// Popups that explain what a symbol, a relic or a booster does.
#pragma once

#include <cstdint>
#include <functional>

#include "platform/async/task.h"
#include "platform/drawing/geometry.h"

namespace client {

class EntityBoosterAsset;
class ScenesController;
struct ShowEntityInformationModel;

// What will happen to the symbol that the player is choosing.
enum class ShowConfirmationType : std::int32_t { Duplicate, Boost, Upgrade, Transform, Remove };
enum class ShowEntityInformationCloseActionType : std::int32_t { Exit, Confirm };

// Ends when the popup is closed, or, for a relic, when it has opened. If another popup opens while a symbol's is open,
// it replaces that until it is closed. `onUpgradedViewChosen` is called when the player switches between the symbol's
// normal and upgraded form.
platform::Task<ShowEntityInformationCloseActionType> ShowEntityInfoPopup(
    ScenesController& scenes, ShowEntityInformationModel model, std::function<void(bool)> onUpgradedViewChosen = {});

// Shows how a symbol changes into its upgraded form. The popup closes by itself.
platform::Task<> ShowEntityUpgradePopup(ScenesController& scenes, ShowEntityInformationModel model);

class IBoosterToolTipProvider {
 public:
  virtual platform::Task<> Show(const EntityBoosterAsset& booster, platform::Vector2 screenPosition) = 0;

 protected:
  virtual ~IBoosterToolTipProvider() = default;
};

}  // namespace client
