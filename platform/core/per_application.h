// Replaces static variables, so that nothing belongs to the whole process. The objects belong to the running
// application instead. So a test can start the game, end it and start it again:
//
//   struct Timers { std::vector<Ref<Timer>> Running; };
//   void Timer::Start() { PerApplication<Timers>().Running.push_back(Ref(this)); }
//
// Each object is created when it is first used, on any thread. They are destroyed after everything else, in the reverse
// order of their creation.
#pragma once

#include <atomic>
#include <cstddef>
#include <mutex>
#include <thread>
#include <typeinfo>
#include <vector>

#include "platform/core/weak.h"

namespace platform {

// Part of the Application, so there is at most one at a time.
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
  // Throws if there is no application.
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
