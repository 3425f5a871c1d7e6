#pragma once

#include <map>
#include <memory>
#include <pugixml.hpp>
#include <string>

#include "game/battle/battle_init_data.h"
#include "game/battle/entity/template_reader.h"

// The head of an entity's template.
class BattleEntityData {
 public:
  // Which of the playground's lists holds it, and whom it can hit.
  enum Category : int {
    kPlayer = 0,
    kPlayerAttack = 1,
    kPlayerBuff = 2,
    kMonsterDestroyer = 3,
    kMonster = 4,
    kMonsterAttack = 5,
    kAttackController = 6,
    kDropItem = 7,
    kDecoration = 8,
    kMonsterVisualSlave = 9,
    kData = 10,  // never updated
    kCategoryCount = 11,
  };
  enum AttackType : int { kSkill = 0, kAgent = 1, kBasic = 2, kOtherAttack = 3 };
  enum PlayerBuffType : int {
    kMagnet = 0,
    kPowerUp = 1,
    kShield = 2,
    kReduceDamageShield = 3,
    kNoBuff = 2147483647,
  };
  static constexpr int kChampionGrade = 4;
  static constexpr int kMaxZOrder = 0x7fff;  // its share of the drawing order

  // Finds the template and reads its head; false when there is none.
  bool Load(const std::string& templateId);

  // kCategoryCount for any other text.
  static Category ToCategory(const std::string& text);

  TemplateReader GetTemplate() const { return TemplateReader(node); }

  std::string template_id;
  pugi::xml_node node;
  Category category = kData;
  int z_order = 0;
  int grade = 0;  // of a monster: 0 to 2 ordinary ones, 4 the champions
  int score = 0;
  std::string species;
  BattleSkillType::Define skill_type = BattleSkillType::kNone;  // the card that it belongs to
  AttackType attack_type = kOtherAttack;                        // only the player's attacks have one
  PlayerBuffType player_buff_type = kNoBuff;
};

// The entity templates of the loaded files. By "src_id" a template takes over from another one whatever it
// lacks; what it has itself always wins.
class EntityTemplates {
 public:
  // "GameRes/" + name + ".xml"; a file that was loaded before is read anew.
  void Load(const std::string& name);
  bool IsLoaded(const std::string& name) const { return documents_.contains(name); }
  void Reload();
  void Clear();

  pugi::xml_node Find(const std::string& id) const;  // an empty one when there is none
  std::vector<std::string> GetIds() const;

 private:
  std::map<std::string, std::unique_ptr<pugi::xml_document>> documents_;
  std::map<std::string, pugi::xml_node> templates_;
};
