#include "client/run/stage/stage_gifts.h"

#include <algorithm>

#include "client/integration/mirrors/game_data.h"
#include "client/run/stage/stage_completed_data.h"
#include "client/state/shop/currency_uses.h"
#include "client/ui/rewards/reward_row.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/text/text.h"
#include "client/utils/async/pause.h"
#include "engine/model/enumerations/run_types.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/text/format.h"

namespace client {

using namespace platform;

namespace {
// Where they can be used tells more than what they are called.
constexpr Term ForPicks{"Stage/For Picks"};
constexpr Term ForTheSatchel{"Stage/For The Satchel"};
}  // namespace

void StageGifts::Describe(Description<StageGifts>& type) {
  type.Members<&StageGifts::_looks, &StageGifts::_growth, &StageGifts::_gifts, &StageGifts::_secondsOfGrowth,
               &StageGifts::_secondsToSee>();
}

void StageGifts::Inject(const GameDataController& gameData, const CurrencyUses& currencyUses) {
  _gameData = gameData;
  _currencyUses = currencyUses;
}

ClientRewards StageGifts::Of(const StageCompletedData& completed) const {
  ClientRewards gifts = completed.StageEndRewards;
  std::erase_if(gifts, [this](const ClientRewardData& reward) {
    return IsShownByCelebration(reward) || !_currencyUses->IsOpen(reward.ClientRewardType).Value();
  });
  if (completed.RerollTokenRewardCount > 0 && _gameData->GetFeature(engine::FeatureType::Reroll)) {
    gifts.push_back({ClientRewardType::RerollToken, completed.RerollTokenRewardCount});
  }
  if (completed.RemoveSymbolTokenRewardCount > 0 && _gameData->GetFeature(engine::FeatureType::Remove)) {
    gifts.push_back({ClientRewardType::RemoveToken, completed.RemoveSymbolTokenRewardCount});
  }
  return gifts;
}

Task<> StageGifts::HandOver(const StageCompletedData& completed) {
  const ClientRewards gifts = Of(completed);
  if (const auto& size = completed.NewBoardSize) {
    _growth->SetParams(Format("{0}×{1}", size->x, size->y));
    _looks->SetTrigger("Grow");
    co_await Pause(_secondsOfGrowth);
  }
  if (gifts.empty()) co_return;
  for (const ClientRewardData& gift : gifts) {
    const Weak<RewardItemDisplay> tile = _gifts->Add(gift);
    if (gift.ClientRewardType == ClientRewardType::RerollToken) tile->SetName(ForPicks());
    if (gift.ClientRewardType == ClientRewardType::RemoveToken) tile->SetName(ForTheSatchel());
  }
  // Nothing lies over a board that has been spun meanwhile.
  if (_gameData->SpinsAmountDoneInThisStage().Value() == 0) {
    _looks->SetTrigger("Show");
    co_await Pause(_secondsToSee);
    _looks->SetTrigger("Leave");
  }
  co_await _gifts->FlyRewards();
}

}  // namespace client
