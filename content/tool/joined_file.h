#pragma once

#include <pugixml.hpp>

#include "content/tool/source.h"

namespace content {

// Adds one area's piece to the file that all areas share. Elements that hold others and have the same name and
// key (scene_type, type, name) become one; anything else that two pieces give is refused with both places.
void JoinPiece(pugi::xml_node whole, pugi::xml_node piece, Places& places);

// Refuses rows of one table with the same id or no.
void CheckRows(pugi::xml_node table, const Places& places);

}  // namespace content
