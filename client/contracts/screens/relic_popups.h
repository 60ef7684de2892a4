// The two popups that say how a player comes by relics. Each reports what was pressed, and may take the player to the
// shop's chests; it ends when they are back.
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
  std::optional<std::int32_t> RelicsNeededText = {};  // for the next slot
};

platform::Task<> ShowPreRelicPickerGetMoreRelicsPopup(ScenesController& scenes,
                                                      PreRelicPickerGetMoreRelicsPopupModel model);
platform::Task<> ShowRelicPickerInfoPopup(ScenesController& scenes, GetRelicPickerInfoOpenedFromType openedFrom);

}  // namespace client
