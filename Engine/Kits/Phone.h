#pragma once

#include "Engine/Kits/Kit.h"

namespace Engine {

// What the phone does for every program.
class PhoneKit : public Kit {
 public:
  PhoneKit() : Kit("phone") {}

  std::string DeviceId() { return Get<std::string>("deviceId"); }      // stays the same for this installation
  std::string DeviceName() { return Get<std::string>("deviceName"); }  // the name that the player gave the device
  std::string DeviceModel() { return Get<std::string>("deviceModel"); }
  std::string AdvertisingId() { return Get<std::string>("advertisingId"); }

  // Opens web pages (http, https) and mail (mailto) only, as links often come from the server. False: refused or not possible.
  bool OpenUrl(const std::string& url);
  // Opens a message to be sent by the player.
  void ComposeSms(const std::string& numbers, const std::string& body) { Tell("composeSms", {{"numbers", numbers}, {"body", body}}); }
  // Shares a text. `isCopied` gets true where there is nothing to share with, and the text was copied instead.
  void Share(const std::string& title, const std::string& text, Callback<bool> isCopied) {
    Ask<bool>("share", {{"title", title}, {"text", text}}, std::move(isCopied));
  }
  void CopyText(const std::string& text) { Tell("copyText", {{"text", text}}); }
  void OpenAppSettings() { Tell("openAppSettings"); }
  void Vibrate() { Tell("vibrate"); }
  // Ends the program and starts it anew. False where that isn't possible.
  bool Restart() { return Get<bool>("restart"); }
};

ENUMERATION(PermissionAnswer, denied, granted, deniedForever)

// Permissions by the names that the system gives them: "android.permission.CAMERA".
class PermissionKit : public Kit {
 public:
  PermissionKit() : Kit("permissions") {}
  bool IsGranted(const std::string& permission) { return Get<bool>("isGranted", {{"permission", permission}}); }
  void Request(const std::string& permission, Callback<PermissionAnswer> done) {
    Ask<PermissionAnswer>("request", {{"permission", permission}}, std::move(done));
  }
};

struct PhoneContact {
  std::string name;
  std::vector<std::string> phones;
  static void Describe(Description<PhoneContact>& d);
};

struct AddressBookProgress {
  std::int32_t read = 0;
  std::int32_t total = -1;  // until it is known
  static void Describe(Description<AddressBookProgress>& d);
};

class AddressBookKit : public Kit {
 public:
  AddressBookKit();
  // The answer is an error text, empty when the contacts were read.
  void Load(Callback<const std::string&> done);
  // The loaded contacts; emptied when a load begins.
  const std::vector<PhoneContact>& Contacts() const { return _contacts; }
  AddressBookProgress Progress() const { return _progress; }  // of the load that is under way

 private:
  std::vector<PhoneContact> _contacts;
  AddressBookProgress _progress;
  Callback<const AddressBookProgress&> _progressed;
};

}  // namespace Engine
