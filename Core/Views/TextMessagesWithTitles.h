#pragma once

#include "Core/Data/SerializableDictionary.h"
#include "Engine/Assets/Asset.h"

namespace Vostrel {

struct PlayerMessageData {
  std::string MessageTitle, MessageBody;
  static void Describe(Description<PlayerMessageData>& d);
};

// Texts that content authors write, such as tips, by keys of their own.
class TextMessagesWithTitles : public Asset {
 public:
  static void Describe(Description<TextMessagesWithTitles>& d);

  // A message by its key; empty when there is none.
  PlayerMessageData FetchPlayerMessageDataById(const std::string& key) const;
  PlayerMessageData FetchRandomMessageData() const;

  SerializableDictionary<std::string, PlayerMessageData> dataDictionary;
};

}  // namespace Vostrel
