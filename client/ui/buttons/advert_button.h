// For buttons that cost an advert. If no advert is available, covers the button's text with a note. Ignores taps for a
// moment after the button appears, because the player may still be tapping. Part of templates/kit/button.yaml.
#pragma once

#include <string>

#include "platform/scene/component.h"

namespace client {

class AdsManager;

class AdvertButton final : public platform::Component {
 public:
  struct Needs {
    const AdsManager& Ads;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<AdvertButton>& type);

 private:
  void OnEnable() override;
  void LateUpdate() override;

  std::string _placement;
  platform::Weak<platform::Node> _icon;  // shown while the button costs an advert
  platform::Weak<platform::Node> _words;
  platform::Weak<platform::Node> _notice;
  platform::Weak<platform::Node> _pane;  // blocks taps on the button
  float _secondsDeaf = 1.5f;

  platform::Late<Needs> _needs;
  bool _isMissing = false;
  float _hearsFrom = 0;
};

}  // namespace client
