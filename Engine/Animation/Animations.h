#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Engine/Animation/Keys.h"
#include "Engine/Assets/Asset.h"

namespace Engine {

class Node;

// Something of a node that animations move: "position" (anchored), "size", "scale", "rotation", "active", "alpha"
// (of the node's group, else of what it draws, else of a new group), or a described field of one of its components:
// "Image.fillAmount". One part alone is named by its letter: "rotation.z", "Image.color.a".
class Property {
 public:
  Property() = default;
  // A property of a node by name; not set when the node has no such thing.
  Property(Node& node, std::string_view name);

  explicit operator bool() const { return _get != nullptr; }
  bool Holds() const { return _guard.Holds(); }
  Numbers Get() const;
  void Set(const Numbers& value) const;

 private:
  template <auto Getter, auto Setter>
  void Use(Node& node);
  template <class T>
  void Use(const Object& owner, void* field);
  void Find(Node& node, std::string_view name);
  void FindField(Node& node, std::string_view component, std::string_view field);

  Guard _guard;
  void* _object = nullptr;
  Numbers (*_get)(void* object) = nullptr;
  void (*_set)(void* object, const Numbers& value) = nullptr;
  int _part = -1;
};

struct AnimationClip {
  struct Track {
    std::string path;  // from the animated node; empty: the node itself
    std::string property;
    Keys keys;
  };
  struct Event {
    float time = 0;
    std::string path, method;  // described and without arguments
  };

  std::string name;
  float length = 0;  // seconds
  bool loops = false;
  std::vector<Track> tracks;
  std::vector<Event> events;
};

// Clips, and how an Animator goes from one to another. Read from a file such as
//
//   <animator start="Closed">
//     <bool name="IsOpen"/> <int name="Type"/> <trigger name="Shake"/>
//     <state name="Closed"> <track property="alpha" keys="0:0"/> </state>
//     <state name="Open" length="0.3" loops="false">
//       <track path="panel" property="scale" ease="OutBack" keys="0:0 0.3:1"/>
//       <event time="0.3" path="panel" method="OnOpened"/>
//     </state>
//     <transition from="Closed" to="Open" when="IsOpen Type=2" fade="0.1"/>
//     <transition from="Open" to="Closed" when="!IsOpen" after="1"/>
//   </animator>
//
// Conditions are a trigger or bool, !bool, and an int with = != < or >. `after` is how much of the state must have
// played, `fade` the seconds in which the new state takes over. Without `from` a transition leaves any state. The
// first one that applies is taken. Without a length, a state lasts until its last key.
class Animations : public Asset {
 public:
  enum class Kind { Bool, Int, Trigger };
  struct Parameter {
    std::string name;
    std::int32_t id;
    Kind kind;
    int initial;
  };
  struct Condition {
    std::size_t parameter;
    enum class Test { Equal, Unequal, Less, Greater } test;
    int value;
    bool Holds(int now) const;
  };
  struct Transition {
    const AnimationClip* from;  // none: any
    const AnimationClip* to;
    std::vector<Condition> conditions;
    float after, fade;
    bool hasTrigger;
  };

  std::vector<AnimationClip> clips;
  std::vector<Parameter> parameters;
  std::vector<Transition> transitions;
  const AnimationClip* start = nullptr;  // none: nothing plays until asked for

  // Throws what is wrong with the text.
  static Ref<Animations> Read(std::string xml);

  const AnimationClip* Find(std::string_view clip) const;
  // A parameter's number for SetTrigger and the like, the same in every file.
  static std::int32_t Hash(std::string_view name);
};

// A clip at work on a node and what is below it.
class ClipRun {
 public:
  void Start(const AnimationClip& clip, Node& root, double from = 0, float fade = 0);
  // Shows the clip `time` seconds after its start, and sends the events since `last`.
  void Show(double time, double last) const;
  void Clear() { _tracks.clear(); }

 private:
  struct Track {
    const Keys* keys;
    Property property;
    Numbers before;
  };
  const AnimationClip* _clip = nullptr;
  Ref<Node> _root;
  std::vector<Track> _tracks;
  double _from = 0;
  float _fade = 0;
};

}  // namespace Engine
