/*
 * Damages content in two ways and checks what is reported. DamagedContent copies the real content
 * folder, breaks files in the copy and compares the reports from reading and loading it, each of
 * which starts with the file to blame. Validator changes records in the memory of a bench instead,
 * loads them and expects the validator to throw. The content is correct apart from the damage, so
 * tests that list the reports exactly also show that no other file is blamed.
 */
#include "engine/config/loading/content_folder.h"

#include <filesystem>
#include <fstream>

#include "engine/config/entities/booster_metadata.h"
#include "engine/config/loading/game_metadata_validator.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/config/worlds/world.h"
#include "engine/model/entity/meta_components.h"
#include "engine/model/hero_specific.h"
#include "platform/core/description.h"
#include "platform/core/files.h"
#include "tests/support/spin_bench.h"

namespace engine {

namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::StartsWith;
using testing::ThrowsMessage;

// A copy of the game's content that a test may damage.
class DamagedContent : public testing::Test {
 protected:
  DamagedContent() {
    // Folder is a member and already has its name when this runs. The copy keeps the game's own
    // files out of reach of the tests.
    std::filesystem::copy(platform::SourcePath("content"), Folder, std::filesystem::copy_options::recursive);
  }
  ~DamagedContent() override { std::filesystem::remove_all(Folder); }

  // Replaces the whole file if there is one. The stream closes at the end of the statement, so the
  // text is on disk before anything reads it.
  void Write(const std::string& file, std::string_view text) { std::ofstream(Folder / file) << text; }

  // Changes only the first place where the text is found. If it is not there, find gives npos and
  // replace throws, so content that was edited since stops the test instead of leaving it without
  // damage.
  void Change(const std::string& file, const std::string& from, const std::string& to) {
    std::string text = platform::ReadFile(Folder / file);
    Write(file, text.replace(text.find(from), from.size(), to));
  }

  // Damaged files must end up as reports. An exception out of Read or LoadInto would fail the
  // test.
  std::vector<std::string> Reports() {
    GameBench bench;
    ContentFolder content = ContentFolder::Read(Folder);
    content.LoadInto(bench.Services);
    std::vector<std::string> reports;
    for (const ContentFileReport& report : content.Reports) reports.push_back(report.ToString());
    return reports;
  }

