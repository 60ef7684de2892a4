// The special rules of a world or of today's tournament: as a list, as a popup, and as the run's button that opens it.
#pragma once

#include <cstdint>
#include <functional>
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

// Both return texts with the markup of descriptions.
std::vector<std::string> DescribeModifiers(std::span<const platform::Ptr<const GameModifierAsset>> modifiers);
std::vector<std::string> GetRunModifiers(const VarnholdResourceProvider& resourceProvider,
                                         const TournamentContext& tournamentContext,
                                         const GameDataController& gameData);

// One row for each rule: `use: modifiers/list`. Hides itself if there are no rules.
class ModifiersContentView final : public platform::Component {
 public:
  struct Needs {
    DescriptionParser& Descriptions;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  void Show(const std::vector<std::string>& unparsedModifiers);

  static void Describe(platform::Description<ModifiersContentView>& type);

 private:
  platform::Template<> _row;
  platform::Late<Needs> _needs;
};

enum class WorldModifiersAnimatorStateType : std::int32_t { Normal, Tournament };
constexpr auto ValuesOf(WorldModifiersAnimatorStateType) {
  using enum WorldModifiersAnimatorStateType;
  return platform::Enumeration<Normal, Tournament>;
}

class WorldModifiersAnimatorState final : public StateAnimator<WorldModifiersAnimatorStateType> {};

class ModifiersContentSceneController final : public ChoicePopup {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    GameDataController& GameData;
  };

  // Called again when the language changes.
  using RulesInWords = std::function<std::vector<std::string>()>;

  void Inject(const Needs& needs) { _needs = needs; }
  platform::Task<> Converse(RulesInWords modifiers);

  static void Describe(platform::Description<ModifiersContentSceneController>& type);

 private:
  platform::Weak<WorldModifiersAnimatorState> _worldModifiersAnimatorState;
  platform::Weak<platform::Image> _heroIcon;
  platform::Weak<AlreadyLocalizedVxText> _worldName;
  platform::Weak<VxTextTemplate> _stageName;  // takes the stage's number and the number of stages
  platform::Weak<ModifiersContentView> _modifiers;

  platform::Late<Needs> _needs;
};

// A component for a button. Hides the button if the run has no special rules.
class GameModifiersController final : public platform::Component {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    const TournamentContext& Tournament;
    const GameDataController& GameData;
    ScenesController& Scenes;
    const ShowGameModifiersContext& Modifiers;
  };
  void Inject(const Needs& needs);

 private:
  void Awake() override;
  void OnShowModifierButton() const;

  bool _hasModifiers = false;
  platform::Late<Needs> _needs;
};

}  // namespace client
