/*
 * Builds a Box2D shape from an element of the battle data, with its lengths multiplied by the
 * common length scale.
 */
#include "game/app/util_shape.h"

#include <box2d/b2_circle_shape.h>
#include <box2d/b2_polygon_shape.h>

#include <string_view>

#include "game/app/common_const.h"

namespace Util {

std::unique_ptr<b2Shape> CreateShape(const pugi::xml_node& node) {
  const float scale = CommonConst::Get().lengthScale;
  // pugixml reads a missing attribute as empty text, so an element without a type ends at nullptr.
  const std::string_view type = node.attribute("collision_type").value();
  if (type == "circle") {
    auto circle = std::make_unique<b2CircleShape>();
    circle->m_radius = node.child("circle_collision_data").attribute("radius").as_float() * scale;
    return circle;
  }
  if (type == "box") {
    const pugi::xml_node data = node.child("box_collision_data");
    auto box = std::make_unique<b2PolygonShape>();
    // SetAsBox takes half extents: 10 in the data spans 20 times the scale.
    box->SetAsBox(data.attribute("width").as_float() * scale, data.attribute("height").as_float() * scale);
    return box;
  }
  return nullptr;
}

}  // namespace Util
