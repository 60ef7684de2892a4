// What stays of a spin until the next, or the next stage: its sum, in the summary's place on the board's rod, with a
// picture of whoever has paid most of it, and a light in the cells that stood out, with what they have paid or taken.
// The sum opens the page of its payments, so it comes when the board is free to be tapped.
#pragma once

#include <vector>

#include "platform/scene/component.h"

namespace platform {
class Image;
class Label;
}  // namespace platform

namespace client {

class GainCredits;
class GainsDisplayController;
struct GainsDisplayModel;
class GainSummaryDisplay;
class GameDataController;
class IMainGameStateController;
class SlotMachine;
class SlotReelItem;
class SpinContext;

class LatestSpin final : public platform::Component {
 public:
  void Inject(GainSummaryDisplay& summary, GainsDisplayController& gains, const GainCredits& credits,
              const SlotMachine& slotMachine, const SpinContext& spins, GameDataController& run,
              const IMainGameStateController& loop);

  static void Describe(platform::Description<LatestSpin>& type);

 private:
  struct News {
    platform::Weak<SlotReelItem> Cell;
    std::int64_t Coins = 0;
  };

  void Start() override;
  void Mark(const GainsDisplayModel& gain);
  void ShowSum();
  // On the cells of those who have paid most, or taken something.
  void TellNews();
  void Forget();

  platform::Weak<platform::Node> _tag;
  platform::Weak<platform::Label> _sum;
  platform::Weak<platform::Node> _payer;
  platform::Weak<platform::Image> _picture;

  platform::Weak<GainSummaryDisplay> _summary;
  platform::Weak<GainsDisplayController> _gains;
  platform::Ptr<const GainCredits> _credits;
  platform::Ptr<const SlotMachine> _slotMachine;
  platform::Ptr<const SpinContext> _spins;
  platform::Ptr<GameDataController> _run;
  platform::Ptr<const IMainGameStateController> _loop;
  bool _isNews = false;
  std::vector<News> _news;  // yet to be told
  std::vector<platform::Weak<SlotReelItem>> _marked;
};

}  // namespace client
