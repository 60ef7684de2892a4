// Reuses short-lived nodes, such as floating texts and sounds, that give themselves back when they are done. There is
// one pool for each template; it goes with the node that holds its idle copies.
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
  // One that no pool made is destroyed instead.
  virtual void Recycle();
  // After so many scaled seconds, unless it has been given back by then.
  void Recycle(float time);
  bool IsRecycling() const { return _isRecycling; }

 protected:
  // As it is handed out, before it is activated.
  virtual void OnGet() {}
  virtual void ResetObject() = 0;
  // Changes whenever it is given back, so that work for one user can tell that it has another.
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
  int StartingCount = 0;  // made ahead, one a frame
  int MaxCount = 0;       // only checked against that: a pool never refuses to grow
  bool IsUiElement = false;
  bool UseSetActive = true;  // else idle ones are only disabled, and parked off the screen
  platform::Ptr<platform::Node> Container = nullptr;
};

class AnyObjectPool : public platform::Object {
 public:
  AnyObjectPool(platform::AnyTemplate original, PoolOptions options);

  const platform::AnyTemplate& Template() const { return _template; }
  int InstanceCount() const { return _instanceCount; }
  int UsedInstanceCount() const { return _usedInstanceCount; }
  platform::Ptr<platform::Node> Container() const { return _container; }

  // Destroys the container, and the copies that are in it; nothing is handed out afterwards.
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
  std::vector<platform::Weak<PoolableBehaviour>> _instances;  // idle
  int _instanceCount = 0;
  int _usedInstanceCount = 0;
};

template <std::derived_from<PoolableBehaviour> T>
class ObjectPool final : public AnyObjectPool {
 public:
  using AnyObjectPool::AnyObjectPool;

  // The options count only the first time. Counts that contradict each other are logged, and give no pool.
  static platform::Ref<ObjectPool> GetOrCreatePool(const platform::Template<T>& original,
                                                   const PoolOptions& options = {}) {
    const Factory make = [](const platform::AnyTemplate& of, const PoolOptions& with) -> platform::Ref<AnyObjectPool> {
      return platform::Make<ObjectPool>(of, with);
    };
    return GetOrCreate(original, options, make).template As<ObjectPool>();
  }

  // Active, and still in the container. Absent from a pool that is cleaned, or whose idle copy somebody destroyed.
  platform::Ptr<T> Get() { return platform::As<T>(GetAny()); }
};

}  // namespace client
