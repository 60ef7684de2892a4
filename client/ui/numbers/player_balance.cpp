#include "client/ui/numbers/player_balance.h"

#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/ui/numbers/numeric_text_ticker.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;

void PlayerBalance::OnEnable() {
  const ReadOnlyReactiveProperty<std::int64_t>& shown = Resource().Visual();
  _textTicker->SetAmount(shown.Value(), true);
  shown.Subscribe([this](std::int64_t value) { TickTo(value); }).AddTo(UntilDisabled());
}

const VisualResource<std::int64_t>& PlayerBalance::Resource() const {
  if (_isStageCurrency) return _needs->GameData->StageCurrency();
  if (_type == engine::MetaGameResourceType::HardCurrency) return _needs->PlayerData.HardCurrency();
  if (_type == engine::MetaGameResourceType::SoftCurrency) return _needs->PlayerData.SoftCurrency();
  throw Exception("There is no balance of " + platform::ToString(_type));
}

void PlayerBalance::TickTo(std::int64_t newValue) {
  if (_skipAnimationIfGoingDown && newValue < _textTicker->DisplayedBalance()) {
    _textTicker->SetAmount(newValue, true);
  } else {
    _textTicker->TickTo(newValue).Forget();
  }
}

void PlayerBalance::Describe(Description<PlayerBalance>& type) {
  type.Members<&PlayerBalance::_isStageCurrency, &PlayerBalance::_skipAnimationIfGoingDown, &PlayerBalance::_type,
               &PlayerBalance::_textTicker>();
}

}  // namespace client
