// The player's progress in the season: the bar to the next milestone and, after the last one, the medals that become
// gems.
#pragma once

#include <vector>

#include "client/screens/season_pass/season_models.h"
#include "client/utils/time/timer.h"
#include "platform/scene/component.h"

namespace client {

class AlreadyLocalizedVxText;
class ClientTimeProvider;
class ProgressBarController;
class SeasonPassContext;
class VxTextTemplate;

// Updates itself while it is visible. If the season ends, it doesn't change. Its texts are optional.
class SeasonPassProgressBarController final : public platform::Component {
 public:
  struct Needs {
    const SeasonPassContext& SeasonPass;
    const VarnholdResourceProvider& Resources;
    const ClientTimeProvider& Clock;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<SeasonPassProgressBarController>& type);

 private:
  void OnEnable() override;
  void OnDisable() override { _timer.Dispose(); }
  void Show(const engine::SeasonPassDTO& season);
  void Fill(const engine::SeasonPassDTO& season);
  void StartCountdown(platform::DateTime end);
  void SyncTimeLeft(std::int32_t secondsLeft) const;

  platform::Weak<ProgressBarController> _progressBarController;
  platform::Weak<AlreadyLocalizedVxText> _seasonPassText;
  platform::Weak<VxTextTemplate> _timeUntilSeasonPassEnd;
  platform::Weak<VxTextTemplate> _vaultProgressText;
  std::vector<platform::Weak<platform::Node>> _hideInVault;
  std::vector<platform::Weak<platform::Node>> _showOnVault;

  platform::Late<Needs> _needs;
  platform::DateTime _endOfShownSeason;
  Timer _timer;
};

class SeasonPassVaultView final : public platform::Component {
 public:
  void Show(const SeasonPassVaultModel& model) const;

  static void Describe(platform::Description<SeasonPassVaultView>& type);

 private:
  platform::Weak<VxTextTemplate> _seasonPassVaultInfoText;
  platform::Weak<platform::Node> _getPremiumPassButton;
  platform::Weak<VxTextTemplate> _bonusText;
};

}  // namespace client
