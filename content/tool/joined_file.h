#pragma once

#include <pugixml.hpp>

#include "content/tool/source.h"

namespace content {

// Adds one area's piece to the file that all areas share. Elements that hold others and have the same name
// and key (scene_type, type, name) become one; anything else that two pieces give is refused with both
// places.
void JoinPiece(pugi::xml_node whole, pugi::xml_node piece, Places& places);

// Adds one area's rows to a table. Fields may be written as attributes: <item id="key" no="3" category="2"/>.
void AddRows(pugi::xml_node table, pugi::xml_node piece, Places& places);

// After the last piece: gives the fields of every <ROW id="..." add="true"> to the row of that id, which
// another area has written, and refuses rows with the same id or no.
void FinishTable(pugi::xml_node table, const Places& places);

}  // namespace content
