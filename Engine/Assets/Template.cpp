/*
 * Builds a tree of nodes and components from an XML template, in three passes. BuildNode,
 * AddContent and BuildUse first create everything and note in _parts which element sets which
 * component. Fill then applies styles, attributes and child elements, and Wire at last looks up
 * references that nothing has set, by the names of nodes. Used templates go into the same tree
 * with parameters of their own. Mistakes in a template are reported with file and line while
 * building goes on; for this, _where, _what, _node and _owner tell what is being worked on and
 * must be set before values are filled.
 */
#include "Engine/Assets/Template.h"

#include <map>

#include "Engine/Assets/Assets.h"
#include "Engine/Assets/Markup.h"
#include "Engine/Assets/Theme.h"
#include "Engine/Assets/Values.h"
#include "Engine/UI/Event.h"

namespace Engine {
namespace {

using pugi::xml_node;

// Ends the recursion of a template that uses itself, directly or through others.
constexpr int kDeepestUse = 16;

// Tells the two sorts of elements apart: a capital starts a component, a small letter a node.
bool IsUpper(std::string_view name) { return !name.empty() && name[0] >= 'A' && name[0] <= 'Z'; }

// Lets a field "_title" match a node "title". One underscore is dropped on either side.
bool SameName(std::string_view a, std::string_view b) {
  if (a.starts_with('_')) a.remove_prefix(1);
  if (b.starts_with('_')) b.remove_prefix(1);
  return a == b;
}

// Corners as fractions of the parent, with y pointing up: "top" has y = 1.
struct Anchor {
  std::string_view name;
  Vector2 min, max;
};
constexpr float kHalf = 0.5f;
const Anchor kAnchors[] = {
    {"center", {kHalf, kHalf}, {kHalf, kHalf}},
    {"stretch", {0, 0}, {1, 1}},
    {"top", {kHalf, 1}, {kHalf, 1}},
    {"bottom", {kHalf, 0}, {kHalf, 0}},
    {"left", {0, kHalf}, {0, kHalf}},
    {"right", {1, kHalf}, {1, kHalf}},
    {"top-left", {0, 1}, {0, 1}},
    {"top-right", {1, 1}, {1, 1}},
    {"bottom-left", {0, 0}, {0, 0}},
    {"bottom-right", {1, 0}, {1, 0}},
    {"stretch-top", {0, 1}, {1, 1}},
    {"stretch-bottom", {0, 0}, {1, 0}},
    {"stretch-left", {0, 0}, {0, 1}},
    {"stretch-right", {1, 0}, {1, 1}},
    {"stretch-middle", {0, kHalf}, {1, kHalf}},
    {"stretch-center", {kHalf, 0}, {kHalf, 1}},
};

// A file with the values that its parameters have where it is used.
struct Source {
  const Markup* file;
  std::string path;
  // Starts with the defaults of the file's parameters element; the attributes of a use then
  // replace them.
  std::map<std::string, std::string, std::less<>> parameters;

  // "{text}" stands for a parameter; other braces are left alone.
  std::string Value(std::string_view text) const {
    // With title set to Shop, "{title} {x}" becomes "Shop {x}". After an unknown brace only the
    // brace itself is passed over, so "{{title}" still gives "{Shop". Inserted values aren't
    // searched again, so a parameter that contains braces can't cause a loop.
    std::string value;
    for (;;) {
      const auto open = text.find('{');
      value += text.substr(0, open);
      if (open == std::string_view::npos) return value;
      text.remove_prefix(open);
      const auto close = text.find('}');
      const auto known = close == std::string_view::npos ? parameters.end() : parameters.find(text.substr(1, close - 1));
      if (known == parameters.end()) {
        value += '{';
        text.remove_prefix(1);
      } else {
        value += known->second;
        text.remove_prefix(close + 1);
      }
    }
  }
};
using SourcePointer = std::shared_ptr<Source>;

// Good for one template, since the lists of parts and components grow while it builds.
class Builder : public ValueFiller {
 public:
  explicit Builder(Bundle& bundle) : ValueFiller(&bundle) {}

