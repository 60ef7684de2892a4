/*
 * Carries values and one end from sources to sinks, and takes chains of sinks apart again. Values
 * go from a Broadcast through operator sinks to the last sink, in nested calls. Disposal goes the
 * other way: a sink marks itself as ended, disposes the sinks that feed it and leaves its
 * Broadcast. This may happen while a Broadcast is calling its sinks, so positions in its list stay
 * fixed until the outermost walk is over.
 */
#include "platform/reactive/stream.h"

#include <algorithm>

#include "platform/core/exception.h"

namespace platform::detail {

// Starts as ended if the downstream sink has already ended. If an early input of a merge ends the
// subscriber, Broadcast::Attach then ignores the inputs made after it.
Sink::Sink(Sink& downstream) : _downstream(&downstream), _isEnded(downstream._isEnded) {
  downstream._upstream.push_back(this);
}

Sink::~Sink() {
  if (_downstream) std::erase(_downstream->_upstream, this);
}

void Sink::Next(const void* value) {
  if (!_isEnded) OnNext(value);
}

void Sink::End(std::exception_ptr error) {
  if (_isEnded) return;
  // Dispose can release the last other reference to this sink, which OnEnd still needs.
  const Ref<Sink> keep(this);
  Dispose();
  OnEnd(std::move(error));
}

void Sink::Dispose() {
  if (std::exchange(_isEnded, true)) return;
  const Ref<Sink> keep(this);
  while (!_upstream.empty()) {
    Sink* const feeder = _upstream.back();
    _upstream.pop_back();
    feeder->Dispose();
  }
  if (_broadcast) _broadcast->Remove(*this);
}

void Sink::OnEnd(std::exception_ptr error) {
  if (_downstream) return _downstream->End(std::move(error));
  if (error) std::rethrow_exception(error);
}

Subscription Source::Subscribe(Sink* newSink) {
  const Ref<Source> keep(this);
  // Made before Attach, so that a Ref holds the sink, and so that the sink is disposed if Attach
  // throws.
  Subscription subscription{Ref<Disposable>(newSink)};
  Attach(*newSink);
  return subscription;
}

Broadcast::~Broadcast() { Clear(); }

void Broadcast::Attach(Sink& sink) {
  ThrowIfDisposed();
  if (_isEnded) return sink.End(_error);
  if (sink.IsEnded()) return;
  sink._broadcast = this;
  _sinks.emplace_back(&sink);
}

bool Broadcast::HasSinks() const {
  return std::ranges::any_of(_sinks, [](const Ref<Sink>& sink) { return static_cast<bool>(sink); });
}

void Broadcast::ForEach(FunctionRef<void(Sink&)> visit) {
  if (_sinks.empty()) return;
  struct Walk {
    Ref<Broadcast> Of;
    ~Walk() {
      if (--Of->_walks == 0 && std::exchange(Of->_hasHoles, false)) std::erase(Of->_sinks, Ref<Sink>());
    }
  } const walk{Ref<Broadcast>(this)};
  // While this is above zero, Remove and Clear leave nulls instead of shrinking the list, so the
  // index stays valid. With nested walks, the last one to finish erases the nulls, even if a visit
  // throws.
  ++_walks;
  for (std::size_t i = 0, count = _sinks.size(); i < count; ++i) {
    // The copy keeps the sink alive if it is removed during its own call.
    if (const Ref<Sink> sink = _sinks[i]) visit(*sink);
  }
}

void Broadcast::Next(const void* value) {
  ThrowIfDisposed();
  if (!_isEnded) ForEach([value](Sink& sink) { sink.Next(value); });
}

void Broadcast::End(std::exception_ptr error) {
  ThrowIfDisposed();
  if (std::exchange(_isEnded, true)) return;
  _error = error;
  ForEach([&error](Sink& sink) { sink.End(error); });
}

void Broadcast::Clear() {
  // Destroyed last, because destroying a sink may continue a coroutine that waits for it.
  const std::vector<Ref<Sink>> sinks = std::exchange(_sinks, std::vector<Ref<Sink>>(_walks > 0 ? _sinks.size() : 0));
  // During a walk the new list has a null for each old entry. With five sinks, a walk at index 2
  // goes on over nulls to index 4.
  _hasHoles = !_sinks.empty();
  for (const Ref<Sink>& sink : sinks) {
    // A sink can outlive the Broadcast and must not call Remove on it later.
    if (sink) sink->_broadcast = nullptr;
  }
}

void Broadcast::Dispose() {
  _isDisposed = true;
  Clear();
}

void Broadcast::Remove(Sink& sink) {
  sink._broadcast = nullptr;
  const auto place = std::ranges::find(_sinks, &sink, &Ref<Sink>::Get);
  if (_walks == 0) {
    _sinks.erase(place);
  } else {
    *place = nullptr;
    _hasHoles = true;
  }
}

void Broadcast::ThrowIfDisposed() const {
  if (_isDisposed) throw Exception("Cannot use a disposed subject");
}

namespace {

// The shared data of all inputs, if one subscriber has several sources.
struct Junction : Object {
  explicit Junction(std::size_t inputs) : OpenInputs(inputs) {}
  std::size_t OpenInputs;
  std::vector<KeptValue> Latest;
};

// Ends the downstream sink when all inputs have completed or one has failed.
class JunctionInput : public Sink {
 public:
  JunctionInput(Sink& downstream, Ref<Junction> junction) : Sink(downstream), _junction(std::move(junction)) {}

