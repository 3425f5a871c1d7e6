#pragma once

namespace engine {
class Node;
}

// An unloaded screen and the widgets in it hear nothing any more, though they are destroyed a little later.
void LoseCommandsBelow(engine::Node* node);
// A row that its list rescues into the pool meanwhile lives on, and hears again.
void RegainCommandsBelow(engine::Node* node);
