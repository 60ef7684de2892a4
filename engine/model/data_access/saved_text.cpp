/*
 * Fills a described record from stored JSON and collects each problem with its path. The result
 * tells only whether the record as a whole was readable, so a text with a few bad values still
 * returns true.
 */
#include "engine/model/data_access/saved_text.h"

#include <fmt/format.h>

#include "engine/foundations/debug.h"
#include "platform/core/json.h"

namespace engine {

std::string KeyOfDamagedText(std::string_view key) { return fmt::format("{}.damaged", key); }

bool ReadSaved(ITextStorage& storage, const std::string& key, const platform::Type& type, void* record, IDebug& debug) {
  std::optional<std::string> text = storage.Read(key);
  if (!text || text->empty()) return false;

  bool isRead = true;
  std::string damage;
  try {
    for (const platform::JsonProblem& problem : platform::ReadJson(*text, type, record)) {
      damage += fmt::format("\n{}: {}", problem.Path, problem.Message);
      if (problem.Path.empty()) isRead = false;  // the whole record was unreadable
    }
  } catch (const platform::JsonSyntaxError& error) {
    isRead = false;
    damage = "\n" + error.Message();
  }
  // Runs for single bad values as well as for broken syntax, since both leave text in `damage`.
  // The move makes this the last use of `text`. For the key "run" the copy goes to "run.damaged".
  if (!damage.empty()) {
    const std::string keptAs = KeyOfDamagedText(key);
    debug.Log(fmt::format("{} is damaged and was kept as {}:{}", key, keptAs, damage), DebugMessageType::Error);
    storage.Write(keptAs, *std::move(text));
  }
  return isRead;
}

}  // namespace engine
