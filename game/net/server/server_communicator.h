#pragma once

#include <array>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "game/data/game_types.h"
#include "game/net/server/server_connector.h"
#include "game/net/server/server_request.h"
#include "game/ui/ui_command.h"

class CardData;

// How the handshake's player proves who he is.
enum class HandshakeFlow : int { kPlatformUser = 0, kTestUser = 1, kGuest = 2 };

enum class CandidateFriendRequestType : int { kFriendPage = 0, kBattleResult = 1 };

struct PromoteCardRandomData {
  int cardIndex;
  int count;
};

// The game-server client: one operation for each request. Requests wait in a queue with one in flight; each
// reply is applied to the player's data before its outcome goes out as UI commands.
class ServerCommunicator : public ServerConnectionHandler, public UiCommandHandler {
 public:
  using Params = std::map<std::string, std::string>;
  using CardNumbers = std::array<std::vector<int>, 3>;  // by element: fire, water, light

  static ServerCommunicator* Get();
  static ServerCommunicator* GetIfExists();  // at the game's end it is gone before the screens are
  static void Release();
  ~ServerCommunicator() override;

  bool IsWaitingResponse() const;
  bool IsSuccessPostLogin() const;
  void SetTestIdPasswd(const std::string& id, const std::string& password);
  // Drops what the old session left: queued, kept and late ones.
  void DropSession();

  void HandleResponse(const engine::HttpReply& reply) override;

  // -- Session
  void RequestHandshake(HandshakeFlow flow);
  void RequestGetConfig();
  void RequestLogin();
  void RequestNextInfoAfterLogin();
  void RequestZaftonFriendInfo();
  void RequestPostLogin();
  void RequestRefreshLeagueInsane();
  void RequestServerTime();
  void RequestDateChange();

  // -- Battle
  void RequestStartPlay(int bossNo, int ticketIdx, int hireFriendType, const std::string& hireFriendUserId,
                        int todayBattleIdx, int normalBattleType, int insaneLeagueBattle, int stageIdx);
  void RequestContinueBattle();
  void RequestEndPlay();
  void GoHome();  // from a battle's result

  // -- Cards, characters, combinations
  void RequestUpdateCardSlot();
  void RequestPromoteCard(const CardData* card, CardGrade grade);
  void RequestPromoteCardRandom(const std::vector<PromoteCardRandomData>& list);
  void RequestConfirmCardPromotionEnable(int cardIndex);
  void RequestConfirmCardAcquireNew(int cardIndex);
  void RequestAchieveCardCombination(int index);
  void RequestConfirmCardCombinationNew(int index);
  void RequestUnlockCardCombination(int index);
  void RequestUnlockCardCombinationSlot(int slot);
  void RequestUpdateCardCombinationSlot(int first, int second, int third, int fourth);
  void RequestBeginCardComposition(int runeType, int cardGrade, int cardIndex1, int cardIndex2);
  void RequestBoostCardComposition(int cardGrade);
  void RequestFinishCardComposition(int cardGrade);
  void RequestRandomCardChange(const CardNumbers& adds, const CardNumbers& removes);
  void RequestRandomCardAdd(const CardNumbers& cards);
  void RequestRandomCardRemove(const CardNumbers& cards);
  void RequestBuyCharacter(int characterIdx);
  void RequestSelectCharacter(int characterIndex);

