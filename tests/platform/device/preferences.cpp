/*
 * Checks how preferences outlast the object that holds them: what reaches the file, whose entries
 * are forgotten, and what happens when the file is damaged or cannot be written. Most tests save
 * with one Preferences and read with a new one on the same path, so that only the file can carry a
 * value across. The fixture gives each test an empty folder to start from and records logged
 * errors, which some tests count.
 */
#include "platform/device/preferences.h"

#include <fmt/format.h>
#include <unistd.h>

#include <filesystem>

#include "platform/core/files.h"
#include "tests/support/recorded_log.h"

namespace platform {
namespace {

// The process id in the folder's name keeps test processes that run at the same time out of each
// other's files.
struct PreferencesFile : testing::Test {
  ~PreferencesFile() override { std::filesystem::remove_all(Folder); }
  const std::string Folder = testing::TempDir() + "preferences-" + std::to_string(getpid());
  const std::string Path = Folder + "/preferences";
  RecordedLog Logged;
};

TEST_F(PreferencesFile, KeepsWhatWasSavedAndNothingLater) {
  // The length is given because the text contains a zero byte. Its line "end" looks like the end
  // of the file, so it survives only if entries are read by their lengths.
  const std::string awkward("a b\nend\n\0\xff", 10);
  {
    Preferences preferences(Path);
    preferences.SetInt(OfPlayer("Coins"), -7);
    preferences.SetString(OfPlayer(awkward), awkward);
    preferences.SetString(OfPlayer(""), "");
    preferences.SetInt(OfPlayer("Gone"), 1);
    preferences.Save();
    preferences.DeleteKey("Gone");
    preferences.Save();
    // No save follows, so the file must still hold -7: destroying the object does not write a
    // change that nobody asked to save.
    preferences.SetInt(OfPlayer("Coins"), 8);
  }
  const Preferences preferences(Path);
  EXPECT_EQ(preferences.GetInt("Coins"), -7);
  EXPECT_EQ(preferences.GetString("Coins", "no text"), "no text");
  EXPECT_EQ(preferences.GetString(awkward), awkward);
  EXPECT_TRUE(preferences.HasKey(""));
  EXPECT_FALSE(preferences.HasKey("Gone"));
  EXPECT_THAT(Logged.Errors, testing::IsEmpty());
}

TEST_F(PreferencesFile, ForgetsAPlayerAndTheirRunsButNotTheDevices) {
  {
    Preferences preferences(Path);
    preferences.SetInt(OfDevice("Music"), 1);
    preferences.SetInt(OfPlayer("Level"), 2);
    preferences.SetString(OfRun("Stage"), "player run");
    preferences.Save();
  }
  Preferences preferences(Path);
  EXPECT_EQ(preferences.GetInt("Level"), 2);
  EXPECT_EQ(preferences.GetString("Stage"), "player run");
  preferences.ForgetPlayer();
  preferences.Save();
  // An entry holds its type, the lengths of key and value, then both: Music has 5 bytes and its
  // value 1. Entries of a player begin with "player", those of the device with nothing.
  EXPECT_EQ(ReadFile(Path), "preferences 2\nint 5 1 Music 1\nend\n");
}

TEST_F(PreferencesFile, FromBeforeKeysHadOwnersTellsThePlayersFromTheDevices) {
  constexpr std::string_view entries = "int 5 1 Music 1\nint 4 1 Seen 1\nend\n";
  // Version 1 has no owners, so Seen, which is not in the list given to SettleOwners, becomes the
  // player's and is forgotten. In version 2 the same line already means the device's, and stays.
  for (const auto& [version, left] : {std::pair("1", "int 5 1 Music 1\nend\n"), std::pair("2", entries.data())}) {
    ReplaceFile(Path, fmt::format("preferences {}\n{}", version, entries));
    {
      Preferences preferences(Path);
      preferences.SettleOwners(std::array<std::string_view, 1>{"Music"});
      preferences.Save();
    }
    Preferences preferences(Path);
    preferences.ForgetPlayer();
    preferences.Save();
    EXPECT_EQ(ReadFile(Path), fmt::format("preferences 2\n{}", left));
  }
}

TEST_F(PreferencesFile, OfADamagedOneWhateverIsWholeStaysAndTheFileIsKeptAside) {
  constexpr std::string_view before = "preferences 2\nint 1 2 A 12\n";
  constexpr std::string_view after = "player text 1 4 C text\nend\n";
  int damaged = 0;
  const auto open = [&](const std::string& text) {
    ReplaceFile(Path, text);
    Preferences preferences(Path);
    EXPECT_TRUE(preferences.WasFileDamaged());
    preferences.Save();
    EXPECT_EQ(ReadFile(Path + ".unreadable-" + std::to_string(++damaged)), text);
    const Preferences mended(Path);
    EXPECT_FALSE(mended.WasFileDamaged());
    return std::pair(mended.GetInt("A"), mended.GetString("C"));
  };
  const std::string whole = std::string(before) + std::string(after);
  for (std::size_t length = 0; length < whole.size(); ++length) {
    const auto [number, text] = open(whole.substr(0, length));
    // An entry counts only with its line break. The first 27 bytes hold the header and A; C is
    // complete from byte 50 on, but without the whole "end" line the file is still damaged.
    EXPECT_EQ(number, length < before.size() ? 0 : 12);
    EXPECT_EQ(text, length < whole.size() - 4 ? "" : "text");
  }
  // A length beyond the end of the file, a length that is too short and a number that is none:
  // each spoils only its own entry, and C after it is still found.
  for (const std::string_view line : {"text 1 99 B shorter\n", "text 1 1 B longer\nthan that\n", "int 1 1 B ?\n"})
    EXPECT_EQ(open(fmt::format("{}{}{}", before, line, after)), std::pair(12, std::string("text")));
  EXPECT_EQ(std::ssize(Logged.Errors), damaged);
}

TEST_F(PreferencesFile, AFailedSaveKeepsTheOldFileAndIsTriedAgain) {
  Preferences preferences(Path);
  preferences.SetInt(OfPlayer("A"), 1);
  preferences.Save();
  // A directory where the new file should go makes each save fail, while the old file stays
  // readable.
  std::filesystem::create_directory(Path + ".new");
  preferences.SetInt(OfPlayer("A"), 2);
  for (int tries = 0; tries < 2; ++tries) EXPECT_FALSE(preferences.Save());
  EXPECT_EQ(Logged.Errors.size(), 1) << "only the first failure is logged";
  EXPECT_FALSE(preferences.CanSave().Value());
  EXPECT_EQ(Preferences(Path).GetInt("A"), 1);
  std::filesystem::remove(Path + ".new");
  // Nothing was changed since the failure, so the failed change must still count as unsaved.
  EXPECT_TRUE(preferences.Save());
  EXPECT_TRUE(preferences.CanSave().Value());
  EXPECT_EQ(Preferences(Path).GetInt("A"), 2);
}

TEST_F(PreferencesFile, SavedInTheBackgroundHoldsTheLastChangeAndAFailureIsTriedAgain) {
  {
    Preferences preferences(Path);
    for (const int value : {1, 2, 3}) {
      preferences.SetInt(OfPlayer("A"), value);
      preferences.SaveSoon();
    }
  }
  // The first object is gone by now, so its background save must have been finished before the
  // file is read here.
  Preferences preferences(Path);
  EXPECT_EQ(preferences.GetInt("A"), 3);
  std::filesystem::create_directory(Path + ".new");
  preferences.SetInt(OfPlayer("A"), 4);
  preferences.SaveSoon();
  EXPECT_FALSE(preferences.Save());
  std::filesystem::remove(Path + ".new");
  EXPECT_TRUE(preferences.Save());
  EXPECT_EQ(Preferences(Path).GetInt("A"), 4);
}

}  // namespace
}  // namespace platform
