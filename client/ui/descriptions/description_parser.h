// Items' descriptions as this player is to see them: in their language, with their relics' numbers, and with what they
// haven't unlocked as dark shapes. One for the application; content must be loaded before it is asked.
//
// description_markup.h has the markup. Nothing is cached, since a description takes microseconds.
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

// A line of a sheet, as markup. Where it is about another item, that one's picture stands in front.
struct Fact {
  std::string Picture = {};
  std::string Text;
  bool IsNote = false;  // on what the others speak of
};

// "Lily", or "Lily+" for an upgraded one.
std::string NameOf(const IBaseEntityAsset& item, bool isUpgraded);

class DescriptionParser final : public platform::Scoped, public platform::IInitializable, public platform::IDisposable {
 public:
  DescriptionParser(const VarnholdResourceProvider& resourceProvider, PlayerDataController& playerData,
                    const IEquipmentContext& equipmentContext, IMetaEngineBridge& metaEngineBridge,
                    EngineNotificationsContainer& notifications, const engine::GameContextProvider& contexts);
  ~DescriptionParser() override;
  void Initialize() override;
  void Dispose() override { _subscriptions.Dispose(); }

  // <#…> may hold a name or an id.
  std::string ParseDescription(std::string_view description);
  // In plain words, with the names of what is pictured.
  std::string ReadOut(std::string_view description);
  // A relic's is that of the level which the player has, or else the first. Throws for an id that is no item's.
  std::string GetItemDescription(const platform::Guid& id, bool upgradedSymbol, bool showRelicUpgradeNumbers);
  // The same for a sheet, which has room for all there is to know: what the items do that are pictured in it, what its
  // words mean, and the picture of each item that is named, so that it can be looked up.
  std::vector<Fact> ExplainItem(const platform::Guid& id, bool upgradedSymbol, bool showRelicUpgradeNumbers);
  // A note on what another item does.
  Fact TellOf(const IBaseEntityAsset& item, bool isUpgraded = false);
  // A note on what an upgraded symbol was, since no two gain alike.
  Fact TellBeforeUpgrade(const IBaseEntityAsset& symbol);

 private:
  DescriptionMarkup& Markup();
  std::string TextOf(const platform::Guid& id, bool upgradedSymbol, bool showRelicUpgradeNumbers) const;
  void AddWhatItemsDoIn(std::string_view description, std::vector<Fact>& facts);
  void AddWhatWordsMeanIn(const std::string& description, std::vector<Fact>& facts);
  std::string WhatItDoes(const IBaseEntityAsset& item, const std::string& name, bool isUpgraded);
  std::string NamePictures(std::string description) const;
  std::string Illustrate(std::string parsed);
  platform::Task<> RefreshUnlocked();

  const VarnholdResourceProvider& _resourceProvider;
  PlayerDataController& _playerData;
  const IEquipmentContext& _equipmentContext;
  IMetaEngineBridge& _metaEngineBridge;
  EngineNotificationsContainer& _notifications;
  const engine::GameContextProvider& _contexts;

  std::unique_ptr<DescriptionMarkup> _markup;
  std::optional<platform::Guid> _knownPlayer;
  platform::DisposalList _subscriptions;
};

}  // namespace client
