// Queries with which the client gets values for showing content: `co_await api.Get(GetIsUnlockedRequest{locker})`. They
// use the stored player and the player's last run, and change neither. But values that need random draws take them. If
// a query cannot be answered, that is logged and the response has no body.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/contracts/context.h"
#include "engine/contracts/rewards.h"
#include "engine/dto/responses/response.h"
#include "platform/core/function_ref.h"
#include "platform/core/ordered_map.h"

namespace engine {

class IContentLocker;
class IEntityMetadata;
class NumericContentLocker;

template <class TBody>
struct GetResponse {
  std::optional<TBody> Body;
  ResponseResultType ResultType = ResponseResultType::Fail;
};

// ---- Values that content computes

template <class T>
struct GetValueProviderResponse {
  T Value;
};

template <class T>
struct GetContextlessValueProviderRequest {
  using Body = GetValueProviderResponse<T>;
  platform::Ptr<const IValueProvider<T>> ValueProvider;

  Body Handle(const IGameContext& context) const { return {ValueProvider->Get(context)}; }
};

// Evaluates values with this entity as source and target, on no board and in no inventory. Without a count, the entity
// is a new one.
const IGameSpinContext& ContextOnEntity(const IGameContext& context, const IEntityMetadata& entityMetadata,
                                        std::optional<std::int32_t> count = {});

template <class T>
struct GetValueProviderOnEntityRequest {
  using Body = GetValueProviderResponse<T>;
  platform::Ptr<const IValueProvider<T>> ValueProvider;
  platform::Ptr<const IEntityMetadata> EntityMetadata;

  Body Handle(const IGameContext& context) const {
    return {ValueProvider->Get(ContextOnEntity(context, *EntityMetadata))};
  }
};

struct GetConcreteRewardsResponse {
  ConcreteRewards ConcreteRewardsData;
};
struct GetConcreteRewardsRequest {
  using Body = GetConcreteRewardsResponse;
  platform::Ptr<const IPlayerReward> Reward;

  Body Handle(const IGameContext& context) const { return {Reward->CreateConcreteRewards(context)}; }
};

// ---- The run's current question mark

struct GetQuestionMarkOptionEligibilityResponse {
  std::vector<bool> QuestionMarkEligibility;  // one for each option
};
struct GetQuestionMarkOptionEligibilityRequest {
  using Body = GetQuestionMarkOptionEligibilityResponse;

  std::optional<Body> Handle(const IGameContext& context) const;
};

// ---- What the player has unlocked

struct GetContentLockerProgressRequestBody {
  std::int64_t Progress = 0;
};
struct GetContentLockerProgressRequest {
  using Body = GetContentLockerProgressRequestBody;
  platform::Ptr<const NumericContentLocker> ContentLocker;

  Body Handle(const IGameContext& context) const;
};

struct GetIsUnlockedResponseBody {
  bool IsUnlocked = false;
};
struct GetIsUnlockedRequest {
  using Body = GetIsUnlockedResponseBody;
  platform::Ptr<const IContentLocker> ContentLocker;

  Body Handle(const IGameContext& context) const;
};
struct GetIsEntityUnlockedRequest {
  using Body = GetIsUnlockedResponseBody;
  platform::Ptr<const IEntityMetadata> EntityMetadata;

  Body Handle(const IGameContext& context) const;
};

struct GetAllUnlockedEntityIdsBody {
  platform::OrderedSet<platform::Guid> UnlockedIds;
};
struct GetAllUnlockedEntityIdsRequest {
  using Body = GetAllUnlockedEntityIdsBody;

  Body Handle(const IGameContext& context) const;
};

// ---- How queries are executed

void ExecuteQuery(IGameContainer& container, platform::FunctionRef<void(const IGameContext&)> handle);

template <class TRequest>
GetResponse<typename TRequest::Body> GetCommandWrapper(IGameContainer& container, const TRequest& request) {
  GetResponse<typename TRequest::Body> response;
  ExecuteQuery(container, [&](const IGameContext& context) { response.Body = request.Handle(context); });
  if (response.Body) response.ResultType = ResponseResultType::Ok;
  return response;
}

}  // namespace engine
