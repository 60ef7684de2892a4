// The two popups that say how a player comes by relics: those for one slot, or any. Each reports what was pressed, and
// may take the player to the shop's chests; it ends when they are back.
#pragma once

#include <cstdint>

#include "platform/async/task.h"

namespace client {

class ScenesController;
enum class GetRelicPickerInfoOpenedFromType : std::int32_t;

struct PreRelicPickerGetMoreRelicsPopupModel {
  bool IsHeroPicker = false;
  std::int32_t RelicsNeeded = 0;
};

platform::Task<> ShowPreRelicPickerGetMoreRelicsPopup(ScenesController& scenes,
                                                      PreRelicPickerGetMoreRelicsPopupModel model);
platform::Task<> ShowRelicPickerInfoPopup(ScenesController& scenes, GetRelicPickerInfoOpenedFromType openedFrom);

}  // namespace client
