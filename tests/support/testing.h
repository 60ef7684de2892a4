// The build includes this file at the beginning of every test file.
#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "cmake/common_headers.h"

namespace platform {

// Failed expectations show values by their texts instead of their bytes.
template <typename T>
  requires requires(const T& value) { value.ToString(); }
void PrintTo(const T& value, std::ostream* out) {
  *out << value.ToString();
}

}  // namespace platform
