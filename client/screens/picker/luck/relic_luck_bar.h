// The run's luck with relics: its tier, and a bar with one step for each point that the next tier needs. It only shows
// luck: each new offer resets it to the engine's numbers.
#pragma once

#include <cstdint>
#include <vector>

#include "platform/scene/component.h"
#include "platform/scene/template.h"

namespace engine {
struct RelicPickerLuckConfig;
}

namespace platform {
class Animator;
class Image;
}  // namespace platform

namespace client {

class IMetaEngineBridge;
class PickerRelicLuckToolTipController;
class VarnholdResourceProvider;
class VxTextTemplate;

class ProgressBarSectionsController final : public platform::Component {
 public:
  void SetData(std::int32_t currentStepIndex, std::int32_t maxStepNumber);
  // Fills the steps one after the other. If the bar is full at the end, celebrates that.
  platform::Task<> ContinueTo(std::int32_t endValue);

  static void Describe(platform::Description<ProgressBarSectionsController>& type);

 private:
  platform::Template<> _step;  // contains the picture "fill"
  platform::Weak<platform::Animator> _progressBarLevelUpAnimator;
  float _fillDuration = 0.2f;

  std::vector<platform::Weak<platform::Image>> _fills;
  std::int32_t _currentStepIndex = 0;
};

class PickerRelicLuckController final : public platform::Component {
 public:
  struct Needs {
    IMetaEngineBridge& MetaBridge;
    const VarnholdResourceProvider& Resources;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  void SetData(std::int32_t relicLuckLevelIndex, std::int32_t relicLuckIndex);
  platform::Task<> AddRerollAmountToLuckPicker();
  platform::Task<> AddRelicChosenAmountToLuckPicker();

  static void Describe(platform::Description<PickerRelicLuckController>& type);

 private:
  const engine::RelicPickerLuckConfig& Config() const;
  // Can cross only one tier, and only if a point is left afterwards.
  platform::Task<> PlaySequence(std::int32_t amountToAdd);
  void OpenToolTip();

  platform::Late<Needs> _needs;

  platform::Weak<VxTextTemplate> _luckTierTextTemplate;
  platform::Weak<ProgressBarSectionsController> _progressBarSections;
  platform::Weak<platform::Node> _maxedLevelArea;
  platform::Weak<platform::Node> _lockIcon;
  platform::Weak<PickerRelicLuckToolTipController> _relicLuckToolTipController;

  std::int32_t _relicLuckLevelIndex = 0;
  std::int32_t _relicLuckIndex = 0;
  bool _isMaxedRelicLuckLevel = false;
  bool _isNextLevelLocked = false;
};

}  // namespace client
