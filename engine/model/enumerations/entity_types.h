#pragma once

#include <cstdint>

#include "platform/core/enumeration.h"

namespace engine {

// Rarity of symbols, relics and equipment.
enum class RarityType : std::int32_t {
  Common,
  Rare,
  Epic,
  Legendary,
};
constexpr auto ValuesOf(RarityType) {
  using enum RarityType;
  return platform::Enumeration<Common, Rare, Epic, Legendary>;
}

// The kinds of entity that a component may be placed on.
enum class EntityType : std::int32_t {
  Symbol = 0,
  Relic = 3,
};
constexpr auto ValuesOf(EntityType) {
  using enum EntityType;
  return platform::Enumeration<Symbol, Relic>;
}

// The phase in which a component acts.
enum class ComponentLifecycleType : std::int32_t {
  PreSpin,
  Self,
  Other,
  PostSpin,
  OnDestroyed,
  OnCreated,
  OnMerged,
  OnManualActivation,
};
constexpr auto ValuesOf(ComponentLifecycleType) {
  using enum ComponentLifecycleType;
  return platform::Enumeration<PreSpin, Self, Other, PostSpin, OnDestroyed, OnCreated, OnMerged, OnManualActivation>;
}

// What is happening to a symbol during a spin.
enum class SymbolStateType : std::int32_t {
  Regular,
  Merging,
  BeingDestroyed,
  Destroyed,
};
constexpr auto ValuesOf(SymbolStateType) {
  using enum SymbolStateType;
  return platform::Enumeration<Regular, Merging, BeingDestroyed, Destroyed>;
}

// How a symbol may be removed from the inventory.
enum class SymbolRemovalType : std::int32_t {
  Default,
  NonRemovable,
  Indestructible,
};
constexpr auto ValuesOf(SymbolRemovalType) {
  using enum SymbolRemovalType;
  return platform::Enumeration<Default, NonRemovable, Indestructible>;
}

// When an operation runs. This decides what it may use.
enum class GameLogicStateType : std::int32_t {
  OutOfSpin,
  MidSpin,
  OnBoard,
};
constexpr auto ValuesOf(GameLogicStateType) {
  using enum GameLogicStateType;
  return platform::Enumeration<OutOfSpin, MidSpin, OnBoard>;
}

enum class ContentLockType : std::int32_t {
  None,
  WorldLock,
  PlayerLock,
};
constexpr auto ValuesOf(ContentLockType) {
  using enum ContentLockType;
  return platform::Enumeration<None, WorldLock, PlayerLock>;
}

// How a booster pack's contents are chosen.
enum class BoosterPackType : std::int32_t {
  Random,
  PlayerSelect,
};
constexpr auto ValuesOf(BoosterPackType) {
  using enum BoosterPackType;
  return platform::Enumeration<Random, PlayerSelect>;
}

// How content rounds a fraction to a whole number.
enum class RoundingType : std::int32_t {
  Floor,
  Ceil,
  Round,
};
constexpr auto ValuesOf(RoundingType) {
  using enum RoundingType;
  return platform::Enumeration<Floor, Ceil, Round>;
}

}  // namespace engine
