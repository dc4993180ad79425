/*
 * Boots the program for a test and turns XML text into a live node: Make writes the text to the
 * data folder, opens that folder and returns a copy of the loaded template.
 */
#pragma once

#include "Engine/Assets/Assets.h"
#include "Engine/Data/Folders.h"
#include "Tests/Core/Program.h"
#include "Tests/Engine/Data/ScratchData.h"

namespace Vostrel {

// A stage made from a template that the test writes.
class StageTest : public ProgramTest {
 protected:
  StageTest() { Boot(); }
  // Runs before the member data is destroyed, so the assets close while it still exists.
  ~StageTest() override { Assets::Close(); }

  static Node& Make(const std::string& xml) {
    WriteFile(Folders::Data() / "stage.xml", xml);
    Assets::Open(Folders::Data());
    Node& made = Assets::Load<Node>("stage")->Copy();
    EXPECT_THAT(Logged(), testing::Each(testing::Not(testing::StartsWith("Error"))));
    return made;
  }

  const ScratchData data;
};

}  // namespace Vostrel
