// Starts the game, once: loads content, logs the player in and opens their run, or a new one.
#pragma once

#include "client/utils/scene/singleton.h"

namespace client {

class PreloaderSceneController final : public VxSingleton<PreloaderSceneController> {
 private:
  void InternalInit() override;
};

}  // namespace client
