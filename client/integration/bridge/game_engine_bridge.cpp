/*
 * Turns actions of the run into requests to the engine. A typical method names its cause and
 * mirrors and wraps the GameApi call in a lambda; APIRequest hands these to the pipelines, awaits
 * the reply, collects its stage events and returns it. The lambdas copy their values, because they
 * may run after the method has returned and its parameters are gone. Two methods add work of their
 * own: Spin counts for the session, and PerformQuestionMarkChoice works out the reward.
 */
#include "client/integration/bridge/game_engine_bridge.h"

#include "client/analytics/events/data_movement.h"
#include "client/analytics/session.h"
#include "client/integration/bridge/request_pipelines.h"
#include "client/integration/bridge/reward_guesser.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "engine/api/game_api.h"
#include "engine/dto/player_dto.h"
#include "engine/model/events/game_events.h"

namespace client {

using namespace engine;
using Source = AnalyticPlayerDataMovementSourceType;

// The coroutine behind the requests. requestName comes as a bare pointer, so it must outlive the
// call, as __func__ and string literals do. Most callers pass __func__, so renaming such a method
// also changes the name of its request.
template <class Call>
std::invoke_result_t<Call, GameApi&> GameEngineBridge::APIRequest(const char* requestName, MovementCause cause,
                                                                  Mirrors mirrors, Call apiCall) {
  RunRequestOptions options{.RequestName = requestName, .Cause = std::move(cause)};
  if (mirrors.AutoUpdatePlayer) options.PlayerMirror = _needs->PlayerData;
  if (mirrors.AutoUpdateGame) options.RunMirror = _needs->GameData;
  const auto response = co_await _needs->Pipelines.APIRequest(std::function(std::move(apiCall)), std::move(options));
  // A spin's events aren't collected here, even if they include a completed stage; the caller
  // still has them in the reply.
  if (!platform::Is<SpinResponse>(*response)) {
    for (const auto& event : response->Events.Items()) {
      if (platform::Is<StageCompletedEvent>(*event) || platform::Is<CompletedRequiredStagesEvent>(*event)) {
        // Appended and not replaced, so events of several requests gather in the order of their
        // replies.
        _stageEvents.push_back(event);
      }
    }
  }
  co_return response;
}

Reply<SpinResponse> GameEngineBridge::Spin(std::int32_t spinAmount) {
  // Counted before the request is made, so a spin that fails counts too. spinAmount isn't passed
  // on, so a call means one AddSpin whatever the amount.
  if (_needs->Session) _needs->Session->AddSpin(_needs->GameData.IsInTournament());
  return APIRequest(__func__, {Source::Spin}, NoMirror, [=](GameApi& api) { return api.Spin({spinAmount}); });
}

platform::Task<QuestionMarkOutcome> GameEngineBridge::PerformQuestionMarkChoice(QuestionMarkChoiceRequest request) {
  // Taken before the request: the references keep the old DTOs, and without them GuessReward would
  // have nothing to set against the reply.
  const platform::Ref<const PlayerDTO> playerBefore = _needs->PlayerData.LastPlayerDto().Value();
  const platform::Ref<const GameDTO> gameBefore = _needs->GameData.LastGameDto().Value();
  const auto response = co_await APIRequest("PerformQuestionMarkChoice", {Source::PerformQuestionMarkChoice}, NoMirror,
                                            [=](GameApi& api) { return api.PerformQuestionMarkChoice(request); });
  // The reward is derived from the states before and after, for the player and the run, and
  // returned beside the reply.
  co_return {response, GuessReward(playerBefore, response->Player, gameBefore, response->Game)};
}

Reply<EndGameResponse> GameEngineBridge::EndGame() {
  return APIRequest(__func__, {Source::EndGame}, NoMirror, [](GameApi& api) { return api.EndGame({}); });
}

Reply<PostSymbolPickRvOfferResponse> GameEngineBridge::HandlePostSymbolPickRvOffer(
    PostSymbolPickRvOfferRequest request) {
  return APIRequest(__func__, {Source::Sync}, NoMirror,
                    [=](GameApi& api) { return api.HandlePostSymbolPickRvOffer(request); });
}

Reply<StateRefreshResponse> GameEngineBridge::RequestRefreshGameState() {
  // MovesNothing sets this apart from requests such as RemoveSymbol, which have the same cause,
  // Sync, but leave the flag at its default.
  return APIRequest(__func__, {.SourceType = Source::Sync, .MovesNothing = true}, NoMirror,
                    [](GameApi& api) { return api.RefreshState(); });
}

Reply<PickEntityResponse> GameEngineBridge::PickEntity(PickEntityRequest request) {
  return APIRequest(__func__, {Source::Pick}, PlayerMirror, [=](GameApi& api) { return api.PickEntity(request); });
}

Reply<ProcessPreRelicPickStateResponse> GameEngineBridge::ProcessPreRelicPickState() {
  return APIRequest(__func__, {Source::ProcessPreRelicPick}, PlayerMirror,
                    [](GameApi& api) { return api.ProcessPreRelicPickState({}); });
}

Reply<RemoveSymbolResponse> GameEngineBridge::RemoveSymbol(InstanceId instanceId) {
  return APIRequest(__func__, {Source::Sync}, PlayerMirror,
                    [=](GameApi& api) { return api.RemoveSymbol({instanceId}); });
}

Reply<DuplicateSymbolInstanceResponse> GameEngineBridge::DuplicateSymbol(InstanceId instanceId) {
  return APIRequest(__func__, {Source::Sync}, PlayerMirror,
                    [=](GameApi& api) { return api.DuplicateSymbolInstance({instanceId}); });
}

Reply<ReplaceSymbolsResponse> GameEngineBridge::ReplaceSymbols(ReplaceSymbolsRequest request) {
  return APIRequest(__func__, {Source::Sync}, PlayerMirror, [=](GameApi& api) { return api.ReplaceSymbols(request); });
}

Reply<BoostSymbolInstancesResponse> GameEngineBridge::BoostSymbolInstances(BoostSymbolInstancesRequest request) {
  return APIRequest(__func__, {Source::Sync}, PlayerMirror,
                    [=](GameApi& api) { return api.BoostSymbolInstances(request); });
}

Reply<ActivateEntityManuallyResponse> GameEngineBridge::ActivateItem(InstanceId instanceId) {
  return APIRequest(__func__, {Source::Sync}, PlayerMirror,
                    [=](GameApi& api) { return api.ActivateEntityManually({instanceId}); });
}

Reply<GetTokensFromRvResponse> GameEngineBridge::GetRerollTokensFromRewardVideo() {
  return APIRequest(__func__, {Source::Sync}, PlayerMirror, [](GameApi& api) { return api.GetRerollTokensFromRv({}); });
}

Reply<GetTokensFromRvResponse> GameEngineBridge::GetRemoveTokensFromRewardVideo() {
  return APIRequest(__func__, {Source::Sync}, PlayerMirror, [](GameApi& api) { return api.GetRemoveTokensFromRv({}); });
}

Reply<ReviveResponse> GameEngineBridge::Revive(bool adWatched) {
  // adWatched becomes part of the request itself and doesn't change the cause, so a revival with
  // or without an advert has the cause Revive.
  return APIRequest(__func__, {Source::Revive}, PlayerMirror, [=](GameApi& api) { return api.Revive({adWatched}); });
}

Reply<ReviveResponse> GameEngineBridge::ReviveFromSpecialOffer(Grant grant, ReviveRewardData reviveRewardData,
                                                               std::string additionalInfo) {
  // The braces fill the cause by position: first SourceType, then AdditionalInfo. A field inserted
  // between them would shift this value.
  return APIRequest(__func__, {Source::ReviveFromSpecialOffer, additionalInfo}, PlayerMirror, [=](GameApi& api) {
    // Once gets the grant's name, so a second attempt with the same grant carries the same name.
    // The other methods that take a Grant do likewise.
    return api.Once(grant.Name()).ClientTrustReviveFromOffer({reviveRewardData});
  });
}

Reply<ExtendStageForEscapingLootGoblinResponse> GameEngineBridge::ExtendStageForEscapingLootGoblin(
    Grant grant, ExtendStageForEscapingLootGoblinRequest request) {
  return APIRequest(__func__, {Source::ExtendStageForEscapingLootGoblin}, PlayerMirror,
                    [=](GameApi& api) { return api.Once(grant.Name()).ExtendStageForEscapingLootGoblin(request); });
}

Reply<LetEscapingLootGoblinEscapeResponse> GameEngineBridge::LetEscapingLootGoblinEscape() {
  return APIRequest(__func__, {Source::Sync}, PlayerMirror,
                    [](GameApi& api) { return api.LetEscapingLootGoblinEscape({}); });
}

Reply<InGameShopRerollResponse> GameEngineBridge::RerollInGameShopOffers() {
  return APIRequest(__func__, {Source::RerollInGameShopOffers}, PlayerMirror,
                    [](GameApi& api) { return api.RerollInGameShopOffers({}); });
}

Reply<InGameShopCloseResponse> GameEngineBridge::CloseInGameShop() {
  return APIRequest(__func__, {Source::Sync}, PlayerMirror, [](GameApi& api) { return api.CloseInGameShop({}); });
}

Reply<InGameShopPurchaseResponse> GameEngineBridge::PurchaseInGameShopOffer(InGameShopPurchaseRequest request) {
  return APIRequest(__func__, {Source::PurchaseInGameShopOffer}, PlayerMirror,
                    [=](GameApi& api) { return api.PurchaseInGameShopOffer(request); });
}

Reply<InGameShopUpgradeSymbolResponse> GameEngineBridge::UpgradeSymbolInGameShop(
    InGameShopUpgradeSymbolRequest request) {
  // Shares its cause with PurchaseInGameShopOffer, so code that looks only at the cause can't tell
  // an upgrade from a purchase.
  return APIRequest(__func__, {Source::PurchaseInGameShopOffer}, PlayerMirror,
                    [=](GameApi& api) { return api.UpgradeSymbolInGameShop(request); });
}

Reply<BoosterPackPurchaseResponse> GameEngineBridge::PurchaseInGameShopBoosterPackOffer(
    InGameShopPurchaseBoosterPackRequest request) {
  // The engine's method has the same name as for ordinary offers; the type of the request selects
  // the overload, and with it the type of the reply.
  return APIRequest(__func__, {Source::PurchaseInGameShopBoosterPackOffer}, PlayerMirror,
                    [=](GameApi& api) { return api.PurchaseInGameShopOffer(request); });
}

Reply<BoosterPackPurchaseResponse> GameEngineBridge::PurchaseIapBoosterPack(Grant grant,
                                                                            IapBoosterPackPurchaseRequest request) {
  // Unlike PurchaseInGameShopBoosterPackOffer, this takes a grant and so goes through Once.
  return APIRequest(__func__, {Source::PurchaseIapBoosterPack}, PlayerMirror,
                    [=](GameApi& api) { return api.Once(grant.Name()).PurchaseIapBoosterPack(request); });
}

Reply<InGameShopWatchRvResponse> GameEngineBridge::WatchRvInGameShop(bool autoUpdatePlayer, bool autoUpdateGame) {
  // Here the caller chooses the mirrors: true and false hand over PlayerData but not GameData.
  // Both are bools filled in by position, so swapping them would still compile.
  return APIRequest(__func__, {Source::WatchRvInGameShop}, {autoUpdatePlayer, autoUpdateGame},
                    [](GameApi& api) { return api.WatchRvInGameShop({}); });
}

Reply<AddBoosterPackIapResponse> GameEngineBridge::AddBoosterIapInputState(AddBoosterPackIapRequest request) {
  // Both mirrors are handed over although MovesNothing is set: the flag belongs to the cause, and
  // APIRequest chooses the mirrors without looking at it.
  return APIRequest(__func__, {.SourceType = Source::Sync, .MovesNothing = true}, BothMirrors,
                    [=](GameApi& api) { return api.ClientTrustAddBoosterIapInputState(request); });
}

Reply<IapBoosterIsApplicableResponse> GameEngineBridge::IsIapBoosterPackApplicable() {
  // DontSend is only the cause; the call still goes through APIRequest like the others and returns
  // the engine's reply.
  return APIRequest(__func__, {Source::DontSend}, BothMirrors,
                    [](GameApi& api) { return api.IsIapBoosterPackApplicable({}); });
}

Reply<IapBoosterPackSkipResponse> GameEngineBridge::SkipIapBoosterPack() {
  return APIRequest(__func__, {Source::Sync}, BothMirrors, [](GameApi& api) { return api.SkipIapBoosterPack({}); });
}

Reply<AddInGameCurrencyRvResponse> GameEngineBridge::ClientTrustAddInGameShopTokensRvInputState(
    AddInGameCurrencyRvRequest request, std::string additionalInfo) {
  return APIRequest(__func__, {.SourceType = Source::Sync, .AdditionalInfo = additionalInfo, .MovesNothing = true},
                    BothMirrors, [=](GameApi& api) { return api.ClientTrustAddInGameShopTokensRvInputState(request); });
}

Reply<InGameCurrencyRvGetResponse> GameEngineBridge::GetInGameShopTokensRv(Grant grant, std::string additionalInfo) {
  return APIRequest(__func__, {Source::GetInGameShopTokensRv, additionalInfo}, BothMirrors,
                    [=](GameApi& api) { return api.Once(grant.Name()).GetInGameShopTokensRv({}); });
}

Reply<InGameCurrencyRvSkipResponse> GameEngineBridge::SkipInGameShopTokensRv() {
  return APIRequest(__func__, {Source::Sync}, BothMirrors, [](GameApi& api) { return api.SkipInGameShopTokensRv({}); });
}

platform::Task<std::int32_t> GameEngineBridge::GetEntityIntValueProvider(
    const IEntityMetadata& entityMetadata, const IValueProvider<std::int32_t>& valueProvider) {
  // Goes straight to the MetaBridge and not through APIRequest, so it names no cause or mirrors
  // and collects no stage events. Both arguments are passed on by reference, so the caller should
  // keep them alive until the task ends.
  return _needs->MetaBridge.GetEntityIntValueProvider(entityMetadata, valueProvider);
}

}  // namespace client
