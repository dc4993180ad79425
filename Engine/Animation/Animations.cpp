/*
 * Reads animator files into Animations and plays their clips on nodes. Read takes the states
 * first, then the other elements in file order, so a parameter has to stand above the transitions
 * that test it. ReadCondition stores each test with the index of its parameter, and
 * Condition::Holds later compares it with a current value. ClipRun does the playing: Start binds
 * the tracks of a clip to properties of nodes, and Show sets them for a given time and sends the
 * events passed since the last one.
 */
#include "Engine/Animation/Animations.h"

#include <algorithm>
#include <charconv>

#include "Engine/Assets/Assets.h"
#include "Engine/Assets/Markup.h"
#include "Engine/Assets/Values.h"
#include "Engine/Scene/Node.h"

namespace Engine {
namespace {

const AssetLoader<Animations> loader({"xml"}, [](std::string bytes) -> Ref<Asset> { return Animations::Read(std::move(bytes)); });

// Misspelt names must not go unnoticed.
void Allow(const pugi::xml_node& xml, std::initializer_list<std::string_view> names) {
  for (const auto& attribute : xml.attributes()) {
    if (std::ranges::find(names, attribute.name()) == names.end()) {
      throw std::runtime_error("<" + std::string(xml.name()) + "> has no " + attribute.name());
    }
  }
}

AnimationClip ReadClip(const pugi::xml_node& xml) {
  Allow(xml, {"name", "length", "loops"});
  AnimationClip clip;
  clip.name = xml.attribute("name").value();
  clip.loops = xml.attribute("loops").as_bool();
  for (const auto& part : xml.children()) {
    const std::string_view kind = part.name();
    if (kind == "track") {
      Allow(part, {"path", "property", "ease", "keys"});
      const std::string property = part.attribute("property").value();
      const auto ease = EnumFrom<Ease>(part.attribute("ease").as_string("Linear"));
      if (!ease) throw std::runtime_error(std::string("Unknown ease ") + part.attribute("ease").value());
      clip.tracks.push_back(
          {part.attribute("path").value(), property, Keys::Parse(part.attribute("keys").value(), *ease, property == "scale" ? 3 : 1)});
      clip.length = std::max(clip.length, clip.tracks.back().keys.Length());
    } else if (kind == "event") {
      Allow(part, {"time", "path", "method"});
      clip.events.push_back({part.attribute("time").as_float(), part.attribute("path").value(), part.attribute("method").value()});
    } else {
      throw std::runtime_error("A state has no <" + std::string(kind) + ">");
    }
  }
  // A given length wins, even over longer keys. Otherwise the longest track decides and events
  // don't count: keys up to 0.3 and an event at 0.5 make 0.3.
  clip.length = xml.attribute("length").as_float(clip.length);
  return clip;
}

Animations::Condition ReadCondition(const Animations& animations, std::string_view text) {
  using Test = Animations::Condition::Test;
  // Unequal to 0 serves a bare name such as "Shake"; "!IsOpen" becomes equal to 0.
  Animations::Condition condition{0, Test::Unequal, 0};
  std::string_view name = text;
  if (name.starts_with('!')) {
    name.remove_prefix(1);
    condition.test = Test::Equal;
  } else if (const auto sign = text.find_first_of("=<>!"); sign != std::string_view::npos) {
    name = text.substr(0, sign);
    // "!=" has two characters, the other signs one, so "Type!=2" leaves "2".
    const auto number = text.substr(sign + (text[sign] == '!' ? 2 : 1));
    condition.test = text[sign] == '=' ? Test::Equal : text[sign] == '<' ? Test::Less : text[sign] == '>' ? Test::Greater : Test::Unequal;
    const auto read = std::from_chars(number.data(), number.data() + number.size(), condition.value);
    // The number must use up the rest of the word: "Type=2x" and "Type=" both throw.
    if (read.ec != std::errc() || read.ptr != number.data() + number.size()) {
      throw std::runtime_error("Bad number in " + std::string(text));
    }
  }
  const auto found = std::ranges::find(animations.parameters, name, &Animations::Parameter::name);
  if (found == animations.parameters.end()) throw std::runtime_error("No parameter for " + std::string(text));
  // An index, because parameters may still grow while the file is read, which would invalidate a
  // pointer.
  condition.parameter = static_cast<std::size_t>(found - animations.parameters.begin());
  return condition;
}

Animations::Transition ReadTransition(const Animations& animations, const pugi::xml_node& xml) {
  Allow(xml, {"from", "to", "when", "after", "fade"});
  const auto clip = [&](const char* end) {
    const std::string_view name = xml.attribute(end).value();
    const auto* found = animations.Find(name);
    // Only "from" may be left out, and its null then means any state.
    if (!found && !(name.empty() && end == std::string_view("from"))) {
      throw std::runtime_error("A transition names no state: " + std::string(name));
    }
    return found;
  };
  Animations::Transition transition{clip("from"), clip("to"), {}, 0, xml.attribute("fade").as_float(), false};
  std::string_view when = xml.attribute("when").value();
  while (!when.empty()) {
    const auto end = std::min(when.find(' '), when.size());
    if (end > 0) {
      transition.conditions.push_back(ReadCondition(animations, when.substr(0, end)));
      const auto kind = animations.parameters[transition.conditions.back().parameter].kind;
      transition.hasTrigger |= kind == Animations::Kind::Trigger;
    }
    // Steps over the space, but not past the end. Two spaces in a row give an end of 0, which adds
    // no condition.
    when.remove_prefix(std::min(end + 1, when.size()));
  }
  // Without conditions the state must have played once through; with conditions the transition may
  // go at once.
  transition.after = xml.attribute("after").as_float(transition.conditions.empty() ? 1 : 0);
  return transition;
}

}  // namespace

Ref<Animations> Animations::Read(std::string text) {
  const Markup file(std::move(text));
  const auto xml = file.document.document_element();
  const auto made = NewAsset<Animations>();
  auto part = xml;
  try {
    Allow(xml, {"start"});
    // A pass of its own lets a transition name a state further down. It also means that clips no
    // longer grows when pointers into it are taken.
    for (part = xml.child("state"); part; part = part.next_sibling("state")) made->clips.push_back(ReadClip(part));
    for (part = xml.first_child(); part; part = part.next_sibling()) {
      const std::string_view kind = part.name();
      const std::string parameter = part.attribute("name").value();
      const auto add = [&](Kind of, int initial) { made->parameters.push_back({parameter, Hash(parameter), of, initial}); };
      if (kind == "bool") add(Kind::Bool, part.attribute("value").as_bool());
      else if (kind == "int") add(Kind::Int, part.attribute("value").as_int());
      else if (kind == "trigger") add(Kind::Trigger, 0);
      else if (kind == "transition") made->transitions.push_back(ReadTransition(*made, part));
      else if (kind != "state") throw std::runtime_error("An animator has no <" + std::string(kind) + ">");
    }
    // The loop left part null, so an error about the start is reported at the root element.
    part = xml;
    if (const std::string_view start = xml.attribute("start").value(); !start.empty()) {
      made->start = made->Find(start);
      if (!made->start) throw std::runtime_error("No state to start with: " + std::string(start));
    }
  } catch (const std::exception& error) {
    throw std::runtime_error("line " + std::to_string(file.LineOf(part)) + ": " + error.what());
  }
  return made;
}

const AnimationClip* Animations::Find(std::string_view clip) const {
  const auto found = std::ranges::find(clips, clip, &AnimationClip::name);
  return found == clips.end() ? nullptr : &*found;
}

std::int32_t Animations::Hash(std::string_view name) {
  // This is 32-bit FNV-1a. The unsigned cast keeps the result the same where char is signed.
  std::uint32_t hash = 2166136261u;
  for (const char letter : name) hash = (hash ^ static_cast<unsigned char>(letter)) * 16777619u;
  return static_cast<std::int32_t>(hash);
}

bool Animations::Condition::Holds(int now) const {
  switch (test) {
    case Test::Equal: return now == value;
    case Test::Unequal: return now != value;
    case Test::Less: return now < value;
    case Test::Greater: return now > value;
  }
  return false;
}

// ---- Clips at work

void ClipRun::Start(const AnimationClip& clip, Node& root, double from, float fade) {
  // Only pointers to the clip and its keys are kept, so their owner must outlive the run.
  _clip = &clip;
  _root = &root;
  _from = from;
  _fade = fade;
  _tracks.clear();
  for (const auto& track : clip.tracks) {
    Node* node = track.path.empty() ? &root : root.Find(track.path);
    const Property property = node ? Property(*node, track.property) : Property();
    if (!property) {
      ReportError(clip.name + " of " + root.name + " has nothing to move at " + track.path + " " + track.property);
      continue;
    }
    // The value the property has now is what Show fades from.
    _tracks.push_back({&track.keys, property, property.Get()});
  }
}

void ClipRun::Show(double time, double last) const {
  // Kept in locals: an event may start another clip, or destroy the animated node and this run with it.
  const AnimationClip* clip = _clip;
  const Ref<Node> root = _root;
  const bool loops = clip->loops && clip->length > 0;
  // A loop of 2 seconds shows its second 1 at time 5. A length of 0 doesn't count as a loop, or
  // this would divide by it.
  const auto shown = static_cast<float>(loops ? std::fmod(time, clip->length) : time);
  // How far the clip has taken over: a fade of 0.2 begun at 1 gives 0.5 at 1.1.
  const double part = _fade > 0 ? std::clamp((time - _from) / _fade, 0.0, 1.0) : 1;
  for (const auto& track : _tracks) {
    if (!track.property.Holds()) continue;
    const Numbers value = track.keys->At(shown);
    track.property.Set(part < 1 ? Mix(track.before, value, part) : value);
  }
  for (const auto& event : clip->events) {
    // The span excludes last and includes time, so an event on the very moment of a frame is sent
    // once, not again in the next frame.
    int times = last < event.time && event.time <= time;
    if (loops) {
      // Counts the rounds in which the event has come. With length 2 and an event at 0.5, going
      // from 2 to 5 gives floor(2.25) - floor(0.75) = 2, for 2.5 and 4.5.
      const auto passed = [&](double at) { return std::floor((at - event.time) / clip->length); };
      times = static_cast<int>(passed(time) - passed(last));
    }
    for (int i = 0; i < times; ++i) {
      Node* node = event.path.empty() ? root.Get() : root->Find(event.path);
      if (node) Guarded([&] { node->Send(event.method); });
      // root is tested first: once the node is gone, this run and its _clip may be gone too.
      if (!root || _clip != clip) return;
    }
  }
}

}  // namespace Engine
