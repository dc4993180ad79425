/*
 * Registers the builder's three kinds of asset and describes their fields to the engine. A field
 * added to one of the classes has to be added to its list here too.
 */
#include "Features/Builder/BuilderDefinitions.h"

#include "Core/Base/Vostrel.h"

namespace Vostrel {
namespace {

const Registered<BuilderDefinitions> definitions;
const Registered<ChapterDefinitions> chapter;
const Registered<ArenaPreviewImages> previews;

}  // namespace

FIELDS_OF(Asset, BuilderDefinitions, &T::Dialogs, &T::ProgressBarTemplate, &T::NotEnoughDiamondHeaderText, &T::ProgressBarFTUEText,
          &T::ArenaBookFTUEText)
FIELDS_OF(Asset, ChapterDefinitions, &T::BackgroundViewTemplate, &T::ItemsIcons)
FIELDS_OF(Asset, ArenaPreviewImages, &T::EmptyPreviewImages, &T::CompletedPreviewImages)

}  // namespace Vostrel
