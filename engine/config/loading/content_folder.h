// Content as it lies on disk: one JSON document for each record, a folder for each kind.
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

// The text of each file, by its path in the folder.
using ContentFiles = platform::OrderedMap<std::string, std::string>;

ContentFiles ReadContentFiles(const std::string& folder);

struct ContentFolder {
  // What could be read: a value that fails keeps its default, a file that fails is left out. Records of a kind are in
  // the order of their file names.
  GameMetadataInitData Data;
  // One for each file with something wrong in it. A key that nothing reads counts: it is nearly always a misspelling.
  std::vector<ContentFileReport> Reports;

  platform::OrderedMap<const platform::Object*, std::string> FileOfRecord;
  bool HasUnreadableFiles = false;

  static ContentFolder Read(const ContentFiles& files);
  static ContentFolder Read(const std::string& path) { return Read(ReadContentFiles(path)); }

  // A new player then begins in the first ordinary world. Before it is loaded.
  void LeaveOutTutorial();

  // Loads the engine's registry and checks what it then holds. What is wrong is added to the reports. Does nothing
  // while a file is unreadable, for which every file that names its record would be blamed.
  void LoadInto(IGameContainer& container);
};

}  // namespace engine
