/*
 * Creates a singleton's node on demand, ends a surplus instance and logs each outcome. The
 * functions take a TypeInfo or a Component, so they are compiled once and serve every singleton
 * type.
 */
#include "Core/BaseMono/VSLSingleton.h"

#include "Core/Utils/VSLCrashReports.h"
#include "Core/Utils/VSLLogger.h"

namespace Vostrel::Detail {

Component* MakeSingleton(const TypeInfo& type) {
  Node& node = Node::New("New");
  Component& made = node.Add(type);
  // The final name is set only after Add, so code that runs inside Add still sees the node as
  // \"New\".
  node.name = "(singleton) " + type.fullName;
  VSLLogger::Log("An instance of " + std::string(type.name) + " is needed in the scene, so '" + node.name +
                 "' was created.");
  return &made;
}

void LogSingletonGone(const TypeInfo& type) {
  VSLLogger::LogWarning("[Instance '" + type.fullName +
                        "' already destroyed on application quit. Won't create again - returning null]");
}

void LogSingletonFound(const Component& found, std::size_t count) {
  // Several instances are only reported here; nothing is destroyed.
  if (count > 1) {
    VSLLogger::LogError(
        "[Something went really wrong. There should never be more than 1 singleton!. Reopening the scene might fix "
        "it]");
  } else {
    VSLLogger::Log("[Using instance ('" + found.Name() + "') that was already created");
  }
}

void EndSecondSingleton(Component& second) {
  VSLLogger::LogError("[Error: awake of a second singleton of type " + std::string(second.Type().name) + " named " +
                      second.Name() + " destroying it]");
  // Takes the node that carries the second component, not the component alone.
  Destroy(&second.GetNode());
}

void OnSingletonQuits() { VSLCrashReports::CaptureUnhandled(false); }

}  // namespace Vostrel::Detail
