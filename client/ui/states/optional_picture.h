#pragma once

#include "platform/ui/image.h"

namespace client {

// For pictures that may be absent, such as those of messages. Hides the node in that case.
inline void ShowPicture(platform::Image& image, platform::Ref<const platform::Picture> picture) {
  image.GetNode().SetActive(static_cast<bool>(picture));
  image.SetPicture(std::move(picture));
}

}  // namespace client
