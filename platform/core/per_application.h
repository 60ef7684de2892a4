// Nothing is process-wide. What would be a static variable belongs to the running application instead, so that one test
// can start the game, end it and start it again:
//
//   struct Timers { std::vector<Ref<Timer>> Running; };
//   void Timer::Start() { PerApplication<Timers>().Running.push_back(Ref(this)); }
//
// Each is made when first asked for, from any thread. They go last of all, in the reverse order of their making.
#pragma once

#include <atomic>
#include <cstddef>
#include <mutex>
#include <thread>
#include <typeinfo>
#include <vector>

#include "platform/core/weak.h"

namespace platform {

// A part of the Application, and so there is at most one at a time.
class ApplicationState {
 public:
  struct Kind {
    const std::type_info& Type;
    std::size_t Size;
    void* (*Create)();
    void (*Destroy)(void*);
    std::atomic<void*> Object = nullptr;
  };

  explicit ApplicationState(Mortal& keeper);
  ~ApplicationState();

  static bool Exists();
  // Throws while no application runs.
  static void* Create(Kind& kind);

 private:
  Mortal& _keeper;
  const std::thread::id _thread = std::this_thread::get_id();
  std::recursive_mutex _mutex;
  std::vector<Kind*> _made;
};

template <class T>
T& PerApplication() {
  static constinit ApplicationState::Kind kind{typeid(T), sizeof(T), []() -> void* { return new T(); },
                                               [](void* object) { delete static_cast<T*>(object); }};
  void* const object = kind.Object.load(std::memory_order_acquire);
  return *static_cast<T*>(object ? object : ApplicationState::Create(kind));
}

}  // namespace platform
