#include "platform/core/object.h"

#include "platform/core/recycled_memory.h"
#include "platform/core/type_name.h"

namespace platform {

// Sanitizers have to see memory come and go.
#if __has_feature(address_sanitizer) || __has_feature(thread_sanitizer)
void* Object::operator new(std::size_t size) { return ::operator new(size); }
void Object::operator delete(void* memory, std::size_t) noexcept { ::operator delete(memory); }
#else
void* Object::operator new(std::size_t size) { return AllocateRecycled(size); }
void Object::operator delete(void* memory, std::size_t size) noexcept { FreeRecycled(memory, size); }
#endif

std::string Object::ToString() const { return ShortTypeName(typeid(*this)); }

}  // namespace platform