  // -- Shop, summons, items
  void RequestBuyItem(int itemIdx, int quantity);
  void RequestBuyDiscountSaleItem(int itemIdx);
  void RequestBuyGold(int goldShopItemIdx);
  void RequestRefillPlayCoin();
  void RequestPackageList();
  void RequestUseCrystal(int cardIndex, const std::string& itemId, int quantity);
  void RequestUseRandomBox();
  void RequestUseRune(int itemIndex);
  void RequestUseItemForCard(int itemIndex, int cardIndex);
  void RequestSummonPointGacha();
  void RequestSpiritStoneGacha(int expectedDiscountLevel);
  void RequestSpiritStoneAttributeGacha(CardType cardType);
  void RequestMedalGacha();
  void RequestGacha2(int type, int count, int expectedDiscountLevel);
  void RequestSpiritStoneGachaBMSelective();
  void RequestSpiritStoneGachaBMMagicStone();
  void RequestResetBMSelective();
  void RequestResetBMMagicStone();
  void RequestBlackMarketOpen(int rewardType);
  void RequestRoundGacha();
  void RequestRoundGachaRefresh();
  void RequestUseCoupon(const std::string& coupon);

  // -- Purchases: the game server, the store, the game server again
  void RequestBuySpiritStoneStep1(int shopItemIdx);
  void RequestBuyPackageStep1(int shopItemIdx, int packageShopNo);
  void RequestBuySpiritStoneStep2_android(int shopItemIdx, const std::string& receipt);
  void RequestBuyPackageStep2_android(int shopItemIdx, const std::string& receipt);
  void RequestBuySpiritStoneStep2_iOS(int shopItemIdx, const std::string& receipt);
  void RequestBuyPackageStep2_iOS(int shopItemIdx, const std::string& receipt);

  // -- Magic stones
  void RequestMagicStoneSummonPointGacha();
  void RequestMagicStoneGoldGacha();
  void RequestMagicStonePieceGacha();
  void RequestMagicStoneSpiritStoneGacha(int expectedDiscountLevel);
  void RequestMagicStoneEquip(int cardIndex, int stoneNo);
  void RequestMagicStoneDivision(int cardIndex, int stoneNo);
  void RequestMagicStoneSell(const std::vector<int>& stoneNumbers);
  void RequestMagicStoneWishAdd(int stoneNo);
  void RequestMagicStoneWishRemove(int stoneNo);
  void RequestMagicStoneExpend();
  void RequestMagicStoneComposition(int grade, int stoneNo1, int stoneNo2);

  // -- Mail, friends, invitations
  void RequestMailGiftList();
  void RequestReadMail(int mailNo);
  void RequestDeleteMail(int mailNo);
  void RequestRecvGift(int giftNo, int select = -1);
  void RequestRecvAllGift();
  void RequestSendKakaoGift(const std::string& userId);
  void RequestKakaoBoast(const std::string& userId);
  void RequestUpdateFriendList();
  void RequestFriendCandidateList(int count, CandidateFriendRequestType type);
  void RequestSendFriendshipRequest(const std::string& userId);
  void RequestSendFriendshipRequestInBattleResultPage(const std::string& userId);
  void RequestAcceptFriendshipRequest(const std::string& userId);
  void RequestRefuseFriendshipRequest(const std::string& userId);
  void RequestBreakFriendship(const std::string& userId);
  void RequestFriendshipRequestList();
  void RequestKakaoFriendStage();
  void RequestSendKakaoForReturnInvite(const std::string& userId);
  void RequestReportRecommenderId(const std::string& userId);
  void RequestRecommendGifticon();
  void RequestAdvice();
  void RequestAdviceGift();

  // -- Modes, leagues, account, options
  void RequestBossBattleList();
  void RequestBossBattlePlayList(int bossNo);
  void RequestTodayBattleType();
  void RequestGetStage(int lastNo);
  void RequestUpdateWeeklyLeagueRankingList();
  void RequestLeagueInsaneRankList(int weeklyId, int lastUpdate);
  void RequestConfirmQuestNew(int questNo);
  void RequestQuestProgressUpdate();
  void RequestReviewReward();
  void ReuqestTutorialComplete(int state);
  void RequestUpdateNickname(const std::string& nickname);
  void RequestUpdateLanguage(LanguageOption language);
  void RequestSetGameOption(const std::string& name, bool on);
  void RequestDeleteAccount();

