/*
 * Picks one of three configured addresses by its enum value. A value outside the enum, such as a
 * cast 3, throws instead.
 */
#include "engine/meta/online/settings.h"

#include <fmt/format.h>

#include "platform/core/exception.h"

namespace engine {

const std::string& BackEndBaseUrlProvider::GetBackEndBaseUrl(BackEndUrlType type) const {
  switch (type) {
    case BackEndUrlType::PrdUrl:
      return PrdUrl;
    case BackEndUrlType::DevUrl:
      return DevUrl;
    case BackEndUrlType::LocalUrl:
      return LocalUrl;
  }
  throw platform::Exception(fmt::format("Unknown BackEndUrlType: {}", static_cast<std::int32_t>(type)));
}

}  // namespace engine
