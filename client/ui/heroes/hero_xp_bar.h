// A hero's picture and a bar of experience, hidden if there is no hero: `use: heroes/xp_bar`. Its owner has to set the
// numbers.
#pragma once

#include <cstdint>
#include <optional>

#include "engine/model/enumerations/run_types.h"
#include "platform/reactive/observable.h"
#include "platform/scene/component.h"

namespace platform {
class Image;
class Slider;
}  // namespace platform

namespace client {

class VarnholdResourceProvider;
class VxTextTemplate;

class HeroXPView final : public platform::Component {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  void Follow(const platform::Observable<std::optional<engine::HeroType>>& selectedHero);
  void SyncHeroBarText(std::int32_t experience, std::int32_t levelIndex, std::int32_t maxExperience) const;

  static void Describe(platform::Description<HeroXPView>& type);

 private:
  void OnDestroy() override { _following.Dispose(); }

  platform::Late<Needs> _needs;

  platform::Weak<platform::Image> _heroImage;
  platform::Weak<platform::Slider> _fillArea;
  platform::Weak<VxTextTemplate> _heroExperience;
  platform::Weak<VxTextTemplate> _heroLevel;

  platform::Subscription _following;
};

}  // namespace client
