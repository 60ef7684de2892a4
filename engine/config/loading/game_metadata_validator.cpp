/*
 * Goes through a loaded registry and gathers violations as a list of failures instead of stopping
 * at the first one. For each record, Check looks for absent weighted options, then calls the
 * record's own AssertSetupValidity, and turns an exception into one entry. Rules that span several
 * records either add entries directly or use asserts outside that catch, and such an assert ends
 * the pass over the records. Symbols and relics have to come before boosters, because the booster
 * check compares against the component ids collected from them. The configurations are checked
 * last, even after an early stop.
 */
#include "engine/config/loading/game_metadata_validator.h"

#include <fmt/format.h>

#include "engine/config/entities/booster_metadata.h"
#include "engine/config/entities/booster_pack.h"
#include "engine/config/entities/relic_metadata.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/online/server_communication_config.h"
#include "engine/config/online/tournament_config.h"
#include "engine/config/pickers/relic_picker.h"
#include "engine/config/progress/achievements.h"
#include "engine/config/progress/daily_quests.h"
#include "engine/config/progress/season_pass.h"
#include "engine/config/run/question_mark.h"
#include "engine/config/shop/bundles.h"
#include "engine/config/shop/relic_chest.h"
#include "engine/config/tutorial/tutorial_config.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/config/worlds/stage_events.h"
#include "engine/config/worlds/world.h"
#include "engine/foundations/attributes.h"
#include "engine/model/hero_specific.h"
#include "engine/model/run/modifiers.h"
#include "platform/core/visit_records.h"

namespace engine {

using platform::Object;
using platform::Ptr;

namespace {

// Works on type descriptions, so it needs no knowledge of the concrete option type. Only a list of
// references whose declared type has ".WeightedChance." in its name is examined; everything else
// gives false. A list of three options with the second one absent gives true, an empty list gives
// false.
bool HasAbsentWeight(const platform::Type& type, const void* value) {
  if (type.Kind != platform::TypeKind::List) return false;
  const auto& list = static_cast<const platform::ListType&>(type);
  if (list.Element().Kind != platform::TypeKind::Reference) return false;
  const auto& element = static_cast<const platform::ReferenceType&>(list.Element());
  if (!element.Declared() || element.Declared()->Name().find(".WeightedChance.") == std::string_view::npos)
    return false;
  bool isAnyAbsent = false;
  list.ForEach(value, [&](const void* option) { isAnyAbsent |= element.IsAbsent(option); });
  return isAnyAbsent;
}

// Checked here for all records, because dozens of them contain lists of weighted options, and every draw from a list
// with an absent option would fail.
void AssertWeightLists(IAssertTool& assert, const Object& source) {
  platform::VisitRecords(source, [&](std::span<const platform::ObjectView> path) {
    // The path ends with the record being visited. The failure is still attributed to source, the
    // record that the check began with.
    const platform::ObjectView& record = path.back();
    for (const auto& member : record.Record->Members()) {
      // Member offsets count bytes, so the address has to be a byte pointer before the offset is
      // added.
      if (HasAbsentWeight(member.Type(), static_cast<const std::byte*>(record.Address) + member.Offset)) {
        assert.IsTrue(false, fmt::format("{} holds a null", member.Name), source);
      }
    }
  });
}

// Serves a single run, because _componentIds fills up as the run proceeds. It holds references
// only, so the container, the content and the list of failures must outlive it.
class Validation {
 public:
  Validation(IGameContainer& container, const GameMetadataController& content, std::vector<ContentFailure>& failures)
      : _container(container), _assert(container.GetInstance<IAssertTool>()), _content(content), _failures(failures) {}

  void Run() {
    try {
      CheckRecords();
    } catch (const platform::Exception&) {
      // The checks that stop early use the configuration, so the real error may be in there.
      CheckConfigurations();
      // The failures found so far are already in the caller's list, so a caller of CollectFailures
      // still has them after the exception.
      throw;
    }
    CheckConfigurations();
  }

