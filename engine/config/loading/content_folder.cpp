/*
 * Turns the texts of JSON files into content records, then loads them into the registry and has
 * them checked. Read() lets one Reader fill the data, the reports and the map from records to
 * files; LoadInto() later uses that map to assign each failed check to the file it came from. A
 * problem in one file does not stop the reading of the others, but a file that gives no record
 * prevents loading.
 */
#include "engine/config/loading/content_folder.h"

#include <fmt/format.h>

#include <filesystem>

#include "engine/config/entities/booster_metadata.h"
#include "engine/config/entities/booster_pack.h"
#include "engine/config/entities/relic_metadata.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/game_config.h"
#include "engine/config/loading/game_metadata_validator.h"
#include "engine/config/online/server_communication_config.h"
#include "engine/config/online/tournament_config.h"
#include "engine/config/progress/achievements.h"
#include "engine/config/progress/daily_quests.h"
#include "engine/config/progress/season_pass.h"
#include "engine/config/run/question_mark.h"
#include "engine/config/shop/bundles.h"
#include "engine/config/shop/relic_chest.h"
#include "engine/config/tutorial/tutorial_config.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/config/worlds/world.h"
#include "engine/model/entity/entity_group.h"
#include "engine/model/run/modifiers.h"
#include "platform/core/files.h"
#include "platform/core/json.h"

namespace engine {

namespace {

// Adds to the file's existing report, or appends a new one if it has none, so a file with both
// reading and checking errors still has one report. The insertion is at the end, which keeps
// earlier reports in order.
void Report(std::vector<ContentFileReport>& reports, const std::string& file, std::string problem) {
  auto report = std::ranges::find(reports, file, &ContentFileReport::File);
  if (report == reports.end()) report = reports.insert(report, {file, {}});
  report->Problems.push_back(std::move(problem));
}

// Keeps references to the files and to the content, so both must outlive it. One Reader must serve
// a whole Read(), because the keys it remembers are what reveals duplicates.
class Reader {
 public:
  Reader(const ContentFiles& files, ContentFolder& content) : _files(files), _content(content) {}

  template <class T>
  void ReadFile(const std::string& file, platform::Ref<T>& record) {
    // Read() writes through an untyped pointer, so the type passed here must be exactly that of
    // the reference behind it.
    std::vector<std::string> problems = Read(file, platform::TypeOf<platform::Ref<T>>(), &record);
    if (!record && problems.empty()) problems.push_back("the file holds no record");
    // A record with problems is still kept if it could be created: it gets a report here and its
    // file is remembered below. Only a missing record sets HasUnreadableFiles.
    if (!problems.empty()) _content.Reports.push_back({file, std::move(problems)});
    if (record) _content.FileOfRecord.Set(record.Get(), file);
    _content.HasUnreadableFiles |= !record;
  }

  // Collects the records of one folder. A file whose key is missing or already taken is reported
  // and left out, but it does not count as unreadable, so the rest can still be loaded.
  template <class T>
  void ReadFolder(const std::string& folder, std::vector<platform::Ref<T>>& records) {
    for (const std::string& file : FilesIn(folder)) {
      platform::Ref<T> record;
      ReadFile(file, record);
      if (!record) continue;
      if (HasKeyOfItsOwn(*record, file)) {
        records.push_back(std::move(record));
      } else {
        // The map is keyed by address, so an entry must not outlive its record.
        _content.FileOfRecord.Remove(record.Get());  // the record is destroyed after this
      }
    }
  }

 private:
  std::vector<std::string> FilesIn(const std::string& folder) const {
    std::vector<std::string> files;
    for (const auto& [file, text] : _files) {
      // Only files directly in the folder match: "symbols/heron.json" has the parent "symbols",
      // but "symbols/birds/heron.json" does not.
      if (std::filesystem::path(file).parent_path() == folder) files.push_back(file);
    }
    // The file system lists files in no particular order. Sorting gives the same content order,
    // and the same winner among duplicates, on every machine.
    std::ranges::sort(files);
    return files;
  }

  // Authors often create a file by copying another. If they forget to change its key, only this file is rejected,
  // because the registry would otherwise refuse all content.
  bool HasKeyOfItsOwn(const IUniqueIdentifiable& record, const std::string& file) {
    if (!record.Id.IsEmpty()) return Claim(record.Id.ToString(), "id", file);
    Report(_content.Reports, file, "it has no id");
    return false;
  }
  // Heroes are looked up by their type in the registry, so that is the key which must be unique.
  bool HasKeyOfItsOwn(const HeroMetadata& hero, const std::string& file) {
    return Claim(platform::ToString(hero.HeroType), "hero type", file);
  }

