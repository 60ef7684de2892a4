/*
 * Gathers a run's rewards and rebuilds their display from the whole list whenever some are added
 * or the owned relics change. Add filters and sorts the list and shows the node if anything is
 * left; Show then splits it into relics, which have a TypeId and become tiles, and the rest, which
 * becomes a line of texts.
 */
#include "client/screens/run_end/haul.h"

#include <algorithm>
#include <ranges>

#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/state/shop/currency_uses.h"
#include "client/ui/reward_icons/reward_icon_provider.h"
#include "client/ui/rewards/reward_item_display.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/text/text.h"
#include "client/utils/scene/node_extensions.h"
#include "platform/scene/component_type.h"

namespace client {

namespace {

constexpr std::size_t TilesThatFit = 3;
constexpr Term Others{"RunEnd/Other Relics"};

}  // namespace

void Haul::Describe(platform::Description<Haul>& type) {
  type.Members<&Haul::_best, &Haul::_currencies, &Haul::_currency>();
}

// A level can be taken right there, on the relic's own page.
void Haul::Start() {
  _relics->Owned().ObserveAnyChange().Subscribe([this] { Show(); }).AddTo(UntilDestroyed());
}

void Haul::Add(std::span<const ClientRewardData> rewards) {
  _rewards.insert(_rewards.end(), rewards.begin(), rewards.end());
  // By now chests are what was in them. Nobody is told of a currency that has no use yet.
  std::erase_if(_rewards, [this](const ClientRewardData& reward) {
    return reward.ChestId || !_currencyUses->IsOpen(reward.ClientRewardType).Value();
  });
  // Sorted again as a whole, because the new rewards were appended at the end. Show relies on this
  // order and walks it backwards.
  _rewards = SortedByWorth(_rewards, *_content);
  GetNode().SetActive(!_rewards.empty());
  Show();
}

void Haul::Show() const {
  // The old children have to be gone at once, since the last line of this method counts what is in
  // _currencies.
  DestroyAllChildrenNow(*_best);
  DestroyAllChildrenNow(*_currencies);
  const auto appeal = [this](const ClientRewardData& relic) { return _icons->StandsOut(relic); };
  ClientRewards relics;
  for (const ClientRewardData& reward : _rewards | std::views::reverse) {
    if (reward.TypeId) {
      // Relics that stand out go first, as true sorts before false under greater. upper_bound
      // inserts behind equals and so keeps the order of the walk: plain A, striking B, plain C,
      // striking D end up as B, D, A, C.
      relics.insert(std::ranges::upper_bound(relics, appeal(reward), std::greater(), appeal), reward);
    } else {
      _currency.Instantiate(*_currencies).SetText(_icons->ProvideVisualModel({&reward, 1})->DisplayTextWithIcon());
    }
  }
  for (const ClientRewardData& relic : relics | std::views::take(TilesThatFit))
    _tiles->CreateRewardItem(relic, *_best, {.ShowOnClick = true})->LetterForVellum();
  _best->SetActive(!relics.empty());
  // With 5 relics, 3 get tiles and the line ends with a text for the other 2. This text counts as
  // a child too, so it has to be added before the check below.
  if (relics.size() > TilesThatFit)
    _currency.Instantiate(*_currencies).SetText(Others(static_cast<std::int32_t>(relics.size() - TilesThatFit)));
  _currencies->SetActive(!_currencies->Children().empty());
}

}  // namespace client
