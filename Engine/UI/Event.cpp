/*
 * Turns calls written as text into bound calls and runs them when an event fires. Bind splits the
 * text and lets FindTarget settle which component or node each call starts from, so wrong names
 * are found at binding time. Invoke later follows a field if the method name has a dot, then
 * CallMethod picks the argument: the written one, or else the event's own value. Failures while
 * calling are thrown, and BoundEvents::Invoke guards each call separately.
 */
#include "Engine/UI/Event.h"

#include "Engine/Assets/Values.h"
#include "Engine/Data/Format.h"

namespace Engine {
namespace {

// Fills a value from text and keeps only whether anything was complained about; the caller words
// the error itself.
class ArgumentReader : public ValueFiller {
 public:
  static bool Read(const ValueType& type, std::string_view text, void* value) {
    ArgumentReader reader;
    reader.Fill(type, value, text);
    return !reader._failed;
  }

 private:
  ArgumentReader() : ValueFiller(nullptr) {}
  void Complain(const std::string&) override { _failed = true; }
  bool _failed = false;
};

// The start address is passed on to the field search by reference, and callers must read the field
// from the address it holds afterwards.
const FieldInfo* FindReference(const TypeInfo& type, std::string_view name, void*& start) {
  const auto* field = ValueFiller::FindField(type, name, start);
  return field && field->type->kind == Kind::Reference ? field : nullptr;
}

const MethodInfo* FindMethod(Object& object, std::string_view name, void*& start) {
  // Casting to void* gives the address of the whole object, not of its Object part; the described
  // type's lookup starts from there.
  start = dynamic_cast<void*>(&object);
  return TypeOf(object).FindMethod(name, start);
}

bool HasMethod(Object& object, std::string_view name) {
  void* start = nullptr;
  // A node offers SetActive alone; its other methods can't be bound.
  if (dynamic_cast<Node*>(&object)) return name == "SetActive";
  return FindMethod(object, name, start) != nullptr;
}

void CallMethod(Object& object, const BoundCall& call, std::string_view name, const ValueType* type, const void* value) {
  const auto fail = [&](std::string_view reason) {
    throw std::logic_error(std::string(TypeOf(object).name) + "." + std::string(name) + " " + std::string(reason));
  };
  if (auto* node = dynamic_cast<Node*>(&object)) {
    bool active = true;
    // A written argument must read as a bool; without one the event itself must carry a bool. An
    // event without arguments has a null type and fails here.
    if (call.hasArgument ? !ArgumentReader::Read(ValueTypeOf<bool>(), call.argument, &active) : type != &ValueTypeOf<bool>()) {
      fail("takes true or false");
    }
    return node->SetActive(call.hasArgument ? active : *static_cast<const bool*>(value));
  }
  void* start = nullptr;
  const auto* method = FindMethod(object, name, start);
  if (!method) fail("is no described method");
  // A method without a parameter runs for any event, and both a written argument and the event's
  // value are ignored.
  if (!method->argument) return method->call(start, nullptr);
  if (!call.hasArgument) {
    // Types are compared by address, so there is no conversion: an event with an int can't feed a
    // method that takes a float.
    if (type != method->argument) fail("takes another argument than the event has");
    return method->call(start, value);
  }
  // Holds a value of the parameter's type and destroys it also when reading fails or the method
  // throws.
  const std::unique_ptr<void, void (*)(void*)> argument(method->argument->create(), method->argument->destroy);
  if (!ArgumentReader::Read(*method->argument, call.argument, argument.get())) fail("can't take \"" + call.argument + "\"");
  method->call(start, argument.get());
}

// Whether the object in a field has the method; for an empty field its declared class decides.
bool LeadsTo(const FieldInfo& field, const void* start, std::string_view method) {
  if (Object* object = field.type->object(field.In(start))) return HasMethod(*object, method);
  if (field.type->type == typeid(Ref<Node>)) return method == "SetActive";
  void* none = nullptr;
  return field.type->record().FindMethod(method, none) != nullptr;
}

bool FindTarget(Node& root, std::string_view path, std::string_view method, BoundCall& call) {
  const auto take = [&](Object* object, std::string_view name) {
    call.target = object;
    call.method = name;
    return true;
  };
  // For "_owner.Show" the path is "_owner": a component of the root with such a reference field
  // wins over a node of that name. The target is then the component and the method keeps its dot,
  // so the field is followed at each call.
  for (const auto& component : root.Components()) {
    if (path.empty() && HasMethod(*component, method)) return take(component.get(), method);
    void* start = dynamic_cast<void*>(component.get());
    const auto* field = path.empty() ? nullptr : FindReference(component->Type(), path, start);
    if (field && LeadsTo(*field, start, method)) {
      return take(component.get(), std::string(field->name) + "." + std::string(method));
    }
  }
  // Without a path only the root's components count; the root's own SetActive needs its name
  // written in front.
  if (path.empty()) return false;

  Node* node = path == root.name ? &root : root.Find(path);
  if (!node) node = root.FindDescendant(path);
  if (!node) return false;
  for (const auto& component : node->Components()) {
    // Components come before the node, so a component's own SetActive would be taken first.
    if (HasMethod(*component, method)) return take(component.get(), method);
  }
  return HasMethod(*node, method) && take(node, method);
}

}  // namespace

FIELDS(BoundCall, &T::target, &T::method, &T::argument, &T::hasArgument)
FIELDS(BoundEvents, &T::calls)

void BoundCall::Invoke(const ValueType* type, const void* value) const {
  if (!target) return;
  // Bind leaves at most one dot in the name: the part before it is a field, looked up now, so the
  // call reaches whatever the field refers to at this moment.
  const auto dot = method.find('.');
  if (dot == std::string::npos) return CallMethod(*target, *this, method, type, value);

  void* start = dynamic_cast<void*>(target.Get());
  const auto* field = FindReference(TypeOf(*target), std::string_view(method).substr(0, dot), start);
  Object* object = field ? field->type->object(field->In(start)) : nullptr;
  if (!object) throw std::logic_error(std::string(TypeOf(*target).name) + "." + method + ": nothing is there");
  CallMethod(*object, *this, std::string_view(method).substr(dot + 1), type, value);
}

void BoundEvents::Invoke(const ValueType* type, const void* value) const {
  // A call may change this list or end its owner.
  for (const auto& call : std::vector(calls)) Guarded([&] { call.Invoke(type, value); });
}

// Calls are added one by one, so on a failure the earlier ones are already in the list. A ";" ends
// a call even inside brackets.
bool Bind(BoundEvents& events, Node& root, std::string_view text, std::string& error) {
  for (const auto written : Split(text, ';')) {
    if (written.empty()) continue;
    BoundCall call;
    auto name = written;
    if (const auto open = written.find('('); open != std::string_view::npos) {
      if (written.back() != ')') {
        error = std::string(written) + " lacks its closing bracket";
        return false;
      }
      name = Trimmed(written.substr(0, open));
      // In "Show(3)" the bracket is at 4 of 7 characters, which leaves 7 - 4 - 2 = 1 character,
      // the "3".
      call.argument = Trimmed(written.substr(open + 1, written.size() - open - 2));
      // Empty brackets mean the same as none: the event's value is passed on.
      call.hasArgument = !call.argument.empty();
    }
    // The argument is already cut off, so a dot in "Show(1.5)" is not mistaken for a path.
    const auto dot = name.rfind('.');
    const auto path = dot == std::string_view::npos ? std::string_view() : name.substr(0, dot);
    if (!FindTarget(root, path, dot == std::string_view::npos ? name : name.substr(dot + 1), call)) {
      error = std::string(written) + " leads to no described method from " + root.name;
      return false;
    }
    events.calls.push_back(std::move(call));
  }
  return true;
}

// Accepts the bound list itself or a record that has one in a field called "bound", as Event
// describes it.
BoundEvents* BoundEventsOf(const ValueType& type, void* value) {
  if (type.type == typeid(BoundEvents)) return static_cast<BoundEvents*>(value);
  if (type.kind != Kind::Record) return nullptr;
  const auto* field = type.record().FindField("bound", value);
  return field && field->type->type == typeid(BoundEvents) ? static_cast<BoundEvents*>(field->In(value)) : nullptr;
}

}  // namespace Engine
