/*
 * Keeps idle copies of templates and lends them out again. GetOrCreate finds or makes the pool of
 * a template, GetAny takes a copy from the idle list or creates one, and Recycle on the copy
 * resets it, parks it and returns it through TakeBack. The container node decides how long a pool
 * lasts: once it is gone, GetAny returns null, TakeBack does nothing, and GetOrCreate drops the
 * pool from its list.
 */
#include "client/utils/pools/object_pool.h"

#include <fmt/core.h>

#include <algorithm>

#include "platform/async/application.h"
#include "platform/core/log.h"

namespace client {

using platform::Application;
using platform::Log;
using platform::Ref;

namespace {

struct ObjectPools {
  std::vector<Ref<AnyObjectPool>> All;
};

}  // namespace

void PoolableBehaviour::Recycle() {
  if (IsDestroyed()) return;
  if (!_ownerPool) {
    Log::Warning("No owner pool found, destroying instead", this);
    return GetNode().Destroy();
  }
  // Raised first, so that a delayed Recycle or a caller that remembered the old number sees that
  // this use is over.
  ++_use;
  StopAllRoutines();
  ResetObject();
  _ownerPool->Park(*this);
  _isRecycling = false;
  _ownerPool->TakeBack(*this);
}

void PoolableBehaviour::Recycle(float time) {
  if (IsDestroyed()) return;
  // An inactive node is returned at once, whatever the time, as is one with a time of 0 or less.
  time > 0 && GetNode().IsActiveSelf() ? RecycleLater(time).Forget() : Recycle();
}

platform::Task<> PoolableBehaviour::RecycleLater(float time) {
  const std::uint64_t use = _use;
  _isRecycling = true;
  co_await Application::Loop().Delay(std::chrono::round<std::chrono::microseconds>(std::chrono::duration<float>(time)),
                                     platform::Clock::Scaled, platform::FramePhase::Routines, DestroyToken());
  // If the object went back earlier, it may already serve someone else, and this old request must
  // not take it away.
  if (_use == use) Recycle();
}

AnyObjectPool::AnyObjectPool(platform::AnyTemplate original, PoolOptions options)
    : _template(std::move(original)),
      _options(options),
      _container((options.Container ? *options.Container : platform::Node::World()).AddChild("object pool")) {}

Ref<AnyObjectPool> AnyObjectPool::GetOrCreate(const platform::AnyTemplate& original, const PoolOptions& options,
                                              Factory make) {
  std::vector<Ref<AnyObjectPool>>& pools = platform::PerApplication<ObjectPools>().All;
  // Done before the search, so that a template whose container was destroyed gets a new pool
  // instead of the dead one.
  std::erase_if(pools, [](const Ref<AnyObjectPool>& pool) { return !pool->_container; });
  const auto known = std::ranges::find(pools, original, &AnyObjectPool::Template);
  if (known != pools.end()) return *known;
  // A MaxCount of 0 means that there is nothing to compare. Starting with 5 and a maximum of 3 is
  // refused, while 5 and 0 is accepted.
  if (options.MaxCount < 0 || (options.MaxCount != 0 && options.MaxCount < options.StartingCount)) {
    Log::Error("Invalid pool parameters.");
    return nullptr;
  }
  const Ref<AnyObjectPool> pool = pools.emplace_back(make(original, options));
  pool->SpawnStartingInstances().Forget();
  return pool;
}

platform::Task<> AnyObjectPool::SpawnStartingInstances() {
  // Counts idle copies, not created ones, so a copy that is taken while the pool is filling gets
  // replaced. The container is tested again after each frame, since it may have been destroyed
  // meanwhile.
  while (_container && std::ssize(_instances) < _options.StartingCount) {
    _instances.emplace_back(CreateNewInstance());
    co_await Application::Loop().NextFrame();
  }
}

PoolableBehaviour& AnyObjectPool::CreateNewInstance() {
  PoolableBehaviour& instance = *_template.InstantiateNode(*_container).Get<PoolableBehaviour>();
  if (_instanceCount++ == 0) _container->SetName(instance.GetNode().Name() + " object pool");
  instance._ownerPool = Ref(this);
  // A new copy starts parked, just like a returned one, so GetAny can treat both alike. Adding it
  // to the idle list is left to the caller.
  Park(instance);
  return instance;
}

void AnyObjectPool::Park(PoolableBehaviour& instance) const {
  if (_options.UseSetActive) return instance.GetNode().SetActive(false);
  instance.SetEnabled(false);
  instance.GetNode().SetPosition({5000, 5000});
}

platform::Ptr<PoolableBehaviour> AnyObjectPool::GetAny() {
  if (!_container) return nullptr;
  if (_instances.empty()) _instances.emplace_back(CreateNewInstance());
  // The copy that was returned last is reused first. It is removed before the test below, so an
  // entry whose object was destroyed fails only one call.
  const platform::Ptr<PoolableBehaviour> instance = _instances.back();
  _instances.pop_back();
  if (!instance) {
    Log::Error(fmt::format("Tried to Get instace for pooled object, but it doesn't exist, container name: {0}",
                           _container->Name()));
    return nullptr;
  }
  ++_usedInstanceCount;
  instance->OnGet();
  _options.UseSetActive ? instance->GetNode().SetActive(true) : instance->SetEnabled(true);
  return instance;
}

void AnyObjectPool::TakeBack(PoolableBehaviour& instance) {
  // Recycling an idle copy again must not list it twice, or two callers would get the same object,
  // and the count of used copies would drop too far.
  if (!_container || std::ranges::count(_instances, &instance, &platform::Weak<PoolableBehaviour>::Get) > 0) return;
  using enum platform::Keep;
  instance.GetNode().SetParent(*_container, _options.IsUiElement ? WorldPlacement : LocalPlacement);
  --_usedInstanceCount;
  _instances.emplace_back(instance);
}

void AnyObjectPool::Clean() {
  if (_container) _container->Destroy();
  // Marks the pool as ended for the other methods. A copy in use under another parent survives
  // this; when recycled, it is parked but not taken back.
  _container = nullptr;
  _instances.clear();
}

}  // namespace client
