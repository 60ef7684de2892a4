// The engine's services, as logic reaches them: `container.GetInstance<ITimeUtils>()` is an array read and may be used
// wherever a service is needed, inside a spin too. The engine has one container; every worker that simulates spins has
// its own.
#pragma once

#include "platform/container/container.h"

namespace engine {

class IGameContainer {
 public:
  virtual ~IGameContainer() = default;

  template <class Service>
  Service& GetInstance() {
    return _container.Get<Service>();
  }

  // For composing: registrations go here.
  platform::Container& Container() { return _container; }

 protected:
  IGameContainer() { _container.RegisterInstance<IGameContainer>(*this); }

 private:
  platform::Container _container;
};

class DefaultGameContainer final : public IGameContainer {};

}  // namespace engine
