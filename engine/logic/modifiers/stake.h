#pragma once

#include "engine/logic/modifiers/modifier_handler.h"

namespace engine {

class Game;
class LightWeightSpinContainerPool;
class Player;
class TemporalStageGameModifier;

// A bet on the next stage that fits the purse: its toll is raised as far as the satchel, as it is, can still pay it in
// so many of its tries.
class StakeGameModifier final : public IGameModifier {
 public:
  float ChanceToWin = 0.75f;
  std::int32_t SpinsToSpare = 0;                              // that it takes to win
  float LeastRise = 1.25f;                                    // of what each spin has to bring
  std::vector<platform::Ref<const IGameModifier>> Modifiers;  // what else holds in that stage, the prize among it

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<StakeGameModifier>& type);
};

// What bets ask for, with the toll to the coin. The same run finds the same. It is as it was when this was made, and
// any thread may ask, since an answer takes longer than a frame.
class BetsOnNextStage {
 public:
  explicit BetsOnNextStage(const IGameContext& context);

  platform::Ref<const TemporalStageGameModifier> TermsOf(const StakeGameModifier& stake) const;

 private:
  struct Stage;

  Stage Begin(const platform::Ref<const IGameModifier>& terms) const;
  std::vector<std::int64_t> Play(const Stage& stage, std::int32_t spins) const;

  LightWeightSpinContainerPool& _trials;
  platform::Ref<const Player> _player;
  platform::Ref<const Game> _run;
};

// What has been agreed takes its place at once.
class StakeGameModifierHandler final : public BaseModifierHandler<StakeGameModifier> {
  void OnModifierAdded(const IGameContext& context, const StakeGameModifier& modifier) override;
};

}  // namespace engine
