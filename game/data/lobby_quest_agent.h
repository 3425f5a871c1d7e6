#pragma once

#include <memory>

// Judges one open quest that the lobby itself can decide, from what the game already knows.
class LobbyQuestAgent {
 public:
  // None for the quests that the server or the battle decides.
  static std::unique_ptr<LobbyQuestAgent> Create(int questNo, int progress, int recvTime);

  LobbyQuestAgent(int questNo, int progress, int recvTime)
      : questNo_(questNo), progress_(progress), recvTime_(recvTime) {}
  virtual ~LobbyQuestAgent() = default;
  virtual void Init() = 0;
  virtual void Uninit() = 0;
  virtual void Update() = 0;

  void SetProgress(int progress);
  int GetQuestNo() const { return questNo_; }  // its row in table "quest"
  int GetProgress() const { return progress_; }
  int GetRecvTime() const { return recvTime_; }
  bool IsChanged() const { return changed_; }

 private:
  int questNo_;
  int progress_;
  int recvTime_;
  bool changed_ = false;
};

// Done when the player reached a rank, or a top percentage, in the league that ended last.
class LeagueQuestAgent : public LobbyQuestAgent {
 public:
  enum LeagueQuestType : int { kRank = 0, kPercentage = 1 };

  LeagueQuestAgent(LeagueQuestType type, int questNo, int progress, int recvTime)
      : LobbyQuestAgent(questNo, progress, recvTime), type_(type) {}
  void Init() override;
  void Uninit() override {}
  void Update() override;

 private:
  LeagueQuestType type_;
  int league_ = 0;  // the least league that counts, or the insane one
  int rankLimit_ = 0;
  float percentageLimit_ = 0;
};
