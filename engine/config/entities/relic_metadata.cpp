/*
 * Turns a relic's level into named parameter values, and checks that the relic's content fits the
 * upgrade table of its rarity. A relic asks each of its parameters for the value at one level, and
 * the parameter picks it from its list of options. The setup check takes the number of levels from
 * the upgrade config, so the options and the cost table have to be changed together. The
 * descriptions at the end bind the stored names to the fields.
 */
#include "engine/config/entities/relic_metadata.h"

#include <fmt/format.h>

#include "engine/config/entities/entity_rules.h"
#include "engine/config/entities/relic_upgrades.h"
#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/foundations/game_container.h"
#include "engine/model/entity/entity_group.h"
#include "engine/model/enumerations/run_types.h"
#include "platform/core/description.h"

namespace engine {

using platform::Object;
using platform::Ptr;

// With options 5, 8 and 12, level 1 gives 8 and level 7 gives 12. An empty list has no last option
// to fall back on, so it throws, as does a negative level.
template <class T>
const T& BaseRelicParameter<T>::At(std::int32_t level) const {
  if (Options.empty() || level < 0) throw platform::ArgumentException("no option for this level", "level");
  return Options[std::min(static_cast<std::size_t>(level), Options.size() - 1)];
}

// Integers are widened to 64 bits and floats to double, so a reader of the value meets one integer
// and one floating type whatever T is. Sets and ids are passed on as they are.
template <class T>
platform::Value BaseRelicParameter<T>::GetValue(std::int32_t level) const {
  if constexpr (std::is_integral_v<T>) {
    return std::int64_t{At(level)};
  } else if constexpr (std::is_floating_point_v<T>) {
    return double{At(level)};
  } else {
    return At(level);
  }
}

template <class T>
void BaseRelicParameter<T>::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object>) const {
  // Numbers have no check of their own, because the relic checks how many options its parameters have.
  if constexpr (!std::is_arithmetic_v<T>) assert.IsNotNullOrEmpty(Options, "Cannot be null", nullptr);
}

// The template's bodies are in a source file, so other files can link only to the types
// instantiated here. A parameter with a new T needs its own line.
template class BaseRelicParameter<std::int32_t>;
template class BaseRelicParameter<float>;
template class BaseRelicParameter<platform::OrderedSet<std::int32_t>>;
template class BaseRelicParameter<platform::Guid>;

void EntityGuidRelicParameter::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                   Ptr<const Object> source) const {
  // An id isn't arithmetic, so the base check applies and refuses an empty list. Without it the
  // loop below would have nothing to check and would accept the parameter.
  BaseRelicParameter::AssertSetupValidity(assert, container, source);
  for (const platform::Guid& id : Options) {
    assert.ValidateEntityId(id, fmt::format("options contains Id {} but can't find a matching entity", id.ToString()),
                            source);
  }
  // The name is the key under which GetRelicParameters stores the value, so it can't be empty.
  assert.IsFalse(Id.empty(), "[RelicParameter] Id is null", nullptr);
}

void EntityGroupGuidRelicParameter::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                        Ptr<const Object> source) const {
  BaseRelicParameter::AssertSetupValidity(assert, container, source);
  assert.IsFalse(Id.empty(), "[RelicParameter] Id is null", nullptr);
  const auto& content = container.GetInstance<GameMetadataController>();
  // The groups are checked as well as looked up, so a mistake inside a group is also found through
  // the relic that uses it.
  for (const platform::Guid& id : Options) {
    const Ptr<const EntityGroup> group = content.GetEntityGroupById(id);
    assert.IsNotNull(group, fmt::format("$[EntityGroupGuidRelicParameter] can't find group with id {}", id.ToString()),
                     nullptr);
    group->AssertSetupValidity(assert, container, source);
  }
}

// All parameters are read at the same level and stored by name, which is why the setup check
// demands different names within a relic. A negative level throws from the parameter, but a relic
// without parameters gives an empty map for any level.
RelicParameterValues RelicEntityMetadata::GetRelicParameters(std::int32_t level) const {
  RelicParameterValues values;
  for (const auto& parameter : RelicParameters) values.Set(parameter->Id, parameter->GetValue(level));
  return values;
}

