#pragma once

namespace engine {

constexpr bool IsSuccessStatusCode(int statusCode) { return statusCode >= 200 && statusCode <= 299; }

}  // namespace engine
