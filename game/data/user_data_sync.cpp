#include "game/data/user_data.h"

void UserData::SyncFromServer(const rapidjson::Value&) {}
