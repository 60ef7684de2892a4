#pragma once

#include "engine/logic/modifiers/modifier_handler.h"

namespace engine {

class TemporalStageGameModifier;

// A bet on the next stage that fits the purse: its toll is raised as far as the satchel, as it is, can still pay it in
// so many of its tries.
class StakeGameModifier final : public IGameModifier {
 public:
  float ChanceToWin = 0.75f;
  std::int32_t SpinsToSpare = 0;                              // that it takes to win
  std::vector<platform::Ref<const IGameModifier>> Modifiers;  // what else holds in that stage, the prize among it

  // With the toll to the coin. The same run finds the same.
  platform::Ref<const TemporalStageGameModifier> AgreeIn(const IGameContext& context) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<StakeGameModifier>& type);
};

// What has been agreed takes its place at once.
class StakeGameModifierHandler final : public BaseModifierHandler<StakeGameModifier> {
  void OnModifierAdded(const IGameContext& context, const StakeGameModifier& modifier) override;
};

}  // namespace engine