 private:
  void CheckRecords() {
    CheckMilestoneIds();
    // Must stay ahead of the boosters: CheckEntity fills _componentIds, and CheckBooster would
    // find no clash in an empty or half-filled set.
    for (const auto& [id, entity] : _content.AllEntities()) CheckEntity(*entity);
    for (const auto& [rarity, boosters] : _content.EntityBoosters()) {
      for (const auto& [id, booster] : boosters) CheckBooster(*booster);
    }
    CheckAll(_content.BoosterPacks());
    for (const auto& [id, world] : _content.Worlds()) {
      Check(*world, id.ToString());
      // Runs outside the catch of AssertIntegrity, so a world that fails here ends CheckRecords,
      // and the kinds after it aren't checked. The world's own rules come first, so their failure
      // is already recorded by then.
      AssertWorldMetadata(*world);
    }
    CheckAll(_content.QuestionMarkEvents());
    CheckAll(_content.ShopBundles());
    CheckAll(_content.Quests());
    for (const auto& [type, hero] : _content.Heroes()) Check(*hero, platform::ToString(type));
    CheckAll(_content.SeasonPasses());
    CheckAll(_content.Modifiers());
    CheckAll(_content.Achievements());
    CheckAll(_content.RelicChests());
    // There is at most one hero of each type, so this only checks that none is missing.
    for (const auto& [type, name] : platform::NamedValues<HeroType>()) {
      _assert.IsNotNull(_content.GetHeroByType(type), fmt::format("hero {0} doesn't have a metadata", name), nullptr);
    }
  }

  // The configurations have no id to show, so a fixed name identifies each one in the failures.
  void CheckConfigurations() {
    Check(_content.GameConfig(), "Game Config");
    Check(_content.SeasonPassConfig(), "SeasonPassConfig");
    Check(_content.TournamentConfig(), "TournamentConfig");
    Check(_content.ServerCommunicationConfig(), "ServerCommunicationConfig");
  }

  template <class Index>
  void CheckAll(const Index& records) {
    for (const auto& [id, record] : records) Check(*record, id.ToString());
  }

  // The record is passed twice, as the object to test and as the source to blame, so Record has to
  // derive from both IGameIntegrityTestable and Object.
  template <class Record>
  void Check(const Record& record, std::string identifier) {
    AssertIntegrity(record, record, std::move(identifier));
  }

  // Gives at most one failure per call, because the first exception leaves the try block. An
  // absent weighted option therefore hides violations that AssertSetupValidity would find. The
  // handler for AssertException comes first so that such an error is kept as it is; of other
  // exceptions, only the text survives, wrapped together with the source.
  void AssertIntegrity(const IGameIntegrityTestable& toTest, const Object& source, std::string identifier) {
    try {
      AssertWeightLists(_assert, source);
      toTest.AssertSetupValidity(_assert, _container, source);
    } catch (const AssertException& exception) {
      Add(source, std::move(identifier), exception);
    } catch (const std::exception& exception) {
      Add(source, std::move(identifier), AssertException(exception.what(), source));
    }
  }

  // Takes the error by value because the identifier is written into it. ValidateGameIntegrity
  // later groups the failures by this identifier.
  void Add(const Object& record, std::string identifier, AssertException error) {
    error.Identifier = std::move(identifier);
    _failures.push_back({record, std::move(error)});
  }

  // Reads the worlds themselves, because the registry's index of milestones keeps just one for
  // each id. If worlds A and B both contain milestone M and A is visited first, A passes and B
  // gets the failure. A second occurrence within one world is reported too. Absent milestones are
  // skipped here.
  void CheckMilestoneIds() {
    platform::OrderedSet<platform::Guid> ids;
    for (const auto& [worldId, world] : _content.Worlds()) {
      for (const auto& [stageNumber, milestone] : world->StageCompletedNumberToMilestoneReward) {
        if (!milestone || ids.Add(milestone->Id)) continue;
        Add(*world, worldId.ToString(),
            {fmt::format("milestone with id {0} appears in multiple worlds", milestone->Id.ToString()), milestone});
      }
    }
  }

  void CheckEntity(const IEntityMetadata& entity) {
    // The upgraded form can have components that the plain one lacks, so the ids of both are
    // collected. Ids that occur in both forms merge in the set.
    for (const bool isUpgraded : {false, true}) {
      for (const auto& component : entity.GetComponents(isUpgraded)) {
        if (component) _componentIds.Add(component->Id);
      }
    }
    Check(entity, entity.Id.ToString());
    // LoadData puts only symbols and relics into this index, so whatever isn't a symbol can be
    // read as a relic. A third kind of entity would need its own branch here.
    const auto symbol = platform::As<const SymbolEntityMetadata>(entity);
    AssertHeroSpecificData(
        entity, symbol ? symbol->HeroPoolType : platform::As<const RelicEntityMetadata>(entity)->HeroType, entity.Name);
  }