  // A new name for each test, so that tests running at the same time do not share a folder.
  const std::filesystem::path Folder = std::filesystem::temp_directory_path() / platform::Guid::New().ToString();
};

TEST_F(DamagedContent, BlamesNoOtherFileForOneThatCannotBeRead) {
  // The five files fail in different ways: text that is cut off, a null instead of a record, a
  // type that does not exist, and lists that are null.
  Write("symbols/heron.json", R"({"Name": "He)");
  Write("symbols/empty.json", "null");
  Write("relics/unknown_kind.json", R"({"$type": "Gadget, Nowhere"})");
  Write("boosters/no_list.json", R"({"Components": null})");
  Write("relics/no_list.json", R"({"Id": "00000000-0000-0000-0000-000000000002", "Components": null})");
  EXPECT_THAT(Reports(), testing::UnorderedElementsAre(StartsWith("symbols/heron.json: The text is not JSON"),
                                                       "symbols/empty.json: the file holds no record",
                                                       StartsWith("relics/unknown_kind.json: no type is called"),
                                                       StartsWith("boosters/no_list.json: "),
                                                       StartsWith("relics/no_list.json: ")));
}

TEST_F(DamagedContent, GetsOneReportForEachFile) {
  // Three mistakes in one file have to come back as a single report that names them all.
  Write("symbols/mistyped.json",
        R"({"Id": "00000000-0000-0000-0000-000000000001", "Rarity": "Odd", "Value": 3, "Nmae": ""})");
  // No world has this id, which is found only by comparing the hero with other records.
  Write("heroes/knight.json", R"({"HeroType": "Knight", "worldIds": ["00000000-0000-0000-0000-000000000003"]})");
  EXPECT_THAT(Reports(),
              ElementsAre(AllOf(StartsWith("symbols/mistyped.json: Rarity: expected a known value"),
                                HasSubstr("Value: expected an object"), HasSubstr("no member is called \"Nmae\"")),
                          AllOf(StartsWith("heroes/knight.json: "), HasSubstr("can't find world"))));
}

TEST_F(DamagedContent, NamesTheFileThatIsMissing) {
  std::filesystem::remove(Folder / "game_config.json");
  // Exactly one report, although the rest of the content has to do without its config.
  EXPECT_THAT(Reports(), ElementsAre(StartsWith("game_config.json: Cannot read")));
}

TEST_F(DamagedContent, NamesTheFileThatRepeatsAnId) {
  std::filesystem::copy(Folder / "symbols/pebble.json", Folder / "symbols/pebble_copy.json");
  // The copy is blamed and not the file that had the id first.
  EXPECT_THAT(Reports(), ElementsAre("symbols/pebble_copy.json: it has the id of symbols/pebble.json"));
  const ContentFolder content = ContentFolder::Read(Folder);
  // The copy's record is left out of the map as well, so a later failure of that record points to
  // the original file.
  for (const auto& [record, file] : content.FileOfRecord) EXPECT_NE(file, "symbols/pebble_copy.json");
}

TEST_F(DamagedContent, NamesTheFieldThatWouldHangOrFailEveryDraw) {
  // 2000000000 is still below the int32 limit of 2147483647, so the number itself can be read and
  // the report has to come from a check of its size.
  Change("game_config.json", R"("_amountOfSymbolsToSell": 3)", R"("_amountOfSymbolsToSell": 2000000000)");
  Change("question_marks/hermits_vow.json", R"("IsRerollable": false)", R"("TotalPickAmount": 2000000000)");
  // Puts a null in front of the weights that are already in the list.
  Change("question_marks/night_market.json", R"("RarityWeights": [)", R"("RarityWeights": [null,)");
  // The text runs over a line break, so the indentation has to match the file exactly.
  Change("symbols/clay_pig.json", "ConstantIntValueProvider, Varnhold.GameLogic\",\n            \"Value\": 1",
         "ConstantIntValueProvider, Varnhold.GameLogic\",\n            \"Value\": 2000000000");
  const auto report = [](const char* file, const char* field) { return AllOf(StartsWith(file), HasSubstr(field)); };
  EXPECT_THAT(Reports(),
              testing::UnorderedElementsAre(report("game_config.json", "AmountOfSymbolsToSell"),
                                            report("question_marks/hermits_vow.json", "TotalPickAmount"),
                                            report("question_marks/night_market.json", "RarityWeights holds a null"),
                                            report("symbols/clay_pig.json", "ToAdd")));
}

TEST_F(DamagedContent, NamesTheFileThatWouldStopAllChecks) {
  Write("groups/nameless.json", "{}");
  Write("heroes/zealot.json", R"({"HeroType": "Knight"})");
  Write("game_config.json", R"({"TutorialConfig": null})");
  // Other reports may come along, because the config that was written here has lost all its other
  // fields.
  EXPECT_THAT(Reports(), testing::IsSupersetOf({StartsWith("groups/nameless.json: it has no id"),
                                                StartsWith("heroes/zealot.json: it has the hero type of heroes/"),
                                                StartsWith("game_config.json: ")}));
}

struct Validator : testing::Test {
  void Validate() {
    // Loads again each time, so a test can change a record between two calls and the validator
    // sees the change.
    Bench.Load();
    Bench.Get<GameMetadataValidator>().ValidateGameIntegrity(Bench.Get<GameMetadataController>());
  }
  void ExpectFailure(std::string_view message) {
    EXPECT_THAT([&] { Validate(); }, ThrowsMessage<platform::Exception>(HasSubstr(message)));
  }

