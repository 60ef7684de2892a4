#include "client/screens/chests/unseen_chests.h"

#include "client/contracts/screens/chests.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/content/resource_provider.h"

namespace client {

void ChestsGifts::Describe(platform::Description<ChestsGifts>& type) {
  type.Member<&ChestsGifts::Finest>("First").Member<&ChestsGifts::Chests>("Chests").Member<&ChestsGifts::Rewards>(
      "Rewards");
}

void UnseenChests::Note(const GatchaOpenModel& opening) {
  ChestsGifts& gifts = *_gifts.Value();
  gifts.Finest = opening.ChestData->Id();
  ++gifts.Chests;
  for (const ClientRewardData& reward : opening.Rewards) gifts.Rewards.push_back(RunDiaryPage::Entry::Of(reward));
  _gifts.SaveChanges();
}

void UnseenChests::SetSeen() {
  *_gifts.Value() = ChestsGifts();
  _gifts.SaveChanges();
}

platform::Ref<GatchaOpenModel> UnseenChests::Opening() {
  const ChestsGifts& gifts = *_gifts.Value();
  const auto chest = gifts.Finest ? _resourceProvider.GetRelicChestAsset(*gifts.Finest) : nullptr;
  if (!chest) return nullptr;
  const auto opening = platform::Make<GatchaOpenModel>();
  opening->ChestData = chest;
  opening->Chests = gifts.Chests;
  for (const auto& entry : gifts.Rewards) opening->Rewards.push_back(entry.ToReward());
  opening->Rewards = SortedByWorth(opening->Rewards, _resourceProvider);
  return opening;
}

platform::Task<bool> UnseenChestsGreeter::TryShow(PopupMoment) {
  if (!_unseen.HasAny()) co_return false;
  co_return co_await ShowUnseenChests(_scenes);
}

}  // namespace client
