#pragma once

#include "Core/Dialogs/VSLDialogsEnum.h"
#include "Engine/Assets/Asset.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

// What all places have in common, from the bundle "builder_basic".
class BuilderDefinitions : public Asset {
 public:
  std::map<VSLDialogsEnum, Ref<Node>> Dialogs;
  Ref<Node> ProgressBarTemplate;
  std::string NotEnoughDiamondHeaderText, ProgressBarFTUEText, ArenaBookFTUEText;  // in the book's text, {0} is the item's name
  static void Describe(Description<BuilderDefinitions>& d);
};

// In the bundle of each place.
class ChapterDefinitions : public Asset {
 public:
  Ref<Node> BackgroundViewTemplate;
  std::map<std::string, Ref<Sprite>> ItemsIcons;  // by the items' names
  static void Describe(Description<ChapterDefinitions>& d);
};

// The places of an arena as the book shows them, by their names.
class ArenaPreviewImages : public Asset {
 public:
  std::map<std::string, Ref<Sprite>> EmptyPreviewImages, CompletedPreviewImages;
  static void Describe(Description<ArenaPreviewImages>& d);
};

}  // namespace Vostrel
