// Describes types at run time. Saving, loading, copying and searching in content are each written only once, with these
// tables. description.h creates the tables from C++ types.
#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "platform/core/function_ref.h"
#include "platform/core/ref.h"

namespace platform {

enum class TypeKind : std::uint8_t {
  Boolean,
  Integer,
  Real,
  Text,         // std::string
  Enumeration,  // saved as a number; as a key, saved by name
  Coded,        // a small value with a text format, such as Guid or DateTime
  Any,          // platform::Value
  Optional,
  Reference,
  List,  // also sets
  Map,
  Record,
};

struct Type {
  TypeKind Kind;
  std::uint32_t Size;
};

// Types refer to each other through functions, so that records can contain themselves.
using TypeGetter = const Type& (*)();

// Fills a new value. If it returns false, the value is dropped.
using Fill = FunctionRef<bool(void* value)>;

struct IntegerType : Type {
  bool IsSigned;
};

struct EnumerationType : Type {
  struct Value {
    std::int32_t Number;
    std::string_view Name;
  };
  std::span<const Value> Values;
};

struct CodedType : Type {
  static constexpr std::size_t MaxLength = 64;
  char* (*Write)(const void* value, char* text);  // returns the end of the text
  bool (*Read)(std::string_view text, void* value);
};

struct OptionalType : Type {
  TypeGetter Element;
  const void* (*Get)(const void* optional);  // returns null if the value is absent
  void (*Set)(void* optional, Fill fill);
  void (*Reset)(void* optional);
};

struct ListType : Type {
  TypeGetter Element;
  std::size_t (*Count)(const void* list);
  void (*ForEach)(const void* list, FunctionRef<void(const void* element)> visit);
  void (*Add)(void* list, Fill fill);
  void (*Clear)(void* list);
};

struct MapType : Type {
  TypeGetter Key;
  TypeGetter Value;
  std::size_t (*Count)(const void* map);
  void (*ForEach)(const void* map, FunctionRef<void(const void* key, const void* value)> visit);
  void (*Add)(void* map, FunctionRef<bool(void* key, void* value)> fill);
  void (*Clear)(void* map);
};

class RecordType;

// A record with the description of its actual type.
struct ObjectView {
  const void* Address = nullptr;
  const RecordType* Record = nullptr;  // absent if the object's class has no registered description
  const std::type_info* CppType = nullptr;
};

struct ReferenceType : Type {
  // The type of a JSON object without a type name. Absent if only derived classes have descriptions.
  const RecordType* (*Declared)();
  // If a reference refers to a constant object, copies share that object.
  bool IsShared;
  void (*Share)(const void* from, void* to);
  bool (*IsAbsent)(const void* reference);
  ObjectView (*View)(const void* reference);
  // Returns false if the object has another type.
  bool (*Set)(void* reference, const Ref<Object>& object);
};

// A mark on a class for code that searches objects: Tag<LogicState>().
struct TypeTag {
  const std::type_info* Kind;
  std::shared_ptr<const void> Value;
};

class RecordType : public Type {
 public:
  struct Member {
    std::string_view Name;
    TypeGetter Type;
    std::uint32_t Offset;
    bool IsSaved;          // if false, the member is only copied
    bool ReplacesDefault;  // when a list or map is read, the values from the constructor are removed first
  };
  struct BaseClass {
    const std::type_info* CppType;
    const RecordType* Record;  // absent for a plain interface
  };

  RecordType(const std::type_info& cppType, std::uint32_t size) : Type{TypeKind::Record, size}, _cppType(&cppType) {}

  // The name of the type in saves, for example "Varnhold.Core.Data.Game.Symbol, Varnhold.Core.Data". Empty for types
  // that are never saved.
  const std::string& FullName() const { return _fullName; }
  std::string_view Name() const { return std::string_view(_fullName).substr(0, _nameLength); }
  std::string_view Module() const;
  const std::type_info& CppType() const { return *_cppType; }

  // The inherited members come first.
  std::span<const Member> Members() const { return _members; }
  std::span<const BaseClass> Bases() const { return _bases; }

  bool CanCreate() const { return _create != nullptr; }
  Ref<Object> Create() const { return _create(); }

  // Runs the steps that must follow reading or copying, for example to correct invalid members.
  void Complete(void* record) const;

  // Visits the tags of this kind: first those of the class, and then those of its bases.
  void ForEachTag(const std::type_info& kind, FunctionRef<void(const void* tag)> visit) const;
  template <class T>
  const T* FindTag() const {
    const void* found = nullptr;
    ForEachTag(typeid(T), [&](const void* tag) { found = found ? found : tag; });
    return static_cast<const T*>(found);
  }

 private:
  template <class T>
  friend class Description;

  void SetName(std::string_view name, std::string_view module);
  void AddBase(const RecordType& base, std::size_t offset);

  const std::type_info* _cppType;
  std::string _fullName;
  std::size_t _nameLength = 0;
  std::vector<Member> _members;
  std::vector<BaseClass> _bases;
  std::vector<TypeTag> _tags;
  struct Step {
    std::uint32_t Offset;
    void (*Run)(void* record);
  };
  std::vector<Step> _completion;
  Ref<Object> (*_create)() = nullptr;
};

// The index of all descriptions in the process. Modules register their types before anything is saved or read. After
// that, the index never changes.
void RegisterType(const RecordType& type);
const RecordType* FindType(std::string_view fullName);
const RecordType* FindType(const std::type_info& cppType);
// For an object that must have a description. The message names the class that its module has not registered.
[[noreturn]] void ThrowUnregistered(const ObjectView& object);
std::vector<const RecordType*> RegisteredTypes();  // in the order in which they were registered

}  // namespace platform
