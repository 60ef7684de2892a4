// The client's way to the engine for the moves of a run. A service of the run's scene.
//
// Requests are sent to the engine one at a time, and their changes are saved soon after. If the engine refuses a
// request, the answer has a result code, which has been reported already, and no mirror changes. The sections below say
// which mirrors a valid answer updates. The caller must update the others.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "client/contracts/client_reward_data.h"
#include "client/contracts/meta_engine_bridge.h"
#include "engine/dto/responses/run_responses.h"
#include "engine/model/requests/pick_entity_request.h"
#include "engine/model/requests/run_requests.h"

namespace engine {
class GameApi;
}

namespace client {

class GameDataController;
class IAnalyticsSessionManagerV2;
class PlayerDataController;
class RequestPipelines;

struct QuestionMarkOutcome {
  platform::Ref<engine::QuestionMarkChoiceResponse> Response;
  std::vector<ClientRewardData> Rewards;  // what the choice has given and taken
};

class GameEngineBridge {
 public:
  struct Needs {
    RequestPipelines& Pipelines;
    IMetaEngineBridge& MetaBridge;
    PlayerDataController& PlayerData;
    GameDataController& GameData;
    platform::Ptr<IAnalyticsSessionManagerV2> Session;
  };

  virtual ~GameEngineBridge() = default;
  void Inject(const Needs& needs) { _needs = needs; }

  // ---- Moves that update no mirror

  virtual Reply<engine::SpinResponse> Spin(std::int32_t spinAmount);
  Reply<engine::EndGameResponse> EndGame();
  platform::Task<QuestionMarkOutcome> PerformQuestionMarkChoice(engine::QuestionMarkChoiceRequest request);
  Reply<engine::PostSymbolPickRvOfferResponse> HandlePostSymbolPickRvOffer(
      engine::PostSymbolPickRvOfferRequest request);
  Reply<engine::StateRefreshResponse> RequestRefreshGameState();

  // ---- Moves that update the player's mirror

  virtual Reply<engine::PickEntityResponse> PickEntity(engine::PickEntityRequest request);
  Reply<engine::ProcessPreRelicPickStateResponse> ProcessPreRelicPickState();
  Reply<engine::RemoveSymbolResponse> RemoveSymbol(engine::InstanceId instanceId);
  Reply<engine::DuplicateSymbolInstanceResponse> DuplicateSymbol(engine::InstanceId instanceId);
  Reply<engine::ReplaceSymbolsResponse> ReplaceSymbols(engine::ReplaceSymbolsRequest request);
  Reply<engine::BoostSymbolInstancesResponse> BoostSymbolInstances(engine::BoostSymbolInstancesRequest request);
  Reply<engine::ActivateEntityManuallyResponse> ActivateItem(engine::InstanceId instanceId);
  Reply<engine::GetTokensFromRvResponse> GetRerollTokensFromRewardVideo();
  Reply<engine::GetTokensFromRvResponse> GetRemoveTokensFromRewardVideo();
  Reply<engine::ReviveResponse> Revive(bool adWatched);
  Reply<engine::ReviveResponse> ReviveFromSpecialOffer(Grant grant, engine::ReviveRewardData reviveRewardData,
                                                       std::string additionalInfo);
  Reply<engine::ExtendStageForEscapingLootGoblinResponse> ExtendStageForEscapingLootGoblin(
      Grant grant, engine::ExtendStageForEscapingLootGoblinRequest request);
  Reply<engine::LetEscapingLootGoblinEscapeResponse> LetEscapingLootGoblinEscape();
  Reply<engine::InGameShopRerollResponse> RerollInGameShopOffers();
  Reply<engine::InGameShopCloseResponse> CloseInGameShop();
  Reply<engine::InGameShopPurchaseResponse> PurchaseInGameShopOffer(engine::InGameShopPurchaseRequest request);
  Reply<engine::InGameShopUpgradeSymbolResponse> UpgradeSymbolInGameShop(
      engine::InGameShopUpgradeSymbolRequest request);
  Reply<engine::BoosterPackPurchaseResponse> PurchaseInGameShopBoosterPackOffer(
      engine::InGameShopPurchaseBoosterPackRequest request);
  Reply<engine::BoosterPackPurchaseResponse> PurchaseIapBoosterPack(Grant grant,
                                                                    engine::IapBoosterPackPurchaseRequest request);

  // ---- Moves that update the player's and the run's mirror

  Reply<engine::InGameShopWatchRvResponse> WatchRvInGameShop(bool autoUpdatePlayer = true, bool autoUpdateGame = true);
  Reply<engine::AddBoosterPackIapResponse> AddBoosterIapInputState(engine::AddBoosterPackIapRequest request);
  Reply<engine::IapBoosterIsApplicableResponse> IsIapBoosterPackApplicable();
  Reply<engine::IapBoosterPackSkipResponse> SkipIapBoosterPack();
  Reply<engine::AddInGameCurrencyRvResponse> ClientTrustAddInGameShopTokensRvInputState(
      engine::AddInGameCurrencyRvRequest request, std::string additionalInfo);
  Reply<engine::InGameCurrencyRvGetResponse> GetInGameShopTokensRv(Grant grant, std::string additionalInfo);
  Reply<engine::InGameCurrencyRvSkipResponse> SkipInGameShopTokensRv();

  // Returns the events of completed stages from answers to other moves than spins, and forgets them.
  std::vector<platform::Ref<const engine::IGameEvent>> TakeStageEventsOfOtherMoves() {
    return std::exchange(_stageEvents, {});
  }

  // A query: it doesn't wait for requests, and returns 0 if it fails.
  platform::Task<std::int32_t> GetEntityIntValueProvider(const engine::IEntityMetadata& entityMetadata,
                                                         const engine::IValueProvider<std::int32_t>& valueProvider);

 private:
  struct Mirrors {
    bool AutoUpdatePlayer;
    bool AutoUpdateGame;
  };
  static constexpr Mirrors NoMirror{false, false};
  static constexpr Mirrors PlayerMirror{true, false};
  static constexpr Mirrors BothMirrors{true, true};

  template <class Call>
  std::invoke_result_t<Call, engine::GameApi&> APIRequest(const char* requestName, MovementCause cause, Mirrors mirrors,
                                                          Call apiCall);

  platform::Late<Needs> _needs;
  std::vector<platform::Ref<const engine::IGameEvent>> _stageEvents;
};

}  // namespace client
