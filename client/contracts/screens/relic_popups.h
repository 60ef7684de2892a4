// Two popups that explain how to get relics. Each reports which button was pressed. They may lead the player to the
// shop's chests, and end when the player has returned.
#pragma once

#include <cstdint>
#include <optional>

#include "platform/async/task.h"

namespace client {

class ScenesController;
enum class GetRelicPickerInfoOpenedFromType : std::int32_t;
enum class PreRelicPickerOpenedFromType : std::int32_t;

struct PreRelicPickerGetMoreRelicsPopupModel {
  bool IsHeroPicker = false;
  PreRelicPickerOpenedFromType OpenedFromType{};
  std::optional<std::int32_t> RelicsNeededText = {};  // the number of relics that unlock the next slot
};

platform::Task<> ShowPreRelicPickerGetMoreRelicsPopup(ScenesController& scenes,
                                                      PreRelicPickerGetMoreRelicsPopupModel model);
platform::Task<> ShowRelicPickerInfoPopup(ScenesController& scenes, GetRelicPickerInfoOpenedFromType openedFrom);

}  // namespace client
