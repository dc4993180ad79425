/*
 * Keeps a grid of numbers in one flat list and finds a cell by turning its two labels into
 * positions. The label maps are filled once by the constructor, and reading and writing both go
 * through At.
 */
#include "Core/Data/VSLGenericNumberTable.h"

#include "Core/Helpers/Joined.h"
#include "Engine/Data/Boxed.h"

namespace Vostrel {
namespace {

std::map<std::string, std::size_t> Numbered(const VSLGenericNumberTable::Labels& labels) {
  std::map<std::string, std::size_t> numbers;
  for (const auto& label : labels) {
    if (!numbers.emplace(label, numbers.size()).second) throw std::invalid_argument("Two rows or columns " + label);
  }
  return numbers;
}

}  // namespace

// The maps and the size are taken from the members, not from the moved parameters, so the labels
// must stay declared before them.
VSLGenericNumberTable::VSLGenericNumberTable(Labels rowLabels, Labels colLabels)
    : _rowLabels(std::move(rowLabels)),
      _colLabels(std::move(colLabels)),
      _rowIndexing(Numbered(_rowLabels)),
      _colIndexing(Numbered(_colLabels)),
      _tableValues(_rowLabels.size() * _colLabels.size()) {}

std::size_t VSLGenericNumberTable::At(const std::string& row, const std::string& col) const {
  // With 3 columns, row 2 and column 1 give 2 * 3 + 1 = 7. An unknown label throws
  // std::out_of_range.
  return _rowIndexing.at(row) * _colLabels.size() + _colIndexing.at(col);
}

std::string VSLGenericNumberTable::ToString() const {
  auto text = "ROW: " + Joined(_rowLabels, ", ") + " \n COL:" + Joined(_colLabels, ", ") + " \n CONTENT:\n ";
  for (std::size_t i = 0; i < _tableValues.size(); ++i) {
    text += Boxed(_tableValues[i]).ToString("G7") + ",";
    if ((i + 1) % _colLabels.size() == 0) text += "\n";
  }
  return text;
}

}  // namespace Vostrel