  Node* Build(const std::string& path) {
    const auto source = Open(path);
    if (!source) return nullptr;
    _root = &BuildNode(source->file->document.document_element(), World::Shelf(), source);
    if (_root->name.empty()) _root->name = path.substr(path.rfind('/') + 1);
    // Fields are filled after all nodes exist, since references may point anywhere in the template.
    for (const auto& part : _parts) Fill(part);
    // Only after every part is filled is it known which fields were left unset.
    for (const auto& component : _components) Wire(component);
    return _root;
  }

 private:
  // The values that one element gives to a component. A component has several parts when uses
  // change it; they are filled in the order of _parts, so the using template overrides the used
  // one.
  struct Part {
    Component* component;
    xml_node element;
    SourcePointer source;
  };
  struct Owner {
    Component* component;
    std::vector<std::string> set;  // fields that were set, if only to none
    // Where the component was added, kept for the reports of Wire.
    std::string where;
  };

  void Complain(const std::string& text) override { ReportError(_where + ": " + _what + text); }

  void At(xml_node element, const Source& source) {
    _where = source.path + ".xml:" + std::to_string(source.file->LineOf(element));
    _what.clear();
  }

  SourcePointer Open(const std::string& path) {
    const auto* file = _bundle->Load<Markup>(path);
    // A bundle's own template goes first, then the built-in one of the same path.
    if (!file && _bundle != &Assets::BuiltIn()) file = Assets::Load<Markup>(path);
    if (!file) return nullptr;
    // A new Source for each use, so that two uses of one file don't share parameter values.
    auto source = std::make_shared<Source>(Source{file, path, {}});
    for (const auto one : file->document.document_element().child("parameters").attributes()) {
      source->parameters.emplace(one.name(), one.value());
    }
    return source;
  }

  // ---- Nodes

  Node& BuildNode(xml_node element, Node& parent, const SourcePointer& source) {
    const std::string_view kind = element.name();
    if (kind == "use") return BuildUse(element, parent, source);
    At(element, *source);
    // Only reported: the element still becomes a node, so that its content is built and checked
    // too.
    if (kind != "node" && kind != "scene") Complain("<" + std::string(kind) + "> is unknown");
    Node& node = Node::New("", &parent);
    if (kind == "scene") {
      // The scene's node is inactive, so that its roots wake one by one, once they are in place.
      node.SetActive(false);
      node.SetAnchors({0, 0}, {1, 1});
      node.SetSizeDelta({});
    }
    for (const auto attribute : element.attributes()) {
      if (!IsPlace(attribute.name())) Complain("nodes have no attribute \"" + std::string(attribute.name()) + "\"");
    }
    Place(node, element, *source);
    AddContent(element, node, source);
    return node;
  }

  void AddContent(xml_node element, Node& node, const SourcePointer& source) {
    for (const auto child : element.children()) {
      if (child.type() != pugi::node_element || child.name() == std::string_view("parameters")) continue;
      // An element whose "if" is empty is left out.
      if (const auto condition = child.attribute("if"); condition && source->Value(condition.value()).empty()) continue;
      // Leaves out an element that needs a class which isn't in the program.
      if (const auto needed = child.attribute("needs"); needed && !FindType(needed.value())) continue;
      if (IsUpper(child.name())) AddComponent(child, node, source);
      else BuildNode(child, node, source);
    }
  }

