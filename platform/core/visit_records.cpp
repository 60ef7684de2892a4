#include "platform/core/visit_records.h"

#include "platform/core/description.h"

namespace platform {

namespace {

class RecordVisitor {
 public:
  explicit RecordVisitor(FunctionRef<void(std::span<const ObjectView>)> visit) : _visit(visit) {}

  void VisitRecord(const ObjectView& record) {
    if (!record.Record || IsOnPath(record)) return;
    _path.push_back(record);
    _visit(_path);
    for (const RecordType::Member& member : record.Record->Members()) {
      VisitValue(member.Type(), static_cast<const std::byte*>(record.Address) + member.Offset);
    }
    _path.pop_back();
  }

 private:
  void VisitValue(const Type& type, const void* value) {
    switch (type.Kind) {
      case TypeKind::Boolean:
      case TypeKind::Integer:
      case TypeKind::Real:
      case TypeKind::Text:
      case TypeKind::Enumeration:
      case TypeKind::Coded:
        break;
      case TypeKind::Any:
        if (const auto* const object = std::get_if<Ref<Object>>(static_cast<const Value*>(value))) {
          VisitValue(TypeOf<Ref<Object>>(), object);
        }
        break;
      case TypeKind::Optional: {
        const auto& optional = static_cast<const OptionalType&>(type);
        if (const void* const element = optional.Get(value)) VisitValue(optional.Element(), element);
        break;
      }
      case TypeKind::Reference: {
        const auto& reference = static_cast<const ReferenceType&>(type);
        if (!reference.IsAbsent(value)) VisitRecord(reference.View(value));
        break;
      }
      case TypeKind::List: {
        const auto& list = static_cast<const ListType&>(type);
        const Type& elementType = list.Element();
        list.ForEach(value, [&](const void* element) { VisitValue(elementType, element); });
        break;
      }
      case TypeKind::Map: {
        const auto& map = static_cast<const MapType&>(type);
        const Type& keyType = map.Key();
        const Type& valueType = map.Value();
        map.ForEach(value, [&](const void* key, const void* element) {
          VisitValue(keyType, key);
          VisitValue(valueType, element);
        });
        break;
      }
      case TypeKind::Record:
        VisitRecord({value, &static_cast<const RecordType&>(type)});
        break;
    }
  }

  bool IsOnPath(const ObjectView& record) const {
    // Also compares the types, because a record and its first member have the same address.
    return std::any_of(_path.begin(), _path.end(), [&](const ObjectView& outer) {
      return outer.Address == record.Address && outer.Record == record.Record;
    });
  }

  FunctionRef<void(std::span<const ObjectView>)> _visit;
  std::vector<ObjectView> _path;
};

}  // namespace

void VisitRecords(Ptr<const Object> root, FunctionRef<void(std::span<const ObjectView> path)> visit) {
  if (!root) return;
  const Object& object = *root;
  RecordVisitor(visit).VisitRecord({dynamic_cast<const void*>(&object), FindType(typeid(object))});
}

}  // namespace platform
