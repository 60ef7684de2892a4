/*
 * Builds operators that pass values on by time or by frame. An interval filters the shared frame
 * ticks. The delaying sinks copy values into `_kept`, and each has its own frame step, which asks
 * IsDue and then calls Release. ThrottleFirst keeps nothing and decides by the clock when a value
 * arrives.
 */
#include "platform/reactive/timing.h"

#include "platform/async/application.h"
#include "platform/reactive/subject.h"

namespace platform {
namespace detail {
namespace {

Period RealTime() { return Application::Loop().Time(Clock::Real); }

// Emits in each frame. Errors of a subscriber are logged, so that the others are still called.
struct FrameTicks {
  Subject<> Updates;
  FrameStep Step = Application::Loop().EveryFrame(FramePhase::Update, [this] {
    const Unit tick;
    static_cast<Broadcast&>(*Updates.Source()).ForEach([&](Sink& sink) { RunGuarded([&] { sink.Next(&tick); }); });
  });
};

// Creates a separate sink for each subscriber from the arguments.
template <class TimedSink, class... Arguments>
Ref<Source> WithSinksOf(Ref<Source> source, Arguments... arguments) {
  struct Timed final : Source {
    void Attach(Sink& sink) override { Upstream->Attach(*MakeSink(sink)); }
    Ref<Source> Upstream;
    std::function<Ref<Sink>(Sink&)> MakeSink;
  };
  const auto timed = Make<Timed>();
  timed->Upstream = std::move(source);
  timed->MakeSink = [arguments...](Sink& downstream) { return Make<TimedSink>(downstream, arguments...); };
  return timed;
}

class IntervalSink final : public Sink {
 public:
  // At least one nanosecond, because OnNext divides by the period.
  IntervalSink(Sink& downstream, Period period) : Sink(downstream), _period(std::max(period, Period(1))) {}

 private:
  void OnNext(const void* tick) override {
    if (RealTime() < _due) return;
    // Moves to the next due time in the future and drops missed ones. With a period of 100, a due
    // time of 100 and the clock at 350, it adds (250 / 100 + 1) * 100 = 300, so the next tick is
    // due at 400.
    _due += ((RealTime() - _due) / _period + 1) * _period;
    Downstream().Next(tick);
  }

  Period _period;
  Period _due = RealTime() + _period;
};

// Keeps values, and checks in each frame whether they are due.
class DelayingSink : public Sink {
 protected:
  DelayingSink(Sink& downstream, CopyValue copy, FramePhase phase)
      : Sink(downstream), _copy(copy), _step(Application::Loop().EveryFrame(phase, [this] {
          // Release may end the subscription and so drop the last reference to this sink.
          const Ref<Sink> keep(this);
          if (IsDue()) Release();
        })) {}

  virtual bool IsDue() const = 0;
  virtual void Release() {
    // Emptied first, so that values which arrive during the call go into the next batch.
    const std::vector<KeptValue> batch = std::exchange(_kept, {});
    Downstream().Next(&batch);
  }

  void OnNext(const void* value) override { _kept.push_back(_copy(value)); }

  std::vector<KeptValue> _kept;

 private:
  void OnEnd(std::exception_ptr error) override {
    // This sink is already marked as ended, but the next one is not, so it still accepts the rest.
    // After an error the kept values are dropped.
    if (!error && !_kept.empty()) Release();
    Sink::OnEnd(std::move(error));
  }

  CopyValue _copy;
  FrameStep _step;
};

class ThrottleSink final : public DelayingSink {
 public:
  ThrottleSink(Sink& downstream, Period quiet, CopyValue copy)
      : DelayingSink(downstream, copy, FramePhase::Update), _quiet(quiet) {}

 private:
  void OnNext(const void* value) override {
    // Only the newest value is kept. With 300 ms of quiet, values at 0 and 200 ms move the due
    // time from 300 to 500 ms, and the second one is emitted.
    _kept.clear();
    DelayingSink::OnNext(value);
    _due = RealTime() + _quiet;
  }
  bool IsDue() const override { return !_kept.empty() && RealTime() >= _due; }
  // Needs a kept value, which IsDue and OnEnd both check. The exchanged list lives until Next
  // returns, so the address stays valid.
  void Release() override { Downstream().Next(std::exchange(_kept, {}).back().Address); }

  Period _quiet;
  Period _due{};
};

class BufferSink final : public DelayingSink {
 public:
  BufferSink(Sink& downstream, Period period, std::size_t count, CopyValue copy)
      : DelayingSink(downstream, copy, FramePhase::Update), _period(period), _count(count) {}

 private:
  void OnNext(const void* value) override {
    DelayingSink::OnNext(value);
    if (_kept.size() >= _count) Release();
  }
  bool IsDue() const override { return RealTime() >= _due; }
  void Release() override {
    // Counted from now, so a buffer that its count releases early starts a full new period.
    _due = RealTime() + _period;
    DelayingSink::Release();
  }

  Period _period;
  std::size_t _count;
  Period _due = RealTime() + _period;
};

class FrameBatchSink final : public DelayingSink {
 public:
  FrameBatchSink(Sink& downstream, CopyValue copy) : DelayingSink(downstream, copy, FramePhase::EndOfFrame) {}

 private:
  bool IsDue() const override { return !_kept.empty(); }
};

}  // namespace

Ref<Source> Throttle(Ref<Source> source, Period quiet, CopyValue copy) {
  return WithSinksOf<ThrottleSink>(std::move(source), quiet, copy);
}

Ref<Source> ThrottleFirst(Ref<Source> source, Period pause) {
  auto step = [pause, openFrom = Period(0)](const void* value, Sink& next) mutable {
    if (RealTime() < openFrom) return;
    // Dropped values do not extend the pause. With 500 ms, of values at 1000, 1300 and 1600 ms the
    // first and the last pass.
    openFrom = RealTime() + pause;
    next.Next(value);
  };
  return Make<Operator<decltype(step)>>(std::move(source), step);
}

Ref<Source> Buffer(Ref<Source> source, Period period, std::size_t count, CopyValue copy) {
  return WithSinksOf<BufferSink>(std::move(source), period, count, copy);
}

Ref<Source> BatchFrame(Ref<Source> source, CopyValue copy) {
  return WithSinksOf<FrameBatchSink>(std::move(source), copy);
}

}  // namespace detail

Observable<Unit> EveryUpdate() { return PerApplication<detail::FrameTicks>().Updates; }

Observable<Unit> Interval(std::chrono::nanoseconds period) {
  return Observable<Unit>(detail::WithSinksOf<detail::IntervalSink>(EveryUpdate().Source(), period));
}

}  // namespace platform
