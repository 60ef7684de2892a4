// The client's door to the moves of a run; a service of the run's scene.
//
// Requests go to the engine one at a time, and whatever they have changed is on disk when they are answered. A refusal
// is a result code, which has been reported already and changes no mirror. Each section says what a valid answer does
// to the mirrors; the rest is the caller's to apply. What has been paid for with money or an advert takes a grant,
// which a valid answer serves.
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
  virtual ~GameEngineBridge() = default;
  void Inject(RequestPipelines& pipelines, IMetaEngineBridge& metaEngineBridge, PlayerDataController& playerData,
              GameDataController& gameData, platform::Ptr<IAnalyticsSessionManagerV2> analyticsSessionManager);

  // ---- These change no mirror

  virtual Reply<engine::SpinResponse> Spin(std::int32_t spinAmount);
  Reply<engine::EndGameResponse> EndGame();
  platform::Task<QuestionMarkOutcome> PerformQuestionMarkChoice(engine::QuestionMarkChoiceRequest request);
  Reply<engine::PostSymbolPickRvOfferResponse> HandlePostSymbolPickRvOffer(
      engine::PostSymbolPickRvOfferRequest request);
  Reply<engine::StateRefreshResponse> RequestRefreshGameState();

  // ---- These bring the player's mirror up to date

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
  Reply<engine::ReviveResponse> ReviveFromSpecialOffer(Grant voucher, engine::ReviveRewardData reviveRewardData,
                                                       std::string additionalInfo);
  Reply<engine::ExtendStageForEscapingLootGoblinResponse> ExtendStageForEscapingLootGoblin(
      Grant voucher, engine::ExtendStageForEscapingLootGoblinRequest request);
  Reply<engine::LetEscapingLootGoblinEscapeResponse> LetEscapingLootGoblinEscape();
  Reply<engine::InGameShopRerollResponse> RerollInGameShopOffers();
  Reply<engine::InGameShopCloseResponse> CloseInGameShop();
  Reply<engine::InGameShopPurchaseResponse> PurchaseInGameShopOffer(engine::InGameShopPurchaseRequest request);
  Reply<engine::InGameShopUpgradeSymbolResponse> UpgradeSymbolInGameShop(
      engine::InGameShopUpgradeSymbolRequest request);
  Reply<engine::BoosterPackPurchaseResponse> PurchaseInGameShopBoosterPackOffer(
      engine::InGameShopPurchaseBoosterPackRequest request);
  Reply<engine::BoosterPackPurchaseResponse> PurchaseIapBoosterPack(Grant voucher,
                                                                    engine::IapBoosterPackPurchaseRequest request);

  // ---- These bring the run's mirror up to date too

  Reply<engine::InGameShopWatchRvResponse> WatchRvInGameShop(bool autoUpdatePlayer = true, bool autoUpdateGame = true);
  Reply<engine::AddBoosterPackIapResponse> AddBoosterIapInputState(engine::AddBoosterPackIapRequest request);
  Reply<engine::IapBoosterIsApplicableResponse> IsIapBoosterPackApplicable();
  Reply<engine::IapBoosterPackSkipResponse> SkipIapBoosterPack();
  Reply<engine::AddInGameCurrencyRvResponse> ClientTrustAddInGameShopTokensRvInputState(
      engine::AddInGameCurrencyRvRequest request, std::string additionalInfo);
  Reply<engine::InGameCurrencyRvGetResponse> GetInGameShopTokensRv(Grant voucher, std::string additionalInfo);
  Reply<engine::InGameCurrencyRvSkipResponse> SkipInGameShopTokensRv();

  // What the answers to anything but a spin have told of a completed stage, since this was last asked.
  std::vector<platform::Ref<const engine::IGameEvent>> TakeStageEventsOfOtherMoves() {
    return std::exchange(_stageEvents, {});
  }

  // A query: it waits for no request, and gives 0 on failure.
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
                                                          Call apiCall, std::optional<Grant> voucher = {});

  platform::Ptr<RequestPipelines> _pipelines;
  platform::Ptr<IMetaEngineBridge> _metaEngineBridge;
  platform::Ptr<PlayerDataController> _playerData;
  platform::Ptr<GameDataController> _gameData;
  platform::Ptr<IAnalyticsSessionManagerV2> _analyticsSessionManager;
  std::vector<platform::Ref<const engine::IGameEvent>> _stageEvents;
};

}  // namespace client
