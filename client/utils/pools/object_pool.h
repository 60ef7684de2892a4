// Reuses nodes that exist only for a short time, such as floating texts and sounds. They return to the pool by
// themselves. There is one pool for each template. The pool is destroyed together with the node that contains its idle
// copies:
//
//   const auto pool = ObjectPool<Spark>::GetOrCreatePool(_spark, {.Container = GetNode()});
//   pool->Get()->Recycle(0.6f);
#pragma once

#include <cstdint>
#include <vector>

#include "platform/scene/component.h"
#include "platform/scene/template.h"

namespace client {

class AnyObjectPool;

class PoolableBehaviour : public platform::Component {
 public:
  // If the object doesn't belong to a pool, destroys it instead.
  virtual void Recycle();
  // Returns it after so many seconds of scaled time, unless it has returned before.
  void Recycle(float time);
  bool IsRecycling() const { return _isRecycling; }

 protected:
  // Called when the object is taken from the pool, before it is activated.
  virtual void OnGet() {}
  virtual void ResetObject() = 0;
  // Changes each time the object returns to its pool. So code can find out that the object has been reused.
  std::uint64_t Use() const { return _use; }

 private:
  friend class AnyObjectPool;

  platform::Task<> RecycleLater(float time);

  platform::Ref<AnyObjectPool> _ownerPool;
  std::uint64_t _use = 0;
  bool _isRecycling = false;
};

class SimplePoolableObject final : public PoolableBehaviour {
  void ResetObject() override {}
};

struct PoolOptions {
  int StartingCount = 0;  // copies that are created in advance, one in each frame
  int MaxCount = 0;       // only compared with the above; a pool can always grow
  bool IsUiElement = false;
  bool UseSetActive = true;  // if false, idle copies stay active, but are disabled and moved off the screen
  platform::Ptr<platform::Node> Container = nullptr;
};

class AnyObjectPool : public platform::Object {
 public:
  AnyObjectPool(platform::AnyTemplate original, PoolOptions options);

  const platform::AnyTemplate& Template() const { return _template; }
  int InstanceCount() const { return _instanceCount; }
  int UsedInstanceCount() const { return _usedInstanceCount; }
  platform::Ptr<platform::Node> Container() const { return _container; }

  // Destroys the container and the copies in it. After that, Get returns nothing.
  void Clean();

 protected:
  using Factory = platform::Ref<AnyObjectPool> (*)(const platform::AnyTemplate&, const PoolOptions&);

  static platform::Ref<AnyObjectPool> GetOrCreate(const platform::AnyTemplate& original, const PoolOptions& options,
                                                  Factory make);
  platform::Ptr<PoolableBehaviour> GetAny();

 private:
  friend class PoolableBehaviour;

  PoolableBehaviour& CreateNewInstance();
  platform::Task<> SpawnStartingInstances();
  void Park(PoolableBehaviour& instance) const;
  void TakeBack(PoolableBehaviour& instance);

  platform::AnyTemplate _template;
  PoolOptions _options;
  platform::Weak<platform::Node> _container;
  std::vector<platform::Weak<PoolableBehaviour>> _instances;  // the idle copies
  int _instanceCount = 0;
  int _usedInstanceCount = 0;
};

template <std::derived_from<PoolableBehaviour> T>
class ObjectPool final : public AnyObjectPool {
 public:
  using AnyObjectPool::AnyObjectPool;

  // The options are used only by the first call. If the two counts contradict each other, that is logged, and there is
  // no pool.
  static platform::Ref<ObjectPool> GetOrCreatePool(const platform::Template<T>& original,
                                                   const PoolOptions& options = {}) {
    const Factory make = [](const platform::AnyTemplate& of, const PoolOptions& with) -> platform::Ref<AnyObjectPool> {
      return platform::Make<ObjectPool>(of, with);
    };
    return GetOrCreate(original, options, make).template As<ObjectPool>();
  }

  // The object is active, and still in the container. Absent after Clean, or if other code has destroyed the idle copy.
  platform::Ptr<T> Get() { return platform::As<T>(GetAny()); }
};

}  // namespace client
