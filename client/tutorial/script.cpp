#include "client/tutorial/script.h"

namespace client {

std::span<const TutorialLine> TutorialScript() {
  using enum TutorialMoment::Question;
  using enum TutorialLine::Manner;
  using enum TutorialStateType;
  static constexpr TutorialLine script[]{
      {{1, 1, 1, Spin}, NewTutorialRun1Stage1Spin1_FingerOnSpinButton, PointAt, "spin", "Tutorial/First Spin"},
      {{1, 1, 2, Pick}, NewTutorialRun1Stage1Spin2_StopAfterCellGain, Say, "board", "Tutorial/Symbols Pay"},
      {{1, 1, 2, Pick}, NewTutorialRun1Stage1Spin2_StopWhileProgressBarFill, Say, "stageBar", "Tutorial/The Toll"},
      {{1, 1, 2, Pick}, NewTutorialRun1Stage1Spin2_ShowPickerInfo},
      {{1, 1, 2, Pick}, NewTutorialRun1Stage1Spin2_ShowPickerFinger, PointAtItem, "frog", "Tutorial/First Pick"},
      {{1, 1, 2, Spin}, NewTutorialRun1Stage1Spin2_FingerOnSpinButton, PointAt, "spin", "Tutorial/Second Spin"},
      {{1, 1, 3, Pick}, NewTutorialRun1Stage1Spin3_StopAfterCellGain, Say, "board", "Tutorial/Neighbours"},
      {{1, 1, 3, Pick}, NewTutorialRun1Stage1Spin3_ShowPickerInfo},
      {{1, 1, 3, Pick}, NewTutorialRun1Stage1Spin3_ShowPickerFinger, PointAtItem, "frog", "Tutorial/Second Pick"},
      {{1, 1, 3, Spin}, NewTutorialRun1Stage1Spin3_BalanceVsTarget, Say, "status", "Tutorial/One Spin Left"},
      {{1, 1, 3, Spin}, NewTutorialRun1Stage1Spin3_FingerOnSpinButton, PointAt, "spin", "Tutorial/Third Spin"},
      {{1, 2, 1, Spin}, NewTutorialRun1Stage1Spin4_StackingSynergies},
      {{1, 2, 1, Spin}, NewTutorialRun1Stage1Spin4_Stage1Completed, Say, "board", "Tutorial/Toll Paid"},
      {{1, 2, 1, Spin}, NewTutorialRun1Stage2Spin1_OhNoInfo, Say, "status", "Tutorial/Steep Toll"},
      {{1, 2, 1, Spin}, NewTutorialRun1Stage2Spin1_NormalSpin},
      {{1, 2, 2, Pick}, NewTutorialRun1Stage2Spin2_NormalPicker},
      {{1, 2, 2, Spin}, NewTutorialRun1Stage2Spin2_NormalSpin},
      {{1, 2, 3, GameOver}, NewTutorialRun1Stage2Spin3_WorldFailed},

      {{2, 1, 1, PreRelicPick}, NewTutorialRun2Stage1Spin1_PreRelicPick},
      {{2, 1, 1, Pick}, NewTutorialRun2Stage1Spin1_RelicInfoOption1, PointAtItem, "creel", "Tutorial/Relic Pick"},
      {{2, 1, 1, Spin}, NewTutorialRun2Stage1Spin1_ShowSpinIf3SecondsPassed, PointAt, "spin", "Tutorial/Set Out Again"},
      {{2, 1, 2, Pick}, NewTutorialRun2Stage1Spin2_SymbolInteractsWithRelic, PointAtItem, "minnow", "Tutorial/A Fish"},
      {{2, 1, 2, Spin}, NewTutorialRun2Stage1Spin2_NormalSpin},
      {{2, 1, 3, Pick}, NewTutorialRun2Stage1Spin3_PickPrincess, PointAtItem, "minnow", "Tutorial/A Third Fish"},
      {{2, 1, 3, Spin}, NewTutorialRun2Stage1Spin3_NormalSpin},
      {{2, 2, 1, Spin}, NewTutorialRun2Stage1Spin4_Stage1Completed, Say, "status", "Tutorial/On Your Own"},
      {{2, 2, 1, Spin}, NewTutorialRun2Stage2Spin1_NormalSpin},
      {{2, 2, 2, Pick}, NewTutorialRun2Stage2Spin2_NormalPicker},
      {{2, 2, 2, Spin}, NewTutorialRun2Stage2Spin2_NormalSpin},
  };
  return script;
}

}  // namespace client
