#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

// Fills the cells of a recycling list.
class VSLLoopScrollDataSource {
 public:
  virtual ~VSLLoopScrollDataSource() = default;
  virtual void ProvideData(Node& cell, int index) = 0;
  virtual void Clear(Node& cell, int index) {}
};

// Cells that find their data themselves.
class VslLoopScrollSendIndexSource : public VSLLoopScrollDataSource {
 public:
  static const std::shared_ptr<VslLoopScrollSendIndexSource>& Instance();
  void ProvideData(Node& cell, int index) override;
  void Clear(Node& cell, int index) override;
};

// Cells whose components have a described method ScrollCellContent that takes one of the objects.
template <class T>
class VslLoopScrollArraySource : public VSLLoopScrollDataSource {
 public:
  explicit VslLoopScrollArraySource(std::vector<T> objects) : _objectsToFill(std::move(objects)) {}
  void ProvideData(Node& cell, int index) override { cell.Send("ScrollCellContent", _objectsToFill.at(index)); }

 private:
  const std::vector<T> _objectsToFill;
};

}  // namespace Vostrel
