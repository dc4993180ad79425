/*
 * Makes the missing instance of a singleton, ends a surplus one and logs what was found, so that
 * the VSLSingleton template needs only a TypeInfo here and no code per type. A made instance comes
 * from a prefab named after the type, or else from a bare node.
 */
#include "Core/Base/VSLSingleton.h"

#include "Core/Base/VSLCrashReports.h"
#include "Core/Base/VSLLogger.h"
#include "Engine/Assets/Assets.h"

namespace Vostrel::Detail {

Component* MakeSingleton(const TypeInfo& type) {
  Component* made = nullptr;
  if (const auto* original = Assets::Load<Node>("Prefabs/Singleton/" + std::string(type.name))) {
    for (const auto& component : original->Copy().Components()) {
      // The loop doesn't stop at a match, so the last component that the cast accepts is the one
      // returned.
      if (type.cast(component.get())) made = component.get();
    }
  }
  // Reached without a prefab, and also when the prefab's copy has no fitting component.
  if (!made) made = &Node::New("New").Add(type);
  Node& node = made->GetNode();
  node.name = "(singleton) " + type.fullName;
  VSLLogger::Log("An instance of " + std::string(type.name) + " is needed in the scene, so '" + node.name + "' was created.");
  return made;
}

void LogSingletonGone(const TypeInfo& type) {
  VSLLogger::LogWarning("[Instance '" + type.fullName + "' already destroyed on application quit. Won't create again - returning null]");
}

void LogSingletonFound(const Component& found, std::size_t count) {
  if (count > 1) {
    VSLLogger::LogError(
        "[Something went really wrong. There should never be more than 1 singleton!. Reopening the scene might fix "
        "it]");
  } else {
    VSLLogger::Log("[Using instance ('" + found.Name() + "') that was already created");
  }
}

void EndSecondSingleton(Component& second) {
  VSLLogger::LogError("[Error: awake of a second singleton of type " + std::string(second.Type().name) + " named " + second.Name() +
                      " destroying it]");
  // Ends the whole node, not just the surplus component.
  Destroy(&second.GetNode());
}

void OnSingletonQuits() { VSLCrashReports::CaptureUnhandled(false); }

}  // namespace Vostrel::Detail
