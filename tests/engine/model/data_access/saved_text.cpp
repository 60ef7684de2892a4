/*
 * Checks how a stored text is read into player data and when the raw text is also kept under a
 * second key. Each case puts one text into an in-memory storage, reads it, then compares the
 * result, the data, the kept copy and the log.
 */
#include "engine/model/data_access/saved_text.h"

#include <map>

#include "engine/model/player/progress.h"
#include "tests/support/recorded_debug.h"

namespace engine {

struct TextsInMemory final : ITextStorage {
  std::optional<std::string> Read(const std::string& key) const override {
    // A missing key gives nullopt, which callers can tell from a text that is stored but empty.
    const auto found = Texts.find(key);
    return found == Texts.end() ? std::nullopt : std::optional(found->second);
  }
  void Write(const std::string& key, std::string text) override { Texts[key] = std::move(text); }

  std::map<std::string, std::string> Texts;
};

TEST(SavedText, IsKeptWhenAnythingInItIsLost) {
  const struct {
    std::string_view Text;
    bool IsRead;
    bool IsKept;
    std::string_view Complaint;
  } cases[] = {
      {R"({"Level": 5, "Xp": 1})", true, false, ""},
      {R"({"Level": 5, "Xp": "much"})", true, true, "Xp: expected a whole number"},
      {R"({"Level": 5, "X)", false, true, "not JSON"},
      {"7", false, true, "expected an object"},
      {"", false, false, ""},
  };
  for (const auto& [text, isRead, isKept, complaint] : cases) {
    SCOPED_TRACE(text);
    TextsInMemory storage;
    storage.Texts["Experience"] = text;
    RecordedDebug debug;
    PlayerXpData experience;
    EXPECT_EQ(ReadSaved(storage, "Experience", experience, debug), isRead);
    // A bad Xp costs that member alone: Level is still 5. A failed read leaves the default 0.
    EXPECT_EQ(experience.Level, isRead ? 5 : 0);
    EXPECT_EQ(storage.Read(KeyOfDamagedText("Experience")), isKept ? std::optional<std::string>(text) : std::nullopt);
    // Stops the case here on a mismatch, because the next line indexes the list.
    ASSERT_EQ(debug.Messages.size(), isKept ? 1 : 0);
    if (isKept) EXPECT_THAT(debug.Messages[0], testing::HasSubstr(complaint));
  }
}

}  // namespace engine
