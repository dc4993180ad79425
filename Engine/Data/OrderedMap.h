/*
 * Joins a list, which holds the pairs in the order of their arrival, with a hash set of list
 * iterators that finds them by key. Each key is stored once, in the list; the set hashes and
 * compares through the iterator. Additions go through try_emplace and single removals through
 * erase(iterator), which keep both containers in step. List nodes don't move, so iterators and
 * references last until their item is erased.
 */
#pragma once

#include <initializer_list>
#include <list>
#include <stdexcept>
#include <unordered_set>

#include "Engine/Base/Describe.h"

namespace Engine {

// A map that is walked in the order in which its keys came. Values stay where they are until they are erased.
template <class K, class V, class Hash = std::hash<K>>
class OrderedMap {
  using Items = std::list<std::pair<const K, V>>;

 public:
  using key_type = K;
  using mapped_type = V;
  using value_type = std::pair<const K, V>;
  using iterator = typename Items::iterator;
  using const_iterator = typename Items::const_iterator;

  OrderedMap() = default;
  // Of pairs with the same key, the first one counts.
  OrderedMap(std::initializer_list<value_type> items) {
    for (const auto& [key, value] : items) try_emplace(key, value);
  }
  // The index can't be copied, since its iterators point into the other map's list; adding the
  // pairs again builds a new one in the same order.
  OrderedMap(const OrderedMap& other) {
    for (const auto& [key, value] : other) try_emplace(key, value);
  }
  OrderedMap(OrderedMap&& other) noexcept { swap(other); }
  // Serves copying and moving. A copy is made in the parameter, so if that throws, this map is
  // unchanged.
  OrderedMap& operator=(OrderedMap other) noexcept {
    swap(other);
    return *this;
  }
  void swap(OrderedMap& other) noexcept {
    // Swapping lists keeps iterators to items valid, so each index still fits the list it goes
    // along with.
    _items.swap(other._items);
    _index.swap(other._index);
  }

  iterator begin() { return _items.begin(); }
  iterator end() { return _items.end(); }
  const_iterator begin() const { return _items.begin(); }
  const_iterator end() const { return _items.end(); }
  std::size_t size() const { return _items.size(); }
  bool empty() const { return _items.empty(); }

  iterator find(const K& key) {
    const auto found = _index.find(key);
    return found == _index.end() ? end() : *found;
  }
  // The index holds mutable iterators, hence the cast; the lookup changes nothing.
  const_iterator find(const K& key) const { return const_cast<OrderedMap*>(this)->find(key); }
  bool contains(const K& key) const { return _index.contains(key); }
  std::size_t count(const K& key) const { return contains(key); }

  // A missing key is added with a value-initialized V, such as 0 for an int.
  V& operator[](const K& key) { return try_emplace(key).first->second; }
  V& at(const K& key) {
    const auto found = find(key);
    if (found == end()) throw std::out_of_range("The key is not in the map");
    return found->second;
  }
  const V& at(const K& key) const { return const_cast<OrderedMap*>(this)->at(key); }

  // A key that is there already keeps its value.
  template <class... Args>
  std::pair<iterator, bool> try_emplace(const K& key, Args&&... args) {
    if (const auto found = find(key); found != end()) return {found, false};
    // The item goes into the list first, because the index reads the key through the iterator.
    _items.emplace_back(std::piecewise_construct, std::forward_as_tuple(key), std::forward_as_tuple(std::forward<Args>(args)...));
    const auto added = std::prev(_items.end());
    try {
      _index.insert(added);
    } catch (...) {
      // Hashing or allocating failed; without this the list would keep an item that no lookup
      // finds.
      _items.pop_back();
      throw;
    }
    return {added, true};
  }
  template <class Value>
  std::pair<iterator, bool> emplace(const K& key, Value&& value) {
    return try_emplace(key, std::forward<Value>(value));
  }
  template <class Value>
  void insert_or_assign(const K& key, Value&& value) {
    // Passed on without forward, so that try_emplace can't move from the value and it is still
    // whole for the assignment. A key that exists keeps its place in the order.
    if (const auto [at, added] = try_emplace(key, value); !added) at->second = std::forward<Value>(value);
  }
  iterator erase(iterator at) {
    // Comes before the list's erase, since hashing the iterator reads the key from the node.
    _index.erase(at);
    return _items.erase(at);
  }
  std::size_t erase(const K& key) {
    const auto found = find(key);
    if (found == end()) return 0;
    erase(found);
    return 1;
  }
  void clear() {
    _index.clear();
    _items.clear();
  }

  // Equal when both have the same pairs, in whatever order.
  friend bool operator==(const OrderedMap& a, const OrderedMap& b) {
    // With equal sizes and unique keys, looking up one map's keys in the other is enough.
    if (a.size() != b.size()) return false;
    for (const auto& [key, value] : a) {
      const auto other = b.find(key);
      if (other == b.end() || !(other->second == value)) return false;
    }
    return true;
  }

 private:
  // The two overloads let hash and comparison take a plain key or a stored iterator, so a lookup
  // needs no list item.
  static const K& KeyOf(const K& key) { return key; }
  static const K& KeyOf(iterator item) { return item->first; }
  // The set accepts plain keys in its lookups only because this and SameKey both declare
  // is_transparent.
  struct HashItem {
    using is_transparent = void;
    std::size_t operator()(const auto& one) const { return Hash()(KeyOf(one)); }
  };
  struct SameKey {
    using is_transparent = void;
    bool operator()(const auto& a, const auto& b) const { return KeyOf(a) == KeyOf(b); }
  };

  Items _items;
  // Holds exactly one iterator for each item of the list, and never end().
  std::unordered_set<iterator, HashItem, SameKey> _index;
};

template <class K, class V, class H>
struct ValueTraits<OrderedMap<K, V, H>> : Detail::MapTraits<OrderedMap<K, V, H>> {};

}  // namespace Engine
