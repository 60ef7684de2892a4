#pragma once

#include "platform/ui/image.h"

namespace client {

// For a picture that may be missing, as a message's may. The node is hidden then.
inline void ShowPicture(platform::Image& image, platform::Ref<const platform::Picture> picture) {
  image.GetNode().SetActive(static_cast<bool>(picture));
  image.SetPicture(std::move(picture));
}

}  // namespace client
