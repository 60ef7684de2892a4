// Puts a question mark to the player, sends their choice and shows its result. Where the choice leads on to a selection
// of symbols, that comes first, and the screen waits behind it.
#pragma once

#include <set>

#include "client/contracts/run/question_mark_follow_up.h"
#include "client/run/inventory/transitions.h"
#include "client/run/machine/game_state_handler.h"
#include "client/screens/question_mark/event_model.h"
#include "engine/model/run/input_states.h"
#include "platform/core/ordered_map.h"

namespace engine {
class GameContextProvider;
class IAnalyticsEventProvider;
}  // namespace engine

namespace client {

class DescriptionParser;
class GameEngineBridge;
class QuestionMarkEventSceneController;
struct QuestionMarkResult;
class ScenesController;
class SpinContext;

class QuestionMarkInputStateHandler final : public GameStateHandler<engine::QuestionMarkInputState>,
                                            public IQuestionMarkFollowUp {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    ScenesController& Scenes;
    IMetaEngineBridge& MetaBridge;
    const QuestionMarkOptionClientViewGetter& ViewGetter;
    PlayerDataController& PlayerData;
    GameDataController& GameData;
    const client::SpinContext& SpinContext;
    GameEngineBridge& Bridge;
    engine::IAnalyticsEventProvider& Analytics;
    DescriptionParser& Descriptions;
    const engine::GameContextProvider& Contexts;
  };

  explicit QuestionMarkInputStateHandler(const Needs& needs) : _needs(needs) {}

  platform::Task<InputState> Handle(InputState state) override;
  platform::Task<> HandleStageEndSymbolUpgradeReplace() override;
  platform::Task<> TryHandleDelayQuestionMarkData(const InventoryTransitionCollector& transitions) override;

 private:
  using Screen = platform::Ref<QuestionMarkEventSceneController>;
  // Who comes and goes with the stages, whatever one answers.
  struct Passers {
    std::set<engine::InstanceId> Gone;  // as the engine knows, and screens don't yet
    platform::OrderedMap<platform::Guid, std::int32_t> Coming;
  };
  // A choice whose result is yet to be shown.
  struct QuestionMarkDelayedData {
    QuestionMarkEventModel PreviousModel;
    std::int32_t Index;
    Passers PassingBy = {};
    platform::Weak<QuestionMarkEventSceneController> Screen = {};
    std::vector<SymbolTransitionAnimationModel> Transitions = {};  // before the player chose any symbols
  };

  platform::Task<Screen> ShowQuestionMarkEvent();
  platform::Task<> HideQuestionMarkEvent(Screen screen);
  platform::Task<QuestionMarkDelayedData> Ask(Screen screen, const QuestionMarkAsset& asset, bool hasRvOption);
  platform::Task<InputState> Answer(Screen screen, const QuestionMarkAsset& asset, QuestionMarkDelayedData choice);
  Passers PassersBy() const;
  QuestionMarkResult ResultOf(const QuestionMarkDelayedData& choice, ClientRewards rewards,
                              const InventoryTransitionCollector& transitions) const;

  const Needs _needs;
  std::optional<QuestionMarkDelayedData> _questionMarkDelayedData;
};

}  // namespace client
