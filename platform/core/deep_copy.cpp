#include "platform/core/deep_copy.h"

#include <cstring>

#include "platform/core/exception.h"

namespace platform {

namespace {

Ref<Object> CopyObject(const ObjectView& object) {
  if (!object.Record) ThrowUnregistered(object);
  if (!object.Record->CanCreate()) throw Exception(object.Record->FullName() + " cannot be created for a copy");
  Ref<Object> copy = object.Record->Create();
  DeepCopy(*object.Record, object.Address, dynamic_cast<void*>(copy.Get()));
  return copy;
}

}  // namespace

void DeepCopy(const Type& type, const void* from, void* to) {
  switch (type.Kind) {
    case TypeKind::Boolean:
    case TypeKind::Integer:
    case TypeKind::Real:
    case TypeKind::Enumeration:
    case TypeKind::Coded:
      std::memcpy(to, from, type.Size);
      break;
    case TypeKind::Text:
      *static_cast<std::string*>(to) = *static_cast<const std::string*>(from);
      break;
    case TypeKind::Any: {
      Value& copy = *static_cast<Value*>(to);
      copy = *static_cast<const Value*>(from);
      if (auto* const object = std::get_if<Ref<Object>>(&copy); object && *object) {
        copy = CopyObject(static_cast<const ReferenceType&>(TypeOf<Ref<Object>>()).View(object));
      }
      break;
    }
    case TypeKind::Optional: {
      const auto& optional = static_cast<const OptionalType&>(type);
      const void* const element = optional.Get(from);
      optional.Reset(to);
      if (element) {
        optional.Set(to, [&](void* copy) {
          DeepCopy(optional.Element(), element, copy);
          return true;
        });
      }
      break;
    }
    case TypeKind::Reference: {
      const auto& reference = static_cast<const ReferenceType&>(type);
      if (reference.IsShared) {
        reference.Share(from, to);
      } else {
        reference.Set(to, reference.IsAbsent(from) ? nullptr : CopyObject(reference.View(from)));
      }
      break;
    }
    case TypeKind::List: {
      const auto& list = static_cast<const ListType&>(type);
      const Type& element = list.Element();
      list.Clear(to);
      list.ForEach(from, [&](const void* value) {
        list.Add(to, [&](void* copy) {
          DeepCopy(element, value, copy);
          return true;
        });
      });
      break;
    }
    case TypeKind::Map: {
      const auto& map = static_cast<const MapType&>(type);
      const Type& keyType = map.Key();
      const Type& valueType = map.Value();
      map.Clear(to);
      map.ForEach(from, [&](const void* key, const void* value) {
        map.Add(to, [&](void* keyCopy, void* valueCopy) {
          DeepCopy(keyType, key, keyCopy);
          DeepCopy(valueType, value, valueCopy);
          return true;
        });
      });
      break;
    }
    case TypeKind::Record: {
      const auto& record = static_cast<const RecordType&>(type);
      for (const RecordType::Member& member : record.Members()) {
        DeepCopy(member.Type(), static_cast<const std::byte*>(from) + member.Offset,
                 static_cast<std::byte*>(to) + member.Offset);
      }
      record.Complete(to);
      break;
    }
  }
}

}  // namespace platform
