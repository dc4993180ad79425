/*
 * Lends out copies of template nodes and takes them back, so that lists needn't build cells anew.
 * Get finds or makes the shared pool of a template, Take activates a copy from _free, and Return
 * parks it inactive on the shelf.
 */
#include "Core/Scrolling/VSLTemplatePool.h"

#include "Engine/Assets/Assets.h"

namespace Vostrel {

std::shared_ptr<VSLTemplatePool> VSLTemplatePool::Get(const std::string& name, Node* source, int size) {
  // Never destroyed: the scene uses the pools while it is taken down at the program's end.
  static auto& pools = *new std::vector<std::shared_ptr<VSLTemplatePool>>();
  // Drops pools whose template has been destroyed. A list that still holds such a pool keeps it
  // alive.
  std::erase_if(pools, [](const auto& pool) { return !pool->_source; });
  if (!source) source = Assets::Load<Node>(name);
  if (!source) return nullptr;
  for (const auto& pool : pools) {
    if (pool->_name == name && pool->_source == source) return pool;
  }
  const auto& made = pools.emplace_back(std::make_shared<VSLTemplatePool>(name, *source));
  // The size counts only for the first caller; later ones get the pool as it is.
  made->Grow(static_cast<std::size_t>(std::max(size, 1)));
  return made;
}

VSLTemplatePool::~VSLTemplatePool() {
  // Only copies on the shelf are destroyed here, not those handed out.
  for (const auto& copy : _free) Destroy(copy.Get());
}

void VSLTemplatePool::Grow(std::size_t by) {
  _count += by;
  for (; by > 0; --by) _free.push_back(&_source->Copy(&World::Shelf()));
}

Node* VSLTemplatePool::Take() {
  while (!_free.empty() && !_free.back()) _free.pop_back();
  if (_free.empty() && !_source) return nullptr;
  // _count includes copies in use, so a pool of 5 grows to 10, then 20.
  if (_free.empty()) Grow(std::max<std::size_t>(_count, 1));
  Node* copy = _free.back().Get();
  _free.pop_back();
  copy->SetActive(true);
  return copy;
}

// A copy must be returned only once, as _free isn't searched for it.
void VSLTemplatePool::Return(Node& copy) {
  copy.SetActive(false);
  copy.SetParent(&World::Shelf(), Keep::LocalPlacement);
  _free.push_back(&copy);
}

}  // namespace Vostrel