  Node& BuildUse(xml_node element, Node& parent, const SourcePointer& source) {
    At(element, *source);
    const auto path = source->Value(element.attribute("template").value());
    const auto used = _depth < kDeepestUse ? Open(path) : nullptr;
    if (!used) {
      Complain(_depth < kDeepestUse ? "there is no template \"" + path + "\"" : path + " uses itself");
      // An empty node with the right name takes the place of the missing template, so that the
      // rest can still be built.
      return Node::New(source->Value(element.attribute("name").value()), &parent);
    }
    std::vector<std::string_view> placed;
    for (const auto attribute : element.attributes()) {
      // A parameter goes before a placement of the same name: if the template declares "width",
      // the attribute sets that parameter and Place skips it. The value itself is worked out with
      // the parameters of the file that contains the use.
      const auto known = used->parameters.find(std::string_view(attribute.name()));
      if (known != used->parameters.end()) known->second = source->Value(attribute.value());
      else if (!IsPlace(attribute.name()) && attribute.name() != std::string_view("template"))
        Complain(path + " has no parameter \"" + std::string(attribute.name()) + "\"");
    }
    ++_depth;
    Node& node = BuildNode(used->file->document.document_element(), parent, used);
    --_depth;
    if (node.name.empty()) node.name = path.substr(path.rfind('/') + 1);
    // Building the used template has moved _where into its file, so it is set back for the reports
    // that follow.
    At(element, *source);
    // Runs after the template's root was placed, so what the use gives replaces the template's own
    // values, and "position" is added to them.
    Place(node, element, *source, &used->parameters);
    // What stands inside the use is added to the root of the used template.
    AddContent(element, node, source);
    return node;
  }

  // "if" and "needs" place nothing, but AddContent reads them on any element, so they mustn't be
  // reported as unknown.
  static bool IsPlace(std::string_view name) {
    static const std::string_view names[] = {"if",   "needs", "name",   "tag",    "active",   "anchor",   "pivot",
                                             "size", "width", "height", "margin", "position", "rotation", "scale"};
    return std::ranges::find(names, name) != std::end(names);
  }

  // Sets the placement that the element's attributes give, and leaves the rest as it is.
  void Place(Node& node, xml_node element, const Source& source, const decltype(Source::parameters)* taken = nullptr) {
    // None for an attribute that is missing or was used up as a parameter.
    const auto get = [&](const char* name) -> std::optional<std::string> {
      const auto attribute = element.attribute(name);
      if (!attribute || (taken && taken->contains(std::string_view(name)))) return {};
      return source.Value(attribute.value());
    };
    // Gives the count of numbers read, and 0 when the attribute is missing or not understood, so
    // that callers then leave the node as it is.
    const auto numbers = [&](const char* name, float* values, int most) {
      const auto text = get(name);
      if (!text) return 0;
      const int count = ParseFloats(*text, values, most);
      if (count <= 0) Complain(std::string(name) + "=\"" + *text + "\" is not understood");
      return std::max(count, 0);
    };

    if (const auto name = get("name")) node.name = *name;
    if (const auto tag = get("tag")) node.tag = *tag;
    if (const auto active = get("active")) {
      bool on = true;
      _what = "active: ";
      ValueFiller::Fill(ValueTypeOf<bool>(), &on, *active);
      _what.clear();
      node.SetActive(on);
    }
    // Has to come before pivot, size, margin and position, because it resets the pivot, the
    // position and the size along stretched axes.
    if (const auto anchor = get("anchor")) {
      const auto known = std::ranges::find(kAnchors, *anchor, &Anchor::name);
      float corners[4];
      if (known != std::end(kAnchors)) node.SetAnchors(known->min, known->max);
      else if (ParseFloats(*anchor, corners, 4) == 4) node.SetAnchors({corners[0], corners[1]}, {corners[2], corners[3]});
      else Complain("there is no anchor \"" + *anchor + "\"");
      // The node hangs from the side that it is anchored to.
      const Vector2 min = node.AnchorMin(), max = node.AnchorMax();
      // "stretch-top" goes from (0, 1) to (1, 1), so it is wide but not high: the pivot becomes
      // (0.5, 1), the width delta 0, and the height stays.
      const bool wide = min.x != max.x, high = min.y != max.y;
      node.SetPivot({wide ? kHalf : min.x, high ? kHalf : min.y});
      node.SetSizeDelta({wide ? 0 : node.SizeDelta().x, high ? 0 : node.SizeDelta().y});
      node.SetAnchoredPosition({});
    }
    float v[4];
    if (numbers("pivot", v, 2) == 2) node.SetPivot({v[0], v[1]});
    // One number serves for both sides: "40" reads one value, and v[count - 1] is v[0] again.
    if (const int count = numbers("size", v, 2)) node.SetSizeDelta({v[0], v[count - 1]});
    if (numbers("width", v, 1)) node.SetSizeDelta({v[0], node.SizeDelta().y});
    if (numbers("height", v, 1)) node.SetSizeDelta({node.SizeDelta().x, v[0]});
    // After the size and the pivot, since SetMargin replaces the size along stretched axes and
    // works with the pivot.
    if (const auto margin = get("margin")) {
      Sides sides;
      _what = "margin: ";
      ValueFiller::Fill(ValueTypeOf<Sides>(), &sides, *margin);
      _what.clear();
      SetMargin(node, sides);
    }
    // Added to the position that the anchor and the margin gave, so it shifts the node from there.
    if (numbers("position", v, 2) == 2) node.SetAnchoredPosition(node.AnchoredPosition() + Vector2{v[0], v[1]});
    if (const int count = numbers("rotation", v, 3)) {
      // Three numbers turn about x, y and z; a single one turns about z, in the plane.
      node.SetRotation(count == 3 ? Vector3(v[0], v[1], v[2]) : Vector3(0, 0, v[0]));
    }
    if (const int count = numbers("scale", v, 2)) node.SetScale({v[0], v[count - 1], 1});
  }

