// A run of an experienced player. It contains only what a test gives it.
#pragma once

#include "engine/config/entities/booster_metadata.h"
#include "engine/config/entities/booster_pack.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/model/board/entity_decorator.h"
#include "tests/support/api_bench.h"

namespace engine {

struct RunRequestsBench : testing::Test, ApiBench {
  static constexpr InstanceId Nobody = 9999;

  RunRequestsBench() {
    StartRun();
    Game().Inventory.Symbols().clear();
    for (const auto& [feature, name] : platform::NamedValues<FeatureType>()) {
      Game().GameSessionData.Features.ToggleStates[feature] = true;
    }
  }

  InstanceId Own(std::string_view name, bool isUpgraded = false, std::optional<platform::Guid> booster = {}) {
    return Get<EntityFactory>()
        .Create(Context(), SymbolMetadataReferences(IdOf(name), booster, isUpgraded))
        ->InstanceId();
  }
  platform::Ptr<Symbol> Owned(InstanceId id) { return Game().Inventory.GetSymbolByInstanceId(id); }
  platform::Guid Booster(std::size_t index = 0) { return Content.EntityBoosters.at(index)->Id; }
  // The first booster pack of that type, and with that number of boosts if it is given.
  platform::Guid Pack(BoosterPackType type, std::optional<std::int32_t> amount = {}) {
    const auto fits = [&](const auto& pack) {
      return pack->Type == type && pack->BoostAmount == amount.value_or(pack->BoostAmount);
    };
    return (*std::ranges::find_if(Content.BoosterPacks, fits))->Id;
  }

  template <class Response>
  platform::Ref<Response> Expect(ResponseResultType result, Reply<Response> answer) {
    const auto response = (*this)(std::move(answer));
    EXPECT_EQ(response->Result, result);
    return response;
  }

  // Checks that the request fails, logs the reason, and changes nothing.
  template <class Send>
  void ExpectFailure(std::string_view reason, Send send, ResponseResultType result = ResponseResultType::Fail) {
    SCOPED_TRACE(reason);
    EXPECT_THAT(ExpectRefused(result, send), testing::Contains(testing::HasSubstr(reason)));
  }
};

}  // namespace engine
