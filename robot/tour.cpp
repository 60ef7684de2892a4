/*
 * Drives the game from its first start and takes pictures of the scenes it meets. Play sets the
 * route; all pictures go through Picture, which stores the screen's description and the illegible
 * texts along with each. `_seen` ties the parts together: Look adds to it, the hook before taps
 * and PlayUntil ask it, and ThrowIfAnyIsMissing compares it with the scene files. The final
 * reports therefore mean something only after Play.
 */
#include "robot/tour.h"

#include <fmt/format.h>

#include <algorithm>
#include <filesystem>
#include <iostream>
#include <sstream>

#include "platform/core/files.h"
#include "platform/scene/assets.h"
#include "platform/scene/scene_file.h"
#include "platform/scene/scenes.h"
#include "robot/habits.h"
#include "robot/legibility.h"
#include "robot/script.h"
#include "robot/sight.h"

namespace robot {

using namespace platform;

namespace {

// Leaves out the loading screen and the toasts, because they lie over scenes that are opened after them.
const Scene& NewestScreen() {
  const auto& loaded = TheScenes().Loaded();
  // Searches from the back. Some other scene must be loaded, because the result is dereferenced at
  // once.
  return **std::find_if(loaded.rbegin(), loaded.rend(), [](const auto& scene) {
    return scene->Name() != "LoadingScreen" && scene->Name() != "Toasts";
  });
}

}  // namespace

Tour::Tour(Robot& robot, std::string folder) : _robot(robot), _folder(std::move(folder)) {
  std::filesystem::create_directories(_folder);
}

void Tour::Play() {
  Look(NewestScreen(), 0);
  _player.Spins(1);
  Meet("Tutorial");
  _player.Runs(2);  // the tutorial takes two runs
  _player.Spins(3);
  Meet("TopBar");
  // Set only now, so that neither pictures nor byways interrupt the tutorial and the first spins.
  _player.BeforeTap = [this](const Scene& scene) {
    if (!_seen.contains(scene.Name())) Look(scene);
    for (const Byway& byway : Byways()) {
      // CanTap comes first, so a byway out of reach is not marked as taken. The mark is set before
      // Follow, so taps made by the script can't start the same byway again.
      if (_robot.CanTap(byway.Start) && _taken.insert(byway.Start).second) Follow(byway.Script);
    }
  };
  _player.Runs(5);
  for (const std::string& detour : Detours()) Follow(detour);
}

void Tour::Follow(const std::string& detour) {
  std::istringstream lines(detour);
  for (std::string line; std::getline(lines, line);) Do(line);
}

void Tour::Do(const std::string& line) {
  std::string rest;
  const auto begins = [&](std::string_view words) {
    if (line.starts_with(words)) rest = line.substr(words.size());
    return line.starts_with(words);
  };
  if (line == "go on") return _player.Runs(0);
  if (line == "play on") return _player.Runs(1);
  if (line == "run errands") return _player.RunErrands();
  if (begins("play until ")) return PlayUntil(rest);
  if (begins("meet ")) return Meet(rest);
  // No space in the word, so that a bare "look" matches too. "look Map" leaves " Map", of which
  // substr(1) drops the space.
  if (begins("look")) {
    _robot.Wait(0.5f);
    // Looks again if the scene has a picture already, because a lesson of the tutorial may have covered the first one.
    return rest.empty() ? Look(NewestScreen()) : Picture(rest.substr(1));
  }
  std::istringstream command(line);
  RunScript(_robot, command, std::cout);
}

void Tour::Look(const Scene& scene, float after) {
  // Scene 7 named "Shop" gives "07-Shop", which keeps the pictures sorted by number. A scene
  // without a number gets 00.
  const std::string name = fmt::format("{:02}-{}", scene.Number().value_or(0), scene.Name());
  _seen.insert(scene.Name());
  _robot.Wait(after);
  Picture(name);
}

void Tour::Picture(const std::string& name) {
  _robot.Shot(fmt::format("{}/{}.png", _folder, name));
  // A second picture of the same name replaces the text, while its faults are added to the earlier
  // ones.
  _texts[name] = DescribeScreen();
  for (const std::string& fault : IllegibleTexts()) _illegible += fmt::format("\n  {}: {}", name, fault);
}

void Tour::Meet(const std::string& sceneAndSeconds) {
  std::string scene;
  float after = FadeIn;
  // Without seconds the second extraction writes nothing, so FadeIn stays. "Shop 2" waits for two
  // seconds.
  std::istringstream(sceneAndSeconds) >> scene >> after;
  _robot.UntilOpen(scene);
  Look(*TheScenes().Find(scene), after);
  // Checked after the picture, because the scene may close during the wait in Look.
  if (!_robot.IsOpen(scene)) throw Failure(scene + " had gone before its picture was taken");
}

void Tour::PlayUntil(const std::string& scene) {
  constexpr int MostSpins = 300;
  // Takes no picture itself, but relies on the hook before taps to add the scene to `_seen`.
  // Reaching the limit is no error here.
  for (int spins = 0; spins < MostSpins && !_seen.contains(scene); ++spins) _player.Spins(1);
}

void Tour::WriteTexts(const std::string& file) const {
  std::string all;
  for (const auto& [name, text] : _texts) all += fmt::format("{}\n{}\n", name, text);
  ReplaceFile(file, all);
}

void Tour::ThrowIfAnyIsIllegible() const {
  if (!_illegible.empty()) throw Failure("Not all can be read on the tour's pictures:" + _illegible);
}

void Tour::ThrowIfAnyIsMissing() const {
  std::string missing;
  for (const std::string& path : TheAssets().List("scenes")) {
    // These have no pictures: the global scene is no screen, and the showcase's scenes are no part of the game.
    if (path == "scenes/global.yaml" || path.starts_with("scenes/showcase/")) continue;
    const std::string name = SceneFile::NameOf(path);
    if (!_seen.contains(name)) missing += "\n  " + name;
  }
  if (!missing.empty())
    throw Failure("The tour has no picture of these, which need a detour in robot/habits.cpp:" + missing);
}

}  // namespace robot
