#include "client/screens/rewards/new_features.h"

#include <algorithm>

#include "client/contracts/screens/unlock_sequence.h"
#include "client/infra/requests/unlock_query.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "engine/dto/player_dto.h"
#include "engine/model/lockers/content_locker.h"

namespace client {

namespace {

using enum UnlockFeaturesType;
// Who has been there needs no herald.
constexpr std::pair<UnlockFeaturesType, std::string_view> Places[] = {{Shop, "Shop"},
                                                                      {RelicTab, "Equipment"},
                                                                      {SeasonPass, "DailyQuestsAndSeasonPass"},
                                                                      {DailyQuest, "DailyQuests"},
                                                                      {DailyQuest, "DailyQuestsAndSeasonPass"},
                                                                      {Tournament, "TournamentCenter"},
                                                                      {Achievements, "Achievements"},
                                                                      {Achievements, "DailyQuestsAndSeasonPass"}};

}  // namespace

bool NewFeaturesGreeter::HasToldOf(UnlockFeaturesType feature) {
  return std::ranges::count(StructPlayerPrefField<Features>(Told).Value(), feature) > 0;
}

NewFeaturesGreeter::Features NewFeaturesGreeter::Open() const {
  auto open = _unlocks.FeaturesWhose([this](auto lock) { return IsUnlocked(_bridge, *lock); });
  if (!open.Contains(SeasonPass)) open.Remove(Achievements);  // their page is one of the season's
  return {open.begin(), open.end()};
}

NewFeaturesGreeter::Features NewFeaturesGreeter::Untold() {
  Features features = Open();
  constexpr UnlockFeaturesType silent[] = {Shop, DailyReward, RelicTab, ConsecutiveLogins};
  std::erase_if(features, [&](auto feature) { return std::ranges::count(silent, feature) > 0 || HasToldOf(feature); });
  std::ranges::sort(features);  // the season before its pages
  return features;
}

void NewFeaturesGreeter::SetTold(UnlockFeaturesType feature) {
  if (HasToldOf(feature)) return;
  Features told = _told.Value();
  told.push_back(feature);
  _told.Set(std::move(told));
}

NewFeaturesGreeter::Features NewFeaturesGreeter::OpeningTomorrow() const {
  const double age = (_clock.GetCurrentUtcDateTime() - _player.LastPlayerDto().Value()->CreationDateTime).TotalDays();
  auto features = _unlocks.FeaturesWhose([age](auto lock) {
    const auto days = platform::As<const engine::DaysSinceInstallContentLocker>(lock);
    return days && days->Target > age && days->Target <= age + 1;
  });
  for (const UnlockFeaturesType comesByItself : {Shop, ConsecutiveLogins}) features.Remove(comesByItself);
  return {features.begin(), features.end()};
}

void NewFeaturesGreeter::Initialize() {
  // Whoever comes from before this was kept knows what is open by then.
  _told.Value();
  _scenes.OpenedScenesIndex()
      .ObserveAdd()
      .Subscribe([this](const auto& opened) {
        for (const auto& [feature, scene] : Places) {
          // The season's tab is there before the quests and the achievements in it.
          if (opened.Value == scene && std::ranges::count(Open(), feature) > 0) SetTold(feature);
        }
      })
      .AddTo(_subscriptions);
}

platform::Task<bool> NewFeaturesGreeter::TryShow(PopupMoment moment) {
  // Between two runs, or as the player comes back to one, which may last for days.
  if (!moment.IsNewGameStart && !moment.DidStartFromAppLaunch) co_return false;
  if (_run.IsInTournament()) co_return false;  // whoever has joined a race wants to sail
  const Features untold = Untold();
  if (untold.empty()) co_return false;
  SetTold(untold[0]);
  co_await ShowUnlockSequence(_scenes, {{untold[0]}});
  co_return true;
}

}  // namespace client
