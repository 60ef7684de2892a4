// On a button that costs an advert, in place of its words while there is none to watch: templates/kit/no_advert.yaml.
#pragma once

#include <string>

#include "platform/scene/component.h"

namespace client {

class AdsManager;

class NoAdvertNotice final : public platform::Component {
 public:
  void Inject(const AdsManager& ads) { _ads = ads; }

  static void Describe(platform::Description<NoAdvertNotice>& type);

 private:
  void LateUpdate() override;

  std::string _placement;
  platform::Weak<platform::Node> _icon;  // shown while the button costs an advert
  platform::Weak<platform::Node> _words;
  platform::Weak<platform::Node> _notice;

  platform::Ptr<const AdsManager> _ads;
  bool _isShown = false;
};

}  // namespace client
