#include "client/screens/modifiers/world_modifiers.h"

#include "client/contracts/screens/stage_modifiers.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/screens/modifiers/show_timer.h"
#include "client/state/tournament/tournament_context.h"
#include "client/state/tournament/tournament_data.h"
#include "client/ui/descriptions/description_parser.h"
#include "client/ui/text/text.h"
#include "platform/scene/component_type.h"
#include "platform/scene/scenes.h"
#include "platform/text/localization.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"

namespace client {

using namespace platform;
using RulesPopup = ModifiersContentSceneController;

std::vector<std::string> DescribeModifiers(std::span<const Ptr<const GameModifierAsset>> modifiers) {
  std::vector<std::string> texts;
  for (const auto& modifier : modifiers) {
    texts.push_back("<style=item>" + modifier->Title() + ":</style> " + modifier->Description());
  }
  return texts;
}

std::vector<std::string> GetRunModifiers(const VarnholdResourceProvider& resourceProvider,
                                         const TournamentContext& tournamentContext,
                                         const GameDataController& gameData) {
  if (!gameData.IsInTournament()) return resourceProvider.GetWorldAsset(gameData.WorldId())->Modifiers();
  const auto tournament = tournamentContext.TournamentData().Value();
  return tournament ? DescribeModifiers(tournament->Modifiers) : std::vector<std::string>();
}

void ModifiersContentView::Describe(Description<ModifiersContentView>& type) {
  type.Members<&ModifiersContentView::_row>();
}

void ModifiersContentView::Show(const std::vector<std::string>& unparsedModifiers) {
  const auto shown = GetNode().Children();
  for (const Ref<Node>& row : std::vector(shown.begin(), shown.end())) row->Destroy();
  GetNode().SetActive(!unparsedModifiers.empty());
  for (const std::string& modifier : unparsedModifiers) {
    _row.Instantiate(GetNode())
        .GetInChildren<AlreadyLocalizedVxText>(Inactive::Include)
        ->SetText(_needs->Descriptions.ParseDescription(modifier));
  }
}

void RulesPopup::Describe(Description<RulesPopup>& type) {
  type.Base<ChoicePopup>()
      .Members<&RulesPopup::_worldModifiersAnimatorState, &RulesPopup::_heroIcon, &RulesPopup::_worldName,
               &RulesPopup::_stageName, &RulesPopup::_modifiers>();
}

Task<> RulesPopup::Converse(RulesInWords modifiers) {
  using enum WorldModifiersAnimatorStateType;
  _worldModifiersAnimatorState->SetState(_needs->GameData.IsInTournament() ? Tournament : Normal);
  _heroIcon->SetPicture(_needs->Resources.GetHero(_needs->GameData.CurrentHero()).Sprite());
  _stageName->SetParams(_needs->GameData.StagesCompleted() + 1, _needs->GameData.WorldStagesCount());
  const auto say = [this, modifiers = std::move(modifiers)] {
    _worldName->SetText(_needs->Resources.GetWorldAsset(_needs->GameData.WorldId())->Name());
    _modifiers->Show(modifiers());
  };
  say();
  TheLocalization().Localized.Add(say).AddTo(UntilDestroyed());
  return NextChoice();
}

void GameModifiersController::Inject(const Needs& needs) {
  _needs = needs;
  _hasModifiers = !GetRunModifiers(_needs->Resources, _needs->Tournament, _needs->GameData).empty();
}

void GameModifiersController::Awake() {
  GetNode().Get<Button>()->Clicked.Add([this] { OnShowModifierButton(); }).AddTo(UntilDestroyed());
  // Hides the button while the map is open, because the player's level is shown in its place there.
  const auto& open = _needs->Scenes.OpenedScenesIndex();
  const auto giveWay = [this, &open](auto&&...) {
    GetNode().SetActive(_hasModifiers && !open.Contains("StageEndMap"));
  };
  open.ObserveAnyChange().Subscribe(giveWay).AddTo(UntilDestroyed());
  giveWay();
  if (_hasModifiers && _needs->Modifiers.ShouldShowGameModifiers()) OnShowModifierButton();
}

void GameModifiersController::OnShowModifierButton() const {
  _needs->Modifiers.ResetTimer();
  ShowModifiersContentPopup(_needs->Scenes).Forget();
}

Task<bool> ShowModifiersContentPopup(ScenesController& scenes) {
  Scope& run = *TheScenes().Find(SceneConsts::Game);
  const RulesPopup::RulesInWords modifiers = [&run] {
    return GetRunModifiers(run.Get<VarnholdResourceProvider>(), run.Get<TournamentContext>(),
                           run.Get<GameDataController>());
  };
  if (modifiers().empty()) co_return false;
  co_await ShowChoicePopup<RulesPopup>(scenes, "ModifiersContentPopup", modifiers);
  co_return true;
}

}  // namespace client
