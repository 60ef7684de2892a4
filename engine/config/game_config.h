// The game's configuration: everything in content that exists only once. Each part is a separate record, whose header
// must be included to use it. Code that needs all parts is in loading/.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/foundations/assert_tool.h"
#include "platform/core/described.h"

namespace engine {

// The parts are only declared, because a reference field does not need its type to be complete.
// Creating a part or reading its members does, so such code must include that part's header.
class AchievementsConfig;
class BoosterInPickerLuckConfig;
class ClientOnlyNavBarContentLockersConfig;
class ConsecutiveLogInModifiersConfig;
class DailyRewardMetadata;
class DynamicDifficultyConfig;
class EntityLuckModifiersConfig;
class EntityPickConfig;
class InGameBoosterConfig;
class InGameFeaturesContentLockersConfig;
class InGameRvConfig;
class InGameShopConfig;
class LootGoblinConfig;
class NewPlayerLuckConfig;
class PickerEntityBoosterConfig;
class PiggyBankConfig;
class PlayerLevelsMetadata;
class PostPickerBoostRvOfferConfig;
class PostPickerUpgradeRvOfferConfig;
class PremiumShopConfig;
class QuestionMarkConfig;
class QuestsConfig;
class RelicPickerConfig;
class RelicsUpgradeConfig;
class RetentionMilestonesConfig;
class ReviveConfig;
class SpinInvestmentConfig;
class TutorialConfig;
class UpgradedSymbolInPickerConfig;

// The constructor is defined out of line, since creating the parts needs their full types. A new
// part needs a declaration above, a field here and an entry in ForEachSection in loading/; without
// that entry nothing there would create it, check it or bind it to a key.
class GameConfigMetadata final : public platform::Object, public IGameIntegrityTestable {
 public:
  // Creates all parts with their default values.
  GameConfigMetadata();

  // Shop currency for each remaining spin when a stage is completed.
  std::int32_t MidRunShopTokensPerSpinRemaining = 50;

  // The run
  platform::Ref<const engine::SpinInvestmentConfig> SpinInvestmentConfig;
  platform::Ref<const ReviveConfig> Revive;
  // The engine:: prefix is needed where a field has the same name as its type. After such a field
  // is declared, the plain name means the field inside this class, and C++ does not allow a name
  // to change its meaning within a class.
  platform::Ref<const engine::DynamicDifficultyConfig> DynamicDifficultyConfig;
  platform::Ref<const engine::QuestionMarkConfig> QuestionMarkConfig;
  platform::Ref<const engine::LootGoblinConfig> LootGoblinConfig;
  platform::Ref<const engine::InGameShopConfig> InGameShopConfig;
  platform::Ref<const engine::InGameRvConfig> InGameRvConfig;
  // ContentFolder::LeaveOutTutorial() clears the world id in this record in spite of the const, so
  // it must run before the content is shared.
  platform::Ref<const engine::TutorialConfig> TutorialConfig;
  platform::Ref<const InGameFeaturesContentLockersConfig> InGameFeaturesContentLockers;

  // Pickers
  platform::Ref<const EntityPickConfig> EntityPick;
  platform::Ref<const engine::BoosterInPickerLuckConfig> BoosterInPickerLuckConfig;
  platform::Ref<const engine::PickerEntityBoosterConfig> PickerEntityBoosterConfig;
  platform::Ref<const engine::UpgradedSymbolInPickerConfig> UpgradedSymbolInPickerConfig;
  platform::Ref<const engine::EntityLuckModifiersConfig> EntityLuckModifiersConfig;
  platform::Ref<const engine::NewPlayerLuckConfig> NewPlayerLuckConfig;
  // The key in content is the name of the field, without the "Rv" that the type has. The same
  // holds for the next field.
  platform::Ref<const PostPickerUpgradeRvOfferConfig> PostPickerUpgradeOfferConfig;
  platform::Ref<const PostPickerBoostRvOfferConfig> PostPickerBoostOfferConfig;
  platform::Ref<const engine::RelicPickerConfig> RelicPickerConfig;

  // Between runs
  platform::Ref<const PlayerLevelsMetadata> PlayerLevels;
  platform::Ref<const engine::QuestsConfig> QuestsConfig;
  platform::Ref<const engine::AchievementsConfig> AchievementsConfig;
  platform::Ref<const engine::RelicsUpgradeConfig> RelicsUpgradeConfig;
  platform::Ref<const engine::PremiumShopConfig> PremiumShopConfig;
  platform::Ref<const engine::PiggyBankConfig> PiggyBankConfig;
  platform::Ref<const engine::InGameBoosterConfig> InGameBoosterConfig;
  platform::Ref<const engine::DailyRewardMetadata> DailyRewardMetadata;
  platform::Ref<const engine::RetentionMilestonesConfig> RetentionMilestonesConfig;
  platform::Ref<const engine::ConsecutiveLogInModifiersConfig> ConsecutiveLogInModifiersConfig;
  platform::Ref<const ClientOnlyNavBarContentLockersConfig> ClientOnlyNavBarContentLockers;

  // Checks the parts one after the other and passes the same source on to each.
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<GameConfigMetadata>& type);
};

}  // namespace engine
