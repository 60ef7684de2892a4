/*
 * Passes pointer events from pictures to the button around them or, where there is none, opens the
 * link nearest to the tap. On Start, pictures on a button put a LongPress on the button's node. As
 * one of the button's components, it also gets the presses that TellButton passes on. It then
 * watches the held press frame by frame and opens an explanation once the press is long enough.
 */
#include "client/ui/descriptions/linked_pictures.h"

#include <limits>

#include "platform/core/per_application.h"
#include "platform/device/input.h"
#include "platform/ui/input/widget.h"

namespace client {

using namespace platform;

namespace {

// Who holds a button this long hopes to learn something. Even where there is nothing to tell they don't choose it.
constexpr float SecondsOfNoTap = 0.8f;

// Asks LinkAt at the middle of each square of a grid over each area: 30 wide gives x at 6 and 18.
// There is no greatest distance, so the result is empty only if no point has a link.
LinkedPictures::Link LinkNearestTo(Vector2 place, const Node& within) {
  constexpr float Step = 12;  // less than the smallest picture
  LinkedPictures::Link nearest;
  float least = std::numeric_limits<float>::max();
  for (const Ptr<LinkedPictures> pictures : within.GetAllInChildren<LinkedPictures>()) {
    const Rect area = pictures->GetNode().WorldRect();
    for (float y = area.Y + Step / 2; y < area.Y + area.Height; y += Step) {
      for (float x = area.X + Step / 2; x < area.X + area.Width; x += Step) {
        const float distance = (Vector2{x, y} - place).Length();
        // Comes before LinkAt, so that only points nearer than the best so far are looked up. Of
        // equally near ones, the first stays.
        if (distance >= least) continue;
        LinkedPictures::Link link = pictures->LinkAt({x, y});
        if (!link) continue;
        nearest = std::move(link);
        least = distance;
      }
    }
  }
  return nearest;
}

// Lies on the button, and hears its presses beside it.
class LongPress final : public Component, public IPointerHandler {
 public:
  // That is the button's to say.
  bool IsInteractable() const override { return false; }

  void OnPointerDown(const PointerEvent& event) override { _place = event.Position; }
  void OnPointerUp(const PointerEvent&) override { End(); }

 private:
  // From 0.45 seconds on, each frame looks for something to open. If there is still nothing at 0.8
  // seconds, the press is dropped all the same.
  void LateUpdate() override {
    if (!_place) return;
    const float seconds = TheInput().SecondsHeld();
    if (seconds < LinkedPictures::SecondsOfHolding) return;
    LinkedPictures::Link open = WhatTheButtonOffers();
    if (!open) open = LinkNearestTo(*_place, GetNode());
    if (!open && seconds < SecondsOfNoTap) return;
    // Without this, the same press would open its explanation again in the next frame.
    _place.reset();
    _dropsThePress = TheInput().Lock("LongPress");  // which is no click any more
    if (!open) return;
    PerApplication<Pointer>().NoteAnswer();
    open().Forget();
  }

  // A button that is disabled during a press must give back the input lock, too.
  void OnDisable() override { End(); }

  void End() {
    _place.reset();
    _dropsThePress = {};
  }

  // The button's own node comes before its parent, and the first component that can tell is taken.
  LinkedPictures::Link WhatTheButtonOffers() const {
    for (const Ptr<const Node> node : {Ptr<const Node>(GetNode()), Ptr<const Node>(GetNode().Parent())}) {
      for (const Ref<Component>& component : node->Components()) {
        if (const Ptr<ITellsWhenHeld> teller = As<ITellsWhenHeld>(component))
          return [teller] { return teller->TellWhatItOffers(); };
      }
    }
    return {};
  }

  std::optional<Vector2> _place;  // of a press that may become a long one
  // Held from the moment a press counts as long until the pointer goes up or this is disabled.
  Hold _dropsThePress;
};

// Starts at the parent, so a Widget on the pictures' own node doesn't count as their button.
Ptr<Widget> ButtonUnder(const LinkedPictures& pictures) {
  const Ptr<Node> parent = pictures.GetNode().Parent();
  return parent ? parent->GetInParent<Widget>() : nullptr;
}

void TellButton(const LinkedPictures& pictures, FunctionRef<void(IPointerHandler&)> tell) {
  const Ptr<Widget> button = ButtonUnder(pictures);
  if (!button) return;
  const std::span<const Ref<Component>> components = button->GetNode().Components();
  // Goes through a copy, because a handler may add or remove components. Whether one is active is
  // asked just before its turn, as an earlier handler may have disabled it.
  for (const Ref<Component>& component : std::vector(components.begin(), components.end())) {
    const Ptr<IPointerHandler> handler = As<IPointerHandler>(component);
    if (handler && component->IsActiveAndEnabled()) tell(*handler);
  }
}

}  // namespace

// Several pictures on one button share a single LongPress, so this may be called repeatedly.
void HearLongPresses(Node& button) { button.GetOrAdd<LongPress>(); }

void LinkedPictures::Start() {
  if (const Ptr<Widget> button = ButtonUnder(*this)) HearLongPresses(button->GetNode());
}

void LinkedPictures::OnPointerDown(const PointerEvent& event) {
  TellButton(*this, [&event](IPointerHandler& button) { button.OnPointerDown(event); });
}

void LinkedPictures::OnPointerUp(const PointerEvent& event) {
  TellButton(*this, [&event](IPointerHandler& button) { button.OnPointerUp(event); });
}

// Goes by where the press began, not by where the finger was lifted.
void LinkedPictures::OnPointerClick(const PointerEvent& event) {
  if (ButtonUnder(*this)) {
    TellButton(*this, [&event](IPointerHandler& button) { button.OnPointerClick(event); });
  } else if (const Link open = LinkNearestTo(event.PressPosition, GetNode())) {
    open().Forget();
  }
}

}  // namespace client
