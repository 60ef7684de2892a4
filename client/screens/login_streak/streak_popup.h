// Shows the days of the player's streak with their bonuses, and the time until the next day.
#pragma once

#include <cstdint>
#include <vector>

#include "client/ui/windows/choice_popup.h"

namespace client {

class ConsecutiveLoginContext;
class VxTextTemplate;

class ConsecutiveLoginBonusRow final : public platform::Component {
 public:
  // Plays an animation if the day has been added since the player saw the popup last.
  void Show(std::int32_t loginIndex, std::int32_t lastShownIndex) const;

  static void Describe(platform::Description<ConsecutiveLoginBonusRow>& type);

 private:
  bool IsClaimedAt(std::int32_t loginIndex) const { return loginIndex != 0 && loginIndex >= _loginDayIndex; }

  std::int32_t _loginDayIndex = 0;
  platform::Weak<VxTextTemplate> _dayText;
  platform::Weak<platform::Node> _claimed;
  platform::Weak<platform::Node> _fresh;
};

class ConsecutiveLoginPopup final : public ChoicePopup {
 public:
  struct Needs {
    const ConsecutiveLoginContext& ConsecutiveLogin;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  platform::Task<> Converse();

  static void Describe(platform::Description<ConsecutiveLoginPopup>& type);

 private:
  void ShowStreak(std::int32_t loginIndex) const;

  std::vector<platform::Weak<ConsecutiveLoginBonusRow>> _rows;
  platform::Weak<VxTextTemplate> _countdown;
  platform::Late<Needs> _needs;
};

}  // namespace client
