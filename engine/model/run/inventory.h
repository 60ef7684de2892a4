// What the player owns during a run. The list of symbols is also the list of board slots. An absent entry is an empty
// slot, which can become an empty cell on the board.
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
  // Code that spends or adds these must check them itself.
  std::int32_t RemoveTokens = 0;
  std::int32_t RerollTokens = 0;
  std::int32_t InGameCurrencyAmount = 0;

  // The actual lists, not copies. Relics are never absent.
  std::vector<platform::Ref<Symbol>>& Symbols() { return _symbols; }
  const std::vector<platform::Ref<Symbol>>& Symbols() const { return _symbols; }
  std::vector<platform::Ref<Relic>>& Relics() { return _relics; }
  const std::vector<platform::Ref<Relic>>& Relics() const { return _relics; }

  // These loops read the current list at each step. If an entry is removed during the loop, the one behind it is
  // skipped.
  platform::Walk<ListWalk<Symbol>> GetSymbols() const;  // without empty slots
  platform::Walk<ListWalk<Relic>> GetRelics() const;    // only those in effect
  // First the symbols, without empty slots, and then the relics. With `checkForInEffect`, only entities that are in
  // effect.
  platform::Walk<EntityWalk> GetAllEntities(bool checkForInEffect) const;

  // Ids are unique in a run and never reused, even after saving and loading.
  std::int32_t GenerateNextInstanceId() { return _currentInstanceId++; }

  void AddEmptySymbol() { _symbols.emplace_back(); }
  // Removes the first symbol with the same id, and moves later slots forward. Returns false if there is none.
  bool RemoveSymbol(platform::Ptr<const Symbol> symbol);

  platform::Ptr<Symbol> GetSymbolByInstanceId(InstanceId id) const;
  platform::Ptr<Relic> GetRelic(InstanceId id) const;
  platform::Ptr<BaseEntity> GetEntityByInstanceId(InstanceId id) const;

  // Entities that are reused for one clone after the other.
  struct Stock {
    std::vector<platform::Ref<Symbol>> Symbols;
    std::vector<platform::Ref<Relic>> Relics;
  };
  // Copies the inventory with all its entities. With a stock, the entities of its last clone are overwritten, because
  // that is faster than creating new ones. So that clone must not be used any more.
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
