/*
 * Gives view tests a base that opens the built assets, boots the services they need and clears
 * everything afterwards.
 */
#pragma once

#include "Core/Content/VSLAssetFactoryService.h"
#include "Core/Popups/VSLPopupService.h"
#include "Core/Services/VSLDynamicActionsService.h"
#include "Core/Tutorials/VSLUserInterfaceTagsService.h"
#include "Core/Views/VSLTooltipsService.h"
#include "Engine/Input/Input.h"
#include "Engine/UI/Text.h"
#include "Tests/Core/Program.h"

namespace Vostrel {

// Components on the templates that the game uses.
class TemplatesTest : public ProgramTest {
 protected:
  TemplatesTest() {
    Assets::Open("build/assets/Resources");
    Boot<VSLAssetFactoryService, VSLPopupService, VSLTooltipsService, VSLUserInterfaceTagsService, VSLDynamicActionsService>();
  }
  // The world goes first, while the assets its nodes came from are still open.
  ~TemplatesTest() override {
    World::Clear();
    Input::Clear();
    Assets::Close();
  }

  // Copies a template into the world and returns its first T, searching inactive nodes too. The
  // template must contain a T, since the result is dereferenced unchecked.
  template <class T>
  static T& Make(const std::string& path, bool isActive = true) {
    Node& node = Assets::Load<Node>(path)->Copy();
    node.SetActive(isActive);
    return *node.GetInChildren<T>(Inactive::Included);
  }
  static Text& Label(const Component& component, std::string_view name) { return *component.GetNode().FindDescendant(name)->Get<Text>(); }
};

}  // namespace Vostrel
