#pragma once

// From the start to the launcher for test battles, past server and login.
void OpenBattleTest();
