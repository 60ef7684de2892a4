/*
 * Opens the compensation popup once its scene is free and leads the player through it. Converse
 * shows the explanation that fits the loss, handles the player's choices, then rolls the popup up
 * and ends with a summary of the gems.
 */
#include "client/screens/owed_rewards/compensation.h"

#include "client/contracts/service_settings.h"
#include "client/ui/rewards/rewards_summary_window.h"
#include "client/ui/text/text.h"
#include "platform/scene/component_type.h"
#include "platform/services/link_opener.h"

namespace client {

namespace SceneConsts {
constexpr SceneName CompensationSprint10 = "CompensationSprint10";
}

using namespace platform;

// Checks again after each wait, because another waiting caller may have opened the scene first.
Task<> ShowCompensation(ScenesController& scenes, CompensatedFor loss, std::int64_t gems) {
  // Waits for an open popup, because two handlers use the same scene.
  while (scenes.GetLoadedSceneController(SceneConsts::CompensationSprint10))
    co_await scenes.WaitUntilSceneIsUnloaded(SceneConsts::CompensationSprint10);
  co_await ShowChoicePopup<CompensationPopup>(scenes, SceneConsts::CompensationSprint10, loss, gems);
}

Task<> ShowCompensation(ScenesController& scenes, const engine::MigrationFromPlayerV6EndlessWorldUpdate& update) {
  return ShowCompensation(scenes, CompensatedFor::EndlessWorld, update.GemCompensationAmount);
}

void CompensationPopup::Describe(Description<CompensationPopup>& type) {
  type.Base<ChoicePopup>()
      .Members<&CompensationPopup::_explanations, &CompensationPopup::_gems, &CompensationPopup::_sendUsFeedback,
               &CompensationPopup::_rewardsSummaryWindow>();
}

Task<> CompensationPopup::Converse(CompensatedFor loss, std::int64_t gems) {
  const ClientRewards rewards{{ClientRewardType::HardCurrency, gems}};
  // Only this explanation is switched on and no other is switched off, so all of them must start
  // inactive.
  VxTextTemplate& explanation = *_explanations.At(loss);
  explanation.GetNode().SetActive(true);
  explanation.SetParams(gems);
  // Not awaited, so the choices below don't have to wait for it.
  _gems->Show(rewards).Forget();
  _gems->LetterForVellum();
  // Only players who have lost something are asked for their opinion.
  _sendUsFeedback->SetActive(loss != CompensatedFor::EndlessWorld && !_needs->Settings.SupportEmail.empty());

  // Asking for feedback opens a mail and keeps the popup waiting. Any other choice ends the loop.
  while (static_cast<Choice>(co_await NextChoice()) == Choice::SendUsFeedback)
    _needs->Links.Open("mailto:" + _needs->Settings.SupportEmail);
  co_await RollUp();
  co_await _rewardsSummaryWindow->ShowSummary(rewards);
}

}  // namespace client
