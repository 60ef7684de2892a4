// Presents a hero whom a level-up has unlocked, as the next run is entered.
#pragma once

#include "client/contracts/run/greetings.h"

namespace client {

class HeroesData;
class ScenesController;
class VarnholdResourceProvider;

class HeroUnlockedGreeter final : public IGreeter {
 public:
  HeroUnlockedGreeter(ScenesController& scenes, const VarnholdResourceProvider& resourceProvider,
                      const HeroesData& heroesData)
      : _scenes(scenes), _resourceProvider(resourceProvider), _heroesData(heroesData) {}

  // Until the hero has been presented, also after a restart.
  static void SetDue();

  Greeting Kind() const override { return Greeting::NewHero; }
  platform::Task<bool> TryShow(PopupMoment moment) override;

 private:
  ScenesController& _scenes;
  const VarnholdResourceProvider& _resourceProvider;
  const HeroesData& _heroesData;
};

}  // namespace client
