// Decide when pickers enter a run's queue, and set them up. These services have no state. If a picker's options cannot
// be drawn, the exception goes to the caller, except for pickers that make up for missed ones.
#pragma once

#include "engine/contracts/relic_picks.h"
#include "engine/model/enumerations/entity_types.h"

namespace engine {

class BaseEntityPickStageEndEventMetadata;
class EntityPickInputStateFactory;
class GameMetadataController;
class IDebug;
class INotificationService;
struct RelicSlotUnlockConfig;

constexpr std::int32_t SymbolsAfterASpin = 3;

// Adds the picker after an ordinary spin: the oldest one that items have queued, or else three symbols with the
// rarities and boosters that are due.
class SymbolPickController {
 public:
  explicit SymbolPickController(const EntityPickInputStateFactory& pickers) : _pickers(pickers) {}

  void AddSymbolPickerState(const IGameContext& context, RarityType withMinimalRarity) const;

 private:
  const EntityPickInputStateFactory& _pickers;
};

// Relic pickers cannot be skipped. They come before a spin that the run is waiting for, and after everything else.
class RelicPickService final : public IRelicPickService {
 public:
  RelicPickService(const GameMetadataController& content, const EntityPickInputStateFactory& pickers,
                   INotificationService& notifications)
      : _content(content), _pickers(pickers), _notifications(notifications) {}

  // Does nothing while the player owns too few relics for the slot.
  void TryEnqueueRelicPicker(const IGameContext& context, const RelicSlotUnlockConfig& slot);
  void TryAddMissingRelicPickerInputState(const IGameContext& context, bool isHeroSpecific) override;

 private:
  void EnqueueRelicPickInputState(const IGameContext& context, const RelicSlotUnlockConfig& slot);

  const GameMetadataController& _content;
  const EntityPickInputStateFactory& _pickers;
  INotificationService& _notifications;
};

class EntityPickStageEndController {
 public:
  EntityPickStageEndController(const GameMetadataController& content, IDebug& debug,
                               const EntityPickInputStateFactory& pickers)
      : _content(content), _debug(debug), _pickers(pickers) {}

  // Called after the stage has been counted as completed. For a relic picker, only the announcement is queued; the
  // picker is made when the player has answered that.
  void CreateAndEnqueueEntityPickStageEndEvent(const BaseEntityPickStageEndEventMetadata& metadata,
                                               const IGameContext& context) const;

 private:
  void AnnounceRelicPicker(const IGameContext& context) const;

  const GameMetadataController& _content;
  IDebug& _debug;
  const EntityPickInputStateFactory& _pickers;
};

}  // namespace engine
