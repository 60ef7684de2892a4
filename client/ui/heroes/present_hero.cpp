/*
 * Changes the picture on its own node whenever the selected hero changes, through a subscription
 * that lasts until the component is destroyed.
 */
#include "client/ui/heroes/present_hero.h"

#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/player_data.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"

namespace client {

void PresentHero::Inject(const Needs& needs) {
  // The lambda keeps a reference to the provider itself, so the provider has to outlive this
  // component.
  needs.PlayerData.SelectedHero()
      .Subscribe([this, &resources = needs.Resources](engine::HeroType hero) {
        GetNode().Get<platform::Image>()->SetPicture(resources.GetHero(hero).Sprite());
      })
      .AddTo(UntilDestroyed());
}

}  // namespace client
