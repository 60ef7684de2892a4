// Puts a question mark to the player and sends their choice. Where that leads on to a choice of symbols, this is made
// first, since the engine has no way back: whoever sees what there is to choose from may prefer another answer. Only
// where the answer itself changes the satchel, its screen stays behind that choice, and the end of the story waits.
#pragma once

#include <map>
#include <set>

#include "client/contracts/run/question_mark_follow_up.h"
#include "client/contracts/screens/symbol_selection.h"
#include "client/run/inventory/transitions.h"
#include "client/run/machine/game_state_handler.h"
#include "client/screens/question_mark/event_model.h"
#include "engine/api/forecast.h"
#include "engine/model/run/input_states.h"
#include "platform/core/ordered_map.h"

namespace engine {
class GameContextProvider;
class IAnalyticsEventProvider;
}  // namespace engine

namespace client {

class Appraiser;
class DescriptionParser;
class GameEngineBridge;
class QuestionMarkEventSceneController;
struct QuestionMarkResult;
class ScenesController;
class SpecialStageContext;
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
    const SpecialStageContext& Road;
    client::Appraiser& Appraiser;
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
  using Chances = std::map<engine::Toll, double>;  // to pay it
  // Who comes and goes with the stages, whatever one answers.
  struct Passers {
    std::set<engine::InstanceId> Gone;  // as the engine knows, and screens don't yet
    platform::OrderedMap<platform::Guid, std::int32_t> Coming;
  };
  // A choice whose result is yet to be shown.
  struct QuestionMarkDelayedData {
    QuestionMarkEventModel PreviousModel;
    std::int32_t Index;
    InputState Question = {};  // which the answer leads to, where it could be put before
    SelectedSymbols Chosen = {};
    Passers PassingBy = {};
    platform::Weak<QuestionMarkEventSceneController> Screen = {};
    std::vector<SymbolTransitionAnimationModel> Transitions = {};  // before the player chose any symbols
  };

  platform::Task<Screen> ShowQuestionMarkEvent();
  platform::Task<> HideQuestionMarkEvent(Screen screen);
  platform::Task<QuestionMarkDelayedData> Ask(Screen screen, const QuestionMarkAsset& asset, bool hasRvOption,
                                              Chances chances);
  std::vector<engine::Toll> TollsAtStake(const QuestionMarkAsset& asset) const;
  // With what is to be known of marks and tolls before one agrees.
  QuestionMarkEventModel ModelOf(const QuestionMarkAsset& asset, bool hasRvOption, const Chances& chances) const;
  InputState ChoiceOfSymbolsBy(const QuestionMarkAsset& asset, std::int32_t index) const;
  platform::Task<InputState> Answer(Screen screen, const QuestionMarkAsset& asset, QuestionMarkDelayedData choice);
  Passers PassersBy() const;
  QuestionMarkResult ResultOf(const QuestionMarkDelayedData& choice, ClientRewards rewards,
                              const InventoryTransitionCollector& transitions) const;

  const Needs _needs;
  std::optional<QuestionMarkDelayedData> _questionMarkDelayedData;
};

}  // namespace client