  void CheckBooster(const EntityBoosterMetadata& booster) {
    const std::string id = booster.Id.ToString();
    Check(booster, id);
    AssertHeroSpecificData(booster, booster.HeroType, id);
    for (const auto& component : *booster.Components) {
      // Each clashing component adds its own failure. The ids of boosters never enter
      // _componentIds, so boosters are compared with symbols and relics, not with each other.
      if (!component || !_componentIds.Contains(component->Id)) continue;
      Add(booster, id,
          {fmt::format("booster with Id {0} contains a component with Id {1} that is already used by another entity, "
                       "please refresh the component Id",
                       id, component->Id.ToString()),
           booster});
    }
  }

  // Searches the record and everything nested in it for hero marks. Without an owner, each mark is
  // foreign, because an empty optional differs from every hero. With owner X and marks for X and
  // Y, the mark for Y causes the failure, and the message lists both heroes, since the set
  // collects all marks. A record without marks passes.
  void AssertHeroSpecificData(const Object& record, std::optional<HeroType> owner, const std::string& displayId) {
    platform::OrderedSet<std::string> heroes;
    bool isForeign = false;
    for (const auto* const mark : GetAllAttributesOfType<HeroSpecificAttribute>(record, /*recursively=*/true)) {
      heroes.Add(platform::ToString(mark->HeroType));
      isForeign |= mark->HeroType != owner;
    }
    if (!isForeign) return;
    const std::string rule =
        owner ? fmt::format("should only contain components and actions for {}", platform::NameOf(*owner))
              : "should not contain components and actions for specific heroes";
    Add(record, displayId,
        {fmt::format("entity {} {}, but contains components and action for the following heroes {}", displayId, rule,
                     fmt::join(heroes, ", ")),
         record});
  }

  void AssertWorldMetadata(const WorldMetadata& world) {
    const GameConfigMetadata& config = _content.GameConfig();
    // The tutorial world is exempt from the rule that relic picks need matching stages.
    if (world.Id == config.TutorialConfig->TutorialWorldId) return;
    for (const auto slot : config.RelicPickerConfig->GetOrderedPickerStageIndexes()) {
      // A slot that opens at the start of the game belongs to no stage, so there is nothing to
      // look up.
      if (slot->StageIndex == RelicSlotUnlockConfig::StartOfGame) continue;
      const auto stage = world.StageAt(slot->StageIndex);
      // Has to precede the next assert, which dereferences the stage. The exception thrown here
      // keeps a null from getting that far.
      _assert.IsNotNull(stage,
                        fmt::format("World {0} doesn't have a stage {1}. But it is required for relic pick event",
                                    world.Id.ToString(), slot->StageIndex),
                        world);
      _assert.IsTrue(
          platform::Is<RelicPickStageEndEventMetadata>(stage->EndEvent),
          fmt::format("World {0} doesn't have a relic pick event at stage {1}", world.Id.ToString(), slot->StageIndex),
          world);
    }
  }

  IGameContainer& _container;
  IAssertTool& _assert;
  const GameMetadataController& _content;
  std::vector<ContentFailure>& _failures;
  platform::OrderedSet<platform::Guid> _componentIds;  // the ids of the components of symbols and relics
};

}  // namespace

void GameMetadataValidator::CollectFailures(const GameMetadataController& content,
                                            std::vector<ContentFailure>& failures) const {
  Validation(_container, content, failures).Run();
}

void GameMetadataValidator::ValidateGameIntegrity(const GameMetadataController& content) const {
  std::vector<ContentFailure> failures;
  CollectFailures(content, failures);
  AggregatedAssertException::Failures texts;
  // Failures with the same identifier share one entry. A booster that breaks its own rule and also
  // contains a part for a foreign hero has two texts under its id. For symbols and relics, the
  // hero rule uses the name and the other checks the id, so these land in separate entries.
  for (const ContentFailure& failure : failures) texts[failure.Error.Identifier].push_back(failure.Error.ToString());
  if (!texts.IsEmpty()) throw AggregatedAssertException(std::move(texts));
}

}  // namespace engine
