/*
 * Numbers the kinds of resource and lists them for code that must walk through them, so the
 * enumeration and its list have to change together.
 */
#pragma once

#include <cstdint>

#include "platform/core/enumeration.h"

namespace client {

// All things that have a counter and an icon on the screen.
enum class VisualResourceType : std::int32_t {
  // Counting starts at 0 here and ends at 17 with SpinsToken. An entry inserted in the middle
  // shifts the numbers of those after it.
  HardCurrency,
  SoftCurrency,
  EquipmentMaterialHeroSpecial,
  EquipmentMaterialWeapon,
  EquipmentMaterialHat,
  EquipmentMaterialShield,
  EquipmentMaterialRing,
  SeasonPassCurrency,
  Energy,
  CommonChest,
  RareChest,
  EpicChest,
  LegendaryChest,
  MidRunShopCurrency,
  RerollToken,
  Experience,
  RemoveToken,
  SpinsToken
};
// The argument only selects the overload by its type; its value is ignored.
constexpr auto ValuesOf(VisualResourceType) {
  using enum VisualResourceType;
  return platform::Enumeration<HardCurrency, SoftCurrency, EquipmentMaterialHeroSpecial, EquipmentMaterialWeapon,
                               EquipmentMaterialHat, EquipmentMaterialShield, EquipmentMaterialRing, SeasonPassCurrency,
                               Energy, CommonChest, RareChest, EpicChest, LegendaryChest, MidRunShopCurrency,
                               RerollToken, Experience, RemoveToken, SpinsToken>;
}

}  // namespace client