  SpinBench Bench{{1, 1}};
};

TEST_F(Validator, GathersTheFailuresOfAllRecords) {
  auto& first = Bench.DefineSymbol(1);
  auto& second = Bench.DefineSymbol(1);
  // Two records are broken, so a validator that stops at the first failure would be found out.
  first.Value = second.Value = nullptr;
  try {
    Validate();
    // Reached only if nothing was thrown. The failures are caught by hand because the test looks
    // at their data and not just at the message.
    FAIL();
  } catch (const AggregatedAssertException& failures) {
    // The failures are keyed by the id of the record, here in the order in which the symbols were
    // defined.
    EXPECT_THAT(failures.Data, ElementsAre(testing::Key(first.Id.ToString()), testing::Key(second.Id.ToString())));
  }
}

TEST_F(Validator, FindsAComponentIdThatABoosterShares) {
  const auto shared = Make<NonDuplicatableComponent>();
  // The symbol and the booster get the very same component, and so the same id.
  Bench.DefineSymbol(1, {shared});
  const auto booster = Make<EntityBoosterMetadata>();
  booster->Components->Add(shared);
  Bench.Content.EntityBoosters.push_back(booster);
  ExpectFailure("already used by another entity");
}

TEST_F(Validator, FindsAMilestoneOfTwoWorlds) {
  // The copy keeps the milestones of the first world, and with the new id it counts as a second
  // world.
  const auto twin = Make<WorldMetadata>(*Bench.Get<GameMetadataController>().GetWorldById(Bench.Game->WorldId));
  twin->Id = platform::Guid::New();
  Bench.Content.Worlds.push_back(twin);
  ExpectFailure("appears in multiple worlds");
  // The content holds this same twin, so cutting it to one stage takes effect at the next Load. A
  // different failure is then reported.
  twin->StagesTemplate.Stages.resize(1);
  ExpectFailure("But it is required for relic pick event");
}

TEST_F(Validator, FindsAnAbsentMilestone) {
  // The change is made to a copy that takes the place of the first world, so the original record
  // stays as it was.
  const auto world = Make<WorldMetadata>(*Bench.Content.Worlds.front());
  world->StageCompletedNumberToMilestoneReward.Set(1, nullptr);
  Bench.Content.Worlds.front() = world;
  ExpectFailure("Integrity failed on null");
}

TEST_F(Validator, MissesAHero) {
  std::erase_if(Bench.Content.Heroes, [](const auto& hero) { return hero->HeroType == HeroType::Knight; });
  ExpectFailure("hero Knight doesn't have a metadata");
}

// An action that does nothing but succeed. What matters is the tag in its description, which ties
// it to the Knight.
struct JoustAction final : BaseAction {
  bool TryExecuteInternal(const IGameContext&, SourceType) const override { return true; }
  static void Describe(platform::Description<JoustAction>& type) {
    type.Tagged(HeroSpecificAttribute{HeroType::Knight});
  }
};

TEST_F(Validator, KeepsAHerosActionsToThatHero) {
  // Registered before the first Validate, so that the type is known when the validator looks for
  // hero tags.
  platform::RegisterTypes<JoustAction>();
  // The symbol names no hero of its own at first, so an action for one hero has no place in it.
  // Naming another hero gives a second message, and only the Knight passes.
  auto& lance = Bench.DefineSymbol(1, {In(ComponentLifecycleType::Self, Make<JoustAction>())});
  ExpectFailure("should not contain components and actions for specific heroes");
  lance.HeroPoolType = HeroType::CrimeWorld;
  ExpectFailure(
      "should only contain components and actions for CrimeWorld, but contains components and action for the following "
      "heroes Knight");
  lance.HeroPoolType = HeroType::Knight;
  EXPECT_NO_THROW(Validate());
}

}  // namespace

}  // namespace engine
