/*
 * Builds, takes apart and opens links, keeping nothing between calls. Two readers turn a query
 * into a map: GetParamsFromLink unescapes and refuses a repeated name, DecodeQueryParameters
 * leaves the text as it stands and joins repeats. The help desk form goes the other way: its
 * values are escaped, BuildUrl strings them together and the phone opens the result.
 */
#include "Core/Helpers/Links.h"

#include <charconv>

#include "Core/Helpers/Platform.h"
#include "Core/Helpers/TextHelper.h"
#include "Engine/Data/Settings.h"
#include "Engine/Kits/Kits.h"
#include "Engine/Kits/Phone.h"

namespace Vostrel {
namespace {

// The parts of a text between separators, without the empty ones.
std::vector<std::string_view> Parts(std::string_view text, std::string_view separators) {
  // The views point into the caller's text and must not outlive it.
  std::vector<std::string_view> parts;
  for (std::size_t start = 0; (start = text.find_first_not_of(separators, start)) != text.npos;) {
    // For the last part find_first_of gives npos, and substr then takes all that is left.
    parts.push_back(text.substr(start, text.find_first_of(separators, start) - start));
    start += parts.back().size();
  }
  return parts;
}

std::string Unescaped(std::string_view text) {
  std::string plain;
  for (std::size_t i = 0; i < text.size(); ++i) {
    unsigned char code = 0;
    const auto* digits = text.data() + i + 1;
    // Both digits must lie within the text and both must be read, so "%41" becomes "A" while "%4G"
    // and a % at the end stay as they are.
    if (text[i] == '%' && i + 2 < text.size() && std::from_chars(digits, digits + 2, code, 16).ptr == digits + 2) {
      plain += static_cast<char>(code);
      i += 2;
    } else {
      plain += text[i];
    }
  }
  return plain;
}

}  // namespace

std::string VSLGeneralUtils::BuildUrl(std::string url, const LinkParameters& queries) {
  // The first pair always gets the question mark, so `url` has to come without a query of its own.
  char separator = '?';
  for (const auto& [name, value] : queries) {
    url.append(1, separator).append(name).append("=").append(value);
    separator = '&';
  }
  return url;
}

LinkParameters VSLGeneralUtils::GetParamsFromLink(std::string_view url) {
  LinkParameters parameters;
  // Without a question mark find gives npos, which min turns into the whole length: nothing is
  // left and the map stays empty.
  url.remove_prefix(std::min(url.find('?'), url.size()));
  for (const auto piece : Parts(url.substr(0, url.find('#')), "?&")) {
    const auto equals = piece.find('=');
    if (equals == piece.npos || equals == 0) continue;
    const auto value = piece.substr(equals + 1);
    // Unescaped only after the split, so that an escaped & or = doesn't cut a value. A plain
    // second = does end it: "a=b=c" gives "b".
    if (!parameters.try_emplace(Unescaped(piece.substr(0, equals)), Unescaped(value.substr(0, value.find('=')))).second) {
      throw std::invalid_argument("A link has a parameter twice");
    }
  }
  return parameters;
}

std::string VSLGeneralUtils::ParshToString(const LinkParameters& parameters) {
  std::string text;
  for (const auto& [name, value] : parameters) {
    if (!value.empty()) text.append("&").append(name).append("=").append(value);
  }
  return text;
}

std::string VSLGeneralUtils::FetchLinkParam(const LinkParameters& parameters, const std::string& name) {
  const auto found = parameters.find(name);
  return found == parameters.end() ? "" : found->second;
}

std::string_view UriHelper::Host(std::string_view url) {
  const auto colon = url.find_first_of(":/?#");
  // The first of these characters must begin "://" and have a scheme before it, so "a/b" and
  // "://x" give an empty host.
  if (colon == 0 || colon == url.npos || !url.substr(colon).starts_with("://")) return {};
  url.remove_prefix(colon + 3);
  const auto host = url.substr(0, url.find_first_of(":/?#"));
  return std::ranges::any_of(host, [](unsigned char c) { return c <= ' '; }) ? std::string_view() : host;
}

LinkParameters UriHelper::DecodeQueryParameters(std::string_view url) {
  LinkParameters parameters;
  // The fragment goes first, so a question mark behind the # starts no query.
  url = url.substr(0, url.find('#'));
  url.remove_prefix(std::min(url.find('?'), url.size()));
  if (!url.empty()) url.remove_prefix(1);
  for (const auto piece : Parts(url, "&;")) {
    const auto parts = Parts(piece, "=");
    if (parts.empty()) continue;
    std::string value;
    // Puts back the = between the parts: "a=b=c" gives "b=c". Empty parts are lost, so "a=b=="
    // gives "b".
    for (std::size_t i = 1; i < parts.size(); ++i) value.append(i > 1 ? "=" : "").append(parts[i]);
    const auto [at, isNew] = parameters.try_emplace(std::string(parts[0]), value);
    // "x=1&x=2" ends as "1,2" under x.
    if (!isNew) at->second += "," + value;
  }
  return parameters;
}

void ZenDeskUtils::ContactZendesk(const std::string& formUrl, const Sender& sender) {
  const auto known = [](const std::string& text, const char* unknown) { return text.empty() ? unknown : text; };
  LinkParameters fields;
  const auto add = [&](const std::string& field, const std::string& value) {
    // Escaped here because BuildUrl adds values as they are.
    fields[Settings::Get("helpdesk." + field, field)] = TextHelper::EscapeURL(value);
  };
  add("playerId", known(sender.playerId, "missing"));
  add("version", sender.version);
  add("platform", VSLGeneralUtils::GetPlatformName());
  add("sessionId", known(sender.sessionId, "missing"));
  add("clientLevel", known(sender.clientLevel, "cclr"));
  Kits::Phone().OpenUrl(VSLGeneralUtils::BuildUrl(formUrl, fields));
}

}  // namespace Vostrel