  // The distance from the sides of the parent where the node is stretched, or from the side that it hangs from.
  static void SetMargin(Node& node, Sides margin) {
    // Works on one axis. Stretched, with margins of 10 and 20 and a pivot of 0.5, the size becomes
    // -30 and the position 10 - 15 = -5. Not stretched, the size stays: at the low side the
    // position is 10, at the high side -20, and in between half the difference, -5.
    const auto along = [](float from, float to, float low, float high, float& size, float& position, float pivot) {
      if (from != to) {
        size = -low - high;
        position = low + size * pivot;
      } else {
        position = from == 0 ? low : from == 1 ? -high : (low - high) / 2;
      }
    };
    Vector2 size = node.SizeDelta(), position = node.AnchoredPosition();
    const Vector2 min = node.AnchorMin(), max = node.AnchorMax(), pivot = node.Pivot();
    along(min.x, max.x, margin.left, margin.right, size.x, position.x, pivot.x);
    along(min.y, max.y, margin.bottom, margin.top, size.y, position.y, pivot.y);
    node.SetSizeDelta(size);
    node.SetAnchoredPosition(position);
  }

  // ---- Components

  void AddComponent(xml_node element, Node& node, const SourcePointer& source) {
    At(element, *source);
    std::string_view name = element.name();
    // The element may also be named after a style; the theme then tells which component the style
    // is for.
    if (!FindType(name)) name = Theme::ComponentOf(name);
    const auto* type = FindType(name);
    if (!type || !type->Is(TypeOf<Component>()) || !type->createObject) {
      return Complain("there is no component or style " + std::string(element.name()));
    }
    // A component inside a <use> changes the template's existing one instead of adding another.
    for (const auto& there : node.Components()) {
      if (&there->Type() == type && element.parent().name() == std::string_view("use")) {
        // No new component, only another part for it, which is filled after the template's own
        // part and so overrides it.
        _parts.push_back({there.get(), element, source});
        return;
      }
    }
    Component& component = node.Add(*type);
    _parts.push_back({&component, element, source});
    _components.push_back({&component, {}, _where});
  }

