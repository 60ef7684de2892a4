// Celebrates a gain that is large beside the stage's target: a burst where it is shown, and after the spin's last gain
// a banner over the machine for the greatest of them. The player can switch both off.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "client/contracts/run/board_surroundings.h"
#include "platform/core/enumeration.h"
#include "platform/scene/scenes.h"
#include "platform/scene/template.h"

namespace platform {
class Animator;
}

namespace client {

enum class JackpotType : std::int32_t { Jackpot = 1, BigWin, MegaWin };
constexpr auto ValuesOf(JackpotType) {
  return platform::Enumeration<JackpotType::Jackpot, JackpotType::BigWin, JackpotType::MegaWin>;
}

struct JackpotPrefabInfo {
  client::JackpotType JackpotType = client::JackpotType::Jackpot;
  std::int32_t StageTargetPrecentage = 0;
  platform::Template<> Prefab;

  bool IsAboveStageTargetPercentage(std::int64_t stageTarget, std::int64_t slotAmount) const {
    return static_cast<float>(StageTargetPrecentage) / 100 * static_cast<float>(stageTarget) <=
           static_cast<float>(slotAmount);
  }

  static void Describe(platform::Description<JackpotPrefabInfo>& type);
};

// Binds itself in the run's scope.
class JackpotController final : public platform::Installer, public IJackpotController {
 public:
  void InstallBindings(platform::Scope& scope) override { scope.RegisterInstance<IJackpotController>(*this); }

  platform::Task<> TryShowJackpotEffect(platform::Vector2 position, std::int32_t amount) override;
  platform::Task<> TryPlayJackpotEffectOnMachineScreen() override;

  static void Describe(platform::Description<JackpotController>& type);

 private:
  platform::Ptr<const JackpotPrefabInfo> GradeOf(std::int64_t amount) const;

  std::vector<JackpotPrefabInfo> _jackpotPrefabInfos;  // the smallest share first
  float _durationTillDestroyed = 2;
  platform::Weak<platform::Animator> _jackpotSlotMachineAnimator;  // has a trigger named like each type
  float _jackpotAnimationDelay = 0.5f;

  std::optional<JackpotType> _jackpotTypeToPlay;
};

}  // namespace client
