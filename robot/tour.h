// Plays through the game and takes a picture of each scene, with a name such as "70-Picker.png". Also records the texts
// on each picture, and which scenes have none.
#pragma once

#include <map>
#include <set>
#include <string>

#include "robot/autoplay.h"

namespace robot {

class Tour {
 public:
  Tour(Robot& robot, std::string folder);
  Tour(const Tour&) = delete;

  // From the first start: the tutorial, some runs and the detours of habits.h.
  void Play();
  // A script, which may also say:
  //   look                  takes the picture of the newest scene
  //   look NAME             of what is no scene of its own
  //   meet SCENE [SECONDS]  waits for that scene, and takes its picture so much later
  //   go on                 follows the habits back to the board
  //   play on               to the end of the run
  //   run errands           as between two runs
  //   play until SCENE      a few runs at most, until there is a picture of it
  void Follow(const std::string& detour);
  // What could be read and tapped on each picture, into one file.
  void WriteTexts(const std::string& file) const;
  // Names the scenes that have no picture.
  void ThrowIfAnyIsMissing() const;
  // Tells what is on a picture but can't be read there: legibility.h.
  void ThrowIfAnyIsIllegible() const;

 private:
  static constexpr float FadeIn = 0.8f;  // seconds

  void Do(const std::string& line);
  void Look(const platform::Scene& scene, float after = FadeIn);
  void Picture(const std::string& name);
  void Meet(const std::string& sceneAndSeconds);
  void PlayUntil(const std::string& scene);

  Robot& _robot;
  Autoplay _player{_robot};
  std::string _folder;
  std::set<std::string> _seen;
  std::set<std::string_view> _taken;
  std::map<std::string, std::string> _texts;  // by the picture's name
  std::string _illegible;
};

}  // namespace robot