 private:
  friend std::span<const ServerRequest> GetSessionRequests();
  friend std::span<const ServerRequest> GetBattleRequests();
  friend std::span<const ServerRequest> GetCardRequests();
  friend std::span<const ServerRequest> GetShopRequests();
  friend std::span<const ServerRequest> GetPurchaseRequests();
  friend std::span<const ServerRequest> GetMagicStoneRequests();
  friend std::span<const ServerRequest> GetSocialRequests();
  friend std::span<const ServerRequest> GetModeRequests();

  // A request on its way: its kind, address and the very bytes that go out.
  struct QueuedRequest {
    std::string type, url, body;
    std::string mark;  // tells two requests of one kind apart
  };

  ServerCommunicator();

  // -- Sending
  void FillRequestBasicParam(Params& params) const;
  static void SetArrayData(Params& params, const std::vector<int>& numbers, const std::string& key);
  static void SetArrayData(Params& params, const std::vector<std::string>& texts, const std::string& key);
  void Request(const char* type, Params params, const std::string& mark = "");  // with the basic parameters
  void RequestWithoutBasics(const char* type, const Params& params, const std::string& mark = "");
  // What is asked for can't be: nothing is sent, and the screens hear the failure at once.
  void Refuse(const char* type);
  void SendRequestFromQueue();
  void Transmit();
  // Purchases and continues are never asked for twice, so they are held back while anything is under way.
  bool IsBusy() const;
  bool IsUnderWay(const std::string& type, const std::string& mark) const;

  // -- Answering
  void Answer(const ServerRequest& request, const ServerReply& reply);
  void TellOutcome(const ServerRequest& request, bool ok);
  void ApplyRows(const ServerReply& reply);
  // Offers to send the request again when its reply is lost; else shows the error.
  void ResendOrShowError(const ServerReply& reply, UiCommandType errorReply);
  void DoReRequest();
  static bool NeedRelogin(const std::string& type, const std::string& status);
  void OfferRelogin();
  // -- The buttons of its boxes
  void HearBoxes();
  void OnResend();
  void OnRelogin();

  // -- The answers that are more than a row of the catalogue
  void ResponseHandshake(const ServerReply& reply);
  void ResponseGetUserId(const ServerReply& reply);
  void ResponseGetConfig(const ServerReply& reply);
  void ResponseLogin(const ServerReply& reply);
  void ResponseZaftonFriendInfo(const ServerReply& reply);
  void ResponsePostLogin(const ServerReply& reply);
  void ResponseRefreshLeagueInsane(const ServerReply& reply);
  void ResponseServerTime(const ServerReply& reply);
  void ResponseDateChange(const ServerReply& reply);
  void ResponseStartPlay(const ServerReply& reply);
  void ResponseContinueBattle(const ServerReply& reply);
  void ResponseEndPlay(const ServerReply& reply);
  void ResponseQuestProgressUpdate(const ServerReply& reply);
  void ResponseAcceptFriendshipRequest(const ServerReply& reply);
  void ResponseKakaoFriendStage(const ServerReply& reply);
  void ResponseUpdateNickName(const ServerReply& reply);
  void ResponseRoundGacha(const ServerReply& reply);
  void ResponseBuySpiritStoneStep1(const ServerReply& reply);
  void ResponseBuyPackageStep1(const ServerReply& reply);
  void ResponseBuyStep2(const ServerReply& reply);

  void RequestGetUserIdForTest();
  void RequestGetUserIdForGuest();
  void RequestUseItem(int itemNo, int quantity, const CardData* card);
  void RequestRandomCards(const char* type, const CardNumbers& cards);
  void RequestMagicStoneOfCard(const char* type, int cardIndex, int stoneNo);
  bool MayBeginPurchase() const;
  void DeliverPaidPurchases() const;
  bool IsAskingForPaidGoods() const;

  struct State;
  std::unique_ptr<State> state_;
};
