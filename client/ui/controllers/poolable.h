// Rows of lists that are reused instead of being created each time. An installer binds the pool. Rows must leave the
// screen only through the pool:
//
//   QuestRow::Pool::Register(scope, _rowTemplate, {.InitialSize = 5});
//   co_await _rows.emplace_back(pool.Spawn(quest, *_list))->Activate();
//   co_await DespawnAndClear(_rows, pool);
#pragma once

#include "client/ui/controllers/controller.h"
#include "platform/async/application.h"
#include "platform/core/log.h"
#include "platform/scene/pool.h"

namespace client {

class IPoolableMonoController {
 public:
  // Lasts through deactivations, until the row returns to its pool.
  virtual void AddToDespawnDisposables(platform::Subscription disposable) = 0;

 protected:
  virtual ~IPoolableMonoController() = default;
};

template <class TModel, class TView, class TThis>
class PoolableMonoController : public MonoController<TModel, TView>, public IPoolableMonoController {
 public:
  class Pool;

  // Not allowed: use the pool's Despawn.
  platform::Task<> Deactivate() override {
    platform::Log::Error("You are not suppose to use Deactivate on PoolableMonoController " + this->GetNode().Name() +
                             ", use DeactivateAndRestore instead",
                         this);
    return platform::Task<>::CompletedTask();
  }
  virtual platform::Task<> DeactivateAndDespawn(Pool& pool) {
    co_await ForceDeactivateWithoutPool();
    co_await pool.Despawn(static_cast<TThis&>(*this));
  }
  // For rows that a scene contains directly, without a pool.
  platform::Task<> ForceDeactivateWithoutPool() { return MonoController<>::Deactivate(); }

  void AddToDespawnDisposables(platform::Subscription disposable) final {
    _despawnDisposables.Add(std::move(disposable));
  }

 protected:
  // Called at each spawn, after the model has been set. Must reset everything from the last use.
  virtual void Reinitialize() = 0;
  void OnDestroy() override {
    if (this->IsActive()) ForceDeactivateWithoutPool().Forget();
    _despawnDisposables.Dispose();
  }

 private:
  platform::DisposalList _despawnDisposables;
  bool _isSpawned = false;
};

template <class TModel, class TView, class TThis>
class PoolableMonoController<TModel, TView, TThis>::Pool final : public platform::IInitializable {
 public:
  Pool(platform::Template<TThis> original, platform::PoolSettings settings, platform::Scope& scope)
      : _copies(std::move(original), std::move(settings), scope) {}

  static Pool& Register(platform::Scope& scope, const platform::Template<TThis>& original,
                        platform::PoolSettings settings = {}, platform::Only only = {}) {
    Pool& pool = scope.Own<Pool>(original, std::move(settings));
    scope.RegisterInstance(pool, std::move(only));
    return pool;
  }

  void Initialize() override { _copies.Initialize(); }

  // The row becomes the last child of `parent`. It has its model, but isn't active yet.
  TThis& Spawn(TModel model, platform::Node& parent) {
    TThis& item = _copies.Spawn(parent);
    PoolableMonoController& row = item;
    row._isSpawned = true;
    row.SetData(std::move(model), /*andActivate=*/false).Forget();
    row.Reinitialize();
    return item;
  }

  // The row disappears at once, and can be reused a frame later.
  platform::Task<> Despawn(TThis& item) {
    const platform::Ref<PoolableMonoController> row(&item);
    if (!std::exchange(row->_isSpawned, false)) throw platform::Exception(item.ToString() + " is despawned twice");
    if (item.IsDestroyed()) co_return;
    item.GetNode().SetActive(false);
    item.GetNode().SetParent(_copies.Holder());
    item.GetNode().SetLocalScale({1, 1, 1});
    row->_despawnDisposables.DisposeItemsAndClear();
    co_await platform::Application::Loop().NextFrame();
    _copies.Despawn(item);
  }

 private:
  platform::Pool<TThis> _copies;
};

// The list is empty when this returns. All rows wait for the same frame.
template <class Row>
platform::Task<> DespawnAndClear(std::vector<platform::Weak<Row>>& rows, typename Row::Pool& pool) {
  std::vector<platform::Task<>> despawns;
  for (const platform::Weak<Row>& row : std::exchange(rows, {})) {
    if (row) despawns.push_back(row->DeactivateAndDespawn(pool));
  }
  return platform::WhenAll(std::move(despawns));
}

}  // namespace client
