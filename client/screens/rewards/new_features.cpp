#include "client/screens/rewards/new_features.h"

#include <algorithm>

#include "client/contracts/screens/daily_rewards.h"
#include "client/contracts/screens/unlock_sequence.h"
#include "client/infra/requests/unlock_query.h"

namespace client {

bool NewFeaturesGreeter::WasTold(UnlockFeaturesType feature) { return std::ranges::count(_told.Value(), feature) > 0; }

NewFeaturesGreeter::Features NewFeaturesGreeter::Open() const {
  const auto open = _unlocks.FeaturesWhose([this](auto lock) { return IsUnlocked(_bridge, *lock); });
  return {open.begin(), open.end()};
}

void NewFeaturesGreeter::SetTold(UnlockFeaturesType feature) {
  if (WasTold(feature)) return;
  Features told = _told.Value();
  told.push_back(feature);
  _told.Set(std::move(told));
}

platform::Task<bool> NewFeaturesGreeter::TryShow(PopupMoment) {
  for (const UnlockFeaturesType feature : Open()) {
    if (WasTold(feature)) continue;
    SetTold(feature);
    // What sells doesn't call for the player: its tab lights up.
    if (feature == UnlockFeaturesType::Shop || feature == UnlockFeaturesType::SeasonPass) continue;
    // The gift itself says best what has opened.
    co_await (feature == UnlockFeaturesType::DailyReward ? ShowDailyReward(_scenes)
                                                         : ShowUnlockSequence(_scenes, {{feature}}));
    co_return true;
  }
  co_return false;
}

}  // namespace client
