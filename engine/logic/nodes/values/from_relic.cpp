/*
 * Returns a parameter of a relic at the level that the player owns, or the value of a fallback
 * provider if the relic is not in effect. The level and the on/off switch come from the player's
 * data, the presence in the run from the inventory, and the parameter itself from the metadata.
 */
#include "engine/logic/nodes/values/from_relic.h"

#include <algorithm>

#include "engine/config/game_metadata_controller.h"
#include "engine/foundations/game_container.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "platform/core/description.h"

namespace engine {

template <class T>
T FromRelicValueProvider<T>::ExecuteInternal(IGameSpinContext& context) const {
  const PlayerRelicData* const owned = context.Player()->RelicData.Relics.Find(EquipmentId);
  // The order matters: `owned` is null for a relic that the player doesn't have, so it is tested
  // before it is read, and the inventory is searched last. The fallback is evaluated only in this
  // branch.
  if (!owned || !owned->IsInEffect || !IsPermaItemInGame(context)) return DefaultValueIfNotInEffect->Get(context);
  const auto relic = context.Container().GetInstance<GameMetadataController>().GetRelicById(EquipmentId);
  return Option{FindParameter(*relic), owned->Level}.template As<T>();
}

template <class T>
bool FromRelicValueProvider<T>::IsPermaItemInGame(const IGameSpinContext& context) const {
  // Compares types, not single relics, so one copy in the inventory is enough, and further copies
  // change nothing.
  return std::ranges::any_of(context.Game()->Inventory.Relics(),
                             [&](const auto& relic) { return relic->TypeId() == EquipmentId; });
}

template <class T>
void FromRelicValueProvider<T>::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                    platform::Ptr<const platform::Object> source) const {
  const auto relic = container.GetInstance<GameMetadataController>().GetRelicById(EquipmentId);
  assert.IsNotNull(relic, EquipmentId.ToString() + " is not a perma item", nullptr);
  assert.AssertIntegrity(DefaultValueIfNotInEffect, source, false);
  const auto parameter = FindParameter(*relic);
  assert.IsNotNull(parameter, "can't find equipmentParameter with Id " + EquipmentParameterId, nullptr);
  // ExecuteInternal reads the parameter as T, so its type is compared with the T of this
  // instantiation.
  AssertParameterIs(typeid(T), assert, *parameter);
}

template <class T>
void FromRelicValueProvider<T>::Describe(platform::Description<FromRelicValueProvider>& type) {
  // One template is described under two names, chosen by T. A further integral T would get the
  // same name as std::int32_t.
  type.Named(std::is_integral_v<T>
                 ? "Varnhold.GameLogic.Logic.Nodes.ValueProviders.Numeric.Int.FromRelicIntValueProvider"
                 : "Varnhold.GameLogic.Logic.Nodes.ValueProviders.Numeric.Float.FromRelicFloatValueProvider",
             "Varnhold.GameLogic")
      .template Member<&FromRelicValueProvider::EquipmentId>("EquipmentId")
      .template Member<&FromRelicValueProvider::DefaultValueIfNotInEffect>("DefaultValueIfNotInEffect")
      .template Member<&FromRelicValueProvider::EquipmentParameterId>("EquipmentParameterId");
}

// The member bodies are in this source file, so another T needs its own line here, or else it
// fails to link.
template class FromRelicValueProvider<std::int32_t>;
template class FromRelicValueProvider<float>;

}  // namespace engine
