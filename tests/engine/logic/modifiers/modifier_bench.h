// A run on a small board, whose modifiers and stages a test drives by hand.
#pragma once

#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"
#include "engine/logic/modifiers/numeric_value.h"
#include "platform/core/json.h"
#include "tests/support/spin_bench.h"

namespace engine {

struct ModifierBench : testing::Test, SpinBench {
  ModifierBench() : SpinBench({2, 1}) {}

  template <class Modifier>
  static platform::Ref<Modifier> New() {
    const auto modifier = Make<Modifier>();
    modifier->Id = platform::Guid::New();
    return modifier;
  }
  static platform::Ref<NumericValueGameModifier> Number(NumericParameterType type, float toAdd) {
    const auto modifier = New<NumericValueGameModifier>();
    modifier->Type = type;
    modifier->ToAdd = toAdd;
    return modifier;
  }

  void Add(platform::Ref<const IGameModifier> modifier) {
    Game->ActiveModifiers.RegisterModifier(Context(), std::move(modifier));
  }
  void Remove(const IGameModifier& modifier) { Game->ActiveModifiers.UnRegisterModifier(Context(), modifier); }
  float ValueOf(NumericParameterType type) const {
    return Game->ActiveModifiers.NumericModifiers().GetModifierValue(type);
  }

  template <class Signal, class... Details>
  void Send(Details&&... details) {
    Get<GameSignalController>().SendSignal(Signal{Context(), std::forward<Details>(details)...});
  }
  void StartStage() { Send<NewStageStartedSignal>(); }
  void CompleteStage() { Send<StageCompletedSignal>(Game->StageData.StageMetaDataIndex); }

  // Saves the run and loads it again. Then the run shares no object with the test.
  void ReadRunBack() {
    const std::string saved = platform::WriteJson(Game);
    Game = nullptr;
    EXPECT_THAT(platform::ReadJson(saved, Game), testing::IsEmpty());
  }
};

}  // namespace engine
