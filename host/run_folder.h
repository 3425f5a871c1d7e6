#pragma once

#include "host/options.h"

namespace host {

// Makes the folders of this run and tells the engine where everything lies: downloads, the player's settings,
// and what lies over the app's resources ("config.xml" with the server's address). False after saying why.
bool PrepareRunFolder(const Options& options);

}  // namespace host
