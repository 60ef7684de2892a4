// Items that depend on empty cells: one is paid for them, the other is paid when there are none.
#pragma once

#include "engine/logic/systems/base/game_system.h"

namespace engine {

// Pays for each empty cell around it. If there is none, it is destroyed.
struct MagicEightBallComponent final : IGameComponent {
  platform::Ref<const IValueProvider<std::int32_t>> ValuePerAdjacentEmptyCell;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<MagicEightBallComponent>& type);
};

class MagicEightBallSystem final : public BaseGameSystem<MagicEightBallComponent, IActivateOnSelf> {
  void TryActivateOnSelf(IGameSpinContext& context, const MagicEightBallComponent& component) override;
};

// Pays when the board is full.
struct SolvedSudokuComponent final : IGameComponent {
  platform::Ref<const IValueProvider<std::int32_t>> ValueAmount;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<SolvedSudokuComponent>& type);
};

class SolvedSudokuSystem final : public BaseGameSystem<SolvedSudokuComponent, IActivateOnSelf> {
  void TryActivateOnSelf(IGameSpinContext& context, const SolvedSudokuComponent& component) override;
};

}  // namespace engine
