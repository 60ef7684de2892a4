// Tells the player that the device is offline, or what happens to a tournament's scores in that case.
#pragma once

#include <cstdint>

#include "client/contracts/online_popups.h"
#include "client/ui/scenes/show_scene_as.h"
#include "client/ui/windows/static_info.h"
#include "platform/core/ordered_map.h"

namespace client {

enum class NoInternetPopupType : std::int32_t { NoInternet, InTournamentNoInternet, InTournamentInternetSynced };
constexpr auto ValuesOf(NoInternetPopupType) {
  using enum NoInternetPopupType;
  return platform::Enumeration<NoInternet, InTournamentNoInternet, InTournamentInternetSynced>;
}

// Ends when the player has closed the popup.
platform::Task<> ShowNoInternetPopup(ScenesController& scenes, NoInternetPopupType type);

class NoInternetPopupSceneController final : public SceneController {
 public:
  // If there is no panel for this type, reports that and ends at once.
  platform::Task<> ShowPanel(NoInternetPopupType type);

  static void Describe(platform::Description<NoInternetPopupSceneController>& type);

 private:
  platform::OrderedMap<NoInternetPopupType, platform::Weak<DisplayStaticInfoController>> _controllers;
};

// Lets services below the screens open the popup. Does nothing if it is open already.
class NoInternetPopupOpener final : public INoInternetPopup {
 public:
  struct Needs {
    ScenesController& Scenes;
  };
  explicit NoInternetPopupOpener(const Needs& needs) : _needs(needs) {}
  void ShowNoInternetPopup() override;

 private:
  const Needs _needs;
  platform::Task<> _showing = platform::Task<>::CompletedTask();
};

}  // namespace client
