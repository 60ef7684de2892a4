// Tells of the gems that the migration of an old save has paid. The player has them already, and no flow of the game
// tells them yet: the handlers leave their notifications where they are until somebody calls Handle.
#pragma once

#include "client/notifications/notification_handler.h"
#include "client/ui/windows/choice_popup.h"
#include "engine/model/notifications/account.h"

namespace platform {
class ILinkOpener;
}

namespace client {

class RewardItemDisplay;
class RewardsSummaryWindow;
class VxTextTemplate;
struct ServiceSettings;

enum class CompensatedFor : std::int32_t { PermaItems, Equipment, EndlessWorld };
constexpr auto ValuesOf(CompensatedFor) {
  using enum CompensatedFor;
  return platform::Enumeration<PermaItems, Equipment, EndlessWorld>;
}

// Both end when the gems have been claimed and have flown.
platform::Task<> ShowCompensation(ScenesController& scenes, CompensatedFor loss, std::int64_t gems);
platform::Task<> ShowCompensation(ScenesController& scenes,
                                  const engine::MigrationFromPlayerV6EndlessWorldUpdate& update);

class CompensationPopup final : public ChoicePopup {
 public:
  void Inject(platform::ILinkOpener& linkOpener, const ServiceSettings& addresses);

  platform::Task<> Converse(CompensatedFor loss, std::int64_t gems);

  static void Describe(platform::Description<CompensationPopup>& type);

 private:
  enum class Choice : std::size_t { Claim, SendUsFeedback };

  platform::OrderedMap<CompensatedFor, platform::Weak<VxTextTemplate>> _explanations;
  platform::Weak<RewardItemDisplay> _gems;
  platform::Weak<platform::Node> _sendUsFeedback;
  platform::Weak<RewardsSummaryWindow> _rewardsSummaryWindow;

  platform::Ptr<platform::ILinkOpener> _linkOpener;
  platform::Ptr<const ServiceSettings> _addresses;
};

template <class TNotification, CompensatedFor Loss>
class CompensationNotificationHandler : public NotificationHandlerBase<TNotification> {
 public:
  void Inject(EngineNotificationsContainer& notifications, ScenesController& scenes) {
    NotificationHandlerBase<TNotification>::Inject(notifications);
    _scenes = scenes;
  }

 private:
  platform::Task<> HandleNotificationInternal(platform::Ref<TNotification> notification) override {
    return ShowCompensation(*_scenes, Loss, notification->GemCompensationAmount);
  }

  platform::Ptr<ScenesController> _scenes;
};

class MigrationFromV5CompensationNotificationHandler final
    : public CompensationNotificationHandler<engine::MigrationFromPlayerV5EquipmentCompensationNotification,
                                             CompensatedFor::Equipment> {};

class PermaItemLostCompensationNotificationHandler final
    : public CompensationNotificationHandler<engine::PermaItemCompensationNotification, CompensatedFor::PermaItems> {};

}  // namespace client
