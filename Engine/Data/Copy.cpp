/*
 * Copies values by walking their type descriptions: DeepCopy picks the way by kind and recurses
 * through DeepCopyFields for records and CopyShared for shared objects. The map of copied objects
 * is passed down unchanged, so references at any depth are redirected alike.
 */
#include "Engine/Data/Copy.h"

#include "Engine/Data/Serializer.h"

namespace Engine {
namespace {

bool CopyShared(const ValueType& type, void* to, const void* from, const CopiedObjects& objects) {
  const auto* seen = SharedClass(type);
  // False sends the caller on to copy element by element.
  if (!seen || !seen->whole || !type.count(from)) return false;
  const auto [record, start] = WholeOf(*seen, type.at(const_cast<void*>(from), 0));
  if (!record->create) throw std::logic_error(std::string(record->name) + " can't be copied");
  // Owned before its fields are filled, so that a failure in between still destroys it.
  const std::shared_ptr<void> made(record->create(), record->destroy);
  DeepCopyFields(*record, made.get(), start, objects);
  return Share(type, to, made, *record);
}

}  // namespace

void DeepCopyFields(const TypeInfo& type, void* to, const void* from, const CopiedObjects& objects) {
  if (type.base) {
    DeepCopyFields(*type.base, static_cast<char*>(to) + type.baseOffset, static_cast<const char*>(from) + type.baseOffset, objects);
  }
  for (const auto& field : type.fields) {
    // A skipped field keeps whatever the target already had in it.
    if (!field.marks.notSerialized) DeepCopy(*field.type, field.In(to), field.In(from), objects);
  }
}

void DeepCopy(const ValueType& type, void* to, const void* from, const CopiedObjects& objects) {
  switch (type.kind) {
    case Kind::Record: return DeepCopyFields(type.record(), to, from, objects);
    case Kind::Reference: {
      type.copy(to, from);
      const auto found = objects.find(type.object(from));
      // References to objects outside the map go on pointing at the original.
      if (found != objects.end()) type.assign(to, found->second);
      return;
    }
    case Kind::List:
    case Kind::Holder:
      if (type.changed || !(type.append || type.share)) break;
      // The target is emptied before the source is read, so the two must not be the same list or
      // holder.
      type.clear(to);
      if (CopyShared(type, to, from, objects)) return;
      for (std::size_t i = 0; i < type.count(from); ++i) {
        DeepCopy(type.element(), type.append(to), type.at(const_cast<void*>(from), i), objects);
      }
      return;
    case Kind::Map: {
      // The walk takes a function and a state pointer, so the lambda captures nothing and finds
      // all it needs here. Keys are inserted as they are; only the values are copied deeply.
      struct Context {
        const ValueType& type;
        void* to;
        const CopiedObjects& objects;
      } context{type, to, objects};
      type.clear(to);
      return type.walk(
          from,
          [](void* state, const void* key, const void* value) {
            const auto& [map, target, known] = *static_cast<Context*>(state);
            DeepCopy(map.element(), map.insert(target, key), value, known);
          },
          &context);
    }
    default: break;
  }
  if (!type.copy) throw std::logic_error("A value of this type can't be copied: " + std::string(type.type.name()));
  type.copy(to, from);
}

bool SameData(const ValueType& type, const void* a, const void* b) {
  if (type.kind == Kind::Record) {
    const auto& seen = type.record();
    // Compared first, as objects of different classes may hold equal fields.
    if (WholeOf(seen, const_cast<void*>(a)).type != WholeOf(seen, const_cast<void*>(b)).type) return false;
  }
  return FieldNameJson().Write(type, a) == FieldNameJson().Write(type, b);
}

}  // namespace Engine