  // The first file to claim a key keeps it. If symbols/a.json and symbols/b.json share an id,
  // b.json is reported with "it has the id of symbols/a.json".
  bool Claim(const std::string& key, std::string_view kindOfKey, const std::string& file) {
    if (_fileOfKey.TryAdd(key, file)) return true;
    Report(_content.Reports, file, fmt::format("it has the {} of {}", kindOfKey, _fileOfKey.At(key)));
    return false;
  }

  std::vector<std::string> Read(const std::string& file, const platform::Type& type, void* record) const {
    std::vector<std::string> problems;
    const std::string* const text = _files.Find(file);
    if (!text) return {"Cannot read it: there is no such file"};
    try {
      for (const auto& [path, message] : platform::ReadJson(*text, type, record, platform::UnknownMembers::Report)) {
        problems.push_back(path.empty() ? message : path + ": " + message);
      }
    } catch (const platform::Exception& exception) {
      // An exception becomes an ordinary problem of this file, so the caller goes on with the next
      // one.
      problems.push_back(exception.Message());
    }
    return problems;
  }

  const ContentFiles& _files;
  ContentFolder& _content;
  // Shared by all folders, so an id must be unique across kinds too, not just within one.
  platform::OrderedMap<std::string, std::string> _fileOfKey;
};

}  // namespace

std::string ContentFileReport::ToString() const { return fmt::format("{}: {}", File, fmt::join(Problems, "; ")); }

ContentFiles ReadContentFiles(const std::string& folder) {
  ContentFiles files;
  std::error_code error;  // ignored, because every file counts as missing if there is no folder
  for (const std::filesystem::directory_entry& entry : std::filesystem::recursive_directory_iterator(folder, error)) {
    if (entry.path().extension() == ".json")
      files.Set(entry.path().lexically_relative(folder), platform::ReadFile(entry.path()));
  }
  return files;
}

ContentFolder ContentFolder::Read(const ContentFiles& files) {
  ContentFolder content;
  GameMetadataInitData& data = content.Data;
  Reader reader(files, content);
  reader.ReadFile("game_config.json", data.GameConfig);

  reader.ReadFile("season_pass_config.json", data.SeasonPassConfig);

  reader.ReadFile("tournament_config.json", data.TournamentConfig);
  reader.ReadFile("server_communication_config.json", data.ServerCommunicationConfig);

  // Symbols are read before relics, so if a relic has the id of a symbol, the relic is the one
  // left out. Changing the order of the folders changes which file is rejected.
  reader.ReadFolder("symbols", data.Symbols);
  reader.ReadFolder("relics", data.Relics);
  reader.ReadFolder("groups", data.EntityGroups);
  reader.ReadFolder("boosters", data.EntityBoosters);
  reader.ReadFolder("booster_packs", data.BoosterPacks);
  reader.ReadFolder("worlds", data.Worlds);
  reader.ReadFolder("heroes", data.Heroes);
  reader.ReadFolder("modifiers", data.Modifiers);
  reader.ReadFolder("question_marks", data.QuestionMarkEvents);

  reader.ReadFolder("quests", data.Quests);
  reader.ReadFolder("achievements", data.AchievementMetadata);
  reader.ReadFolder("season_passes", data.SeasonPasses);

  reader.ReadFolder("chests", data.RelicChests);
  reader.ReadFolder("shop_bundles", data.ShopBundles);
  return content;
}

// The game configuration must have been read before this, because it is dereferenced without a
// check.
void ContentFolder::LeaveOutTutorial() {
  // This is safe because Read has created the record and nothing else uses it yet.
  const_cast<TutorialConfig&>(*Data.GameConfig->TutorialConfig).TutorialWorldId = {};
}

void ContentFolder::LoadInto(IGameContainer& container) {
  if (HasUnreadableFiles) return;
  auto& registry = container.GetInstance<GameMetadataController>();
  // Declared outside the try block, so failures collected before an exception are still reported.
  std::vector<ContentFailure> failures;
  std::optional<std::string> generalFailure;
  try {
    // The checks look records up in the registry, so it must be filled first. If loading throws,
    // no checks are run.
    registry.LoadData(Data);
    container.GetInstance<GameMetadataValidator>().CollectFailures(registry, failures);
  } catch (const platform::Exception& exception) {
    generalFailure = exception.Message();
  }
  for (const ContentFailure& failure : failures) {
    // Some checks have no message.
    const std::string& message = failure.Error.Message();
    // The file is found by the record's address, which stays the same when references to it are
    // moved or copied.
    Report(Reports, FileOfRecord.At(failure.Record.Get()), message.empty() ? "a value is missing" : message);
  }
  if (generalFailure) Reports.push_back({"the content as a whole", {*generalFailure}});
}

}  // namespace engine
