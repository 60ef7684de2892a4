// Forward declaration for headers of described classes. Such a class declares
//
//   static void Describe(platform::Description<Symbol>& type);
//
// and defines it in its .cpp file, with description.h.
#pragma once

namespace platform {

template <class T>
class Description;

}  // namespace platform
