#include "client/state/heroes/hero_acknowledgement.h"

#include "client/state/heroes/heroes_data.h"
#include "platform/core/per_application.h"
#include "platform/reactive/await.h"

namespace client {

using engine::HeroType;

void HeroAcknowledgeContext::Initialize() {
  platform::WhenTrue(_needs.Heroes.HeroVisualModelInitialized(), [this] {
    RegisterHeroVisualModels();
  }).AddTo(_disposables);
}

void HeroAcknowledgeContext::RegisterHeroVisualModels() {
  _needs.Heroes.SelectedHero().Subscribe([this](HeroType hero) { OnHeroChange(hero); }).AddTo(_disposables);
  for (const auto& [hero, model] : _needs.Heroes.HeroVisualModels()) {
    model->IsUnLocked()
        .Visual()
        .Subscribe([this, hero](bool isUnlocked) {
          if (isUnlocked) OnUnlocked(hero);
        })
        .AddTo(_disposables);
  }
}

bool HeroAcknowledgeContext::IsNew(HeroType hero) {
  return static_cast<std::int32_t>(hero) >
         platform::PerApplication<platform::Preferences>().GetInt(HighestSelectedHeroIndex);
}

void HeroAcknowledgeContext::OnHeroChange(HeroType hero) {
  if (!IsNew(hero)) return;
  platform::PerApplication<platform::Preferences>().SetInt(HighestSelectedHeroIndex, static_cast<std::int32_t>(hero));
  if (hero == _needs.Heroes.GetHighestUnlockedHero()) _unacknowledgedNewHero.Set(std::nullopt);
}

void HeroAcknowledgeContext::OnUnlocked(HeroType hero) {
  if (IsNew(hero)) _unacknowledgedNewHero.Set(hero);
}

}  // namespace client
