#pragma once

#include <memory>
#include <queue>

namespace Vostrel {

// Keeps up to that many used records, to be used again. T has a Clear().
template <class T>
class ObjectPooler {
 public:
  explicit ObjectPooler(std::size_t maxSize) : _maxSize(maxSize) {}

  std::unique_ptr<T> Dequeue() {
    if (_pool.empty()) return std::make_unique<T>();
    auto oldest = std::move(_pool.front());
    _pool.pop();
    return oldest;
  }
  void Enqueue(std::unique_ptr<T> record) {
    if (_pool.size() >= _maxSize) return;
    record->Clear();
    _pool.push(std::move(record));
  }
  void Dump() { _pool = {}; }

 private:
  std::queue<std::unique_ptr<T>> _pool;
  std::size_t _maxSize;
};

}  // namespace Vostrel
