#pragma once

#include <boost/json.hpp>

namespace Engine {

// A JSON tree; objects keep the order in which their members came.
using Json = boost::json::value;
using JsonObject = boost::json::object;
using JsonArray = boost::json::array;

}  // namespace Engine
