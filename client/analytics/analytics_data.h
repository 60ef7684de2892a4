// What analytics events say about the player: ids that are valid until the game is closed, and counters and flags that
// are stored on the device. Each change is written to the preferences at once, but other code saves these to disk.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "client/utils/data/json_pref_fields.h"
#include "platform/async/task.h"
#include "platform/core/described.h"

namespace client {

struct AnalyticsSavedDataV2 : platform::Object {
  std::int32_t SessionNumber = 0;  // counts starts of the game, not the sessions of session.h
  std::int32_t GameNumber = 0;     // the hero's run number at the last start of a run
  bool SentFirstOpen = false;
  bool SentFirstPreloader = false;
  bool SentFirstGameStarted = false;
  bool SentFirstSpin = false;
  bool SentFirstSymbolPick = false;
  bool SentFirstPurchase = false;
  bool SentFirstWorld2Cleared = false;
  bool SentFirstWorld3Cleared = false;
  bool SentFirstWorld4Cleared = false;

  static void Describe(platform::Description<AnalyticsSavedDataV2>& type);
};

class AnalyticsDataManagerV2 {
 public:
  AnalyticsDataManagerV2();

  // To be called once at each start of the game.
  void Init(std::string appOpenId);
  void OnNewGameStarted(std::int64_t runNumber);
  void OnEngineIdChanged(std::string engineId);
  // Returns the id's hash. If the text isn't a GUID, logs an error, returns 0 and keeps the last hash.
  std::int64_t SetLastRequestId(std::string requestId);

  // Sets the flag, and returns true if it wasn't set before: `if
  // (data.IsFirstTime(&AnalyticsSavedDataV2::SentFirstSpin)) …`
  bool IsFirstTime(bool AnalyticsSavedDataV2::* sentFlag);
  const AnalyticsSavedDataV2& Saved() { return *_analyticsSavedDataV2.Value(); }

  const std::string& AppOpenId() const { return _appOpenId; }
  // Empty until they are known.
  const std::string& ABTestId() const { return _abTestId; }
  const std::optional<std::string>& PlayerId() const { return _playerId; }
  std::int64_t PlayerIdAsLong() const { return _playerIdAsLong; }
  const std::optional<std::string>& LastRequestId() const { return _lastRequestId; }
  std::int64_t LastRequestIdAsLong() const { return _lastRequestIdAsLong; }

 private:
  platform::Task<> LookUpAbTest();

  ClassPlayerPrefField<AnalyticsSavedDataV2> _analyticsSavedDataV2;
  std::string _appOpenId;
  std::string _abTestId;
  std::optional<std::string> _playerId;
  std::int64_t _playerIdAsLong = 0;
  std::optional<std::string> _lastRequestId;
  std::int64_t _lastRequestIdAsLong = 0;
};

}  // namespace client
