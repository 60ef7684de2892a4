// Creates the descriptions of items for this player: in the player's language, with the numbers of the player's relics,
// and with dark pictures for locked items. One for the application. The content must have been loaded.
//
// description_markup.h explains the markup. Nothing is cached, because a description takes only microseconds.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/async/lifetime.h"
#include "platform/async/task.h"
#include "platform/container/container.h"
#include "platform/core/guid.h"
#include "platform/reactive/subscription.h"

namespace engine {
class GameContextProvider;
}

namespace client {

class DescriptionMarkup;
class EngineNotificationsContainer;
class IBaseEntityAsset;
class IEquipmentContext;
class IMetaEngineBridge;
class PlayerDataController;
class VarnholdResourceProvider;

// One line of an item's information, as markup. If the line is about another item, that item's picture comes first.
struct Fact {
  std::string Picture = {};
  std::string Text;
  bool IsNote = false;  // explains something in the other lines
};

// For example "Lily", or "Lily+" if it is upgraded.
std::string NameOf(const IBaseEntityAsset& item, bool isUpgraded);

class DescriptionParser final : public platform::Scoped, public platform::IInitializable, public platform::IDisposable {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    PlayerDataController& PlayerData;
    const IEquipmentContext& Equipment;
    IMetaEngineBridge& MetaBridge;
    EngineNotificationsContainer& Notifications;
    const engine::GameContextProvider& Contexts;
  };
  explicit DescriptionParser(const Needs& needs);
  ~DescriptionParser() override;
  void Initialize() override;
  void Dispose() override { _subscriptions.Dispose(); }
  // To be called when another save of the same player has been loaded. Everything else is noticed here.
  platform::Task<> RefreshUnlocked();

  // <#…> may contain a name or an id.
  std::string ParseDescription(std::string_view description);
  // For a relic, uses the level that the player has, or else the first. Throws if the id doesn't belong to an item.
  std::string GetItemDescription(const platform::Guid& id, bool upgradedSymbol, bool showRelicUpgradeNumbers);
  // Returns all lines of the item's information: its description, the effects of the items in it, explanations of
  // terms, and a picture for each item that is named, so that the player can tap it.
  std::vector<Fact> ExplainItem(const platform::Guid& id, bool upgradedSymbol, bool showRelicUpgradeNumbers);
  // A line that explains another item.
  Fact TellOf(const IBaseEntityAsset& item, bool isUpgraded = false);
  // A line with the normal form of an upgraded symbol, because upgrades differ.
  Fact TellBeforeUpgrade(const IBaseEntityAsset& symbol);

 private:
  DescriptionMarkup& Markup();
  std::string TextOf(const platform::Guid& id, bool upgradedSymbol, bool showRelicUpgradeNumbers) const;
  void AddWhatItemsDoIn(std::string_view description, std::vector<Fact>& facts);
  void AddWhatWordsMeanIn(const std::string& description, std::vector<Fact>& facts);
  std::string WhatItDoes(const IBaseEntityAsset& item, const std::string& name, bool isUpgraded);
  std::string NamePictures(std::string description) const;
  std::string Illustrate(std::string parsed);

  const Needs _needs;

  std::unique_ptr<DescriptionMarkup> _markup;
  std::optional<platform::Guid> _knownPlayer;
  platform::DisposalList _subscriptions;
};

}  // namespace client
