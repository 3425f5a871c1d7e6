#pragma once

#include <box2d/b2_shape.h>

#include <memory>
#include <pugixml.hpp>

namespace Util {

// The collision shape that an element of the battle data describes ("circle" or "box"), in points; or none.
std::unique_ptr<b2Shape> CreateShape(const pugi::xml_node& node);

}  // namespace Util
