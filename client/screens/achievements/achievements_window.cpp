/*
 * Shows the achievements as sorted rows and carries out claims. Start builds the rows and then
 * follows the collection of entries: an added entry sorts the whole list again, while a replaced
 * one redraws just its own row. A claim goes from the row's event through the meta bridge. Its
 * answer either resets the row or starts the flight of the rewards and updates the player data.
 */
#include "client/screens/achievements/achievements_window.h"

#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/screens/tournament_screens.h"
#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/requests/response_validity.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/rewards/held_currencies.h"
#include "engine/config/game_config.h"
#include "engine/config/progress/achievements.h"
#include "engine/dto/responses/claim_responses.h"
#include "engine/model/requests/claim_requests.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"

namespace client {

using namespace platform;

Task<> ShowAchievements(ScenesController& scenes) {
  return ShowChoicePopup<AchievementSceneController>(scenes, "Achievements");
}

void AchievementWindowController::Start() {
  const AchievementContext::Entries& entries = _needs->Achievements.AchievementDtos();
  entries.ObserveAdd().Subscribe([this](const auto&) { RebuildRows(); }).AddTo(UntilDestroyed());
  entries.ObserveReplace().Subscribe([this](const auto& change) { ShowRow(change.Key); }).AddTo(UntilDestroyed());
  RebuildRows();
  _editProfileButton->Clicked.Add([this] { EditProfile(); }).AddTo(UntilDestroyed());
}

void AchievementWindowController::EditProfile() {
  // The task is completed at first and again once the popup has ended, so taps in between open no
  // second popup.
  if (!_editingProfile.IsCompleted()) return;
  _editingProfile = ShowRegistrationPopup(_needs->Scenes, /*showWelcomeToTournamentTitle=*/false);
  _editingProfile.Forget();
}

AchievementRowModel AchievementWindowController::ModelOf(const AchievementClientDto& entry) const {
  return AchievementRowModel::Create(entry,
                                     _needs->Resources.GetGameConfig().Data().AchievementsConfig->MaxAchievementLevel);
}

void AchievementWindowController::RebuildRows() {
  std::vector<AchievementRowModel> models;
  for (const auto& [id, entry] : _needs->Achievements.AchievementDtos()) models.push_back(ModelOf(entry));
  std::ranges::sort(models, &AchievementRowModel::StandsBefore);
  for (int place = 0; const AchievementRowModel& model : models) {
    const Guid id = model.Entry.Dto.Id;
    // The lookup adds an empty reference for a new id, so only new achievements get a row.
    // Existing rows are reused, which also keeps them at one claim handler each.
    Weak<AchievementRowView>& row = _rows[id];
    if (!row) {
      row = _rowTemplate.Instantiate(*_rowsContainer);
      // Captures the id and not the model, because the models are gone when this method returns.
      row->ClaimClicked.Add([this, id] { Claim(id).Forget(); }).AddTo(UntilDestroyed());
    }
    // Moves reused rows as well, so the nodes follow the sorted order.
    row->GetNode().SetSiblingIndex(place++);
    row->Show(model);
  }
}

void AchievementWindowController::ShowRow(Guid id) const {
  // The id must have both an entry and a row. RebuildRows makes a row for each entry, and at
  // throws for an id that has none.
  _rows.at(id)->Show(ModelOf(*_needs->Achievements.AchievementDtos().Find(id)));
}

Task<> AchievementWindowController::Claim(Guid id) {
  const auto response = co_await _needs->MetaBridge.ClaimAchievementReward({id});
  // The window may have closed during the wait, so the rows are touched only if it still exists.
  // Redrawing the row takes it out of the claim animation, and if the entry is still claimable the
  // player can try again.
  if (!IsValidResponse(response->Result)) co_return IsDestroyed() ? void() : ShowRow(id);
  // Taken before the new player data is set and kept until the coroutine ends, so it spans the
  // whole flight.
  const auto counters = HoldCurrencies(ToClientRewards(response->Rewards, _needs->Resources), _needs->PlayerData);
  // The flights must start before the player data changes. If that change replaces the entry,
  // ShowRow destroys the tiles the row still holds, and FlyRewards has taken them out by then.
  const Task<> flights = IsDestroyed() ? Task<>::CompletedTask() : _rows.at(id)->FlyRewards(GetNode());
  _needs->PlayerData.SetNewPlayerData(response->Player, true);
  co_await flights;
}

void AchievementWindowController::Describe(Description<AchievementWindowController>& type) {
  type.Members<&AchievementWindowController::_rowTemplate, &AchievementWindowController::_rowsContainer,
               &AchievementWindowController::_editProfileButton>();
}

void AchievementButtonController::Start() {
  ShowCountOf(_needs->Achievements.NotificationCount());
  _needs->Achievements.IsFeatureUnlocked()
      .Subscribe([this](bool isUnlocked) { SetState(isUnlocked ? LockedFeature::PlayUnlock : LockedFeature::Locked); })
      .AddTo(UntilDestroyed());
}

}  // namespace client
