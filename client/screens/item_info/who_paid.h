// The scene WhoPaid: how the last spin has come to its sum.
#pragma once

#include "client/run/gains/payments.h"
#include "client/ui/windows/choice_popup.h"
#include "platform/scene/template.h"

namespace platform {
class Label;
}

namespace client {

class IBoardInformation;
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

// Opens it wherever the sum of a spin is told: on a node with a Button.
class WhoPaidButton final : public platform::Component {
 public:
  void Inject(platform::Ptr<IBoardInformation> information) { _information = information; }

  static void Describe(platform::Description<WhoPaidButton>&) {}

 private:
  void Start() override;

  platform::Ptr<IBoardInformation> _information;
};

}  // namespace client
