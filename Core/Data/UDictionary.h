#pragma once

#include "Core/Base/Vostrel.h"

namespace Vostrel {

// A map for settings, kept as a list of keys and a list of values. A key may be listed several times or be none:
// then only its first value, or nothing, is found and walked, while Count, Keys and Values tell of all.
template <class K, class V>
class UDictionary {
 public:
  using key_type = K;
  using mapped_type = V;

  UDictionary() = default;
  UDictionary(std::initializer_list<std::pair<K, V>> listed) {
    for (const auto& [key, value] : listed) _keys.push_back(key), _values.push_back(value);
  }

  const std::vector<K>& Keys() const { return _keys; }
  const std::vector<V>& Values() const { return _values; }
  std::size_t Count() const { return _keys.size(); }

  bool ContainsKey(const K& key) const { return Position(key).has_value(); }
  // The value of a key; null when there is no such key.
  const V* TryGetValue(const K& key) const {
    const auto at = Position(key);
    return at ? &_values[*at] : nullptr;
  }
  const V& operator[](const K& key) const {
    if (const auto* value = TryGetValue(key)) return *value;
    throw std::out_of_range("The key is not in the dictionary");
  }

  void Set(const K& key, V value) {
    const auto listed = std::ranges::find(_keys, key);
    if (listed == _keys.end()) return Add(key, std::move(value));
    const auto at = listed - _keys.begin();
    _values[at] = std::move(value);
    Found()[IdOf(key)] = at;
  }
  // A key that is there already is an error; it stays listed a second time.
  void Add(const K& key, V value) {
    if (IsNone(key)) throw std::invalid_argument("A key is missing");
    Found();
    _keys.push_back(key);
    _values.push_back(std::move(value));
    if (!_found->try_emplace(IdOf(key), _keys.size() - 1).second) {
      throw std::invalid_argument("The key is in the dictionary already");
    }
  }
  // Removes a key's first entry. A further value listed for the key is not found before the next Rebuild.
  bool Remove(const K& key) {
    const auto listed = std::ranges::find(_keys, key);
    if (listed == _keys.end()) return false;
    const auto at = static_cast<std::size_t>(listed - _keys.begin());
    Found().erase(IdOf(key));
    for (auto& [id, position] : *_found) position -= position > at;
    _keys.erase(listed);
    _values.erase(_values.begin() + at);
    return true;
  }
  void Clear() {
    _keys.clear();
    _values.clear();
    _found.emplace();
  }
  void Rebuild() { _found.reset(); }

  // Walks pairs of key and value.
  class Iterator {
   public:
    Iterator(const UDictionary& dictionary, std::size_t at) : _dictionary(&dictionary), _at(at) { Skip(); }
    std::pair<const K&, const V&> operator*() const { return {_dictionary->_keys[_at], _dictionary->_values[_at]}; }
    Iterator& operator++() {
      ++_at;
      Skip();
      return *this;
    }
    bool operator==(const Iterator& other) const { return _at == other._at; }

   private:
    void Skip() {
      while (_at < _dictionary->Count() && _dictionary->Position(_dictionary->_keys[_at]) != _at) ++_at;
    }
    const UDictionary* _dictionary;
    std::size_t _at;
  };
  Iterator begin() const { return {*this, 0}; }
  Iterator end() const { return {*this, Count()}; }

 private:
  friend struct Engine::ValueTraits<UDictionary>;

  // What a key is looked up by. A reference may lose its object at any time, so the object's id is used.
  static auto IdOf(const K& key) {
    if constexpr (requires { key->InstanceId(); }) return key ? key->InstanceId() : 0;
    else return key;
  }
  static bool IsNone(const K& key) {
    if constexpr (requires { key->InstanceId(); }) return !key;
    else return false;
  }
  using Id = decltype(IdOf(std::declval<K>()));

  std::unordered_map<Id, std::size_t>& Found() const {
    if (!_found) {
      _found.emplace();
      for (std::size_t i = 0; i < _keys.size(); ++i) {
        if (!IsNone(_keys[i])) _found->try_emplace(IdOf(_keys[i]), i);
      }
    }
    return *_found;
  }
  std::optional<std::size_t> Position(const K& key) const {
    if (IsNone(key)) return std::nullopt;
    const auto at = Found().find(IdOf(key));
    return at == _found->end() ? std::nullopt : std::optional(at->second);
  }

  std::vector<K> _keys;
  std::vector<V> _values;
  mutable std::optional<std::unordered_map<Id, std::size_t>> _found;  // positions; made when first needed
};

}  // namespace Vostrel

// Settings and templates write it as a map.
template <class K, class V>
struct Engine::ValueTraits<Vostrel::UDictionary<K, V>> {
  using Map = Vostrel::UDictionary<K, V>;
  static void Fill(ValueType& type) {
    type.kind = Kind::Map;
    type.key = &ValueTypeOf<K>;
    type.element = &ValueTypeOf<V>;
    type.count = [](const void* map) { return static_cast<const Map*>(map)->Count(); };
    type.clear = [](void* map) { static_cast<Map*>(map)->Clear(); };
    type.insert = [](void* map, const void* key) -> void* {
      auto& dictionary = *static_cast<Map*>(map);
      const auto& wanted = *static_cast<const K*>(key);
      if (!dictionary.ContainsKey(wanted)) dictionary.Add(wanted, V());
      return const_cast<V*>(dictionary.TryGetValue(wanted));
    };
    type.walk = [](const void* map, void (*visit)(void*, const void*, const void*), void* context) {
      for (const auto& [key, value] : *static_cast<const Map*>(map)) visit(context, &key, &value);
    };
  }
};
