/*
 * Builds server URLs from a server type and the settings, and keeps the mute switches. A table
 * says which scheme a type uses and whose host, port and video call id it reads; Root joins the
 * first three and the public methods add their paths. Settings are read at each call, so nothing
 * built earlier follows a later change.
 */
#include "Dravik/Scripts/Models/ConfigModel.h"

#include "Core/Formatters/TextHelper.h"
#include "Engine/Data/Settings.h"

namespace Vostrel {

namespace {

using Types = ConfigModel::GameServerType;

struct Server {
  std::string_view type, scheme;
  std::string_view host, port;  // of which server, in the settings
  std::string_view videoCalls;
};
// SEC mixes servers, with the host of DEV but the port and video call id of PRO, so each column
// names its server separately.
constexpr std::array servers{
    Server{Types::PRO, "https://", "PRO", "PRO", "PRO"},
    Server{Types::DEV, "http://", "DEV", "DEV", "DEV"},
    Server{Types::STG, "http://", "STG", "STG", "STG"},
    Server{Types::SEC, "https://", "DEV", "PRO", "PRO"},
};

// An unknown type is the one that players use.
const Server& ServerOf(std::string_view type) {
  const auto found = std::ranges::find(servers, type, &Server::type);
  // The fallback is the first row, so PRO must stay at the top of the table.
  return found == servers.end() ? servers.front() : *found;
}

std::string Setting(std::string_view server, std::string_view name) {
  return Settings::Get("servers." + std::string(server) + "." + std::string(name));
}

// "https://host:443"
std::string Root(std::string_view type) {
  const auto& server = ServerOf(type);
  return std::string(server.scheme) + Setting(server.host, "host") + ":" + Setting(server.port, "port");
}

}  // namespace

std::string ConfigModel::GetGameServerPath(std::string_view serverType, std::string_view customHost) {
  // A custom host bypasses the table: plain http and port 3007, whatever the type.
  if (!customHost.empty()) return "http://" + std::string(customHost) + ":3007/socket.io/";
  return Root(serverType) + "/socket.io/";
}

std::string ConfigModel::GetApiServerPath() const {
  return Root(gameServerType) + "/api";
}

std::string ConfigModel::GetCleanServerPath(std::string_view serverType) {
  // SEC is swapped for PRO here, which also replaces its DEV host.
  return Root(serverType == Types::SEC ? Types::PRO : serverType) + "/";
}

std::string ConfigModel::GetGameServerAPIPath(std::string_view api, std::string_view serverType,
                                              const LinkParameters& parameters, bool isEscaped) {
  LinkParameters written;
  for (const auto& [name, value] : parameters)
    written[name] = isEscaped ? TextHelper::EscapeURL(value) : value;
  return VSLGeneralUtils::BuildUrl(Root(serverType) + "/api/" + std::string(api), written);
}

std::string ConfigModel::GetAgoraAppId() const {
  return Setting(ServerOf(gameServerType).videoCalls, "videoCalls");
}

void ConfigModel::SetCustomServer(std::string_view host) {
  // SEC reads this host too.
  Settings::Set("servers.DEV.host", Json(host));
}

void ConfigModel::SetCustomPort(std::string_view port) {
  // SEC isn't listed because it reads the port of PRO.
  for (const auto* server : {"DEV", "STG", "PRO"}) {
    Settings::Set("servers." + std::string(server) + ".port", Json(port));
  }
}

void ConfigModel::SetMicMute(bool isMute) {
  // Set before the call below, so whoever it reaches can already read the new value.
  isMicMute = isMute;
  OnMicMuteChanged(isMute);
}

void ConfigModel::SetCamMute(bool isMute) {
  isCamMute = isMute;
  OnCameraMuteChanged(isMute);
}

}  // namespace Vostrel
