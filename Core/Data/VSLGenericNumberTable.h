#pragma once

#include <map>

#include "Core/Base/Vostrel.h"

namespace Vostrel {

// Numbers by the labels of their rows and columns, zero at first. A label twice, or one that isn't there, is an error.
class VSLGenericNumberTable {
 public:
  using Labels = std::vector<std::string>;

  VSLGenericNumberTable(Labels rowLabels, Labels colLabels);
  void SetValue(const std::string& row, const std::string& col, float value) { _tableValues.at(At(row, col)) = value; }
  float GetValue(const std::string& row, const std::string& col) const { return _tableValues.at(At(row, col)); }
  std::string ToString() const;  // for logs

 private:
  std::size_t At(const std::string& row, const std::string& col) const;

  Labels _rowLabels, _colLabels;
  std::map<std::string, std::size_t> _rowIndexing, _colIndexing;
  std::vector<float> _tableValues;  // row after row
};

}  // namespace Vostrel
