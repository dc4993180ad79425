#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Data/OrderedMap.h"

namespace Vostrel {

using LinkParameters = OrderedMap<std::string, std::string>;

namespace VSLGeneralUtils {

// Adds a query. Names and values must be escaped already.
std::string BuildUrl(std::string url, const LinkParameters& queries = {});
// The query's parameters, unescaped. A name that comes twice is an error.
LinkParameters GetParamsFromLink(std::string_view url);
// "&a=1&c=3", without those that are empty. Nothing is escaped.
std::string ParshToString(const LinkParameters& parameters);
// A parameter's value; empty when it isn't there.
std::string FetchLinkParam(const LinkParameters& parameters, const std::string& name);

}  // namespace VSLGeneralUtils

namespace UriHelper {

// "reward" of "dravik://reward:80/a?b". Empty for a text that is no address.
std::string_view Host(std::string_view url);

// The query's parameters as they stand. Values of the same name are joined by commas.
LinkParameters DecodeQueryParameters(std::string_view url);

}  // namespace UriHelper

namespace ZenDeskUtils {

struct Sender {
  std::string playerId, version, sessionId, clientLevel;  // empty where it isn't known
};
// Opens the help desk's contact form. The names of its fields are settings: "helpdesk.playerId" and so on.
void ContactZendesk(const std::string& formUrl, const Sender& sender);

}  // namespace ZenDeskUtils

}  // namespace Vostrel
