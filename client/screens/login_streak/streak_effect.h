// Explains each bonus of a streak when it takes effect for the first time, and again after a new streak has begun.
#pragma once

#include "client/state/quests/consecutive_login_context.h"
#include "client/utils/scene/auto_initializable.h"
#include "client/utils/scene/singleton.h"
#include "platform/core/ordered_map.h"

namespace client {

class ConsecutiveLoginEffectScreen final : public VxSingleton<ConsecutiveLoginEffectScreen>, public IAutoInitializable {
 public:
  struct Needs {
    const ConsecutiveLoginContext& ConsecutiveLogin;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  void Initialize() override;
  void Dispose() override {}

  bool IsDue(ConsecutiveLoginEffectType effect) const;
  platform::Task<> ShowIfDue(ConsecutiveLoginEffectType effect);

  static void Describe(platform::Description<ConsecutiveLoginEffectScreen>& type);

 private:
  platform::Weak<platform::Node> _screen;
  platform::OrderedMap<ConsecutiveLoginEffectType, platform::Weak<platform::Node>> _explanations;
  float _seconds = 0;
  platform::Late<Needs> _needs;
};

}  // namespace client
