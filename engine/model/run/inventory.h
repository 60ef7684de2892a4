// What the player owns during a run. The symbol list is also the list of board slots: an absent entry is an empty slot,
// and supplies the board's empty cells.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/model/entity/entity.h"
#include "platform/core/ref.h"
#include "platform/core/walk.h"

namespace engine {

class Inventory {
  struct EntityWalk;
  template <class T>
  struct ListWalk;

 public:
  // Plain counters: whoever spends or grants checks them.
  std::int32_t RemoveTokens = 0;
  std::int32_t RerollTokens = 0;
  std::int32_t InGameCurrencyAmount = 0;

  // The live lists; relics are never absent.
  std::vector<platform::Ref<Symbol>>& Symbols() { return _symbols; }
  const std::vector<platform::Ref<Symbol>>& Symbols() const { return _symbols; }
  std::vector<platform::Ref<Relic>>& Relics() { return _relics; }
  const std::vector<platform::Ref<Relic>>& Relics() const { return _relics; }

  // Each step of a walk reads the lists as they are then: removing an entry on the way passes over the one behind it.
  platform::Walk<ListWalk<Symbol>> GetSymbols() const;  // without empty slots
  platform::Walk<ListWalk<Relic>> GetRelics() const;    // those in effect
  // Symbols without empty slots, then relics; with `checkForInEffect` only those in effect.
  platform::Walk<EntityWalk> GetAllEntities(bool checkForInEffect) const;

  // Numbers are unique in a run and never used again, also after a reload.
  std::int32_t GenerateNextInstanceId() { return _currentInstanceId++; }

  void AddEmptySymbol() { _symbols.emplace_back(); }
  // Removes the first symbol with the same number; later slots close up. False when there is none.
  bool RemoveSymbol(platform::Ptr<const Symbol> symbol);

  platform::Ptr<Symbol> GetSymbolByInstanceId(InstanceId id) const;
  platform::Ptr<Relic> GetRelic(InstanceId id) const;
  platform::Ptr<BaseEntity> GetEntityByInstanceId(InstanceId id) const;

  // What one clone after the other is made of.
  struct Stock {
    std::vector<platform::Ref<Symbol>> Symbols;
    std::vector<platform::Ref<Relic>> Relics;
  };
  // Entities of its own, equal to these. With a stock they are not made anew, which takes longer than copying them, but
  // taken from its last clone, whose owner must be done with it.
  Inventory Clone() const;
  Inventory Clone(Stock& stock) const;

  static void Describe(platform::Description<Inventory>& type);

 private:
  template <class T>
  struct ListWalk {
    const std::vector<platform::Ref<T>>* List;
    bool OnlyInEffect;
    std::size_t Index = 0;
    T* Next() {
      while (Index < List->size()) {
        T* const entity = (*List)[Index++].Get();
        if (entity && (!OnlyInEffect || entity->InEffect)) return entity;
      }
      return nullptr;
    }
  };

  struct EntityWalk {
    ListWalk<Symbol> Symbols;
    ListWalk<Relic> Relics;
    BaseEntity* Next();
  };

  void DropAbsentRelics();

  std::vector<platform::Ref<Symbol>> _symbols;
  std::vector<platform::Ref<Relic>> _relics;
  std::int32_t _currentInstanceId = 1;
};

}  // namespace engine
