#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

// Copies of one template for all lists that show it. It doubles when it runs out.
class VSLTemplatePool {
 public:
  // A template's pool, made on first use. Templates of the same name from different places don't share copies. Without a
  // template the built-in one of that name is taken; none when that doesn't exist.
  static std::shared_ptr<VSLTemplatePool> Get(const std::string& name, Node* source, int size);

  VSLTemplatePool(std::string name, Node& source) : _name(std::move(name)), _source(&source) {}
  ~VSLTemplatePool();

  // The copy is active, and has no active parent.
  Node* Take();
  void Return(Node& copy);
  std::size_t Count() const { return _count; }  // copies made so far

 private:
  void Grow(std::size_t by);

  const std::string _name;
  const Ref<Node> _source;
  std::vector<Ref<Node>> _free;
  std::size_t _count = 0;
};

}  // namespace Vostrel
