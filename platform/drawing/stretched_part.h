#pragma once

#include "platform/drawing/surface.h"

namespace platform {

// Fills `to` on the target with what lies `from` on the source, in another size: smoothly, though a part that shrinks
// to less than half loses details. Its edges repeat, so that no neighbour bleeds in. A popup that unrolls asks for
// another size in every frame, and Cairo would take several times as long.
void StretchPart(const Surface& source, const PixelRect& from, Surface& target, const PixelRect& to);

}  // namespace platform
