// One slot for a relic. It has four states: `use: relic_slots/slot`. Its owner decides what a tap does, and what a
// filled slot contains.
#pragma once

#include "client/state/equipment/relic_slots.h"
#include "client/ui/controllers/controller.h"
#include "client/utils/reactive/reactive_action.h"
#include "platform/motion/tween.h"

namespace platform {
class Animator;
class Image;
}  // namespace platform

namespace client {

class AlreadyLocalizedVxText;
class VxTextTemplate;

struct RelicSlotModel {
  enum class State : std::uint8_t { Locked, NextUnlock, Empty, Filled };

  static RelicSlotModel Create(const RelicMetaContext& slots, const RelicSlotMetaData& slot, engine::HeroType hero,
                               bool hasRelic);
  static RelicSlotModel NextUnlock(const RelicSlotMetaData& slot, std::int32_t currentAmount);
  std::int32_t NeededAmount() const { return Metadata->AmountOfRelicsNeededToUnlocked; }
  std::int32_t NeededStageNumber() const { return Metadata->StageIndex + 1; }

  platform::Ptr<const RelicSlotMetaData> Metadata;
  State Is = State::Locked;
  std::int32_t CurrentAmount = 0;  // set for the next slot to unlock
};

class RelicSlotItemView final : public View<RelicSlotModel> {
 public:
  platform::Observable<> SlotClicked() const { return _slotClickedAction; }
  platform::Node& PermaItemHolder() const { return *_permaItemHolder; }
  // The portrait for slots that belong to one hero.
  void SetHeroIcon(std::string picture);
  void SetIsFocused(bool toBeFocused);
  platform::Task<> PlayUnlockSlotAnimation();
  // If the ring is full at the end, the slot is unlocked, unless this is cancelled before.
  platform::Task<> ShowProgress(std::int32_t end, std::int32_t barMax, platform::CancellationToken token);

  platform::Task<> Activate() override;
  static void Describe(platform::Description<RelicSlotItemView>& type);

 private:
  void HandleDataInternal() override;
  void SetNextUnlockText(float value, std::int32_t barMax);

  platform::Weak<platform::Button> _slotButton;
  platform::Weak<platform::Node> _lockedView;
  platform::Weak<platform::Node> _stageView;
  platform::Weak<platform::Node> _nextUnlockView;
  platform::Weak<platform::Node> _neededStage;
  platform::Weak<AlreadyLocalizedVxText> _stageViewText;
  platform::Weak<VxTextTemplate> _nextUnlockViewText;
  platform::Weak<platform::Node> _permaItemHolder;
  platform::Weak<platform::Image> _progressBarFillImage;
  platform::Weak<platform::Image> _heroIcon;
  platform::Weak<platform::Animator> _stateAnimator;
  float _speed = 0.5f;  // seconds
  ReactiveAction _slotClickedAction;
  platform::Tween _tweener;
};

class RelicSlotItemController final : public MonoController<RelicSlotModel, RelicSlotItemView> {
 public:
  using MonoController::GetView;
  const RelicSlotModel& GetData() const { return Data(); }

  platform::Hold ShowSlotFocused();
  // Only the next slot to unlock has a ring.
  platform::Task<> ContinueTo(std::int32_t endProgressEnd, std::int32_t maxAmount, platform::CancellationToken token);
};

}  // namespace client
