// The special rules of a world, or of today's tournament: as a list, as a popup, and as the run's button for that.
#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "client/ui/states/state_animator.h"
#include "client/ui/windows/choice_popup.h"
#include "platform/scene/template.h"

namespace platform {
class Image;
}  // namespace platform

namespace client {

class AlreadyLocalizedVxText;
class DescriptionParser;
class FoeNotice;
class Foes;
class GameDataController;
class GameModifierAsset;
class IBoardInformation;
class PlayerDataController;
class ShowGameModifiersContext;
class SpecialStageContext;
class VarnholdResourceProvider;
class VxTextTemplate;
enum class StageDifficulty : std::int32_t;

// Both in the markup of descriptions.
std::vector<std::string> DescribeModifiers(std::span<const platform::Ptr<const GameModifierAsset>> modifiers);
// What is special about the run comes before what its world's runs have in common.
std::vector<std::string> GetRunModifiers(const VarnholdResourceProvider& resourceProvider,
                                         const GameDataController& gameData, const SpecialStageContext& specialStages);

// A row for each rule, on vellum: `use: modifiers/list`. It hides itself where there are none.
class ModifiersContentView final : public platform::Component {
 public:
  void Inject(DescriptionParser& descriptions) { _descriptions = descriptions; }
  void Show(const std::vector<std::string>& unparsedModifiers);

  static void Describe(platform::Description<ModifiersContentView>& type);

 private:
  platform::Template<> _row;
  platform::Ptr<DescriptionParser> _descriptions;
};

enum class WorldModifiersAnimatorStateType : std::int32_t { Normal, Tournament };
constexpr auto ValuesOf(WorldModifiersAnimatorStateType) {
  using enum WorldModifiersAnimatorStateType;
  return platform::Enumeration<Normal, Tournament>;
}

class WorldModifiersAnimatorState final : public StateAnimator<WorldModifiersAnimatorStateType> {};

// Greets the player in a world: how far it is, what is special about it, and who waits on the way.
class ModifiersContentSceneController final : public ChoicePopup {
 public:
  void Inject(const VarnholdResourceProvider& resourceProvider, GameDataController& gameData,
              const PlayerDataController& playerData, const Foes& foes, IBoardInformation& information);
  // With a difficulty, they are the rules of a hard stage.
  platform::Task<> Converse(std::vector<std::string> modifiers, std::optional<StageDifficulty> difficulty = {});

  static void Describe(platform::Description<ModifiersContentSceneController>& type);

 private:
  void ShowWhatWaits();
  void ShowWhoWaitsIn(std::int32_t stage);
  void ShowDifficulty(StageDifficulty difficulty);

  platform::Weak<WorldModifiersAnimatorState> _worldModifiersAnimatorState;
  platform::Weak<platform::Node> _difficulty;
  platform::Weak<platform::Image> _stageIcon;
  platform::Weak<AlreadyLocalizedVxText> _stageTitle;
  platform::Weak<platform::Image> _heroIcon;
  platform::Weak<AlreadyLocalizedVxText> _worldName;
  platform::Weak<VxTextTemplate> _stageName;  // takes its number, and how many there are
  platform::Weak<platform::Node> _whoWaitsArea;
  platform::Weak<platform::Node> _whoWaits;
  platform::Template<FoeNotice> _foe;  // the first
  platform::Weak<platform::Node> _laterArea;
  platform::Weak<platform::Node> _later;
  platform::Template<> _laterFoe;
  platform::Weak<ModifiersContentView> _modifiers;

  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<GameDataController> _gameData;
  platform::Ptr<const PlayerDataController> _playerData;
  platform::Ptr<const Foes> _foes;
  platform::Ptr<IBoardInformation> _information;
};

// Beside a button, which it hides where there is nothing to tell.
class GameModifiersController final : public platform::Component {
 public:
  void Inject(const VarnholdResourceProvider& resourceProvider, const GameDataController& gameData,
              const SpecialStageContext& specialStages, const Foes& foes, ScenesController& scenes,
              const ShowGameModifiersContext& showGameModifiersContext);

 private:
  void Awake() override;
  void OnShowModifierButton() const;

  bool _hasModifiers = false;
  platform::Ptr<ScenesController> _scenesController;
  platform::Ptr<const ShowGameModifiersContext> _showGameModifiersContext;
};

}  // namespace client
