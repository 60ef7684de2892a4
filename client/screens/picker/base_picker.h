// Lays an offer out, and makes one answer of the player's first decision: a pick, a skip or a reroll. From that
// decision until the next offer, every other is dropped. A picker stays on the screen through its rerolls.
#pragma once

#include <string>
#include <vector>

#include "client/events/event_bus.h"
#include "client/events/game_events.h"
#include "client/screens/picker/picker_data.h"
#include "platform/async/answer.h"
#include "platform/scene/component.h"

namespace engine {
class IAnalyticsEventProvider;
}

namespace platform {
class Animator;
class Button;
class Label;
}  // namespace platform

namespace client {

class AdsManager;
class AnalyticsManager;
class IAPManager;
class ItemPickerButton;
class PickerModifierController;
class ScenesController;
class TopBarRequestsQueueController;
class UiFader;
class VxTextTemplate;

class BasePicker : public platform::Component, public IEventReceiver<GameFeatureSetEvent> {
 public:
  void Inject(GameDataController& gameData, PlayerDataController& playerData, AdsManager& ads,
              AnalyticsManager& analyticsManager, engine::IAnalyticsEventProvider& analytics,
              TopBarRequestsQueueController& topBar, ScenesController& scenes);

  platform::Task<ItemPickerInputResult> Display(PickerData pickerData);

  void OnEventReceived(const GameFeatureSetEvent& event) override;
  static void Describe(platform::Description<BasePicker>& type);

 protected:
  // Whoever overrides it calls it.
  void Awake() override;
  // What is added to the list lasts until the answer.
  virtual void DisplayInternal(platform::DisposalList& display) = 0;
  // What it says beside the cards, also in another language. Whoever overrides it calls it.
  virtual void ShowWords();
  // These two are overridden together; whoever overrides the first calls it.
  virtual void RefreshRerollButton();
  virtual void OnClickedReroll() = 0;
  // What plays between the decision and its answer.
  virtual platform::Task<> OnClickedRerollInternal() { return platform::Task<>::CompletedTask(); }
  virtual platform::Task<> HandlePickInternal() { return platform::Task<>::CompletedTask(); }

  void InitializePickerOptions() const;
  // So that a hasty second tap doesn't throw away an offer that the player hasn't seen.
  bool IsCoolingDown() const;
  bool IsRerollFeatureOn() const;
  std::vector<engine::RarityType> RaritiesOnOffer() const;
  bool CanRerollWithAdvert(const std::string& placement) const;
  bool LacksRelics() const;
  void OfferMissingGems(IAPManager& store) const;

  // These do nothing once the player has decided.
  platform::Task<> HandlePick(platform::Ptr<const ItemPickerButton> card);
  platform::Task<> RerollRequested(bool watchRerollAd);
  platform::Task<> OnClickedWatchAd(std::string placement);

  PickerData _pickerData;
  bool _isRerollActive = true;  // until an event says otherwise
  bool _isUndecided = false;
  platform::Answer<ItemPickerInputResult> _answer;

  platform::Ptr<GameDataController> _gameData;
  platform::Ptr<PlayerDataController> _playerData;
  platform::Ptr<AdsManager> _ads;
  platform::Ptr<engine::IAnalyticsEventProvider> _analyticsEventProvider;
  platform::Weak<platform::Animator> _animator;
  platform::Weak<platform::Button> _rerollButton;
  platform::Weak<platform::Label> _rerollTokenCostText;

 private:
  platform::Hold RequestTopBar() const;
  void ShowStage() const;
  bool IsNew(const platform::Guid& item) const;
  void ReportItemPicked(std::optional<engine::EntityMetadataReferencesDTO> item, std::string result) const;
  void OnInventoryClick();

  platform::Ptr<AnalyticsManager> _analyticsManager;
  platform::Ptr<TopBarRequestsQueueController> _topBar;
  platform::Ptr<ScenesController> _scenes;

  platform::Weak<UiFader> _fader;
  std::vector<platform::Weak<ItemPickerButton>> _buttons;
  platform::Weak<PickerModifierController> _pickerModifierController;
  platform::Weak<VxTextTemplate> _stageNumberText;
  platform::Weak<VxTextTemplate> _nextStageText;  // in its place, between two stages
  float _inputCooldown = 0.5f;

  float _inputUnlockTime = 0;
};

}  // namespace client
