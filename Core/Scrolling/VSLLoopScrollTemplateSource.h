#pragma once

#include "Core/Scrolling/VSLTemplatePool.h"

namespace Vostrel {

// Where a recycling list gets its cells from.
class VSLLoopScrollTemplateSource {
 public:
  static void Describe(Description<VSLLoopScrollTemplateSource>& d);
  virtual ~VSLLoopScrollTemplateSource() = default;

  std::string templateName;  // of a built-in template; taken from the object when there is one
  int poolSize = 5;
  Ref<Node> templateObject;
  bool inited = false;

  // A cell, new or used before; none when there is no template.
  virtual Node* GetObject();
  virtual void ReturnObject(Node& cell);

 private:
  std::shared_ptr<VSLTemplatePool> _pool;
};

}  // namespace Vostrel