  void Fill(const Part& part) {
    _node = &part.component->GetNode();
    // Points into _components, which no longer grows once filling has begun.
    _owner = &*std::ranges::find(_components, part.component, &Owner::component);
    At(part.element, *part.source);
    // Class styles are applied only while nothing is set. For a later part they would wipe out
    // what the template gave.
    const bool isFirst = _owner->set.empty();
    const auto& type = part.component->Type();
    if (isFirst) {
      std::vector<const TypeInfo*> line;
      // Gathered from the class up to its last base and applied in reverse, so that a derived
      // class's style overrides its base's.
      for (const auto* one = &type; one; one = one->base) line.push_back(one);
      for (auto one = line.rbegin(); one != line.rend(); ++one) ApplyStyle(*part.component, Theme::FindStyle("", (*one)->name));
    }
    // The element was named after a style, so that style comes next, before those of the "style"
    // attribute. Attributes and child elements follow and override them all.
    if (type.name != part.element.name()) ApplyStyle(*part.component, StyleFor(type, part.element.name()));
    const auto styles = part.source->Value(part.element.attribute("style").value());
    for (const auto style : Split(styles, ' ')) {
      const auto* found = StyleFor(type, style);
      if (!found) Complain(std::string(type.name) + " has no style \"" + std::string(style) + "\"");
      ApplyStyle(*part.component, found);
    }
    for (const auto attribute : part.element.attributes()) {
      // These three are no fields: "style" was handled above, the others by AddContent.
      if (const std::string_view name = attribute.name(); name != "style" && name != "if" && name != "needs") {
        Set(*part.component, attribute.name(), part.source->Value(attribute.value()));
      }
    }
    for (const auto child : part.element.children()) {
      if (child.type() == pugi::node_element) SetFromElement(*part.component, child, *part.source);
    }
  }

  // The style for the class itself goes before one of the same name for a base class.
  static const Theme::Style* StyleFor(const TypeInfo& type, std::string_view name) {
    for (const auto* one = &type; one; one = one->base) {
      if (const auto* found = Theme::FindStyle(name, one->name)) return found;
    }
    return nullptr;
  }

  void ApplyStyle(Component& component, const Theme::Style* style) {
    if (!style) return;
    for (const auto& [name, value] : *style) Set(component, name, value);
  }

  // "colors.pressed" is a field of a field.
  const FieldInfo* FieldOf(Component& component, std::string_view name, void*& holder) {
    // For "colors.pressed" the first round finds "colors" in the component; the second steps into
    // that record and finds "pressed". `holder` ends as the address of the record that the last
    // field lies in. A part that is no record has no fields, so going further is reported.
    const auto* type = &component.Type();
    holder = dynamic_cast<void*>(&component);
    const auto parts = Split(name, '.');
    const FieldInfo* field = nullptr;
    for (const auto part : parts) {
      if (field) {
        if (field->type->kind != Kind::Record) type = nullptr;
        else type = &field->type->record();
        holder = field->In(holder);
      }
      field = type ? FindField(*type, part, holder) : nullptr;
      if (!field || field->marks.notSerialized || field->marks.injected) {
        Complain(std::string(component.Type().name) + " has no field \"" + std::string(name) + "\" to be set");
        return nullptr;
      }
    }
    // The field's own name, which Wire compares with. It is noted before the value is read, so
    // Wire also leaves alone a field whose value turns out to be empty or not understood.
    _owner->set.emplace_back(parts.size() == 1 ? field->name : name);
    _what = std::string(component.Type().name) + "." + std::string(name) + ": ";
    return field;
  }

  void Set(Component& component, std::string_view name, std::string value) {
    // Not a field but a state of the component; any text other than "false" switches it on.
    if (name == "enabled") return component.SetEnabled(value != "false");
    void* holder = nullptr;
    const auto* field = FieldOf(component, name, holder);
    if (!field) return;
    if (field->type->kind == Kind::String) {
      // XML turns a real line break in an attribute into a space, so a break is written as a
      // backslash and an n.
      for (auto at = value.find("\\n"); at != std::string::npos; at = value.find("\\n", at)) value.replace(at, 2, "\n");
    }
    ValueFiller::Fill(*field->type, field->In(holder), std::string_view(value));
    _what.clear();
  }

