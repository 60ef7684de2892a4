// Simulated adverts: each shows a notice from the game's world with a countdown. If the player closes a video early,
// there is no reward.
#pragma once

#include <deque>
#include <set>

#include "platform/async/task.h"
#include "platform/services/ad_mediation.h"
#include "sandbox/services/journal.h"

namespace sandbox {

class SimulatedAdverts final : public platform::IAdMediation {
 public:
  enum class Outcome { Watch, Skip, Fail, Throw, Silence };
  static constexpr int Seconds = 4;

  explicit SimulatedAdverts(Journal& journal) : _journal(journal) {}

  // For tests. Adverts take their results from the script. If it is empty, they show the sheet.
  std::deque<Outcome> Script;
  std::set<std::string, std::less<>> CappedPlacements;
  bool HasFill = true;

  void TrackNetworkState(bool isTracked) override;
  void SetMetaData(std::string_view key, std::string_view value) override;
  void Initialize(std::string_view applicationKey) override;
  void OnApplicationPause(bool isPaused) override;
  void LoadInterstitial() override;
  bool IsReady(platform::AdType type) const override { return HasFill && _loaded.contains(type); }
  bool IsPlacementCapped(platform::AdType, std::string_view placement) const override {
    return CappedPlacements.contains(placement);
  }
  void Show(platform::AdType type, std::string_view placement) override;

 private:
  platform::Task<> Start();
  platform::Task<> Load(platform::AdType type);
  platform::Task<> Play(platform::AdType type, std::optional<Outcome> scripted);
  platform::Task<Outcome> ShowNotice(platform::AdType type);

  Journal& _journal;
  std::set<platform::AdType> _loaded;
  std::size_t _noticesShown = 0;
};

}  // namespace sandbox
