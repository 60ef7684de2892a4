// A villain who takes a good part of the toll in one spin is caught in the act: before the others are paid, the coins
// fly to him from those who have earned them, and he gloats over their sum. So is one who spits out as much.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "client/utils/audio/audio_clip_fx_pack.h"
#include "engine/model/entity/instance_id.h"
#include "engine/model/primitives/vector2.h"
#include "platform/scene/component.h"
#include "platform/scene/template.h"

namespace platform {
class Animator;
class Image;
class Label;
}  // namespace platform

namespace client {

class GameDataController;
class NumericTextTicker;
class SlotMachine;
class SpinContext;

class Raid final : public platform::Component {
 public:
  void Inject(const SlotMachine& slotMachine, const SpinContext& spins, const GameDataController& run);

  // Of the spin that is being counted. What is small is told by its tag alone.
  platform::Task<> TryShow() const;

  static void Describe(platform::Description<Raid>& type);

 private:
  struct Act {
    engine::InstanceId Villain;
    std::int64_t Coins = 0;
    bool Gives = false;
  };
  std::optional<Act> GreatestAct() const;
  // Who has lost most to him comes first.
  std::vector<engine::SimpleVector2Int> VictimsOf(engine::InstanceId robber) const;
  void ShowVillain(const Act& act, platform::Vector2 position) const;
  platform::Task<> SendLoot(platform::Vector2 from, platform::Vector2 to, float delay) const;

  float _leastShare = 0.08f;  // of the toll, if it is also a third of what he leaves
  float _seconds = 1;
  platform::Template<> _loot;
  float _secondsOfFlight = 0.25f;
  platform::Weak<platform::Animator> _animator;  // has the triggers Gloats and SpitsOut
  platform::Weak<platform::Node> _villain;
  platform::Weak<platform::Image> _picture;
  platform::Weak<platform::Label> _words;
  platform::Weak<platform::Image> _tag;  // of the sum
  platform::Weak<NumericTextTicker> _sum;

  platform::Ptr<const SlotMachine> _slotMachine;
  platform::Ptr<const SpinContext> _spins;
  platform::Ptr<const GameDataController> _run;
};

}  // namespace client
