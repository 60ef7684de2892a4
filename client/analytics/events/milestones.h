// Analytics events for things that a player does for the first time, and for the start of a run. Before a first-time
// event is sent, its flag in AnalyticsDataManagerV2 must be set.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "client/analytics/events/analytics_event.h"
#include "engine/model/enumerations/entity_types.h"
#include "engine/model/enumerations/run_types.h"

namespace client {

struct FirstOpenAnalyticsEventV2 {
  static std::string Name() { return "v2_first_open"; }
};

struct FirstPreloaderLoadedAnalyticsEventV2 {
  static std::string Name() { return "v2_first_preloader_loaded"; }
};

struct FirstNewGameStartedEventV2 {
  static std::string Name() { return "v2_first_new_game_started"; }
};

struct NewGameStartedEventV2 {
  std::int32_t WorldIndex = 0;  // -1 if unknown
  bool IsChallenge = false;     // a tournament run
  platform::Guid WorldId;
  engine::HeroType HeroTypeName{};
  bool DidCompleteWorld = false;
  bool IsEndingPreviousGame = false;

  static std::string Name() { return "new_game_started"; }
  AnalyticsParameters Parameters() const {
    return {{"WorldIndex", WorldIndex},
            {"IsChallenge", IsChallenge},
            {"WorldId", WorldId.ToString()},
            {"HeroTypeName", HeroTypeName},
            {"DidCompleteWorld", DidCompleteWorld},
            {"IsEndingPreviousGame", IsEndingPreviousGame}};
  }
};

struct FirstSpinEventV2 {
  static std::string Name() { return "v2_first_spin_click"; }
};

struct FirstPickEventV2 {
  engine::RarityType RarityTypeName{};
  platform::Guid Chosen;
  std::vector<platform::Guid> Options;  // at least two; a third is reported only if it is the last
  std::optional<platform::Guid> EntityBoosterId;

  static std::string Name() { return "v2_first_pick"; }
  AnalyticsParameters Parameters() const;
};

struct FirstPurchaseEventV2 {
  std::string ProductId;

  static std::string Name() { return "v2_first_purchase"; }
  AnalyticsParameters Parameters() const { return {{"ProductId", ProductId}}; }
};

struct FirstWorldCleared2EventV2 {
  static std::string Name() { return "v2_first_world_clear_2"; }
};

struct FirstWorldCleared3EventV2 {
  static std::string Name() { return "v2_first_world_clear_3"; }
};

struct FirstWorldCleared4EventV2 {
  static std::string Name() { return "v2_first_world_clear_4"; }
};

}  // namespace client
