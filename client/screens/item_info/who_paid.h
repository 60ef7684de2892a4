// The scene WhoPaid: how a spin has come to its sum.
#pragma once

#include "client/ui/windows/choice_popup.h"
#include "engine/dto/payments.h"
#include "platform/scene/template.h"

namespace platform {
class Label;
}

namespace client {

class IBoardInformation;
class VarnholdResourceProvider;

platform::Task<> ShowWhoPaid(ScenesController& scenes, std::int64_t sum, std::vector<engine::Payment> payments);

class WhoPaidPopup final : public ChoicePopup {
 public:
  void Inject(const VarnholdResourceProvider& resources) { _resources = resources; }
  platform::Task<> Converse(std::int64_t total, std::vector<engine::Payment> payments);

  static void Describe(platform::Description<WhoPaidPopup>& type);

 private:
  std::string PictureOf(const platform::Guid& helper) const;
  void Add(const engine::Payment& payment, std::int64_t times) const;

  platform::Weak<platform::Label> _total;
  platform::Weak<platform::Node> _list;
  platform::Template<> _row;

  platform::Ptr<const VarnholdResourceProvider> _resources;
};

// Opens it wherever the sum of a spin is told: on a node with a Button. Before the first spin it is none, and its arrow
// is hidden.
class WhoPaidButton final : public platform::Component {
 public:
  void Inject(platform::Ptr<IBoardInformation> information) { _information = information; }

  static void Describe(platform::Description<WhoPaidButton>& type);

 private:
  void Start() override;
  void Update() override;

  platform::Ptr<IBoardInformation> _information;
  platform::Weak<platform::Node> _arrow;
};

}  // namespace client
