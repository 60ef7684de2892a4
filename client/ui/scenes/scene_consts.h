// The names of scenes that all screens use. Each screen is a scene, and is identified by its name: "OutOfSpins" is
// assets/scenes/run_end/out_of_spins.yaml. If other code needs the name of a screen, it is declared beside that screen
// in this namespace. All others are used only as text.
#pragma once

#include <string>
#include <string_view>

namespace client {

class SceneName {
 public:
  consteval SceneName(const char* name) : _name(name) {}

  std::string ToString() const { return std::string(_name); }
  operator std::string_view() const { return _name; }
  auto operator<=>(const SceneName&) const = default;

 private:
  std::string_view _name;
};

namespace SceneConsts {

constexpr SceneName Preloader = "Preloader";
constexpr SceneName Common = "Common";
constexpr SceneName Tutorial = "Tutorial";
constexpr SceneName LoadingScreen = "LoadingScreen";
constexpr SceneName Toasts = "Toasts";

constexpr SceneName Game = "Game";
constexpr SceneName Lobby = "Lobby";
constexpr SceneName TopBar = "TopBar";
constexpr SceneName NavigationBar = "NavigationBar";
// The last page of a run. The screens after the run open above it.
constexpr SceneName EndRunScreen = "EndRunScreen";
constexpr SceneName GatchaScreen = "GatchaScreen";
constexpr SceneName GenericRewardDisplay = "GenericRewardDisplay";
constexpr SceneName DailyQuests = "DailyQuests";

// The bar's tabs.
constexpr SceneName Shop = "Shop";
constexpr SceneName Equipment = "Equipment";
constexpr SceneName HeroCenter = "HeroCenter";
constexpr SceneName TournamentCenter = "TournamentCenter";
constexpr SceneName PlayerProgressMapWindow = "PlayerProgressMapWindow";
constexpr SceneName DailyQuestsAndSeasonPass = "DailyQuestsAndSeasonPass";

}  // namespace SceneConsts
}  // namespace client
