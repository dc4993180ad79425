#pragma once

#include "Engine/Scene/Node.h"

namespace Engine {

class Bundle;

// Reads the template <path>.xml and keeps it on the World's shelf, for copying: Assets::Load<Node>("ui/panel")->Copy().
// How templates are written is told in README.md. What is wrong with one is reported by file and line; the
// rest of it is there all the same. None when there is no such file or it isn't XML.
Node* LoadTemplate(Bundle& bundle, const std::string& path);

}  // namespace Engine
