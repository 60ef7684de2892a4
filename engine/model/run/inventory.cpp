/*
 * Searches, walks, shortens and copies the two entity lists of a run. An absent symbol is an empty
 * slot with a fixed position, so searches skip it while copies keep it. Walks and lookups give
 * access to the entities in the lists, and only Clone creates separate ones.
 */
#include "engine/model/run/inventory.h"

#include <algorithm>

#include "platform/core/description.h"
#include "platform/core/exception.h"

namespace engine {

namespace {

// Returns the first match, or null. Entries are tested before their id is read because of the
// empty slots.
template <class T>
platform::Ptr<T> FindByInstanceId(const std::vector<platform::Ref<T>>& entities, InstanceId id) {
  for (const platform::Ref<T>& entity : entities) {
    if (entity && entity->InstanceId == id) return entity;
  }
  return nullptr;
}

// Reserved, so that the list needs no new memory if a spin creates a few entities.
constexpr std::size_t RoomToGrow = 8;

// `used` counts only the present entities, so it can fall behind the position in the list. For [A,
// null, B] and a stock of one entity, A overwrites that entity, B gets a new one that joins the
// stock, and the result again has three entries.
template <class T>
std::vector<platform::Ref<T>> CloneAll(const std::vector<platform::Ref<T>>& entities,
                                       std::vector<platform::Ref<T>>& stock) {
  std::vector<platform::Ref<T>> clones;
  clones.reserve(entities.size() + RoomToGrow);
  std::size_t used = 0;
  for (const platform::Ref<T>& entity : entities) {
    if (!entity) {
      clones.emplace_back();
      continue;
    }
    if (used < stock.size()) {
      *stock[used] = *entity;
    } else {
      stock.push_back(platform::Make<T>(*entity));
    }
    clones.push_back(stock[used++]);
  }
  return clones;
}

}  // namespace

// Relics.Index also marks which list is being walked. It stays 0 until the first relic entry is
// read, and from then on the symbols are not asked again.
BaseEntity* Inventory::EntityWalk::Next() {
  // Symbols that are added while the relics are visited are not visited.
  if (Relics.Index == 0) {
    if (BaseEntity* const symbol = Symbols.Next()) return symbol;
  }
  return Relics.Next();
}

// The walk points to the list of this inventory, so the inventory must outlive the loop.
platform::Walk<Inventory::ListWalk<Symbol>> Inventory::GetSymbols() const {
  return platform::Walk(ListWalk<Symbol>{&_symbols, false});
}

platform::Walk<Inventory::ListWalk<Relic>> Inventory::GetRelics() const {
  return platform::Walk(ListWalk<Relic>{&_relics, true});
}

platform::Walk<Inventory::EntityWalk> Inventory::GetAllEntities(bool checkForInEffect) const {
  return platform::Walk(EntityWalk{{&_symbols, checkForInEffect}, {&_relics, checkForInEffect}});
}

// A null argument is an error of the caller and throws, while an unknown id just returns false.
// Since ids are compared, a symbol from a clone also works.
bool Inventory::RemoveSymbol(platform::Ptr<const Symbol> symbol) {
  if (!symbol) throw platform::Exception("Attempted to remove null symbol instance from inventory.");
  const auto found = std::find_if(_symbols.begin(), _symbols.end(), [&](const platform::Ref<Symbol>& entry) {
    return entry && entry->InstanceId == symbol->InstanceId;
  });
  if (found == _symbols.end()) return false;
  _symbols.erase(found);
  return true;
}

platform::Ptr<Symbol> Inventory::GetSymbolByInstanceId(InstanceId id) const { return FindByInstanceId(_symbols, id); }
platform::Ptr<Relic> Inventory::GetRelic(InstanceId id) const { return FindByInstanceId(_relics, id); }

// Both kinds of entity are meant to share one id counter, so the order of the two searches does
// not change the result.
platform::Ptr<BaseEntity> Inventory::GetEntityByInstanceId(InstanceId id) const {
  if (const platform::Ptr<Symbol> symbol = GetSymbolByInstanceId(id)) return symbol;
  return GetRelic(id);
}

// The temporary stock ends with this call, so no later clone can overwrite these entities.
Inventory Inventory::Clone() const {
  Stock none;
  return Clone(none);
}

Inventory Inventory::Clone(Stock& stock) const {
  Inventory clone;
  clone.RemoveTokens = RemoveTokens;
  clone.RerollTokens = RerollTokens;
  clone.InGameCurrencyAmount = InGameCurrencyAmount;
  clone._symbols = CloneAll(_symbols, stock.Symbols);
  clone._relics = CloneAll(_relics, stock.Relics);
  // Both inventories continue from the same number: if it is 12, each of them hands out 12 next.
  clone._currentInstanceId = _currentInstanceId;
  return clone;
}

// Symbols are left alone, since removing their absent entries would remove board slots.
void Inventory::DropAbsentRelics() {
  std::erase_if(_relics, [](const auto& relic) { return !relic; });
}

void Inventory::Describe(platform::Description<Inventory>& type) {
  type.Named("Varnhold.Core.Data.Game.Inventory", "Varnhold.Core.Data")
      .Member<&Inventory::_symbols>("_symbols")
      .Member<&Inventory::_relics>("_relics")
      .Member<&Inventory::_currentInstanceId>("_currentInstanceId")
      .Member<&Inventory::RemoveTokens>("RemoveTokens")
      .Member<&Inventory::RerollTokens>("RerollTokens")
      .Member<&Inventory::InGameCurrencyAmount>("InGameCurrencyAmount")
      .CompletedBy<&Inventory::DropAbsentRelics>();
}

}  // namespace engine
