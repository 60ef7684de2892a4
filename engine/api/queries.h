// What the client asks in order to show content: `co_await api.Get(GetIsUnlockedRequest{locker})`. Queries are about
// the stored player and the run that they were in last, and change neither; but what draws random numbers draws them.
// One that cannot be answered is logged, and has no body.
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

// As one of that entity would see it, on no board and in no inventory. Without a count it is a fresh one.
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

// ---- The question mark that the run waits at

struct GetQuestionMarkOptionEligibilityResponse {
  std::vector<bool> QuestionMarkEligibility;  // of each option
};
struct GetQuestionMarkOptionEligibilityRequest {
  using Body = GetQuestionMarkOptionEligibilityResponse;

  std::optional<Body> Handle(const IGameContext& context) const;
};

// ---- What is open to the player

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

// ---- Their way through the engine

void ExecuteQuery(IGameContainer& container, platform::FunctionRef<void(const IGameContext&)> handle);

template <class TRequest>
GetResponse<typename TRequest::Body> GetCommandWrapper(IGameContainer& container, const TRequest& request) {
  GetResponse<typename TRequest::Body> response;
  ExecuteQuery(container, [&](const IGameContext& context) { response.Body = request.Handle(context); });
  if (response.Body) response.ResultType = ResponseResultType::Ok;
  return response;
}

}  // namespace engine
