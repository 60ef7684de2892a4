// Content changes from one version of the game to the next, and a save may refer to something that is now missing. This
// class repairs such a save at login, so that all other services can rely on the ids in it. Missing things are logged
// as warnings.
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

  // Also gives the rewards of stage milestones that were reached and never claimed. This may raise the level, so a
  // notification scope must be open. Never throws: if a repair fails, that is logged and the others still run.
  void ValidateMetadataReferencesInPlayerData(Player& player);
  // Gives back relics that an earlier repair has set aside, if content contains them again.
  void TryRestoreInvalidMetadataReferences(Player& player) const;

  void ValidateMetadataReferencesInGameData(Game& game) const;
  // Removes rules that have lost a part, because they would fail again and again. Groups of rules are taken from the
  // run's world again, because their rules would otherwise never end.
  void RepairRules(Game& game) const;
  // These runs must be deleted, because no answer could describe them.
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
