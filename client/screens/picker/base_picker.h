// Base class of the pickers. Shows an offer, and returns the player's first decision: a pick, a skip or a reroll. All
// further decisions are ignored until the next offer. A picker stays on the screen during its rerolls.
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
  struct Needs {
    GameDataController& GameData;
    PlayerDataController& PlayerData;
    AdsManager& Ads;
    AnalyticsManager& Analytics;
    engine::IAnalyticsEventProvider& RunAnalytics;
    TopBarRequestsQueueController& TopBar;
    ScenesController& Scenes;
  };
  void Inject(const Needs& needs);

  platform::Task<ItemPickerInputResult> Display(PickerData pickerData);

  void OnEventReceived(const GameFeatureSetEvent& event) override;
  static void Describe(platform::Description<BasePicker>& type);

 protected:
  // Overrides must call this.
  void Awake() override;
  // Anything that is added to `display` is disposed when the player has answered.
  virtual void DisplayInternal(platform::DisposalList& display) = 0;
  // Shows the texts beside the cards. Called again when the language changes. Overrides must call this.
  virtual void ShowWords();
  // Override both of these or neither. An override of the first must call it.
  virtual void RefreshRerollButton();
  virtual void OnClickedReroll() = 0;
  // Played between the player's decision and the answer.
  virtual platform::Task<> OnClickedRerollInternal() { return platform::Task<>::CompletedTask(); }
  virtual platform::Task<> HandlePickInternal() { return platform::Task<>::CompletedTask(); }

  void InitializePickerOptions() const;
  // True for a moment after a new offer. Prevents a quick second tap from rerolling an offer that the player hasn't
  // seen.
  bool IsCoolingDown() const;
  bool IsRerollFeatureOn() const;
  std::vector<engine::RarityType> RaritiesOnOffer() const;
  bool CanRerollWithAdvert(const std::string& placement) const;
  bool LacksRelics() const;
  void OfferMissingGems(IAPManager& store) const;

  // These do nothing if the player has decided already.
  platform::Task<> HandlePick(platform::Ptr<const ItemPickerButton> card);
  platform::Task<> RerollRequested(bool watchRerollAd);
  platform::Task<> OnClickedWatchAd(std::string placement);

  PickerData _pickerData;
  bool _isRerollActive = true;  // until an event changes it
  bool _isUndecided = false;
  platform::Answer<ItemPickerInputResult> _answer;

  platform::Late<Needs> _needs;
  platform::Weak<platform::Animator> _animator;
  platform::Weak<platform::Button> _rerollButton;
  platform::Weak<platform::Label> _rerollTokenCostText;

 private:
  platform::Hold RequestTopBar() const;
  void ShowStage() const;
  bool IsNew(const platform::Guid& item) const;
  void ReportItemPicked(std::optional<engine::EntityMetadataReferencesDTO> item, std::string result) const;
  void OnInventoryClick();

  platform::Weak<UiFader> _fader;
  std::vector<platform::Weak<ItemPickerButton>> _buttons;
  platform::Weak<PickerModifierController> _pickerModifierController;
  platform::Weak<VxTextTemplate> _stageNumberText;
  platform::Weak<VxTextTemplate> _nextStageText;  // shown instead of the above between two stages
  float _inputCooldown = 0.5f;

  float _inputUnlockTime = 0;
};

}  // namespace client