 protected:
  void OnNext(const void* value) override { Downstream().Next(value); }
  void OnEnd(std::exception_ptr error) override {
    // With three inputs, the third completion brings the count to 0 and ends the subscriber. An
    // error ends it at once, which also disposes the other inputs.
    if (--_junction->OpenInputs == 0 || error) Downstream().End(std::move(error));
  }

  Ref<Junction> _junction;
};

class LatestInput final : public JunctionInput {
 public:
  LatestInput(Sink& downstream, Ref<Junction> junction, std::size_t index, CopyValue copy)
      : JunctionInput(downstream, std::move(junction)), _index(index), _copy(copy) {}

 private:
  void OnNext(const void* value) override {
    _junction->Latest[_index] = _copy(value);
    // A copy, because a subscriber may change an input while it reads the values.
    const std::vector<KeptValue> latest = _junction->Latest;
    std::vector<const void*> addresses;
    for (const KeptValue& kept : latest) {
      // Nothing is emitted until each input has had a value.
      if (!kept.Address) return;
      addresses.push_back(kept.Address);
    }
    Downstream().Next(addresses.data());
  }

  std::size_t _index;
  CopyValue _copy;
};

// Merges its sources. If it has functions for copying values, it combines their latest values instead.
class JoinedSources final : public Source {
 public:
  JoinedSources(std::vector<Ref<Source>> sources, std::vector<CopyValue> copiers)
      : _sources(std::move(sources)), _copiers(std::move(copiers)) {}

  void Attach(Sink& sink) override {
    if (_sources.empty()) return sink.End();
    // Counts all inputs before the first is attached. Otherwise a source that completes during
    // Attach could end the subscriber before the others are attached.
    const auto junction = Make<Junction>(_sources.size());
    junction->Latest.resize(_copiers.size());
    for (std::size_t i = 0; i < _sources.size(); ++i) {
      const Ref<Sink> input(_copiers.empty() ? new JunctionInput(sink, junction)
                                             : new LatestInput(sink, junction, i, _copiers[i]));
      _sources[i]->Attach(*input);
    }
  }

 private:
  std::vector<Ref<Source>> _sources;
  std::vector<CopyValue> _copiers;
};

}  // namespace

Ref<Source> Skip(Ref<Source> source, int count) {
  auto step = [count](const void* value, Sink& next) mutable {
    if (count > 0) {
      --count;
    } else {
      next.Next(value);
    }
  };
  return Make<Operator<decltype(step)>>(std::move(source), step);
}

Ref<Source> Take(Ref<Source> source, int count) {
  if (count <= 0) return Merge({});
  auto step = [count](const void* value, Sink& next) mutable {
    // Counted before the value is passed on, because the subscriber may make the source emit again.
    if (count == 0) return;
    const bool isLast = --count == 0;
    next.Next(value);
    if (isLast) next.End();
  };
  return Make<Operator<decltype(step)>>(std::move(source), step);
}

Ref<Source> Merge(std::vector<Ref<Source>> sources) { return CombineLatest(std::move(sources), {}); }

// The copiers must be empty or match the sources one to one, because each input takes the copier
// at its own index.
Ref<Source> CombineLatest(std::vector<Ref<Source>> sources, std::vector<CopyValue> copiers) {
  return Make<JoinedSources>(std::move(sources), std::move(copiers));
}

}  // namespace platform::detail
