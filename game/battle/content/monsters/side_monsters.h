#pragma once

// Monsters that come in and sweep from side to side.
void RegisterSideMonsters();
