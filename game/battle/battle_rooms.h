#pragma once

// Each room adds the classes that battle data calls by name: controls, components, conditions and the like.
// BattleContext::Init calls them all.
void RegisterEntities();
void RegisterAbilities();
void RegisterVisuals();
void RegisterCombat();
void RegisterSpawning();
void RegisterScripts();
void RegisterMovement();
void RegisterWeapons();
void RegisterMonsters();
void RegisterCombinations();
