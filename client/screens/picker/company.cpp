/*
 * Works out which of the run's relics and symbols relate to an item on offer, and fits the answer
 * into one line of its card. SatchelComparison::Show passes the offer to its relations, which
 * collect their matches in _others, the more telling ones first, and show the front of that list
 * as pictures. Once they are filled, it measures the line, lets the relations drop pictures from
 * the end, and then hides whole relations while the line is still too wide. Inject has to come
 * first, since the searches read the spin context.
 */
#include "client/screens/picker/company.h"

#include <algorithm>
#include <ranges>

#include "client/contracts/run/board_surroundings.h"
#include "client/infra/content/assets/equipment_asset.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/text/text.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/logic/systems/listeners/board_listeners.h"
#include "engine/logic/systems/merge/merge.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/ui/layout.h"

namespace client {

using namespace platform;

namespace {

// Food doesn't count as a victim even where the taker names it; CanStillEat looks for it
// separately. A relic on either side gives false.
bool TakesFrom(const IBaseEntityAsset& item, const IBaseEntityAsset& other) {
  const auto taker = As<const SymbolAsset>(item), victim = As<const SymbolAsset>(other);
  return taker && victim && !taker->Takes().empty() && !victim->IsFood() && taker->Names(other);
}

// Eating is taken out in both directions, so that a pair which belongs to the Taking relation
// isn't repeated under Liking.
bool GoesWith(const IBaseEntityAsset& item, const IBaseEntityAsset& other) {
  return item.Names(other) && !TakesFrom(item, other) && !TakesFrom(other, item);
}

bool WaitsForMerges(const SymbolAsset& symbol) {
  const auto& components = symbol.Data().GetComponents(/*isUpgraded=*/false);
  return components.Has<engine::EntitiesMergedListenerComponent>(false) ||
         components.Has<engine::EntityDestroyedListenerComponent>(false);
}

}  // namespace

void RecommendingItem::Describe(Description<RecommendingItem>& type) { type.Members<&RecommendingItem::_icon>(); }

void RecommendingItem::Show(const IBaseEntityAsset& item, Link link) {
  _icon->SetPicture(item.Sprite());
  _link = std::move(link);
}

void SymbolRecommendedController::Describe(Description<SymbolRecommendedController>& type) {
  type.Members<&SymbolRecommendedController::_relation, &SymbolRecommendedController::_verb,
               &SymbolRecommendedController::_items, &SymbolRecommendedController::_showPlusIcon>();
}

void SymbolRecommendedController::Inject(const SpinContext& spinContext, const GameDataController& gameData,
                                         Ptr<IBoardInformation> information) {
  _spinContext = spinContext;
  _gameData = gameData;
  _information = information;
}

void SymbolRecommendedController::Show(const IBaseEntityAsset& offered) {
  _others.clear();
  switch (_relation) {
    case RelationType::Taking:
      FindTakers(offered);
      break;
    case RelationType::Liking:
      FindFriends(offered);
  }
  ShowPictures(_items.size());
}

// Owned symbols that would eat the offer go before those that it would eat, and the second search
// runs just when the first finds none. Since one label serves all the pictures, the two directions
// can't be mixed. The first predicate sets the verb while it searches, so the last kind found
// decides it.
void SymbolRecommendedController::FindTakers(const IBaseEntityAsset& offered) {
  AddSymbols([&](const SymbolInstance& owned) {
    if (!TakesFrom(owned.Asset, offered)) return false;
    Say("By/" + owned.Asset.Takes());
    return true;
  });
  if (!_others.empty()) return;
  AddSymbols([&](const SymbolInstance& owned) { return TakesFrom(offered, owned.Asset); });
  // A match means that TakesFrom has already seen the offer as a symbol, so this cast gives one
  // too. Without a match the old verb may stay, because ShowPictures hides the whole node.
  if (!_others.empty()) Say(As<const SymbolAsset>(offered)->Takes());
}

void SymbolRecommendedController::FindFriends(const IBaseEntityAsset& offered) {
  // Relics are added before any symbol, so they are the last to go when ShowPictures cuts the list
  // from its end.
  for (const auto& [id, relic] : _spinContext->Equipments()) {
    if (relic->Asset.Names(offered))
      _others.push_back({relic->Asset, [this, relicId = id] { return _information->ShowRelic(relicId); }});
  }
  // Whoever speaks of it comes before the many that it speaks of, since there may be room for few. But its own card
  // doesn't say why, and the scripted runs tell nobody where to look.
  const bool isTold = !_gameData->IsInTutorial().Value();
  const auto speaksOfIt = [&](const SymbolInstance& owned) {
    return isTold && !owned.Asset.IsCurse() && GoesWith(owned.Asset, offered);
  };
  AddSymbols(speaksOfIt);
  const auto symbol = As<const SymbolAsset>(offered);
  const bool likesNumbers = symbol && symbol->LikesNumbers();
  const bool waitsForMerges = symbol && WaitsForMerges(*symbol);
  // Each call of AddSymbols has its own set of kinds, so what the first pass has added must be
  // kept out by asking speaksOfIt again. Without that, two symbols that name each other would give
  // the same picture twice.
  AddSymbols([&](const SymbolInstance& owned) {
    const bool isSpokenOf = GoesWith(offered, owned.Asset) || (likesNumbers && owned.Counter > 0);
    const bool isOfUse = !waitsForMerges || (MayMerge(owned.Asset) && CanStillEat(owned.Asset));
    return !owned.Asset.IsCurse() && isSpokenOf && isOfUse && !speaksOfIt(owned);
  });
  Say("Good With");
}

// A single one is a long way from it, which no newcomer sees yet. Whoever never merges is of use in another way.
bool SymbolRecommendedController::MayMerge(const IBaseEntityAsset& owned) const {
  // Copies are matched by asset id. For a symbol that merges, one copy gives a count of 1 and
  // false, two give true.
  return !owned.EntityMetadata().GetComponents(/*isUpgraded=*/false).Has<engine::MergeComponent>(false) ||
         std::ranges::count_if(_spinContext->Symbols(),
                               [&](const auto& symbol) { return symbol.second->Asset.Id() == owned.Id(); }) > 1;
}

// Whoever eats nobody is of use in another way.
bool SymbolRecommendedController::CanStillEat(const SymbolAsset& owned) const {
  // TakesFrom rejects food, so food needs its own test, and there it is enough that either one
  // names the other.
  return owned.Takes().empty() || std::ranges::any_of(_spinContext->Symbols(), [&](const auto& symbol) {
           const SymbolAsset& other = symbol.second->Asset;
           return TakesFrom(owned, other) || (other.IsFood() && (owned.Names(other) || other.Names(owned)));
         });
}

// The verb is the end of a term's key: "Good With" looks up "Picker/Good With".
void SymbolRecommendedController::Say(const std::string& verb) const { _verb->SetText(Term{"Picker/" + verb}()); }

template <class Predicate>
void SymbolRecommendedController::AddSymbols(Predicate&& isMeant) {
  // One picture for each kind: the first instance that passes stands for it, and the link opens
  // that instance. A kind is noted after it has passed, so if the first copy has no counter, a
  // later copy with one still gets its turn.
  OrderedSet<Guid> kinds;
  for (const auto& [id, symbol] : _spinContext->Symbols()) {
    if (!kinds.Contains(symbol->Asset.Id()) && isMeant(*symbol)) {
      kinds.Add(symbol->Asset.Id());
      _others.push_back(
          {symbol->Asset, [this, symbolId = id] { return _information->ShowSymbol(symbolId, std::nullopt); }});
    }
  }
}

void SymbolRecommendedController::ShowPictures(std::size_t most) {
  // The collected links use _information without asking whether it is there, so without it the
  // pictures get no link.
  const bool isTold = _information && !_gameData->IsInTutorial().Value();
  // With 3 pictures and 5 matches, 3 are shown and the plus icon stands for the other 2.
  _shown = std::min(most, _others.size());
  for (std::size_t i = 0; i < _items.size(); ++i) {
    _items[i]->GetNode().SetActive(i < _shown);
    if (i < _shown) _items[i]->Show(*_others[i].Item, isTold ? _others[i].Link : nullptr);
  }
  _showPlusIcon->SetActive(_others.size() > _shown);
  GetNode().SetActive(_shown > 0);
}

// Going from 3 of 3 matches to 2 brings in the plus icon, so a step may free less than a picture's
// width. That is why the caller measures again after each step.
bool SymbolRecommendedController::Shorten() {
  if (_shown <= 1) return false;
  ShowPictures(_shown - 1);
  return true;
}

void SatchelComparison::Describe(Description<SatchelComparison>& type) {
  type.Members<&SatchelComparison::_owned, &SatchelComparison::_relations>();
}

void SatchelComparison::Inject(const SpinContext& spinContext) { _spinContext = spinContext; }

void SatchelComparison::Show(const IBaseEntityAsset& offered) const {
  for (const auto& relation : _relations) relation->Show(offered);
  int owned = 0;
  // Compares addresses, so a symbol counts if it refers to the very asset object that is on offer.
  for (const auto& [id, symbol] : _spinContext->Symbols()) owned += &symbol->Asset == &offered;
  _owned->GetNode().SetActive(owned > 0);
  _owned->SetParams(owned);

  const Node& line = *GetNode().Parent();
  const auto isTooFull = [&line] { return MeasureContent(line, 0).Preferred > line.Size().X; };
  for (const auto& relation : _relations) {
    // Ends at the latest when one picture is left and Shorten returns false. A relation is cut
    // down this far before the next one in the list loses any.
    while (isTooFull() && relation->Shorten()) {
    }
  }
  // How many there are already stays: it is what a merge takes.
  for (const auto& relation : _relations | std::views::reverse) {
    if (isTooFull()) relation->GetNode().SetActive(false);
  }
}

}  // namespace client
