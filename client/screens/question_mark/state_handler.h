// Shows a question mark, sends the player's choice and shows its result. If the player then has to choose symbols, that
// comes first, and the screen waits behind it.
#pragma once

#include "client/contracts/run/question_mark_follow_up.h"
#include "client/integration/mirrors/passing_symbols.h"
#include "client/run/inventory/transitions.h"
#include "client/run/machine/game_state_handler.h"
#include "client/screens/question_mark/event_model.h"
#include "engine/model/run/input_states.h"

namespace engine {
class GameContextProvider;
class IAnalyticsEventProvider;
}  // namespace engine

namespace client {

class GameEngineBridge;
class QuestionMarkEventSceneController;
struct QuestionMarkResult;
class ScenesController;
class SpinContext;

// One object serves both interfaces, because they share the stored choice. Handle may fill it, and
// TryHandleDelayQuestionMarkData empties it.
class QuestionMarkInputStateHandler final : public GameStateHandler<engine::QuestionMarkInputState>,
                                            public IQuestionMarkFollowUp {
 public:
  // Apart from the struct itself these are references, so everything in it has to outlive the
  // handler.
  struct Needs {
    const VarnholdResourceProvider& Resources;
    ScenesController& Scenes;
    IMetaEngineBridge& MetaBridge;
    const QuestionMarkOptionClientViewGetter& ViewGetter;
    PlayerDataController& PlayerData;
    GameDataController& GameData;
    const SpinContext& Spin;
    GameEngineBridge& Bridge;
    engine::IAnalyticsEventProvider& Analytics;
    const engine::GameContextProvider& Contexts;
  };
  explicit QuestionMarkInputStateHandler(const Needs& needs) : _needs(needs) {}

  platform::Task<InputState> Handle(InputState state) override;
  platform::Task<> HandleStageEndSymbolUpgradeReplace() override;
  // Does nothing if no choice is waiting. The transitions passed in are those since the player was
  // asked for symbols; the earlier ones are stored with the choice.
  platform::Task<> TryHandleDelayQuestionMarkData(const InventoryTransitionCollector& transitions) override;

 private:
  using Screen = platform::Ref<QuestionMarkEventSceneController>;
  // A choice whose result hasn't been shown yet.
  struct QuestionMarkDelayedData {
    // The options as they stood when the player chose, which analytics reports.
    QuestionMarkEventModel PreviousModel;
    // The position in the asset's options, or AdvertIndex for the option with an advert.
    std::int32_t Index;
    // Filled by Answer before the request and kept for the delayed result, which needs the same
    // filter.
    PassingSymbols Passing = {};
    // Weak, so that a waiting choice doesn't keep a closed scene alive. It is set only when the
    // result is delayed.
    platform::Weak<QuestionMarkEventSceneController> Screen = {};
    std::vector<SymbolTransitionAnimationModel> Transitions = {};  // changes before the player has chosen symbols
  };

  platform::Task<Screen> ShowQuestionMarkEvent();
  platform::Task<> HideQuestionMarkEvent(Screen screen);
  platform::Task<QuestionMarkDelayedData> Ask(Screen screen, const QuestionMarkAsset& asset, bool hasRvOption);
  platform::Task<InputState> Answer(Screen screen, const QuestionMarkAsset& asset, QuestionMarkDelayedData choice);
  QuestionMarkResult ResultOf(const QuestionMarkDelayedData& choice, ClientRewards rewards,
                              const InventoryTransitionCollector& transitions) const;

  const Needs _needs;
  // Holds a value only between an answer that leads to a choice of symbols and the showing of its
  // result. While it does, the screen stays open.
  std::optional<QuestionMarkDelayedData> _questionMarkDelayedData;
};

}  // namespace client
