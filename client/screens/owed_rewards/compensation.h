// Tells the player about gems for changes to an old save. The player has them already.
#pragma once

#include "client/ui/windows/choice_popup.h"
#include "engine/model/notifications/account.h"
#include "platform/core/ordered_map.h"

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

// Both end when the player has closed the popup and the gems have flown to their counter.
platform::Task<> ShowCompensation(ScenesController& scenes, CompensatedFor loss, std::int64_t gems);
platform::Task<> ShowCompensation(ScenesController& scenes,
                                  const engine::MigrationFromPlayerV6EndlessWorldUpdate& update);

class CompensationPopup final : public ChoicePopup {
 public:
  struct Needs {
    platform::ILinkOpener& Links;
    const ServiceSettings& Settings;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  platform::Task<> Converse(CompensatedFor loss, std::int64_t gems);

  static void Describe(platform::Description<CompensationPopup>& type);

 private:
  enum class Choice : std::size_t { Claim, SendUsFeedback };

  platform::OrderedMap<CompensatedFor, platform::Weak<VxTextTemplate>> _explanations;
  platform::Weak<RewardItemDisplay> _gems;
  platform::Weak<platform::Node> _sendUsFeedback;
  platform::Weak<RewardsSummaryWindow> _rewardsSummaryWindow;

  platform::Late<Needs> _needs;
};

}  // namespace client
