/*
 * Writes the information about an item, either as one text or as a list of facts. TextOf gets the
 * raw text, in which items are still references such as "<#duck>". The searches for items and
 * terms need this raw form, so they work on it and not on the parsed result. DescriptionMarkup
 * then turns the references into pictures. It is built on first use and kept, while the
 * subscriptions made in Initialize keep its set of unlocked items up to date.
 */
#include "client/ui/descriptions/description_parser.h"

#include <algorithm>
#include <regex>

#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/assets/equipment_asset.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/entity_instances.h"
#include "client/integration/mirrors/notifications.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/integration/mirrors/player_data.h"
#include "client/ui/descriptions/description_markup.h"
#include "client/ui/descriptions/special_icons.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/tiles/worth.h"
#include "engine/config/entities/relic_metadata.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/tutorial/tutorial_config.h"
#include "engine/dto/player_dto.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/context/game_context.h"
#include "engine/model/entity/entity_group.h"
#include "engine/model/entity/meta_components.h"
#include "engine/model/notifications/progress.h"
#include "platform/text/characters.h"

namespace client {

namespace {

// A term of the game on cards, with its explanation.
struct Word {
  // The text is compiled as a regular expression in the current language, so special characters in
  // a translation have their regex meaning.
  Term Forms;  // a regular expression
  // An "@" in this text marks the word as one that names a group, which AddWhatWordsMeanIn may
  // leave out.
  Term Meaning;
  std::string_view Picture = {};
};
constexpr Term Copied{"Items/Copied"};
constexpr std::string_view Star = "<sprite name=upgrade_star>";
constexpr Word Words[] = {{Term{"Items/Merged"}, Term{"Items/Merged Means"}},
                          {Term{"Items/Turns"}, Term{"Items/Turns Means"}},
                          {Term{"Items/Upgraded"}, Term{"Items/Upgraded Means"}, Star},
                          {Copied, Term{"Items/Copied Means"}},
                          {Term{"Items/Destroyed"}, Term{"Items/Destroyed Means"}},
                          {Term{"Items/Worst"}, Term{"Items/Worst Means"}},
                          {Term{"Items/Number On It"}, Term{"Items/Number On It Means"}},
                          {Term{"Items/Countdown"}, Term{"Items/Countdown Means"}},
                          {Term{"Items/Animals"}, Term{"Items/Animals Means"}},
                          {Term{"Items/Birds"}, Term{"Items/Birds Means"}},
                          {Term{"Items/Fish"}, Term{"Items/Fish Means"}},
                          {Term{"Items/Lights"}, Term{"Items/Lights Means"}},
                          {Term{"Items/Plants"}, Term{"Items/Plants Means"}},
                          {Term{"Items/Treasures"}, Term{"Items/Treasures Means"}},
                          {Term{"Items/Copycats"}, Term{"Items/Copycats Means"}},
                          {Term{"Items/Copies"}, Term{"Items/Copies Means"}},
                          {Term{"Items/Writing"}, Term{"Items/Writing Means"}},
                          {Term{"Items/Mark"}, Term{"Items/Mark Means"}},
                          {Term{"Items/Boost"}, Term{"Items/Boost Means"}, "<#silver clasp>"},
                          {Term{"Items/Luck"}, Term{"Items/Luck Means"}, "<sprite name=luck>"}};

constexpr Term AnUpgradedOne{"Items/An Upgraded One"};
constexpr Term UpgradedName{"Information/Upgraded Name"};
constexpr Term BeforeUpgrade{"Items/Before Upgrade"};
constexpr Term StillLocked{"Items/Still Locked"};
constexpr Term ForExample{"Items/For Example"};
constexpr Term Does{"Items/What It Does"};
constexpr Term Gives{"Items/What It Gives"};
constexpr Term GivesAndDoes{"Items/What It Gives And Does"};
constexpr std::string_view NoBreak = "\u00A0";  // between a picture and the name after it

// The searches for this string are case-sensitive, so they find an item only where the text has
// its name in lower case.
std::string PictureOf(const IEngineAssetWithGuid& item) {
  return "<#" + platform::Lowered(item.NonLocalizedName()) + ">";
}

void AddSentences(std::string_view text, std::vector<Fact>& facts) {
  for (std::size_t begin = 0; begin < text.size();) {
    // The full stop stays with its sentence and the space after it is dropped. "Ab. Cd." has its
    // first match at 2, so the first part ends at 3 and the next begins at 4. Without another
    // match, the end is the size of the text. An empty text adds nothing.
    const std::size_t end = std::min(text.find(". ", begin), text.size() - 1) + 1;
    facts.push_back({.Text = std::string(text.substr(begin, end - begin))});
    begin = end + 1;
  }
}

}  // namespace

std::string NameOf(const IBaseEntityAsset& item, bool isUpgraded) {
  return isUpgraded ? UpgradedName(item.Name()) : item.Name();
}

DescriptionParser::DescriptionParser(const Needs& needs) : _needs(needs) {}

// Defined here because the header only declares DescriptionMarkup, and the unique_ptr needs the
// complete type to delete it.
DescriptionParser::~DescriptionParser() = default;

void DescriptionParser::Initialize() {
  // Uses the player's data and not the id, because players have no id until the server knows them.
  const auto onPlayer = [this](const platform::Ref<const engine::PlayerDTO>& player) {
    if (!player) return;
    const platform::Guid id = player->PlayerId.value_or(platform::Guid());
    // The first player always differs from the empty optional, even without an id, and so causes a
    // refresh. When the real id arrives, it differs from the default Guid and causes another.
    // Later data with the same id causes none.
    if (std::exchange(_knownPlayer, id) != id) RefreshUnlocked().Forget();
  };
  const auto onNotification = [this](const auto& added) {
    if (platform::Is<engine::EntityUnlockedNotification>(added.Value)) RefreshUnlocked().Forget();
  };
  _needs.PlayerData.LastPlayerDto().Subscribe(onPlayer).AddTo(_subscriptions);
  _needs.Notifications.Notifications().ObserveAdd().Subscribe(onNotification).AddTo(_subscriptions);
  // Relics that the player owns count as unlocked, because a gift may come before its condition is met.
  const auto onRelic = [this](const auto& added) { Markup().Unlock(added.Key); };
  _needs.Equipment.Owned().ObserveAdd().Subscribe(onRelic).AddTo(_subscriptions);
}

platform::Task<> DescriptionParser::RefreshUnlocked() {
  // This replaces the whole set, so the owned relics have to be added after it, or they would turn
  // dark again. They are read after the wait and thus include relics that came in the meantime.
  Markup().SetUnlocked(co_await _needs.MetaBridge.GetAllUnlockedEntityIds());
  for (const auto& [relic, owned] : _needs.Equipment.Owned()) Markup().Unlock(relic);
}

DescriptionMarkup& DescriptionParser::Markup() {
  if (_markup) return *_markup;
  // Filled as a local and stored only when complete. If the icons are invalid and the constructor
  // throws, _markup stays empty and the next call tries again.
  auto markup =
      std::make_unique<DescriptionMarkup>(DescriptionSyntax::Instance(), *EntityRichTextSpecialIconsConfig::Instance());
  // Entities come before groups, because AddGroup looks up the names of its members.
  for (const auto& entity : _needs.Resources.GetAllEntities()) {
    markup->AddEntity(entity->Id(), entity->NonLocalizedName());
  }
  // Boosters and the empty symbol are added as icons, so their pictures are never dark and aren't
  // reported as unknown.
  for (const auto& booster : _needs.Resources.GetAllBoosters()) markup->AddIcon(booster->NonLocalizedName());
  markup->AddIcon(_needs.Resources.EmptySymbol().NonLocalizedName());
  for (const auto& group : _needs.Resources.GetAllGroups()) markup->AddGroup(group->NonLocalizedName(), group->Data());
  // Collects the symbols that can appear in the picker but can't be duplicated, so that texts can
  // show them with "@never copied@".
  platform::OrderedSet<platform::Guid> neverCopied;
  for (const auto& symbol : _needs.Resources.GetAllSymbols()) {
    if (symbol->Data().AppearsInPicker && !engine::IsDuplicatable(symbol->Data())) neverCopied.Add(symbol->Id());
  }
  markup->AddGroup("never copied", engine::EntityGroup({}, std::move(neverCopied)));
  _markup = std::move(markup);
  return *_markup;
}

std::string DescriptionParser::ParseDescription(std::string_view description) {
  return Markup().ParseWithGuidEntitiesToName(description);
}

// Adds the names of items after their pictures. Cards don't have these, because there is no room.
std::string DescriptionParser::NamePictures(std::string description) const {
  for (const auto& item : _needs.Resources.GetAllEntities()) {
    const std::string picture = PictureOf(*item);
    // If the picture isn't found, npos plus its size wraps round to one less than the size: for
    // "<#duck>" with 7 characters, the result is 6. The next line relies on this. Only the first
    // place of each picture gets a name, and none is added if a no-break space already follows.
    const std::size_t end = description.find(picture) + picture.size();
    if (end < picture.size() || description.compare(end, NoBreak.size(), NoBreak) == 0) continue;
    description.insert(end, std::string(NoBreak) + item->Name());
  }
  return description;
}

std::string DescriptionParser::Illustrate(std::string parsed) {
  std::vector<platform::Ptr<const IBaseEntityAsset>> items;
  for (const auto& item : _needs.Resources.GetAllEntities()) items.push_back(&*item);
  // Longer names first, because "Duck" is also a part of "Duck Egg".
  std::ranges::sort(items, std::greater(), [](const auto& item) { return item->Name().size(); });
  for (const auto& item : items) {
    const std::string name = item->Name();
    const std::size_t at = parsed.find(name);
    // Only the first place of a name counts, and it must be at the start or after a space. After
    // "Duck Egg" has got its picture, a no-break space stands before it, so "Duck" doesn't match
    // there and adds no second picture.
    if (at == parsed.npos || (at > 0 && parsed[at - 1] != ' ')) continue;
    parsed.insert(at,
                  Markup().ParseWithGuidEntitiesToName("<#" + item->NonLocalizedName() + ">") + std::string(NoBreak));
  }
  return parsed;
}

std::string DescriptionParser::GetItemDescription(const platform::Guid& id, bool upgradedSymbol,
                                                  bool showRelicUpgradeNumbers) {
  return ParseDescription(TextOf(id, upgradedSymbol, showRelicUpgradeNumbers));
}

std::vector<Fact> DescriptionParser::ExplainItem(const platform::Guid& id, bool upgradedSymbol,
                                                 bool showRelicUpgradeNumbers) {
  const std::string text = TextOf(id, upgradedSymbol, showRelicUpgradeNumbers);
  std::vector<Fact> facts;
  // NamePictures must run before the parse, because it searches for references that the parse
  // replaces. Illustrate runs after it, on the names in the finished text. Members of a group
  // appear only during the parse, so NamePictures adds no names to them.
  AddSentences(Illustrate(Markup().ParseWithGuidEntitiesToName(NamePictures(text))), facts);
  const auto item = _needs.Resources.GetEntity(id);
  if (const auto example = item ? item->Example() : std::nullopt)
    facts.push_back({.Text = ParseDescription(ForExample(*example))});
  AddWhatItemsDoIn(text, facts);
  // Leaves out upgraded symbols, because the lines above have explained them already.
  AddWhatWordsMeanIn(std::regex_replace(text, std::regex(AnUpgradedOne("<#[^>]+>")), ""), facts);
  return facts;
}

void DescriptionParser::AddWhatWordsMeanIn(const std::string& description, std::vector<Fact>& facts) {
  const auto isUsed = [&](const Word& word) { return std::regex_search(description, std::regex(word.Forms())); };
  const auto namesAGroup = [](const Word& word) { return word.Meaning().find('@') != std::string::npos; };
  // Counted before the loop, because the limit concerns all group words together. With two of them
  // in the text both are explained, with three none is. Words without a group are explained in
  // either case.
  const auto groups = std::ranges::count_if(Words, [&](const Word& word) { return namesAGroup(word) && isUsed(word); });
  constexpr std::ptrdiff_t MostGroups = 2;  // more groups would contain nearly all symbols
  bool areAnyInTheShade = false;
  for (const Word& word : Words) {
    if (!isUsed(word) || (groups > MostGroups && namesAGroup(word))) continue;
    facts.push_back({.Picture = Markup().ParseWithGuidEntitiesToName(word.Picture),
                     .Text = Markup().ParseWithGuidEntitiesToName(word.Meaning()),
                     .IsNote = true});
    // The text must be parsed already, because only the parse marks locked items. The flag
    // collects this over all words, so that the note about locked items comes once, at the end.
    areAnyInTheShade |= DescriptionMarkup::HasShadedPictures(facts.back().Text);
  }
  if (areAnyInTheShade) facts.push_back({.Text = StillLocked(), .IsNote = true});
}

void DescriptionParser::AddWhatItemsDoIn(std::string_view description, std::vector<Fact>& facts) {
  const bool isInTutorial = engine::IsInTutorial(_needs.Contexts.GetGameContext(nullptr, nullptr));
  // Gives one line for each item in the order of the resources, however often the text names it.
  // If it names both the normal and the upgraded form, the line describes the upgraded one.
  for (const auto& item : _needs.Resources.GetAllEntities()) {
    const std::string picture = PictureOf(*item);
    if (description.find(picture) == description.npos) continue;
    // In the tutorial, relics that a description names aren't explained, because that would be too much for new
    // players.
    if (isInTutorial && item->EntityType() == engine::EntityType::Relic) continue;
    const bool isUpgraded =
        std::regex_search(description.begin(), description.end(), std::regex(AnUpgradedOne(picture)));
    facts.push_back({.Picture = Markup().ParseWithGuidEntitiesToName(picture),
                     .Text = WhatItDoes(*item, NameOf(*item, isUpgraded), isUpgraded),
                     .IsNote = true});
  }
  for (const auto& booster : _needs.Resources.GetAllBoosters()) {
    const std::string picture = PictureOf(*booster);
    if (description.find(picture) == description.npos) continue;
    facts.push_back({.Picture = ParseDescription(picture),
                     .Text = ParseDescription(Does(booster->Name(), booster->TranslatedInfo())),
                     .IsNote = true});
  }
}

Fact DescriptionParser::TellOf(const IBaseEntityAsset& item, bool isUpgraded) {
  return {.Picture = Markup().ParseWithGuidEntitiesToName(PictureOf(item)),
          .Text = WhatItDoes(item, NameOf(item, isUpgraded), isUpgraded),
          .IsNote = true};
}

Fact DescriptionParser::TellBeforeUpgrade(const IBaseEntityAsset& symbol) {
  // The star stands in place of the symbol's picture, and the words of BeforeUpgrade in place of
  // its name.
  return {.Picture = Markup().ParseWithGuidEntitiesToName(Star),
          .Text = WhatItDoes(symbol, BeforeUpgrade(), /*isUpgraded=*/false),
          .IsNote = true};
}

std::string DescriptionParser::WhatItDoes(const IBaseEntityAsset& item, const std::string& name, bool isUpgraded) {
  const std::string description = TextOf(item.Id(), isUpgraded, /*showRelicUpgradeNumbers=*/false);
  // No worth counts as 0, and the number is left out unless it is positive. An item with worth 2
  // and no description uses Gives, with a description GivesAndDoes. With worth 0 it uses Does, or
  // just the name if there is no description either.
  const std::int32_t worth = WorthBeforeSpin(_needs.Contexts, item, isUpgraded).value_or(0);
  if (description.empty()) return ParseDescription(worth > 0 ? Gives(name, worth) : name);
  return ParseDescription(worth > 0 ? GivesAndDoes(name, worth, description) : Does(name, description));
}

std::string DescriptionParser::TextOf(const platform::Guid& id, bool upgradedSymbol,
                                      bool showRelicUpgradeNumbers) const {
  const auto relic = _needs.Resources.GetEquipment(id);
  if (!relic) {
    const SymbolAsset& empty = _needs.Resources.EmptySymbol();
    // The empty symbol is compared by id first and doesn't go through GetSymbol.
    const SymbolAsset& symbol = id == empty.Id() ? empty : *_needs.Resources.GetSymbol(id);
    return upgradedSymbol ? symbol.UpgradedInfo() : symbol.TranslatedInfo();
  }
  const auto* const owned = _needs.Equipment.Owned().Find(id);
  const std::int32_t level = owned ? (*owned)->EquipmentLevelIndex() : 0;
  // With upgrade numbers, a relic at level index 2 passes the parameters of 2 and 3. Otherwise
  // both sets are those of 2. A relic that the player doesn't own counts as index 0.
  const engine::RelicParameterValues next = relic->Data().GetRelicParameters(level + (showRelicUpgradeNumbers ? 1 : 0));
  std::string words = relic->GetInfoWithParams(relic->Data().GetRelicParameters(level), next);
  // A parameter's value may be an item. Then the text contains the item's id.
  for (const auto& item : _needs.Resources.GetAllEntities()) {
    const std::string picture = "<#" + item->Id().ToString() + ">";
    const std::size_t at = words.find(picture);
    // Changes the id to the name, because NamePictures and AddWhatItemsDoIn search for names. Only
    // the first place of each id is changed.
    if (at != words.npos) words.replace(at, picture.size(), PictureOf(*item));
  }
  return words;
}

}  // namespace client
