// The implementation of observables and events. It doesn't depend on the type of the values, so that it is compiled
// only once. Values are passed as addresses.
//
// Sources own their sinks, and the sink of an operator owns the next sink. So a chain is freed when its source is
// destroyed. If it is disposed, it is taken apart from its end.
#pragma once

#include <cstddef>
#include <exception>
#include <vector>

#include "platform/core/function_ref.h"
#include "platform/core/ref.h"
#include "platform/reactive/subscription.h"

namespace platform::detail {

class Broadcast;

class Sink : public Disposable {
 public:
  ~Sink() override;

  bool IsEnded() const { return _isEnded; }
  void Next(const void* value);
  // Called when the source has completed, or has failed with this error.
  void End(std::exception_ptr error = nullptr);
  // Unsubscribes without notifying the sinks behind this one.
  void Dispose() final;

 protected:
  Sink() = default;
  // For the sink of an operator, which passes values on to another sink.
  explicit Sink(Sink& downstream);

  virtual void OnNext(const void* value) = 0;
  // Passes the end on. The last sink of a chain throws the error, which reaches the code that has reported it.
  virtual void OnEnd(std::exception_ptr error);

  Sink& Downstream() const { return *_downstream; }

 private:
  friend class Broadcast;

  Ref<Sink> _downstream;
  std::vector<Sink*> _upstream;
  Broadcast* _broadcast = nullptr;
  bool _isEnded = false;
};

class Source : public Object {
 public:
  // The sink must be held by a Ref.
  virtual void Attach(Sink& sink) = 0;
  Subscription Subscribe(Sink* newSink);
};

// Passes values to several sinks, in the order in which they were added. A sink that is added meanwhile is not called,
// and one that is removed is skipped.
class Broadcast : public Source {
 public:
  ~Broadcast() override;

  void Attach(Sink& sink) override;
  bool HasSinks() const;
  void ForEach(FunctionRef<void(Sink&)> visit);

  void Next(const void* value);
  // Sinks that are added later are ended at once.
  void End(std::exception_ptr error);
  // Releases all sinks.
  void Clear();
  // After this, emitting and adding sinks throws.
  void Dispose();

 private:
  friend class Sink;

  void Remove(Sink& sink);
  void ThrowIfDisposed() const;

  std::vector<Ref<Sink>> _sinks;  // contains null for removed sinks while it is being visited
  int _walks = 0;
  bool _hasHoles = false;
  bool _isEnded = false;
  bool _isDisposed = false;
  std::exception_ptr _error;
};

template <class Function>
class LastSink final : public Sink {
 public:
  explicit LastSink(Function function) : _function(std::move(function)) {}

 private:
  void OnNext(const void* value) override { _function(value); }
  Function _function;
};

// Each subscriber gets its own copy of `step`. It is called with a value and the sink to which it can pass something
// on.
template <class Step>
class Operator final : public Source {
 public:
  Operator(Ref<Source> source, Step step) : _source(std::move(source)), _step(std::move(step)) {}
  void Attach(Sink& sink) override { _source->Attach(*Ref<Sink>(new StepSink(sink, _step))); }

 private:
  struct StepSink final : Sink {
    StepSink(Sink& downstream, const Step& step) : Sink(downstream), Function(step) {}
    void OnNext(const void* value) override { Function(value, Downstream()); }
    Step Function;
  };

  Ref<Source> _source;
  Step _step;
};

// A copy of a value that an operator keeps for later.
struct KeptValue {
  Ref<const Object> Owner;
  const void* Address = nullptr;
};
using CopyValue = KeptValue (*)(const void*);

template <class T>
KeptValue CopyOf(const void* value) {
  struct Box : Object {
    explicit Box(const T& content) : Content(content) {}
    T Content;
  };
  const Box* const box = new Box(*static_cast<const T*>(value));
  return {Ref<const Object>(box), &box->Content};
}

Ref<Source> Skip(Ref<Source> source, int count);
Ref<Source> Take(Ref<Source> source, int count);
Ref<Source> Merge(std::vector<Ref<Source>> sources);
// Emits an array with the addresses of the latest values.
Ref<Source> CombineLatest(std::vector<Ref<Source>> sources, std::vector<CopyValue> copiers);

}  // namespace platform::detail
