#pragma once

#include "platform/drawing/surface.h"

namespace platform {

// Draws the part `from` of the source, scaled to the area `to` of the target. The result is smooth, but a part that
// shrinks to less than half loses details. Pixels outside of the part are not used. It exists because a popup that
// unrolls needs another size in every frame, and Cairo would take several times as long.
void StretchPart(const Surface& source, const PixelRect& from, Surface& target, const PixelRect& to);

}  // namespace platform
