// Items' descriptions as this player is to see them: in their language, with their relics' numbers, and with what they
// haven't unlocked as dark shapes. One for the application; content must be loaded before it is asked.
//
// description_markup.h has the markup. Nothing is cached, since a description takes microseconds.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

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
class IEquipmentContext;
class IMetaEngineBridge;
class PlayerDataController;
class VarnholdResourceProvider;

class DescriptionParser final : public platform::Scoped, public platform::IInitializable, public platform::IDisposable {
 public:
  DescriptionParser(const VarnholdResourceProvider& resourceProvider, PlayerDataController& playerData,
                    const IEquipmentContext& equipmentContext, IMetaEngineBridge& metaEngineBridge,
                    EngineNotificationsContainer& notifications, const engine::GameContextProvider& contexts);
  ~DescriptionParser() override;
  void Initialize() override;
  void Dispose() override { _subscriptions.Dispose(); }

  // <#…> may hold a name or an id. What grows with the stages or their tolls tells only what it comes to now: "+2 for
  // each stage reached per fish" is "+6 per fish, 2 more each stage" in the third.
  std::string ParseDescription(std::string_view description);
  // In plain words, with the names of what is pictured.
  std::string ReadOut(std::string_view description);
  // A relic's is that of the level which the player has, or else the first. Throws for an id that is no item's.
  std::string GetItemDescription(const platform::Guid& id, bool upgradedSymbol, bool showRelicUpgradeNumbers);
  // The same for a sheet, which has room for all there is to know: how something grows, and the picture of each item
  // that is named, so that it can be looked up.
  std::string ExplainItem(const platform::Guid& id, bool upgradedSymbol, bool showRelicUpgradeNumbers);

 private:
  DescriptionMarkup& Markup();
  std::string TextOf(const platform::Guid& id, bool upgradedSymbol, bool showRelicUpgradeNumbers) const;
  std::string SumUp(const std::string& description, bool explainsGrowth) const;
  double TollOf(std::int32_t stage) const;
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
