/*
 * Shows the page at the end of a run in one of two modes and turns the player's choice into a
 * destination. ShowWorldCompletePopup opens it, and the optional standing selects the mode.
 * Converse fills the page from that standing, or from the mirrors if there is none, then waits for
 * one choice and passes it to Follow. The caller does the navigation to the returned destination.
 */
#include "client/screens/tournament_end/world_cleared.h"

#include <algorithm>

#include "client/contracts/screens/season_pass.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/integration/mirrors/player_data.h"
#include "client/screens/quests/quests_popup.h"
#include "client/state/heroes/heroes_data.h"
#include "client/state/quests/season_pass_context.h"
#include "client/ui/leaderboard/leaderboard.h"
#include "client/ui/text/text.h"
#include "client/utils/time/time_texts.h"
#include "engine/dto/player_dto.h"
#include "engine/dto/premium_shop_dto.h"
#include "engine/dto/quests_dto.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/slider.h"

namespace client {

using namespace platform;

// Returns the RankIndex stored in the player's own row, not the row's position in the list.
// Without rows, or without an own row, there is no rank.
std::optional<std::int32_t> TournamentStanding::MyRankIndex() const {
  const auto own = std::ranges::find_if(Rows, &TournamentPlayerRowModel::IsYou);
  return own == Rows.end() ? std::nullopt : std::optional(own->RankIndex);
}

Task<WorldClearedResponseType> ShowWorldCompletePopup(ScenesController& scenes,
                                                      std::optional<TournamentStanding> standing) {
  return ShowChoicePopup<WorldClearedPopup>(scenes, "WorldCompletePopup", std::move(standing));
}

// The listed fields are assigned nowhere in this class, so a new widget has to be added here too.
// _needs comes through Inject, and _countdown is set by ShowStanding.
void WorldClearedPopup::Describe(Description<WorldClearedPopup>& type) {
  using Self = WorldClearedPopup;
  type.Base<ChoicePopup>()
      .Members<&Self::_showOnNormalMode, &Self::_showOnTournamentMode, &Self::_heroImage, &Self::_currentStageText,
               &Self::_amountText, &Self::_currencyBar, &Self::_bestTournamentScoreText,
               &Self::_tournamentRemainingTimeText, &Self::_leaderboard, &Self::_noInternetTextArea,
               &Self::_currencyText, &Self::_bestStageText, &Self::_newHighScoreArea, &Self::_goToShopButton,
               &Self::_goToUpgradeItemsButton, &Self::_goToDailyQuestButton, &Self::_goToSeasonPassButton>();
}

Task<WorldClearedResponseType> WorldClearedPopup::Converse(std::optional<TournamentStanding> standing) {
  for (const Weak<Node>& node : _showOnNormalMode) node->SetActive(!standing);
  for (const Weak<Node>& node : _showOnTournamentMode) node->SetActive(standing.has_value());
  _heroImage->SetPicture(_needs->Heroes.HeroVisualModels().At(_needs->GameData.CurrentHero())->HeroAsset.Sprite());
  _currentStageText->SetParams(_needs->GameData.StagesCompleted(), _needs->GameData.WorldStagesCount());
  // The buttons that lead to rewards are set up in normal mode only.
  if (standing) {
    ShowStanding(*standing);
  } else {
    ShowStage();
    ShowWhatWaits();
  }
  // NextChoice gives the index of the button, so the order of Choice has to match the order of the
  // buttons: 0 is Complete, 1 is Shop, and so on to 4 for SeasonPass.
  co_return Follow(static_cast<Choice>(co_await NextChoice()));
}

void WorldClearedPopup::ShowStanding(const TournamentStanding& standing) {
  ShowAmount(standing.CurrentTournamentScore, standing.BestTournamentScore);
  _bestTournamentScoreText->SetParams(standing.BestTournamentScore);
  const bool isOnline = !standing.Rows.empty();
  _noInternetTextArea->SetActive(!isOnline);
  _leaderboard->GetNode().SetActive(isOnline);
  if (isOnline) _leaderboard->Show(standing.Rows);

  // A missing time counts as 0, and fractions are cut off, so 0.9 seconds also becomes 0. The text
  // is then hidden and no timer starts.
  const auto seconds = static_cast<std::int32_t>(standing.TournamentTimeLeft.value_or(TimeSpan()).TotalSeconds());
  ShowTournamentRemainingTime(seconds);
  if (seconds == 0) return;
  // The callbacks capture this, so the timer must not outlive the popup. OnDestroy disposes it for
  // that reason.
  _countdown = Timer::StartNewTimer(
      seconds, [this](std::int32_t left) { ShowTournamentRemainingTime(std::max(left, 0)); },
      /*ignoreTimescale=*/true, [this] { ShowTournamentRemainingTime(0); });
}

void WorldClearedPopup::ShowTournamentRemainingTime(std::int32_t seconds) const {
  _tournamentRemainingTimeText->GetNode().SetActive(seconds > 0);
  _tournamentRemainingTimeText->SetParams(GetTimeSpanString(TimeSpan::FromSeconds(seconds)));
}

void WorldClearedPopup::ShowStage() const {
  const std::int64_t coins = _needs->GameData.StageCurrency().Visual().Value();
  const std::int64_t cost = _needs->GameData.StageCost().Data().Value();
  ShowAmount(coins, cost);
  _currencyText->SetParams(coins, cost);
  // A hero without an unlocked stage has no value here, and both uses below take 0 instead.
  auto& best = _needs->Heroes.HeroVisualModels().At(_needs->GameData.CurrentHero())->LastUnlockedStage();
  _bestStageText->SetParams(best.Visual().Value().value_or(0));
  // Compares for equality, so the best stage must already include this run. With 12 stages
  // completed, a best of 12 shows the area and a best of 15 hides it.
  _newHighScoreArea->SetActive(best.Data().Value().value_or(0) == _needs->GameData.StagesCompleted());
}

// Reads the mirrors once, so the buttons don't change while the popup is open. If the shop or the
// quests haven't been loaded, their button stays hidden.
void WorldClearedPopup::ShowWhatWaits() const {
  const auto shop = _needs->PlayerData.PremiumShopDto().Value();
  const auto quests = _needs->PlayerData.Quests().Value();
  const auto isInStock = [](const auto& chests) { return chests.second > 0; };
  const auto isClaimable = [](const auto& quest) { return Is<engine::ClaimableQuestDTO>(*quest); };
  _goToShopButton->SetActive(shop &&
                             (shop->FreeChestsAmount > 0 || std::ranges::any_of(shop->ChestAmountByType, isInStock)));
  _goToUpgradeItemsButton->SetActive(_needs->Equipment.TotalUpgradeableEquipmentAmount().Value() > 0);
  _goToDailyQuestButton->SetActive(quests && std::ranges::any_of(quests->Quests, isClaimable));
  _goToSeasonPassButton->SetActive(_needs->SeasonPass.ClaimableCount().Value() > 0);
}

// The bar gets a fraction, such as 300 / 1200 = 0.25. A target of 0 is raised to 1, so that 0 of 0
// gives an empty bar and not a division by zero.
void WorldClearedPopup::ShowAmount(std::int64_t amount, std::int64_t target) const {
  _amountText->SetParams(amount);
  _currencyBar->SetValue(static_cast<float>(amount) / static_cast<float>(std::max<std::int64_t>(target, 1)));
}

// Shop and Equipment are just returned, because the caller goes there after the next run has
// started. The quests and the season pass open right here. Forget means that nobody waits for
// those windows, and the answer is PlayNormalGame, as for Complete.
WorldClearedResponseType WorldClearedPopup::Follow(Choice choice) const {
  using enum WorldClearedResponseType;
  switch (choice) {
    case Choice::Shop:
      return OpenShop;
    case Choice::Equipment:
      return OpenEquipment;
    case Choice::DailyQuests:
      ShowQuestsWindow(_needs->Scenes).Forget();
      break;
    case Choice::SeasonPass:
      ShowSeasonPass(_needs->Scenes).Forget();
      break;
    case Choice::Complete:
      break;
  }
  return PlayNormalGame;
}

}  // namespace client
