/*
 * Lets a relic's effects read numbers, sets, entities and groups from the parameters in that
 * relic's own metadata. During a spin, the source of the context leads to the relic, the relic's
 * id to the player's record of it, and that record to the level, which is returned together with
 * the parameter. At setup, the source must be a relic that has the parameter, and the parameter
 * must hold the type that the provider wants. Both paths find the parameter through FindParameter,
 * so they agree on which one is meant.
 */
#include "engine/logic/nodes/values/relic_values.h"

#include <fmt/format.h>

#include "engine/foundations/debug.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/player/player.h"
#include "platform/core/description.h"
#include "platform/core/type_name.h"

namespace engine {

using platform::Ptr;

namespace {

// Only for messages. Any type other than the three named ones is reported as a set, so a new
// parameter type needs a case here.
std::string_view TypeWord(const std::type_info& type) {
  if (type == typeid(std::int32_t)) return "int32";
  if (type == typeid(float)) return "float";
  return type == typeid(platform::Guid) ? "guid" : "set";
}

}  // namespace

// The first parameter with the id wins, so a second one with the same id is never used. Null
// entries are skipped, and a relic without the id gives null.
Ptr<const IRelicParameter> IEquipmentValueProvider::FindParameter(const RelicEntityMetadata& relic) const {
  for (const auto& parameter : relic.RelicParameters) {
    if (parameter && parameter->Id == EquipmentParameterId) return parameter;
  }
  return nullptr;
}

// There are three outcomes. A source that isn't a relic is logged as an error and gives no option,
// so the spin can go on. A relic that the player doesn't own throws, as there is no level to read.
// Otherwise an option is returned, but its parameter is null if the relic doesn't have the id, so
// callers must test for both.
std::optional<IEquipmentValueProvider::Option> IEquipmentValueProvider::FindOptionOfSource(
    const IGameSpinContext& context) const {
  const IEntityDecorator& source = *context.Source();
  const auto relic = platform::As<const RelicEntityMetadata>(source.FindMetadata());
  if (!relic) {
    context.Container().GetInstance<IDebug>().Log(
        fmt::format("[BaseRelicValueProvider] {0} is not a relic entity", source.ToString()), DebugMessageType::Error);
    return std::nullopt;
  }
  // The level belongs to the player's record, not to the metadata, which describes the relic in
  // general.
  const PlayerRelicData* const owned = context.Player()->RelicData.Relics.Find(relic->Id);
  if (!owned) throw platform::Exception("The player doesn't own " + relic->Name + ", so it has no level");
  return Option{FindParameter(*relic), owned->Level};
}

// Returns null after either failed check, so a caller must test the result before it looks at the
// parameter's type. The provider argument serves only to name the type in the message.
Ptr<const IRelicParameter> IEquipmentValueProvider::AssertParameterExists(IAssertTool& assert,
                                                                          Ptr<const platform::Object> source,
                                                                          const platform::Object& provider) const {
  const auto relic = platform::As<const RelicEntityMetadata>(source);
  assert.IsNotNull(relic, platform::ShortTypeName(typeid(provider)) + " placed on a non equipment entity", nullptr);
  // The assert tool may only record the failure and carry on, so the null has to be caught before
  // FindParameter dereferences the relic.
  if (!relic) return nullptr;
  const Ptr<const IRelicParameter> parameter = FindParameter(*relic);
  assert.IsNotNull(parameter, "[BaseEquipmentValueProvider] can't find param with id:  " + EquipmentParameterId,
                   nullptr);
  return parameter;
}

// The types must match exactly; nothing is converted. An int32 parameter fails if a float is
// wanted, and the message then ends in "float", the wanted type.
void IEquipmentValueProvider::AssertParameterIs(const std::type_info& type, IAssertTool& assert,
                                                const IRelicParameter& parameter) {
  assert.IsTrue(parameter.ParameterType() == type,
                fmt::format("Type of EquipmentParameter with Id: {} is not of type {}", parameter.Id, TypeWord(type)),
                nullptr);
}

// Names the type that the parameter really has, whereas AssertParameterIs names the wanted one.
void IEquipmentValueProvider::ThrowWrongType(const IRelicParameter& parameter) {
  throw platform::Exception(
      fmt::format("The relic's parameter {} is of type {}", parameter.Id, TypeWord(parameter.ParameterType())));
}

void IntRelicValueProvider::Describe(platform::Description<IntRelicValueProvider>& type) {
  // The id field is inherited, yet each concrete provider lists it in its own description, so a
  // new provider needs such an entry too.
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Numeric.Int.IntRelicValueProvider", "Varnhold.GameLogic")
      .Member<&IntRelicValueProvider::EquipmentParameterId>("EquipmentParameterId");
}

void FloatRelicValueProvider::Describe(platform::Description<FloatRelicValueProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Numeric.Float.FloatRelicValueProvider",
             "Varnhold.GameLogic")
      .Member<&FloatRelicValueProvider::EquipmentParameterId>("EquipmentParameterId");
}

void RelicIntSetValueProvider::Describe(platform::Description<RelicIntSetValueProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Sets.RelicIntSetValueProvider", "Varnhold.GameLogic")
      .Member<&RelicIntSetValueProvider::EquipmentParameterId>("EquipmentParameterId");
}

void RelicEntityProvider::AssertParameterTypeValidity(IAssertTool& assert, const IRelicParameter& parameter) const {
  // The general check still runs first, and the one below narrows it.
  PlainRelicValueProvider::AssertParameterTypeValidity(assert, parameter);
  // The base class checks only that the parameter is an id, so the id of a group would pass.
  assert.IsTrue(platform::Is<EntityGuidRelicParameter>(parameter), "Parameter is not equipmentParameter", nullptr);
}

void RelicEntityProvider::Describe(platform::Description<RelicEntityProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Entities.RelicEntityProvider", "Varnhold.GameLogic")
      .Member<&RelicEntityProvider::EquipmentParameterId>("EquipmentParameterId");
}

// The parameter holds just the group's id, so the group is looked up on each call.
platform::Ref<const EntityGroup> RelicEntityGroupValueProvider::TransformParameterFromObject(
    const IGameSpinContext& context, const platform::Guid& groupId) const {
  // The reference is made with a null owner. It points at the metadata's group without keeping it
  // alive, so it must not outlast the metadata.
  return {nullptr, context.Container().GetInstance<IGameMetadataController>().GetEntityGroupById(groupId).Get()};
}

// Asks only that the parameter holds an id. The group itself isn't looked up until the value is
// read.
void RelicEntityGroupValueProvider::AssertParameterTypeValidity(IAssertTool& assert,
                                                                const IRelicParameter& parameter) const {
  assert.IsTrue(
      parameter.ParameterType() == typeid(platform::Guid),
      fmt::format("EquipmentParameter type is not of type {0}", platform::FullTypeName(typeid(platform::Guid))),
      nullptr);
}

void RelicEntityGroupValueProvider::Describe(platform::Description<RelicEntityGroupValueProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.EntityGroups.RelicEntityGroupValueProvider",
             "Varnhold.GameLogic")
      .Member<&RelicEntityGroupValueProvider::EquipmentParameterId>("EquipmentParameterId");
}

}  // namespace engine
