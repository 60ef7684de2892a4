// Pictures that tell what they stand for: a tap opens the nearest, since a finger is larger than a little picture.
// Where they lie on a button, as on a card that can be picked, the tap is the button's. A long press there tells what
// the button offers, with all its pictures to tap, or else opens the nearest picture: nobody who wants to know what a
// card does means to take it.
#pragma once

#include <functional>

#include "platform/async/task.h"
#include "platform/scene/component.h"
#include "platform/ui/input/pointer.h"

namespace client {

class LinkedPictures : public platform::Component, public platform::IPointerHandler {
 public:
  static constexpr float SecondsOfHolding = 0.45f;

  using Link = std::function<platform::Task<>()>;

  // Empty where there is nothing to tell.
  virtual Link LinkAt(platform::Vector2 point) = 0;

 private:
  void Start() override;
  void OnPointerDown(const platform::PointerEvent& event) override;
  void OnPointerUp(const platform::PointerEvent& event) override;
  void OnPointerClick(const platform::PointerEvent& event) override;
};

// Is implemented beside a button that hears long presses, or by whatever that is a part of.
class ITellsWhenHeld {
 public:
  virtual platform::Task<> TellWhatItOffers() = 0;

 protected:
  virtual ~ITellsWhenHeld() = default;
};

// For a button without such pictures. One that holds some does so by itself.
void HearLongPresses(platform::Node& button);

}  // namespace client