  // Binds the calls to the nearest node, from the component's own outwards, on which all of them find their method.
  bool BindEvents(const ValueType& type, void* value, std::string_view text) override {
    auto* events = BoundEventsOf(type, value);
    // False only means that the value holds no events. A binding that fails is reported below and
    // still counts as handled.
    if (!events) return false;
    std::string error;
    events->calls.clear();
    for (Node* root = _node; root && root != &World::Shelf(); root = root->Parent()) {
      if (Bind(*events, *root, text, error)) return true;
      // A failed try may have bound some of the calls already; they mustn't stay when the next
      // ancestor is tried.
      events->calls.clear();
    }
    Complain(error);
    return true;
  }

  // <rewards><item amount="5"/>...</rewards> and records likewise.
  void SetFromElement(Component& component, xml_node element, const Source& source) {
    At(element, source);
    void* holder = nullptr;
    const auto* field = FieldOf(component, element.name(), holder);
    if (!field) return;
    // Takes the way through JSON, so that lists, maps and records are filled by the same code as
    // settings files.
    ValueFiller::Fill(*field->type, field->In(holder), ToJson(*field->type, element, source));
    _what.clear();
  }

  // The field's type decides the shape, as XML itself doesn't tell a list from a record. In a list
  // of records, an item with amount="5" becomes {"amount": "5"}; the item's own name doesn't
  // matter. Single values stay text here.
  Json ToJson(const ValueType& type, xml_node element, const Source& source) {
    switch (type.kind) {
      case Kind::Holder: return ToJson(type.element(), element, source);
      case Kind::List: {
        JsonArray list;
        for (const auto child : element.children()) {
          if (child.type() == pugi::node_element) list.push_back(ToJson(type.element(), child, source));
        }
        return list;
      }
      case Kind::Map: {
        JsonObject map;
        for (const auto child : element.children()) {
          if (child.type() == pugi::node_element) {
            map[source.Value(child.attribute("key").value())] = ToJson(type.element(), child, source);
          }
        }
        return map;
      }
      case Kind::Record: {
        JsonObject record;
        const auto& known = type.record();
        for (const auto attribute : element.attributes()) {
          // "key" belongs to the map around the record and is no field of it.
          if (attribute.name() != std::string_view("key")) record[attribute.name()] = source.Value(attribute.value());
        }
        for (const auto child : element.children()) {
          if (child.type() != pugi::node_element) continue;
          void* nowhere = nullptr;
          const auto* field = FindField(known, child.name(), nowhere);
          record[child.name()] = field ? ToJson(*field->type, child, source) : Json();
        }
        return record;
      }
      // A "value" attribute goes before the text inside the element.
      default: return Json(source.Value(element.attribute("value") ? element.attribute("value").value() : element.text().get()));
    }
  }

  // ---- References

  static bool Assign(const ValueType& type, void* reference, Node& node) {
    // The node itself is tried first, then its components in order; the first that fits the
    // reference's type is taken.
    if (type.assign(reference, &node)) return true;
    return std::ranges::any_of(node.Components(), [&](const auto& one) { return type.assign(reference, one.get()); });
  }

  // The first node below at the end of the path that has what is wanted.
  template <class Matches>
  static bool Search(const ValueType& type, void* reference, Node& below, std::string_view path, Matches matches) {
    // For "panel/title" a child "panel" is looked for first, then "title" is found from there. The
    // search goes depth first, so a match deep in one child comes before its next sibling. A node
    // with the right name but nothing fitting doesn't end the search.
    const auto slash = path.find('/');
    for (const auto& child : below.Children()) {
      if (matches(child->name, path.substr(0, slash))) {
        if (slash == std::string_view::npos) {
          if (Assign(type, reference, *child)) return true;
        } else if (Node* end = child->Find(path.substr(slash + 1)); end && Assign(type, reference, *end)) {
          return true;
        }
      }
      if (Search(type, reference, *child, path, matches)) return true;
    }
    return false;
  }

