// Modifiers of the board as a whole.
#pragma once

#include "engine/logic/modifiers/modifier_handler.h"
#include "engine/logic/modifiers/unique_modifier.h"

namespace engine {

// Keeps the board from growing beyond a size, even after the modifier has left. A board that is larger already keeps
// its size.
class MaxBoardSizeModifier final : public UniqueGameModifier {
 public:
  SimpleVector2Int MaxBoardSize;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<MaxBoardSizeModifier>& type);
};

class MaxBoardSizeModifierHandler final : public BaseModifierHandler<MaxBoardSizeModifier> {
  void OnModifierAdded(const IGameContext& context, const MaxBoardSizeModifier& modifier) override;
};

// Raises what every spin pays by a share. Shares add up: 1 and 0.5 make a spin pay two and a half times as much.
class MultiplyEveryCellModifier final : public IGameModifier {
 public:
  float MultiplyBy = 0;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<MultiplyEveryCellModifier>& type);
};

class MultiplyEveryCellModifierHandler final
    : public BaseModifierHandler<MultiplyEveryCellModifier, SpinStartedSignal> {
  using BaseModifierHandler::OnSignalReceived;
  void OnSignalReceived(const SpinStartedSignal& signal) override;
};

}  // namespace engine
