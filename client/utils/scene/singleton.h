// A component that exists only once: `class TopBar : public VxSingleton<TopBar>`. It is initialised once, either when
// it wakes up or when it is first requested. It is forgotten when it is destroyed or when the application ends.
//
// A class with a Describe function must name `Base<SingletonBase>()` there.
#pragma once

#include <exception>
#include <typeinfo>

#include "client/utils/scene/behaviour.h"
#include "platform/async/answer.h"
#include "platform/core/per_application.h"

namespace client {

class SingletonBase : public VxBehaviour {
 public:
  // If InternalInit throws, that is reported, and code that waits for the instance gets the exception.
  void Init();

  static void Describe(platform::Description<SingletonBase>& type);

 protected:
  // The state of one class's instance.
  struct Registration {
    Registration();
    platform::Ptr<SingletonBase> Find(const std::type_info& type, bool (*isOne)(platform::Component&));
    platform::Task<> Wait();
    void Forget();

    platform::Weak<SingletonBase> Instance;
    platform::Answer<std::exception_ptr> Initialised;
    platform::Subscription Quitting;
  };

  // Overrides must call this.
  void Awake() override;
  virtual void InternalInit() {}
  // Also called for a second instance, which was never initialised.
  virtual void InternalOnDestroy() {}

  bool _deactivateOnLoad = false;
  bool _dontDestroyOnLoad = false;

 private:
  virtual Registration& Registered() const = 0;
  virtual const std::type_info& SingletonType() const = 0;
  void OnDestroyed() final;

  bool _isInitializing = false;  // stays true afterwards
};

template <class T>
class VxSingleton : public SingletonBase {
 public:
  // If no instance is known, searches all nodes, including inactive ones. If there is none, logs a warning and returns
  // nothing.
  static platform::Ptr<T> instance() {
    const auto isOne = [](platform::Component& component) { return platform::Is<T>(component); };
    return static_cast<T*>(Own().Find(typeid(T), isOne).Get());
  }
  // These don't search.
  static platform::Ptr<T> unsafeInstance() { return static_cast<T*>(Own().Instance.Get()); }
  static bool Exists() { return static_cast<bool>(Own().Instance); }
  static platform::Task<> WaitForInstance() { return Own().Wait(); }

 private:
  struct OwnRegistration : Registration {};
  static Registration& Own() { return platform::PerApplication<OwnRegistration>(); }

  Registration& Registered() const final { return Own(); }
  const std::type_info& SingletonType() const final { return typeid(T); }
};

}  // namespace client
