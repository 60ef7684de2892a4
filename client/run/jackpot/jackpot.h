// Celebrates gains that are large compared to the stage's toll: with a burst at each of them, and after the spin's last
// gain with a banner for the greatest. The player can switch both off.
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

// This component binds itself in the run's scope.
class JackpotController final : public platform::Installer, public IJackpotController {
 public:
  void InstallBindings(platform::Scope& scope) override { scope.RegisterInstance<IJackpotController>(*this); }

  platform::Task<> TryShowJackpotEffect(platform::Vector2 position, std::int32_t amount) override;
  platform::Task<> TryPlayJackpotEffectOnMachineScreen() override;

  static void Describe(platform::Description<JackpotController>& type);

 private:
  platform::Ptr<const JackpotPrefabInfo> GradeOf(std::int64_t amount) const;

  std::vector<JackpotPrefabInfo> _jackpotPrefabInfos;  // ordered by share, the smallest first
  float _durationTillDestroyed = 2;
  platform::Weak<platform::Animator> _jackpotSlotMachineAnimator;  // its triggers have the names of the types
  float _jackpotAnimationDelay = 0.5f;

  std::optional<JackpotType> _jackpotTypeToPlay;
};

}  // namespace client
