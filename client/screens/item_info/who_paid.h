// The scene WhoPaid: how the last spin has come to its sum.
#pragma once

#include "client/run/gains/payments.h"
#include "client/ui/windows/choice_popup.h"
#include "platform/scene/template.h"

namespace platform {
class Label;
}

namespace client {

class SpinContext;

// Nothing before the first spin.
platform::Task<> ShowWhoPaid(ScenesController& scenes, const SpinContext& run);

class WhoPaidPopup final : public ChoicePopup {
 public:
  platform::Task<> Converse(std::int64_t total, std::vector<Payment> payments);

  static void Describe(platform::Description<WhoPaidPopup>& type);

 private:
  void Add(const Payment& payment) const;

  platform::Weak<platform::Label> _total;
  platform::Weak<platform::Node> _list;
  platform::Template<> _row;
};

}  // namespace client
