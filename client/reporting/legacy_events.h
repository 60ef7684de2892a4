// Old events, which are sent directly to the game-analytics service, without a context. Never change their names,
// because reports outside of the game use them. Nothing here throws.
#pragma once

#include "client/contracts/notification_handler.h"
#include "engine/model/entity/entity_dto.h"
#include "engine/model/enumerations/entity_types.h"
#include "platform/reactive/subscription.h"
#include "platform/services/typed_parameters.h"

namespace platform {
class IGameAnalytics;
struct StoreProduct;
}  // namespace platform

namespace client {

class GameDataController;
class VarnholdResourceProvider;

struct ItemPickEventArgs {
  engine::EntityType Type{};
  std::vector<engine::EntityMetadataReferencesDTO> Options;
  std::optional<engine::EntityMetadataReferencesDTO> PickedItem;
  std::string Result;  // "Picked", "Skip" or "Rerolled"
};

class LegacyAnalytics : public IGlobalEngineNotificationHandler {
 public:
  void OnSpinOccured();
  void OnItemPicked(const GameDataController& gameData, const ItemPickEventArgs& pick);
  void OnLastSpinShownAd(GameDataController& gameData);

  // Sends an event for everything that has been unlocked. Logs all other notifications as warnings, except for the
  // kinds that are expected.
  void Handle(const platform::Ref<engine::INotification>& notification) override;

 protected:
  LegacyAnalytics(platform::IGameAnalytics& service, const VarnholdResourceProvider& resourceProvider)
      : GameAnalytics(service), _resourceProvider(resourceProvider) {}

  platform::Subscription ListenToEventBus();
  void OnPurchaseSuccess(const platform::StoreProduct& product);
  void OnDailyChallengeStarted();
  void OnDailyChallengeEnded(const GameDataController& gameData);

  platform::IGameAnalytics& GameAnalytics;

 private:
  void CustomEvent(std::string_view name, const platform::TypedParameters& parameters);
  std::string NameOfEntity(const platform::Guid& id) const;

  const VarnholdResourceProvider& _resourceProvider;
};

}  // namespace client
