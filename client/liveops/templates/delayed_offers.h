// Offers that the player gets during a run: a pack of boosters for money, and marks for an advert. As soon as a run is
// open and not over, their messages are removed from the inbox, and the engine is asked to offer them at a suitable
// moment. Only the tutorial's runs get none, because an offer would interrupt their script. Offers are kept only in
// memory. If the game restarts before the run reaches an offer, it is skipped. But what the player has paid for is
// always delivered, in this run or a later one.
#pragma once

#include "client/liveops/templates/models.h"
#include "client/run/machine/game_state_handler.h"
#include "client/utils/data/single_execution_gate.h"
#include "engine/model/run/input_states.h"
#include "platform/container/container.h"

namespace client {

class GameDataController;
class GameEngineBridge;
class IKinoaMessagesController;
class IMidRunShopGainDisplayController;
class OrderBook;
class ScenesController;
class VarnholdResourceProvider;

class KinoaEngineDelayedManager final
    : public GameStateHandler<engine::BoosterPackIAPOfferInputState, engine::InGameShopTokensRvInputState>,
      public platform::IInitializable,
      public platform::IDisposable {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    IKinoaMessagesController& Messages;
    ScenesController& Scenes;
    IAPManager& Store;
    OrderBook& Orders;
    const ShopContext& Shop;
    GameEngineBridge& Bridge;
    const GameDataController& GameData;
    const IMainGameStateController& Loop;
    IMidRunShopGainDisplayController& ShopGains;
  };
  explicit KinoaEngineDelayedManager(const Needs& needs) : _needs(needs) {}
  void Initialize() override;
  void Dispose() override;

  platform::Task<InputState> Handle(InputState state) override;

 private:
  using Message = platform::Ref<KinoaMessageWrapper>;
  using Model = platform::Ref<const CustomOneButtonOneImageTemplateModel>;

  platform::Task<> OnInboxMessageAdded();
  // Removes the message from the inbox a frame later, or once the run is no longer over, and returns it.
  platform::Task<Message> Take(std::string templateKey);
  platform::Task<> HandleBoosterPackIAPOfferInputState(Message message);
  platform::Task<> HandleMidRunShopTokensRvInputState(Message message);
  void QueuePaidOffers();
  platform::Task<> QueuePaidOffer(Voucher voucher);
  platform::Task<InputState> OfferPack(platform::Guid clientOfferId, platform::Guid packId);
  platform::Task<InputState> OfferTokens(platform::Guid clientOfferId, std::int32_t amount);

  const Needs _needs;

  platform::Subscription _additions;
  platform::Subscription _lateVouchers;
  platform::Subscription _stages;
  SingleExecutionGate _gate;
  platform::OrderedMap<platform::Guid, Model> _kinoaModels;  // by the ids of their input states
};

}  // namespace client
