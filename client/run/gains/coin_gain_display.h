// The coins that one cell or relic has paid. The text pops up, stays for a moment, flies into the summary, and returns
// to its pool.
#pragma once

#include <cstdint>
#include <string>

#include "platform/scene/component.h"
#include "platform/scene/pool.h"

namespace platform {
class Animator;
class Label;
}  // namespace platform

namespace client {

class GainSummaryDisplay;

class CoinGainDisplay final : public platform::Component {
 public:
  struct Needs {
    platform::Pool<CoinGainDisplay>& Displays;
    GainSummaryDisplay& Summary;
  };

  static constexpr std::int32_t FinishedDisplayValueIndicator = 999;

  // Both times are in game time. If DisplayTime is 0, the text stays until the player collects it.
  struct Showing {
    float DisplayTime = 0;
    float CollectTime = 0;
    bool IsInAutoSpin = false;  // the coins are counted without flying
    std::string Format = "{0}";
    platform::Vector2 Room;  // of a cell; the text is small enough not to reach into the next one
  };

  void Inject(const Needs& needs);

  platform::Task<> Display(platform::Vector2 position, std::int64_t amount, const Showing& showing);
  platform::Task<> AddMultiplier(float multiplier);
  platform::Task<> ManualCollect(float collectTime, bool isInAutoSpin);
  void ShowRiseDisplayAnimation() const;

  static void Describe(platform::Description<CoinGainDisplay>& type);

 private:
  platform::Task<> Collect(float displayTime, float collectTime, bool isInAutoSpin);
  std::int64_t Coins() const;
  void ShowCoins() const;
  void Place(platform::Vector2 position, platform::Vector2 room) const;

  platform::Weak<platform::Node> _body;
  platform::Weak<platform::Label> _text;
  platform::Weak<platform::Animator> _animator;
  float _waitTimeBeforeShowValueChangeValue = 0.1f;

  platform::Late<Needs> _needs;
  platform::Weak<GainSummaryDisplay> _summary;  // may be destroyed before the coins arrive
  std::int64_t _amount = 0;
  float _multiplier = 1;
  std::int32_t _timesAddedMultiplierWhileDisplaying = 0;
  std::string _format;
};

}  // namespace client
