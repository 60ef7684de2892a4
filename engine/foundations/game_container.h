// Gives access to the engine's services: `container.GetInstance<ITimeUtils>()` only reads an array, so it can be used
// wherever a service is needed, even during a spin. The engine has one container, and each thread that simulates spins
// has its own.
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

  // Only for registering services.
  platform::Container& Container() { return _container; }

 protected:
  IGameContainer() { _container.RegisterInstance<IGameContainer>(*this); }

 private:
  platform::Container _container;
};

class DefaultGameContainer final : public IGameContainer {};

}  // namespace engine
