#include "Features/Builder/ChapterBackgroundView.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Helpers/AnimationUtilities.h"

namespace Vostrel {
namespace {

const Registered<ChapterBackgroundView> registered;

}  // namespace

void ChapterBackgroundView::Show(const std::vector<std::string>& builtItems) {
  for (const auto& item : _items) item->GetNode().SetActive(std::ranges::count(builtItems, item->GetNode().name) != 0);
}

Node* ChapterBackgroundView::ItemOf(const std::string& item) const {
  const auto found = std::ranges::find(_items, item, [](const auto& one) { return one->GetNode().name; });
  if (found != _items.end()) return &(*found)->GetNode();
  VSLLogger::LogException(Format("Builder Item id: {0} not in dictionary", item));
  return nullptr;
}

Routine ChapterBackgroundView::BuildChapterItem(std::string item) {
  auto* node = ItemOf(item);
  if (!node) co_return;
  node->SetActive(true);
  const Ref animator(node->Get<Animator>());
  co_await PlayState(animator, "Build", 0);
}

FIELDS_OF(Component, ChapterBackgroundView, &T::_items)

}  // namespace Vostrel
