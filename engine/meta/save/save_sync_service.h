// Content changes from one version of the game to the next, and a save may name what is no longer there. This repairs
// such a save at login, so that every other service can trust the ids in it. What is missing is logged as a warning.
#pragma once

namespace engine {

class Game;
class GameContextProvider;
class GameMetadataController;
class IAssertTool;
class IDebug;
class IGameDataAccess;
class IRewardLogicController;
class IndividualEquipmentShopService;
class Player;
class PlayerXpService;

class SaveSyncService {
 public:
  SaveSyncService(IDebug& debug, const GameMetadataController& content, IndividualEquipmentShopService& equipmentShop,
                  PlayerXpService& xpService, const GameContextProvider& contextProvider,
                  IRewardLogicController& rewardLogicController, IGameDataAccess& dataAccess, IAssertTool& assertTool)
      : _debug(debug),
        _content(content),
        _equipmentShop(equipmentShop),
        _xpService(xpService),
        _contextProvider(contextProvider),
        _rewardLogicController(rewardLogicController),
        _dataAccess(dataAccess),
        _assertTool(assertTool) {}

  // Also pays for stage milestones that were reached and never claimed, which may bring a level: a notification scope
  // has to be open. Never throws; a repair that fails is logged, and the others are made.
  void ValidateMetadataReferencesInPlayerData(Player& player);
  // Relics that an earlier repair has set aside, and that content has again.
  void TryRestoreInvalidMetadataReferences(Player& player) const;

  void ValidateMetadataReferencesInGameData(Game& game) const;
  // What has lost a part of itself would fail again and again.
  void DropDamagedRules(Game& game) const;
  // No answer could describe them.
  void DeleteRunsOfUnknownWorlds(Player& player) const;

 private:
  void ValidatePermaItemsMetadataReferences(Player& player);
  void ValidateQuestsMetadataReferences(Player& player);
  void ValidateAchievementLevels(Player& player);
  void ValidatePremiumShopMetadataReferences(Player& player);
  void ValidateSeasonPassMetadataReferences(Player& player);
  void SyncPlayerLevel(Player& player);

  IDebug& _debug;
  const GameMetadataController& _content;
  IndividualEquipmentShopService& _equipmentShop;
  PlayerXpService& _xpService;
  const GameContextProvider& _contextProvider;
  IRewardLogicController& _rewardLogicController;
  IGameDataAccess& _dataAccess;
  IAssertTool& _assertTool;
};

}  // namespace engine
