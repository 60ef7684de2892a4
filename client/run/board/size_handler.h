// Builds the reels and keeps them at the size of the run's board. It makes one change at a time, with input locked.
// Reels never shrink: if the board gets wider but lower, or the reverse, they are all built anew. Growth waits while
// the tutorial or the end of a stage holds it.
#pragma once

#include <optional>
#include <vector>

#include "client/utils/audio/audio_clip_fx_pack.h"
#include "client/utils/data/single_execution_gate.h"
#include "engine/model/primitives/vector2.h"
#include "platform/reactive/event.h"
#include "platform/scene/component.h"
#include "platform/scene/template.h"

namespace client {

class ScenesControllerTransitionContext;
class SlotReel;
class TutorialGlobalData;

class SlotMachineSizeHandler final : public platform::Component {
 public:
  struct Needs {
    TutorialGlobalData& Tutorial;
    ScenesControllerTransitionContext& Transition;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  void Init(const platform::Observable<engine::SimpleVector2Int>& boardSize);
  // Changes the size even while growth is held. Ends at once if the reels are large enough already and none is
  // changing.
  platform::Task<> SyncSize(engine::SimpleVector2Int newSize);

  // Ordered from left to right.
  const std::vector<platform::Weak<SlotReel>>& Reels() const { return _reels; }
  float GrowTime() const { return _reelGrowTime; }

  // Raised when the reels have been built anew. They are empty then.
  platform::Event<> Rebuilt;
  // Raised when there are new cells. They are still opening then.
  platform::Event<> Grown;

  static void Describe(platform::Description<SlotMachineSizeHandler>& type);

 private:
  platform::Task<> ReSize(engine::SimpleVector2Int newSize, float animationTime);
  void DestroyReels();

  platform::Template<SlotReel> _reelTemplate;
  platform::Weak<platform::Node> _reelContainer;
  platform::Weak<platform::Node> _reelViewContainer;
  float _reelGrowTime = 1;
  AudioClipFxPack _growSound;

  platform::Late<Needs> _needs;
  std::vector<platform::Weak<SlotReel>> _reels;
  std::optional<engine::SimpleVector2Int> _lastSize;
  SingleExecutionGate _gate;
};

}  // namespace client
