/*
 * Keeps objects in recycled memory; the virtual destructor ensures that the size given back is
 * that of the complete object.
 */
#include "platform/core/object.h"

#include "platform/core/recycled_memory.h"
#include "platform/core/type_name.h"

namespace platform {

void* Object::operator new(std::size_t size) { return AllocateRecycled(size); }
void Object::operator delete(void* memory, std::size_t size) noexcept { FreeRecycled(memory, size); }

std::string Object::ToString() const { return ShortTypeName(typeid(*this)); }

}  // namespace platform