void RelicEntityMetadata::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                              Ptr<const Object> source) const {
  const GameConfigMetadata& config = container.GetInstance<GameMetadataController>().GameConfig();
  // The table holds the steps between levels, so there is one level more than steps. Three costs
  // lead from level 0 to level 3, which makes four levels, and each parameter then needs four
  // options.
  const std::int32_t levels = config.RelicsUpgradeConfig->GetMaxLevelForRarity(Rarity) + 1;
  // Of the shared component rules, only the lock limit is called for relics.
  AssertHasOneLockAtMost(*Components, assert);
  assert.AssertIntegrity(Components->Components(), source, false);

  platform::OrderedSet<std::string> ids;
  for (const auto& parameter : RelicParameters) {
    // The test for null comes first because the name can't be read from a null entry.
    assert.IsTrue(!parameter || ids.Add(parameter->Id), "the same Parameter name appear twice ", nullptr);
  }
  for (const auto& parameter : RelicParameters) {
    assert.AssertIntegrity(parameter, source, false);
    // The count must match exactly, although At would accept a shorter list by repeating its last
    // option. A forgotten option would otherwise go unnoticed and leave the highest levels with
    // equal values.
    assert.IsTrue(parameter->GetAmountOfOptions() == levels,
                  fmt::format("relic param with Id: {} has {} level definitions, while rarity requires  {}",
                              parameter->Id, parameter->GetAmountOfOptions(), levels),
                  nullptr);
  }
}

// No type name is given here. The concrete parameters name themselves and take over Id through
// Base.
void IRelicParameter::Describe(platform::Description<IRelicParameter>& type) {
  type.Member<&IRelicParameter::Id>("Id");
}

namespace {

// Options belongs to the class template, which has no Describe of its own, so each concrete type
// binds it through this helper.
template <class T>
void DescribeParameter(platform::Description<T>& type, std::string_view name) {
  type.Named(name, "Varnhold.Core.Data").template Base<IRelicParameter>().template Member<&T::Options>("Options");
}

}  // namespace

void IntRelicParameter::Describe(platform::Description<IntRelicParameter>& type) {
  DescribeParameter(type, "Varnhold.Core.Data.Metadata.Relic.RelicBenefits.IntRelicParameter");
}
void FloatRelicParameter::Describe(platform::Description<FloatRelicParameter>& type) {
  DescribeParameter(type, "Varnhold.Core.Data.Metadata.Relic.RelicBenefits.FloatRelicParameter");
}
void IntSetRelicParameter::Describe(platform::Description<IntSetRelicParameter>& type) {
  DescribeParameter(type, "Varnhold.Core.Data.Metadata.Relic.RelicBenefits.IntSetRelicParameter");
}
void EntityGuidRelicParameter::Describe(platform::Description<EntityGuidRelicParameter>& type) {
  DescribeParameter(type, "Varnhold.Core.Data.Metadata.Relic.RelicBenefits.EntityGuidRelicParameter");
}
void EntityGroupGuidRelicParameter::Describe(platform::Description<EntityGroupGuidRelicParameter>& type) {
  DescribeParameter(type, "Varnhold.Core.Data.Metadata.Relic.RelicBenefits.EntityGroupGuidRelicParameter");
}

// GetComponents and the setup check dereference the list without a test, so a null must be stopped
// when the record is read.
void RelicEntityMetadata::RequireComponents() const { RefuseAbsentList(Components); }

void RelicEntityMetadata::Describe(platform::Description<RelicEntityMetadata>& type) {
  type.Named("Varnhold.Core.Data.Metadata.Relic.RelicEntityMetadata", "Varnhold.Core.Data")
      .Member<&RelicEntityMetadata::Id>("Id")
      .Member<&RelicEntityMetadata::Name>("Name")
      .Member<&RelicEntityMetadata::Rarity>("Rarity")
      .Member<&RelicEntityMetadata::HeroType>("HeroType")
      .Member<&RelicEntityMetadata::Components>("Components")
      .CompletedBy<&RelicEntityMetadata::RequireComponents>()
      .Member<&RelicEntityMetadata::AppearsInPicker>("AppearsInPicker")
      .Member<&RelicEntityMetadata::ShouldIgnoreSpinMultiplier>("ShouldIgnoreSpinMultiplier")
      .Member<&RelicEntityMetadata::RelicParameters>("RelicParameters")
      .Member<&RelicEntityMetadata::IsActiveDuringEndlessMode>("IsActiveDuringEndlessMode");
}

}  // namespace engine
