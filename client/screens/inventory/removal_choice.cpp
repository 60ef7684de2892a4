/*
 * Keeps the list of symbols that the player wants to remove, and shows it on the button and in the
 * text beside it. Choose, Clear and Refresh change the list and then call Show, which derives the
 * whole display from it. The list is in the order of choosing, so its last id is the latest
 * choice, and the first to give way when tokens are short. Nothing is removed from the run here:
 * others read the list through Symbols.
 */
#include "client/screens/inventory/removal_choice.h"

#include <algorithm>

#include "client/infra/content/assets/entity_assets.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/screens/inventory/inventory_entries.h"
#include "client/screens/inventory/remove_tokens.h"
#include "client/ui/descriptions/description_parser.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/text/text.h"
#include "engine/config/entities/symbol_metadata.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

namespace {

constexpr Term HasToStay{"Items/Has To Stay"};
constexpr Term BelongsToTheWorld{"Items/Belongs To The World"};

bool IsRemovable(const SymbolStack& stack) {
  const auto symbol = platform::As<const SymbolAsset>(stack.Tile.Asset());
  return !stack.Symbols.empty() && symbol->Data().RemovalType == engine::SymbolRemovalType::Default;
}

std::string TellWhyItStays(const IBaseEntityAsset& item) {
  const auto symbol = platform::As<const SymbolAsset>(item);
  // An indestructible curse gets the plain words too, because only what isn't a curse counts as a
  // landmark.
  const bool isLandmark =
      symbol && !symbol->IsCurse() && symbol->Data().RemovalType == engine::SymbolRemovalType::Indestructible;
  return isLandmark ? BelongsToTheWorld(item.Name()) : HasToStay(item.Name());
}

}  // namespace

void RemovalChoice::Describe(platform::Description<RemovalChoice>& type) {
  type.Members<&RemovalChoice::_advice, &RemovalChoice::_latestChoice, &RemovalChoice::_removeChosen,
               &RemovalChoice::_whatGoes>();
}

void RemovalChoice::Inject(const SpinContext& run, const RemoveTokenController& removeTokens,
                           DescriptionParser& descriptions) {
  _run = run;
  _removeTokens = removeTokens;
  _descriptions = descriptions;
}

// With 3 tokens and a stack of 5 and 6, taps give [5], then [5, 6], then []. With 2 tokens and [5,
// 8] chosen, a tap on a stack of only 9 gives [5, 9], but a tap on the stack of 5 and 6 puts 5
// back and leaves [8].
void RemovalChoice::Choose(const SymbolStack& stack) {
  if (!IsRemovable(stack)) return Say(TellWhyItStays(stack.Tile.Asset()));
  const auto isChosen = [this](engine::InstanceId id) { return std::ranges::count(_symbols, id) > 0; };
  const auto next = std::ranges::find_if_not(stack.Symbols, isChosen);
  const bool isFull = std::ssize(_symbols) >= _removeTokens->Tokens().Value().Amount;
  const bool isPutBack = (isFull || next == stack.Symbols.end()) && std::ranges::any_of(stack.Symbols, isChosen);
  if (isPutBack) {
    std::erase_if(_symbols, [&](engine::InstanceId id) { return std::ranges::count(stack.Symbols, id) > 0; });
  } else {
    if (isFull) _symbols.pop_back();
    // Here next is never the end: if all of a stack that isn't empty were chosen, isPutBack would
    // be true.
    _symbols.push_back(*next);
  }
  Show();
}

void RemovalChoice::Clear() {
  _symbols.clear();
  Show();
}

void RemovalChoice::Refresh() {
  // Must come before Show, which looks up the symbols by id and uses them without a check. Then
  // the latest choices go first: if one token is left, [5, 6, 8] becomes [5].
  std::erase_if(_symbols, [this](engine::InstanceId id) { return !_run->GetSymbol(id); });
  while (std::ssize(_symbols) > _removeTokens->Tokens().Value().Amount) _symbols.pop_back();
  Show();
}

// Zero means that the stack could go but none of it is chosen, which differs from the empty result
// for what has to stay.
std::optional<std::int32_t> RemovalChoice::CountOf(const SymbolStack& stack) const {
  if (!IsRemovable(stack)) return std::nullopt;
  const auto isOfStack = [&](engine::InstanceId id) { return std::ranges::count(stack.Symbols, id) > 0; };
  return static_cast<std::int32_t>(std::ranges::count_if(_symbols, isOfStack));
}

// On the button itself, where nobody can overlook them.
std::string RemovalChoice::PicturesOfChosen() const {
  constexpr std::size_t MostPictures = 3;
  // Up to three symbols are shown as pictures. None gives "×0", and four give "×4".
  if (_symbols.empty() || _symbols.size() > MostPictures) return "×" + std::to_string(_symbols.size());
  std::string pictures;
  for (const engine::InstanceId id : _symbols) pictures += "<sprite name=" + _run->GetSymbol(id)->Asset.Sprite() + ">";
  return pictures;
}

void RemovalChoice::Show() {
  _removeChosen->SetInteractable(!_symbols.empty());
  _whatGoes->SetParams(PicturesOfChosen());
  _advice->SetActive(_symbols.empty());
  _latestChoice->GetNode().SetActive(!_symbols.empty());
  if (_symbols.empty()) return;
  const EntityUIOptionModel latest{OptionalEntityInstance(_run->GetSymbol(_symbols.back()))};
  Say(NameWithDescription(latest, *_descriptions));
}

// Replaces only the words and leaves the choice as it is, so the next Show brings back the latest
// symbol or the advice.
void RemovalChoice::Say(const std::string& words) {
  GetNode().SetActive(true);
  _advice->SetActive(false);
  _latestChoice->GetNode().SetActive(true);
  _latestChoice->SetText(words);
}

}  // namespace client
