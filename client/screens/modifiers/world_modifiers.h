// The special rules of a world, or of today's tournament: as a list, as a popup, and as the run's button for that.
#pragma once

#include <cstdint>
#include <functional>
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
class GameDataController;
class GameModifierAsset;
class ShowGameModifiersContext;
class TournamentContext;
class VarnholdResourceProvider;
class VxTextTemplate;
enum class StageDifficulty : std::int32_t;

// Both in the markup of descriptions.
std::vector<std::string> DescribeModifiers(std::span<const platform::Ptr<const GameModifierAsset>> modifiers);
std::vector<std::string> GetRunModifiers(const VarnholdResourceProvider& resourceProvider,
                                         const TournamentContext& tournamentContext,
                                         const GameDataController& gameData);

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

class ModifiersContentSceneController final : public ChoicePopup {
 public:
  // In the language of the moment.
  using RulesInWords = std::function<std::vector<std::string>()>;

  void Inject(const VarnholdResourceProvider& resourceProvider, GameDataController& gameData);
  // With a difficulty, they are the rules of a hard stage.
  platform::Task<> Converse(RulesInWords modifiers, std::optional<StageDifficulty> difficulty = {});

  static void Describe(platform::Description<ModifiersContentSceneController>& type);

 private:
  void ShowDifficulty(StageDifficulty difficulty);

  platform::Weak<WorldModifiersAnimatorState> _worldModifiersAnimatorState;
  platform::Weak<platform::Node> _difficulty;
  platform::Weak<platform::Image> _stageIcon;
  platform::Weak<AlreadyLocalizedVxText> _stageTitle;
  platform::Weak<platform::Image> _heroIcon;
  platform::Weak<AlreadyLocalizedVxText> _worldName;
  platform::Weak<VxTextTemplate> _stageName;  // takes the stage's number and how many there are
  platform::Weak<ModifiersContentView> _modifiers;

  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<GameDataController> _gameData;
};

// Beside a button, which it hides in a run without special rules.
class GameModifiersController final : public platform::Component {
 public:
  void Inject(const VarnholdResourceProvider& resourceProvider, const TournamentContext& tournamentContext,
              const GameDataController& gameData, ScenesController& scenes,
              const ShowGameModifiersContext& showGameModifiersContext);

 private:
  void Awake() override;
  void OnShowModifierButton() const;

  bool _hasModifiers = false;
  platform::Ptr<ScenesController> _scenesController;
  platform::Ptr<const ShowGameModifiersContext> _showGameModifiersContext;
};

}  // namespace client
