// The season's page: a row for each milestone, the gems for further medals, and the offer of the premium pass. It
// updates itself while it is visible, and is empty if there is no season. A claim that has begun is completed even if
// the page closes.
#pragma once

#include <map>
#include <vector>

#include "client/screens/season_pass/milestone_row.h"
#include "client/ui/scroll/pooled_scroll.h"
#include "client/utils/data/single_execution_gate.h"
#include "platform/scene/pool.h"

namespace client {

class EarnedPrizes;
class PremiumPassSale;
class RewardsSummaryWindow;
class ScenesController;
class SeasonPassContext;
class SeasonPassVaultView;

class SeasonPassWindowController final : public platform::Component, public IPooledScrollProvider {
 public:
  struct Needs {
    SeasonPassContext& SeasonPass;
    const PremiumPassSale& Sale;
    const VarnholdResourceProvider& Resources;
    const EarnedPrizes& Prizes;
    ScenesController& Scenes;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<SeasonPassWindowController>& type);

 private:
  using Row = SeasonPassMilestoneRowView;

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;

  void OnSeasonPassChange() const;
  void OnGetPremiumPassButtonClicked();

  SeasonPassMilestoneRowModel RowModel(int index) const;
  void Rebind();
  void OnMilestoneChange(int index);
  void Spawn(int index, platform::Node& container) override;
  void Despawn(int index) override;
  platform::Task<> ScrollToWhatIsNext();

  platform::Task<> OnMilestoneClaimClicked(int index, SeasonPassMilestoneType tier);

  platform::Template<Row> _rowTemplate;
  platform::Weak<PooledScroll> _pooledScroll;
  platform::Weak<platform::Image> _background;
  platform::Weak<SeasonPassVaultView> _openVault;
  platform::Weak<SeasonPassVaultView> _closedVault;
  platform::Weak<RewardsSummaryWindow> _rewardsSummaryWindow;
  // Only one of these three is visible.
  platform::Weak<platform::Node> _whileOnSale;
  platform::Weak<platform::Node> _whenBought;
  platform::Weak<platform::Node> _whenNotOnSale;

  platform::Late<Needs> _needs;
  platform::Ptr<platform::Pool<Row>> _pool;
  std::map<int, platform::Weak<Row>> _shownRows;  // by milestone
  SingleExecutionGate _claims;
};

}  // namespace client
