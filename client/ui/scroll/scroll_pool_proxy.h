// Fills a PooledScroll with pooled rows for a list of models. A screen derives a class from it, chooses the pool for
// each model, and names `Base<ScrollPoolProxyBase>()` in its Describe function. A row's model can be changed even while
// the row isn't visible.
//
// TPool must have `TController& Spawn(TModel, Node& parent)` and `Despawn(TController&)`, like the pools of poolable.h.
#pragma once

#include <algorithm>
#include <functional>
#include <vector>

#include "client/ui/controllers/virtual_controller.h"
#include "client/ui/scroll/pooled_scroll.h"
#include "platform/reactive/subject.h"

namespace client {

class ScrollPoolProxyBase : public platform::Component, public IPooledScrollProvider {
 public:
  static void Describe(platform::Description<ScrollPoolProxyBase>& type);

 protected:
  platform::Weak<PooledScroll> _pooledScroll;
};

template <class TPool, class TModel, class TController>
class ScrollPoolProxy : public ScrollPoolProxyBase {
 public:
  void Bind(std::vector<TModel> models) {
    _pooledScroll->Clear();
    LazyControllers.clear();
    for (TModel& model : models) {
      Row& row = *LazyControllers.emplace_back(platform::Make<Row>());
      row.ActivatedWithController.Add([this](TController& one) { _onControllerActivated.OnNext(one); }).Detach();
      row.SetData(std::move(model), /*andActivate=*/true).Forget();
    }
    _pooledScroll->Bind(*this, static_cast<int>(LazyControllers.size()));
  }

  // These throw if there is no such row.
  platform::Task<> ChangeItemData(int index, TModel model) {
    co_await RowAt(index).SetData(std::move(model), /*andActivate=*/false);
  }
  platform::Task<> ChangeItemData(const std::function<bool(const TModel&)>& findPredicate, TModel model) {
    const auto found = std::ranges::find_if(LazyControllers, findPredicate, [](auto& row) { return row->Data(); });
    return ChangeItemData(static_cast<int>(found - LazyControllers.begin()), std::move(model));
  }

  platform::Observable<platform::Weak<TController>> OnControllerActivated() const { return _onControllerActivated; }

 protected:
  using Row = VirtualController<TController, TModel>;

  virtual TPool& ModelToPool(const TModel& model) = 0;

  std::vector<platform::Ref<Row>> LazyControllers;

 private:
  Row& RowAt(int index) const {
    if (index < 0 || index >= std::ssize(LazyControllers)) throw platform::Exception("The list has no such row");
    return *LazyControllers[static_cast<std::size_t>(index)];
  }

  void Spawn(int index, platform::Node& container) final {
    Row& row = RowAt(index);
    row.SetController(ModelToPool(row.Data()).Spawn(row.Data(), container)).Forget();
  }

  void Despawn(int index) final {
    Row& row = RowAt(index);
    const platform::Weak<TController> controller = row.GetController();
    row.RemoveController();
    if (!controller) return;
    if constexpr (requires { controller->DeactivateAndDespawn(ModelToPool(row.Data())); }) {
      controller->DeactivateAndDespawn(ModelToPool(row.Data())).Forget();
    } else {
      ModelToPool(row.Data()).Despawn(*controller);
    }
  }

  platform::Subject<platform::Weak<TController>> _onControllerActivated;
};

}  // namespace client
