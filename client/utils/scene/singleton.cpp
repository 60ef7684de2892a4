/*
 * Holds the part of a singleton that doesn't depend on its type. A Registration for each class
 * finds, remembers and forgets the instance. Awake and Find both record the instance before they
 * call Init, which does its work only the first time. Destruction or quitting clears the
 * Registration, and then another instance can take its place.
 */
#include "client/utils/scene/singleton.h"

#include "platform/core/log.h"
#include "platform/core/type_name.h"
#include "platform/device/application_events.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;

namespace {

void ReportSeveralSingletons(const std::type_info& type) {
  Log::Error("Found more than one VxSingleton of type " + ShortTypeName(type));
}

}  // namespace

void SingletonBase::Describe(Description<SingletonBase>& type) {
  type.Members<&SingletonBase::_deactivateOnLoad, &SingletonBase::_dontDestroyOnLoad>();
}

SingletonBase::Registration::Registration() : Quitting(TheApplicationEvents().Quitting.Add([this] { Forget(); })) {}

Ptr<SingletonBase> SingletonBase::Registration::Find(const std::type_info& type, bool (*isOne)(Component&)) {
  if (Instance) return Instance;
  std::vector<Ptr<SingletonBase>> found = Node::World().GetAllInChildren<SingletonBase>(Inactive::Include);
  // The search returns singletons of every class, because this code doesn't know the type. The
  // predicate from VxSingleton keeps the right ones.
  std::erase_if(found, [isOne](Ptr<SingletonBase> other) { return !isOne(*other); });
  if (found.empty()) {
    Log::Warning("Could not found VxSingleton of type " + ShortTypeName(type));
    return nullptr;
  }
  if (found.size() > 1) ReportSeveralSingletons(type);
  // Recorded before Init, so that an InternalInit that asks for the instance gets this one and
  // doesn't search again.
  Instance = found.front();
  // While the application quits, the instance is returned without being initialised.
  if (!TheApplicationEvents().IsQuitting) Instance->Init();
  return Instance;
}

// Not a coroutine of the component, because the wait belongs to the scope of the caller.
Task<> SingletonBase::Registration::Wait() {
  // The task is a parameter and not a capture: the coroutine keeps its parameters, but the lambda
  // object is gone when Wait returns.
  return [](Task<std::exception_ptr> initialised) -> Task<> {
    if (const std::exception_ptr failure = co_await initialised) std::rethrow_exception(failure);
  }(Initialised.Wait());
}

void SingletonBase::Registration::Forget() {
  Instance = nullptr;
  // Code that waits from now on must get the result of the next instance and not of this one.
  Initialised.Reset();
}

void SingletonBase::Awake() {
  Registration& registration = Registered();
  if (!registration.Instance) registration.Instance = this;
  // Find may have initialised this component before it woke up. Init then returns at once.
  if (registration.Instance.Get() == this) return Init();
  ReportSeveralSingletons(SingletonType());
  GetNode().Destroy();
}

void SingletonBase::Init() {
  // Set before the work begins, so a call from within InternalInit also returns.
  if (std::exchange(_isInitializing, true)) return;
  if (_dontDestroyOnLoad) GetNode().DontDestroyOnLoad();
  if (_deactivateOnLoad) GetNode().SetActive(false);
  Registration& registration = Registered();
  // Also handles components that never wake up, because these get no OnDestroy.
  UntilDestroyed().Add(Subscription([this, &registration] {
    // Another instance may be registered by then, and its registration must stay.
    if (registration.Instance.Get() == this) registration.Forget();
  }));
  std::exception_ptr failure;
  RunGuarded([&] {
    const Lifetime::Entered entered(*Owner());
    try {
      InternalInit();
    } catch (...) {
      // Kept for those who wait, and thrown again so that RunGuarded sees it too.
      failure = std::current_exception();
      throw;
    }
  });
  // Reached after success and failure alike. A null pointer means success.
  registration.Initialised.Give(failure);
}

void SingletonBase::OnDestroyed() {
  StopAllRoutines();
  InternalOnDestroy();
  if (Registered().Instance.Get() == this) Registered().Forget();
}

}  // namespace client
