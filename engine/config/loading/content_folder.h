// Content as it is stored on disk: one JSON file for each record, and one folder for each kind.
#pragma once

#include <string>
#include <vector>

#include "engine/config/game_metadata_controller.h"

namespace engine {

struct ContentFileReport {
  std::string File;  // "symbols/heron.json"
  std::vector<std::string> Problems;

  std::string ToString() const;
};

// The text of each file, by its path inside the folder.
using ContentFiles = platform::OrderedMap<std::string, std::string>;

ContentFiles ReadContentFiles(const std::string& folder);

struct ContentFolder {
  // Everything that could be read. An unreadable value keeps its default, and an unreadable file is left out. Records
  // of a kind are in the order of their file names.
  GameMetadataInitData Data;
  // One report for each file with errors. Unknown keys are errors too, because they are nearly always misspelled.
  std::vector<ContentFileReport> Reports;

  platform::OrderedMap<const platform::Object*, std::string> FileOfRecord;
  bool HasUnreadableFiles = false;

  static ContentFolder Read(const ContentFiles& files);
  static ContentFolder Read(const std::string& path) { return Read(ReadContentFiles(path)); }

  // Removes the tutorial, so that new players start in the first ordinary world. Call it before LoadInto().
  void LeaveOutTutorial();

  // Loads the content into the engine and checks it. Errors are added to the reports. Does nothing if a file is
  // unreadable, because every other file that refers to its record would then be reported too.
  void LoadInto(IGameContainer& container);
};

}  // namespace engine
