#include "platform/core/weak.h"

#include <cstdint>
#include <map>
#include <utility>

#include "platform/core/exception.h"
#include "platform/core/type_name.h"

namespace platform {

namespace {

// By their start addresses. Absent while there are no claims, so that threads without claims need no memory for this.
thread_local constinit std::map<std::uintptr_t, MemoryClaim>* memoryClaims = nullptr;

}  // namespace

Mortal::~Mortal() {
  MarkDestroyed();
  if (_life) _life->Body = nullptr;
}

Ref<const Life> Mortal::GetLife() const {
  if (!_life) {
    _life = Make<Life>();
    _life->Body = this;
    _life->IsOver = _isDestroyed;
  }
  return _life;
}

void Mortal::MarkDestroyed() {
  _isDestroyed = true;
  if (_life) _life->IsOver = true;
}

void ClaimMemory(const void* object, MemoryClaim claim) {
  if (!memoryClaims) memoryClaims = new std::map<std::uintptr_t, MemoryClaim>;
  memoryClaims->insert_or_assign(reinterpret_cast<std::uintptr_t>(object), claim);
}

void ReleaseMemory(const void* object) {
  if (!memoryClaims) return;
  memoryClaims->erase(reinterpret_cast<std::uintptr_t>(object));
  if (memoryClaims->empty()) delete std::exchange(memoryClaims, nullptr);
}

const MemoryClaim* FindClaim(const void* address) {
  if (!memoryClaims) return nullptr;
  const auto place = reinterpret_cast<std::uintptr_t>(address);
  auto claim = memoryClaims->upper_bound(place);
  if (claim == memoryClaims->begin()) return nullptr;
  --claim;
  return place - claim->first < claim->second.Size ? &claim->second : nullptr;
}

Ref<const Life> LifeOfClaimed(const void* address, const std::type_info& type) {
  const MemoryClaim* const claim = FindClaim(address);
  if (!claim) throw Exception("This " + ShortTypeName(type) + " belongs to no scope, so it cannot be held weakly");
  return claim->Keeper->GetLife();
}

}  // namespace platform
