/*
 * Asks the engine questions on behalf of the client. The methods wrap their arguments in a typed
 * request and pass it to Get. The last two also wait for the answer and unwrap it, so their
 * callers get a plain value and don't see whether a Body was there.
 */
#include "client/infra/content/assets/question_mark_asset.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/requests/response_validity.h"
#include "client/integration/bridge/meta_engine_bridge.h"
#include "client/integration/engine_host/engine_host.h"
#include "engine/model/entity/entity_group.h"

namespace client {

using namespace engine;

IGameContainer& MetaEngineBridge::Engine() { return _engine->Container(); }

// Called for what IsValidResponse does on a refusal. Its verdict is dropped.
void MetaEngineBridge::ReportIfRefused(ResponseResultType result) { IsValidResponse(result); }

QueryReply<GetIsUnlockedResponseBody> MetaEngineBridge::IsUnlocked(GetIsUnlockedRequest request) {
  return Get(request);
}

QueryReply<GetIsUnlockedResponseBody> MetaEngineBridge::IsUnlocked(GetIsEntityUnlockedRequest request) {
  return Get(request);
}

QueryReply<GetContentLockerProgressRequestBody> MetaEngineBridge::GetContentLockerProgress(
    GetContentLockerProgressRequest request) {
  return Get(request);
}

QueryReply<GetConcreteRewardsResponse> MetaEngineBridge::GetConcreteReward(GetConcreteRewardsRequest request) {
  return Get(request);
}

QueryReply<GetQuestionMarkOptionEligibilityResponse> MetaEngineBridge::IsQuestionOptionIsEligible() {
  return Get(GetQuestionMarkOptionEligibilityRequest{});
}

QueryReply<GetValueProviderResponse<platform::Ref<const EntityGroup>>> MetaEngineBridge::GetEntityGroup(
    const IEntityMetadata& entity, const IValueProvider<platform::Ref<const EntityGroup>>& group) {
  // The request holds the addresses of both arguments, so they must live until the query is
  // answered. The provider comes first, then the entity.
  return Get(GetValueProviderOnEntityRequest<platform::Ref<const EntityGroup>>{&group, &entity});
}

platform::Task<platform::OrderedSet<platform::Guid>> MetaEngineBridge::GetAllUnlockedEntityIds() {
  const auto response = co_await Get(GetAllUnlockedEntityIdsRequest{});
  // An answer without a Body gives an empty set.
  co_return response.Body.value_or(GetAllUnlockedEntityIdsBody{}).UnlockedIds;
}

platform::Task<std::int32_t> MetaEngineBridge::GetEntityIntValueProvider(
    const IEntityMetadata& entityMetadata, const IValueProvider<std::int32_t>& valueProvider) {
  // As in GetEntityGroup, both arguments must outlive the awaited query.
  const auto response = co_await Get(GetValueProviderOnEntityRequest<std::int32_t>{&valueProvider, &entityMetadata});
  // A result of 0 means either that the provider's value is 0 or that the answer had no Body.
  co_return response.Body ? response.Body->Value : 0;
}

}  // namespace client