  // Looks below the component's own node first, then below one ancestor after the other.
  bool FindInScene(const ValueType& type, void* reference, std::string_view path) override {
    if (path == ".") return Assign(type, reference, *_node);
    // Going outwards step by step makes the nearest match win. The shelf is left out, as it isn't
    // part of this template.
    for (Node* from = _node; from && from != &World::Shelf(); from = from->Parent()) {
      if (from->name == path && Assign(type, reference, *from)) return true;
      if (Search(type, reference, *from, path, std::equal_to<std::string_view>())) return true;
    }
    return false;
  }

  void Wire(const Owner& owner) {
    _where = owner.where;
    _what.clear();
    _node = &owner.component->GetNode();
    const auto& type = owner.component->Type();
    type.ForEachField(dynamic_cast<void*>(owner.component), [&](const FieldInfo& field, void* holder) {
      // Fields named in the template are left alone, even where they were set to none on purpose.
      if (std::ranges::find(owner.set, field.name) == owner.set.end()) Wire(type, field, holder);
    });
  }

  void Wire(const TypeInfo& type, const FieldInfo& field, void* holder) {
    if (field.marks.notSerialized || field.marks.injected) return;
    void* value = field.In(holder);
    const auto& kind = *field.type;
    if (kind.kind == Kind::Record) {
      const auto& record = kind.record();
      // Goes into the record, so that references inside it are looked up by their own names.
      record.ForEachField(value, [&](const FieldInfo& inner, void* within) { Wire(record, inner, within); });
    } else if (kind.kind == Kind::Reference && !kind.object(value)) {
      // The engine's own components cope with empty references.
      const bool isRequired = !field.marks.optional && !type.fullName.starts_with("Engine.");
      // A field "_title" takes the first "title" below the component's node that fits its type.
      if (Search(kind, value, *_node, field.name, SameName) || !isRequired) return;
      Complain(std::string(type.name) + "." + std::string(field.name) + " is not set, and no " + std::string(kind.referenced) +
               " of that name is below");
    } else if (kind.kind == Kind::List && kind.element().kind == Kind::Reference && !kind.count(value)) {
      // A list is filled with the children of the node that has its name.
      Ref<Node> listed;
      // Without a node of that name the list stays empty, and nothing is reported.
      if (!Search(ValueTypeOf<Ref<Node>>(), &listed, *_node, field.name, SameName)) return;
      std::vector<Node*> fitting;
      for (const auto& child : listed->Children()) {
        // A spare element to try each child on, so that children that don't fit leave no empty
        // entries in the list.
        const std::unique_ptr<void, void (*)(void*)> probe(kind.element().create(), kind.element().destroy);
        if (Assign(kind.element(), probe.get(), *child)) fitting.push_back(child.get());
      }
      for (Node* child : fitting) Assign(kind.element(), kind.append(value), *child);
    }
  }

  Node* _root = nullptr;
  Node* _node = nullptr;  // of the component being filled
  // Whose `set` FieldOf adds to; an element of _components.
  Owner* _owner = nullptr;
  std::vector<Part> _parts;
  std::vector<Owner> _components;
  // The start of each report: file and line, then the field or attribute at work. _what is cleared
  // after each value, so that it doesn't stick to later reports.
  std::string _where, _what;
  // How many uses are being built inside each other right now.
  int _depth = 0;
};

}  // namespace

// Gives none when neither the bundle nor the built-in assets have the template. The tree is left
// on the shelf.
Node* LoadTemplate(Bundle& bundle, const std::string& path) { return Builder(bundle).Build(path); }

}  // namespace Engine
