// The works of observables and events, free of value types so that they are compiled once. Values pass as addresses.
//
// Ownership flows downstream only: a source holds its sinks, and an operator's sink holds the next one. So a chain
// frees itself when its source goes, and is taken apart from its end when it is disposed.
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
  // The source has nothing more to say: it completed, or failed with the error.
  void End(std::exception_ptr error = nullptr);
  // Stops listening, without a word to anybody downstream.
  void Dispose() final;

 protected:
  Sink() = default;
  // An operator's sink, which feeds another.
  explicit Sink(Sink& downstream);

  virtual void OnNext(const void* value) = 0;
  // Passes the end on. The last sink of a chain throws the error at whoever signalled it.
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
  // The sink is held by a Ref.
  virtual void Attach(Sink& sink) = 0;
  Subscription Subscribe(Sink* newSink);
};

// Tells many sinks, in the order in which they came. One that comes meanwhile isn't told, one that goes is skipped.
class Broadcast : public Source {
 public:
  ~Broadcast() override;

  void Attach(Sink& sink) override;
  bool HasSinks() const;
  void ForEach(FunctionRef<void(Sink&)> visit);

  void Next(const void* value);
  // Later sinks hear of the end at once.
  void End(std::exception_ptr error);
  // Lets go of all sinks.
  void Clear();
  // From now on it is an error to emit or to attach.
  void Dispose();

 private:
  friend class Sink;

  void Remove(Sink& sink);
  void ThrowIfDisposed() const;

  std::vector<Ref<Sink>> _sinks;  // with holes during a walk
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

// Each subscriber gets a copy of `step`, which is called with a value and the sink to pass something on to.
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

// How an operator keeps a value for later.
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
// Emits an array of the addresses of the latest values.
Ref<Source> CombineLatest(std::vector<Ref<Source>> sources, std::vector<CopyValue> copiers);

}  // namespace platform::detail
