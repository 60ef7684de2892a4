// A component of which there is one: `class TopBar : public VxSingleton<TopBar>`. It is initialised once, when it wakes
// or is first asked for, whichever comes first, and forgotten when it is destroyed or the application quits.
//
// A class that describes itself names `Base<SingletonBase>()`.
#pragma once

#include <exception>
#include <typeinfo>

#include "client/utils/scene/behaviour.h"
#include "platform/async/answer.h"
#include "platform/core/per_application.h"

namespace client {

class SingletonBase : public VxBehaviour {
 public:
  // What InternalInit throws is reported, and fails those who wait for the instance.
  void Init();

  static void Describe(platform::Description<SingletonBase>& type);

 protected:
  // What is known of one class's instance.
  struct Registration {
    Registration();
    platform::Ptr<SingletonBase> Find(const std::type_info& type, bool (*isOne)(platform::Component&));
    platform::Task<> Wait();
    void Forget();

    platform::Weak<SingletonBase> Instance;
    platform::Answer<std::exception_ptr> Initialised;
    platform::Subscription Quitting;
  };

  // Whoever overrides it calls it.
  void Awake() override;
  virtual void InternalInit() {}
  // Also for a duplicate, which was never initialised.
  virtual void InternalOnDestroy() {}

  bool _deactivateOnLoad = false;
  bool _dontDestroyOnLoad = false;

 private:
  virtual Registration& Registered() const = 0;
  virtual const std::type_info& SingletonType() const = 0;
  void OnDestroyed() final;

  bool _isInitializing = false;  // and ever after
};

template <class T>
class VxSingleton : public SingletonBase {
 public:
  // Looks among all nodes, inactive ones too, if none is known. Absent, with a warning, if there is none.
  static platform::Ptr<T> instance() {
    const auto isOne = [](platform::Component& component) { return platform::Is<T>(component); };
    return static_cast<T*>(Own().Find(typeid(T), isOne).Get());
  }
  // These don't look.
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
