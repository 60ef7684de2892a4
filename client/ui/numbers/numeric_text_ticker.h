// A number that counts to its new value, in game time. The label's text in the scene is the format: "{0:N0}".
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "platform/motion/tween.h"
#include "platform/scene/component.h"

namespace platform {
class Label;
}

namespace client {

class NumericTextTicker final : public platform::Component {
 public:
  std::int64_t DisplayedBalance() const { return _displayedBalance; }

  // Shows the number at once. With `cancelActiveTween`, the present count stops, and the next one begins at this
  // number.
  void SetAmount(std::int64_t toSet, bool cancelActiveTween);
  void ResetTicker() { SetAmount(0, true); }
  // If another count replaces this one, the task ends normally. Ends at once if the target doesn't change.
  platform::Task<> TickTo(std::int64_t newValue);
  platform::Task<> AddAmount(std::int64_t amount) { return TickTo(_targetBalance + amount); }

  static void Describe(platform::Description<NumericTextTicker>& type);

 private:
  void Awake() override;
  void SetAmountInternal(std::int64_t toSet);

  platform::Weak<platform::Label> _text;
  float _amountPerSecond = 200;
  float _maxAnimationTime = 1;

  std::int64_t _targetBalance = 0;
  std::int64_t _displayedBalance = 0;
  std::optional<std::string> _textOriginalTemplate;
  platform::Tween _count;
};

}  // namespace client
