#include "client/run/stage/stage_gifts.h"

#include <algorithm>

#include "client/integration/mirrors/game_data.h"
#include "client/run/stage/stage_completed_data.h"
#include "client/state/shop/currency_uses.h"
#include "client/ui/rewards/reward_row.h"
#include "client/ui/text/text.h"
#include "client/utils/async/pause.h"
#include "engine/model/enumerations/run_types.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/text/format.h"

namespace client {

using namespace platform;

void StageGifts::Describe(Description<StageGifts>& type) {
  type.Members<&StageGifts::_looks, &StageGifts::_growth, &StageGifts::_gifts, &StageGifts::_secondsToSee>();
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
  const auto& size = completed.NewBoardSize;
  if (gifts.empty() && !size) co_return;
  _growth->GetNode().SetActive(size.has_value());
  if (size) _growth->SetParams(Format("{0}×{1}", size->x, size->y));
  _gifts->GetNode().SetActive(!gifts.empty());
  _gifts->Add(gifts);
  _looks->SetTrigger("Show");
  co_await Pause(_secondsToSee);
  _looks->SetTrigger("Leave");
  co_await _gifts->FlyRewards();
}

}  // namespace client
