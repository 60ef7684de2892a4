/*
 * Creates, checks and describes the parts of the game's configuration from a single list.
 * ForEachSection() calls a visitor with each part's field and its key, and the constructor, the
 * check and the description each pass a different visitor. A part in the list is therefore handled
 * by all three, and one that is not in it by none of them.
 */
#include "engine/config/game_config.h"

#include "engine/config/entities/relic_upgrades.h"
#include "engine/config/lockers/feature_lockers.h"
#include "engine/config/pickers/luck.h"
#include "engine/config/pickers/post_picker_offers.h"
#include "engine/config/pickers/relic_picker.h"
#include "engine/config/pickers/symbol_picker.h"
#include "engine/config/progress/achievements.h"
#include "engine/config/progress/daily_returns.h"
#include "engine/config/progress/player_levels.h"
#include "engine/config/progress/quests_config.h"
#include "engine/config/rewards/reward_booster.h"
#include "engine/config/run/dynamic_difficulty_config.h"
#include "engine/config/run/in_game_shop_config.h"
#include "engine/config/run/loot_goblin_config.h"
#include "engine/config/run/question_mark.h"
#include "engine/config/run/revive_config.h"
#include "engine/config/run/spin_investment_config.h"
#include "engine/config/shop/advert_offers.h"
#include "engine/config/shop/premium_shop.h"
#include "engine/config/tutorial/tutorial_config.h"
#include "engine/model/run/modifiers.h"
#include "platform/core/description.h"

namespace engine {

namespace {

// Carries the pointer to a field in its type, because the fields have different types and could
// not share one ordinary pointer type. Visitors must therefore be generic lambdas, which are
// compiled once for each section.
template <auto Field>
struct Section {
  static constexpr auto Member = Field;
  // The name of the part in content. It is written out separately, so renaming a field does not
  // change it, while changing this text makes existing content files use an unknown key.
  std::string_view Key;
};

// In the order in which they are checked.
template <class Visit>
void ForEachSection(Visit visit) {
  using Config = GameConfigMetadata;
  visit(Section<&Config::InGameBoosterConfig>{"InGameBoosterConfig"});

  visit(Section<&Config::QuestsConfig>{"QuestsConfig"});

  visit(Section<&Config::PlayerLevels>{"PlayerLevels"});

  visit(Section<&Config::Revive>{"Revive"});

  visit(Section<&Config::EntityPick>{"EntityPick"});

  visit(Section<&Config::EntityLuckModifiersConfig>{"EntityLuckModifiersConfig"});

  visit(Section<&Config::NewPlayerLuckConfig>{"NewPlayerLuckConfig"});

  visit(Section<&Config::RelicsUpgradeConfig>{"RelicsUpgradeConfig"});

  visit(Section<&Config::PremiumShopConfig>{"PremiumShopConfig"});

  visit(Section<&Config::DailyRewardMetadata>{"DailyRewardMetadata"});

  visit(Section<&Config::InGameRvConfig>{"InGameRvConfig"});

  visit(Section<&Config::PiggyBankConfig>{"PiggyBankConfig"});

  // The key follows the field, not the type, whose name also ends in "Config".
  visit(Section<&Config::InGameFeaturesContentLockers>{"InGameFeaturesContentLockers"});

  visit(Section<&Config::ClientOnlyNavBarContentLockers>{"ClientOnlyNavBarContentLockers"});

  visit(Section<&Config::LootGoblinConfig>{"LootGoblinConfig"});

  visit(Section<&Config::AchievementsConfig>{"AchievementsConfig"});

  visit(Section<&Config::SpinInvestmentConfig>{"SpinInvestmentConfig"});

  visit(Section<&Config::DynamicDifficultyConfig>{"DynamicDifficultyConfig"});

  visit(Section<&Config::InGameShopConfig>{"InGameShopConfig"});

  visit(Section<&Config::BoosterInPickerLuckConfig>{"BoosterInPickerLuckConfig"});

  visit(Section<&Config::PickerEntityBoosterConfig>{"PickerEntityBoosterConfig"});

  visit(Section<&Config::TutorialConfig>{"TutorialConfig"});

  visit(Section<&Config::RetentionMilestonesConfig>{"RetentionMilestonesConfig"});

  visit(Section<&Config::ConsecutiveLogInModifiersConfig>{"ConsecutiveLogInModifiersConfig"});

  visit(Section<&Config::RelicPickerConfig>{"RelicPickerConfig"});

  visit(Section<&Config::UpgradedSymbolInPickerConfig>{"UpgradedSymbolInPickerConfig"});

  visit(Section<&Config::QuestionMarkConfig>{"QuestionMarkConfig"});

  visit(Section<&Config::PostPickerUpgradeOfferConfig>{"PostPickerUpgradeOfferConfig"});

  visit(Section<&Config::PostPickerBoostOfferConfig>{"PostPickerBoostOfferConfig"});
}

}  // namespace

// Gives each part a default record, so a part exists even if content does not mention it.
GameConfigMetadata::GameConfigMetadata() {
  ForEachSection([this](auto section) {
    auto& record = this->*section.Member;
    // The field refers to a const record. Removing const and the reference turns, for example,
    // const ReviveConfig& into ReviveConfig, which can be created here because its header is
    // included.
    record = platform::Make<std::remove_cvref_t<decltype(*record)>>();
  });
}

void GameConfigMetadata::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                             platform::Ptr<const platform::Object> source) const {
  // Covers the listed parts only; the shop currency number is not checked here.
  ForEachSection([&](auto section) { assert.AssertIntegrity(this->*section.Member, source, false); });
}

void GameConfigMetadata::Describe(platform::Description<GameConfigMetadata>& type) {
  // The number is described on its own because the visitors expect references to records: the
  // constructor, for one, dereferences the field's type.
  type.Named("Varnhold.Core.Data.Metadata.GameConfigMetadata", "Varnhold.Core.Data")
      .Member<&GameConfigMetadata::MidRunShopTokensPerSpinRemaining>("MidRunShopTokensPerSpinRemaining");
  // The field is taken from the section's type, as a template argument must be known at compile
  // time. The key is an ordinary value and is passed as an argument.
  ForEachSection([&](auto section) { type.Member<decltype(section)::Member>(section.Key); });
}

}  // namespace engine
