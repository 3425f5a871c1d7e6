#pragma once

// What a UI command says. Each name is followed by its meaning and, in brackets, its payload.
enum class UiCommandType : int {
  kNoCommand = 0,  // An empty reply slot, nothing is posted
  // A scene is about to unload its screens, so widgets release their timeline managers
  kScreenUnloadStarted = 1,
  kLoginFinished = 2,      // The game-server login is complete, friends included
  kInitTopMenu = 3,        // The lobby was entered, so the top menu shows its lobby items
  kRefreshPlayerInfo = 4,  // Draw the player's rank, wings and currencies again
  kUnused5 = 5,            // not used
  // Show a message box with one button, which posts the reply [string title, string message, UiCommandType
  // reply, MessageBoxBtnType button, then each Asset that the player gets]
  kShowOneButtonMessageBox = 6,
  // Show a message box with two buttons, each posting its own reply [string title, string message,
  // UiCommandType reply1, MessageBoxBtnType button1, UiCommandType reply2, MessageBoxBtnType button2]
  kShowTwoButtonMessageBox = 7,
  // Show a message box whose buttons carry texts, used to choose one summon or several [string title, string
  // message, bool button3Shown, UiCommandType reply1, string button1Text, UiCommandType reply2, string
  // button2Text, bool button2Enabled, string tip]
  kShowTextButtonMessageBox = 8,
  kUnused9 = 9,  // not used, the deck page subscribes to it but does nothing
  // The card information page shows one of the player's own cards [CardInfoViewType viewType, string cardId,
  // CardGrade grade, int32 experience, UiCommandType returnCommand, bool preview]
  kShowOwnCardInfo = 10,
  // The card information page shows another player's card [string userId, string cardId, CardGrade grade,
  // int32 experience, UiCommandType returnCommand, bool preview]
  kShowOtherPlayerCardInfo = 11,
  kShowCardPromotion = 12,       // The promotion page shows this card [string cardId]
  kCardPromoted = 13,            // A card was promoted or awakened to a higher grade
  kCheckCardPromotionCost = 14,  // The player agreed to promote, so check the deck cost and warn if need be
  kPromoteCard = 15,             // Ask the server to promote the card to the selected grade
  kCloseOnly = 16,               // As a reply or close command it posts nothing, the box or page just closes
  kFillMailList = 17,            // Build the mailbox list from the mails
  kFillGiftList = 18,            // Build the mailbox list from the gifts, then present the next card gained
  kShowMail = 19,                // Show one mail in the reading window [int32 mailNumber]
  kRefreshMailboxCounts = 20,    // Draw the mailbox's numbers of mails and gifts again
  kRefillWings = 21,             // Buy a wing refill for spirit stones
  kUnused22 = 22,                // not used
  // Open the record page of one boss battle [int32 bossBattleNumber, string finderUserId]
  kOpenBossBattleRecord = 23,
  kStartBossBattleListTimers = 24,  // The boss battle list is shown, so every row starts its countdown
  kStopBossBattleListTimers = 25,   // The boss battle list is hidden, so every row stops its countdown
  kUnused26 = 26,                   // not used
  // Ask about friendship with another player, showing that player's deck cards [RequestFriendMessageBoxData
  // request]
  kShowFriendMessageBox = 27,
  kHideMessageBox = 28,  // Clear and hide whatever message box is up
  // Ask whether to send this user a friendship request, or tell that the friend list is full [string userId,
  // UiCommandType cardCommand, bool cardsTouchable]
  kAskSendFriendshipRequest = 29,
  kUnused30 = 30,               // not used
  kSendFriendshipRequest = 31,  // Send the friendship request to the user asked about
  kBreakFriendship = 32,        // End the friendship with the chosen friend
  // Build the shown quest list from quests of these types [QuestType questTypes (bit mask)]
  kFillQuestList = 33,
  kClearHiddenQuestLists = 34,   // A quest tab was hidden, so the hidden quest lists empty themselves
  kFillRuneCollectionList = 35,  // Build the rune collection list
  // A quest was selected, or the list has none [bool hasQuest, QuestData quest (only when hasQuest is true)]
  kQuestSelected = 36,
  kShowTodayCardsMessageBox = 37,  // Show today's element and its cards
  kShowItemUsePage = 38,  // Show the page where the player picks the card to use this item on [string itemId]
  kItemsChanged = 39,     // An item was bought or used, so the owned counts changed
  kUnused40 = 40,         // not used, the card grid of the item use page subscribes to it but does nothing
  kRandomBoxOpened = 41,  // A random box was used and gave this item [int32 itemNumber]
  kOpenGoldShop = 42,     // Open the shop's gold page, and screens lying above it give way
  kOpenSpiritStoneShop = 43,  // Open the shop's spirit-stone page, and screens lying above it give way
  // Show the item that a random box or an advice gift gave [int32 kind (0 item or 1 advice gift), int32
  // number, UiCommandType reply, MessageBoxBtnType button, int32 quantity (only when kind is 1)]
  kShowObtainedItemMessageBox = 44,
  // Show the box in which crystals are used on a card to raise its experience [string title, string message,
  // int32 cardNumber, CardGrade grade, int32 experience, string itemId, UiCommandType reply1,
  // MessageBoxBtnType button1, UiCommandType confirmReply, MessageBoxBtnType button2]
  kShowCrystalUseMessageBox = 45,
  kUnused46 = 46,                   // not used
  kUnused47 = 47,                   // not used
  kFillPlatformFriendRanking = 48,  // Build the ranking list of the platform friends
  // The ranking rows forget the profile pictures they are waiting for
  kCancelPlatformFriendPictureDownloads = 49,
  kSendPlatformFriendGift = 50,    // Send a gift to the chosen platform friend
  kTurnOffReceiveGiftOption = 51,  // Stop receiving gifts from platform friends
  kClearFriendList = 52,           // Empty the friend list
  kFillFriendList = 53,            // Build the friend list and write the number of friends
  // Build the list of received friendship requests and write the number of friends
  kFillFriendshipRequestList = 54,
  // The stranger whom the battle result page proposes as a friend arrived [string userId (empty when there is
  // none)]
  kBattleResultFriendCandidateReceived = 55,
  // The list of friend candidates arrived [int32 count, {string userId} x count]
  kFriendCandidateListReceived = 56,
  kRequestFriendCandidateList = 57,  // Ask the server for friend candidates
  kAcceptFriendshipRequest = 58,     // Accept the friendship request of the user asked about
  kRefuseFriendshipRequest = 59,     // Refuse the friendship request of the user asked about
  kUnused60 = 60,                    // not used
  kUnused61 = 61,                    // not used
  kOpenShop = 62,                    // Open the shop on this page, spirit stones or gold [ShopType page]
  kShowLoadingDeco = 63,  // Raise the busy indicator's count by one, it shows while the count is above zero
  kHideLoadingDeco = 64,  // Lower the busy indicator's count by one, it hides at zero
  // Present a card the player has gained, then post the close command [bool playCurtain, UiCommandType
  // curtainCommand, bool firstAcquisition, int32 cardNumber, CardGrade grade, UiCommandType closeCommand]
  kShowNewCard = 65,
  kHideNewCard = 66,               // Close the presentation of the new card
  kDeckSaved = 67,                 // The deck was saved, so the deck page can be left
  kDeckSaveFailed = 68,            // Saving the deck failed, so the deck page stays and shows the saved deck
  kCardPromotionFailed = 69,       // Promoting the card failed
  kBattleStartAccepted = 70,       // The server allowed the battle, so it begins [bool freeTicket]
  kShowPromotedCard = 71,          // Present the card that was just promoted
  kShowRandomlyAwakenedCard = 72,  // Present the card that the random awakening gave
  kWingsRefilled = 73,             // The wings were refilled, so the battle start is requested again
  kShowBattleResult = 74,          // Show the battle result page
  kHideBattleResult = 75,          // Hide the battle result page
  // The server settled the battle and sent its result [bool bossBattle, int32 damageToBoss, bool timeOver,
  // int32 rewardSelectionNumber, int32 goldMultiplier, int32 expMultiplier, int32 bossBattleNumber, int32
  // bossHp, int32 playType, int32 playBattleData, float scoreMultiplier, bool expX2, bool goldX2, bool
  // rewardX2]
  kBattleResultReceived = 76,
  // The top menu shows this experience gauge and rank while the result counts up [float scale, int32 rank]
  kSetPlayerExpGauge = 77,
  // Hold gained gold back from the gold the top menu shows, or release it [SyncGoldType action, string key,
  // int32 amount (only when action is 1)]
  kSyncShownGold = 78,
  // Hold a quest's reward gold back from the gold the top menu shows, or release it [SyncGoldType action,
  // string key, int32 amount (only when action is 1)]
  kSyncShownQuestGold = 79,
  kBattleResultCardPresented = 80,  // The battle's reward card has been presented, so the result page goes on
  // The player looked at a friend candidate's card and is back on the result page
  kFriendCandidateCardInfoClosed = 81,
  kResendFailedRequest = 82,  // Send the request that failed on the network once more
  kUseCrystal =
      83,  // Use the chosen crystals, after a warning when the card cannot take all their experience
  kCrystalUsed = 84,    // A crystal was used on a card, whose experience rose
  kItemUseFailed = 85,  // Using an item failed, so the box that asked for it closes
  // The top menu shows the wings as they were before the rank-up [int32 wingCount, int32 refreshTime]
  kShowWingsBeforeRankUp = 86,
  kShowCurrentWings = 87,                // The top menu shows the real wings again
  kOpenDeckPage = 88,                    // The deck costs too much, so open the deck page
  kCardSummonedWithSummonPoint = 89,     // One card was summoned with summon points
  kCardSummonedWithSpiritStone = 90,     // One card was summoned with spirit stones or a premium ticket
  kBlackMarketElementCardSummoned = 91,  // A card of the chosen element was summoned in the black market
  // Summoning a card of the chosen element in the black market failed
  kBlackMarketElementCardSummonFailed = 92,
  kCardSummonedWithMedal = 93,              // One card was summoned with medals
  kMagicStoneSummonedWithSummonPoint = 94,  // One magic stone was summoned with summon points
  kMagicStoneSummonedWithGold = 95,         // One magic stone was summoned with gold
  kMagicStoneSummonedWithPiece = 96,        // One magic stone was summoned with magic stone pieces
  kMagicStoneSummonedWithSpiritStone = 97,  // One magic stone was summoned with spirit stones or a ticket
  // Play the summon animation, then present each result in turn [GachaType type, GachaPaymentType payment,
  // int32 count, {Asset result} x count]
  kShowSummonResults = 98,
  kHideSummonResults = 99,  // Close the summon animation screen
  // Every summon result has been presented, so prices and counts are drawn again
  kAllSummonResultsPresented = 100,
  // Play the animation of a consecutive summon [GachaType type, GachaPaymentType payment]
  kPlayConsecutiveSummon = 101,
  // The player closed the board with the consecutive summon's results
  kConsecutiveSummonResultsPresented = 102,
  // Hand the consecutive summon's results to their board [UiId sourceUi, int32 count, {Asset result} x count,
  // int32 discountCount, {int32 discountLevel} x discountCount]
  kSetConsecutiveSummonResults = 103,
  // Show the board with the consecutive summon's results [UiCommandType closeCommand]
  kShowConsecutiveSummonResults = 104,
  kHideConsecutiveSummonResults = 105,  // Hide the board with the consecutive summon's results
  kUnused106 = 106,                     // not used
  // Present an item or currency the player has gained, then post the close command [GachaPaymentType payment,
  // bool playCurtain, Asset asset, UiCommandType closeCommand]
  kShowNewItem = 107,
  kSummonResultPresented = 108,  // One summon result has been presented, so the next one follows
  // Cards, emblems or recommended card sets changed, so the card menu's new mark is worked out again
  kCardNewMarksChanged = 109,
  kSummonCardWithSpiritStone = 110,         // Summon one card with spirit stones or a premium ticket
  kSummonBlackMarketElementCard = 111,      // Summon a card of the chosen element in the black market
  kSummonBlackMarketSelectiveCard = 112,    // Summon from the black market's fixed list of three cards
  kBlackMarketSelectiveCardSummoned = 113,  // A card from the black market's fixed list was summoned
  kResetBlackMarketSelectiveCards = 114,    // Pay for three other cards in the black market's fixed list
  kBlackMarketSelectiveCardsReset = 115,    // The black market's fixed list got three other cards
  kCloseBlackMarketSummonsUsedUp = 116,     // Leave the black market because its summons are used up
  kCloseBlackMarketSoldOut = 117,           // Leave the black market because its special items are sold out
  kSummonCardWithSummonPoint = 118,         // Summon one card with summon points
  kSummonCardWithMedal = 119,               // Summon one card with medals
  kUnused120 = 120,  // not used, the card summon screen subscribes to it but does nothing
  kSummonMagicStoneWithSummonPoint = 121,  // Summon one magic stone with summon points
  kSummonMagicStoneWithGold = 122,         // Summon one magic stone with gold
  kSummonMagicStoneWithPiece = 123,        // Summon one magic stone with magic stone pieces
  kSummonMagicStoneWithSpiritStone = 124,  // Summon one magic stone with spirit stones or a ticket
  kPlayCardCurtain = 125,                  // Play the curtain animation that comes before a new card
  kCardCurtainFinished = 126,              // The card curtain has opened, so the waiting card is revealed
  kMailAndGiftListReceived = 127,          // The mails and gifts arrived, so the mailbox can open
  kAllGiftsCollected = 128,                // All gifts were taken out of the mailbox at once
  kQuestAccomplished = 129,                // A quest was accomplished during the battle [string questId]
  // Show the rewards of a finished quest and release its held-back gold [int32 questNumber, UiCommandType
  // reply]
  kShowQuestRewardMessageBox = 130,
  // Show the rewards of a finished lobby quest [int32 questNumber, UiCommandType reply]
  kShowLobbyQuestRewardMessageBox = 131,
  kShowNextHomeMessage = 132,       // One of the home page's queued messages was closed, so show the next
  kHomeMessagesFinished = 133,      // The home page has no queued message left, so a tutorial may start
  kGiftCardPresented = 134,         // A card from a gift has been presented, so the next one follows
  kQuestRewardCardPresented = 135,  // A card from a quest reward has been presented, so the next one follows
  kConfirmNewQuestReplied = 136,    // The server replied to marking a new quest as seen [bool success]
  kGiftsCollected = 137,  // One or all gifts were taken out of the mailbox, so what they gave is presented
  // Build the list of platform friends whom the player has overtaken [int32 previousBestScore, int32
  // playType]
  kFillBoastList = 138,
  kSendBoast = 139,                             // Send a boast to the chosen platform friend
  kOpenPlatformFriendRankingFromMailbox = 140,  // The mailbox opens the ranking of the platform friends
  kPlayItemCurtain = 141,                       // Play the curtain animation that comes before a new item
  kItemCurtainFinished = 142,         // The item curtain has opened, so the waiting item or card is revealed
  kClearPlatformFriendRanking = 143,  // Empty the ranking list of the platform friends
  kBoastSent = 144,                   // The boast was sent to the platform friend
  kBoastFailed = 145,                 // Sending the boast failed
  // The open boss battles and the players who found them arrived [int32 count, {int32 bossBattleNumber,
  // string finderUserId} x count]
  kBossBattleListReceived = 146,
  // The players who fought this boss arrived [int32 bossBattleNumber, int32 count, {string userId} x count]
  kBossBattleRecordReceived = 147,
  kClearBossBattleRecord = 148,  // Empty the list of players who fought the boss
  kBuyGold = 149,                // Buy the chosen amount of gold for spirit stones
  // The friend list arrived, and pages that wanted to enter a battle show the ready room
  kFriendListReceived = 150,
  kBossAppeared = 151,  // A boss appeared after a battle or after a boss spawn box was used
  // The gift was sent to the platform friend [string message, bool ignoreReceiveOption]
  kPlatformFriendGiftSent = 152,
  kPlatformFriendGiftFailed = 153,  // Sending the gift to the platform friend failed
  // A screen was shown, so the bottom menu shows its description [string captionId, UiId ui]
  kShowScreenDescription = 154,
  kNewRecommendedCardSetFound = 155,  // A better recommended card set was found among the player's cards
  // Show the ready room for this kind of battle [BattleMode mode, int32 bossBattleNumber]
  kShowReadyRoom = 156,
  kHideReadyRoom = 157,     // Hide the ready room
  kBuyItem = 158,           // Buy the item selected on the item page
  kRewardTileTurned = 159,  // A reward tile has finished turning over
  // Build the leaderboard of the battle result page [bool resetPosition, int32 unused]
  kFillBattleResultLeaderboard = 160,
  kFillHireFriendList = 161,  // Build the ready room's list of friends who can be hired
  kHireFriendSelected = 162,  // The player selected the friend to hire for the battle [string userId]
  // Build the list of emblems (card combinations) and select the first [CombinationSortingType sortOrder]
  kFillEmblemList = 163,
  kClearEmblemList = 164,     // Empty the list of emblems
  kEmblemSelected = 165,      // An emblem was selected in the list, so the page shows it [string emblemId]
  kEmblemSlotsChanged = 166,  // The emblems in the player's emblem slots changed
  kEmblemSlotUnlocked = 167,  // An emblem slot was unlocked
  kUnlockEmblemSlot2 = 168,   // Buy the second emblem slot
  kUnlockEmblemSlot3 = 169,   // Buy the third emblem slot
  kUnlockEmblemSlot4 = 170,   // Buy the fourth emblem slot
  kEmblemAchieved = 171,      // The player met the conditions of an emblem and achieved it
  kEmblemUnlocked = 172,      // An emblem was unlocked early for spirit stones
  kUnlockEmblem = 173,        // Unlock the shown emblem early for spirit stones
  kConfirmNewEmblemReplied = 174,  // The server replied to marking new emblems as seen [bool success]
  kEmblemSlotsSaved = 175,         // The emblem slots were saved, so the emblem selection can be left
  // Saving the emblem slots failed, so the selection stays and shows the saved slots
  kEmblemSlotsSaveFailed = 176,
  kReadyRoomHidden = 177,  // The ready room was hidden, so the lists behind it take touches again
  kPauseBattle = 178,      // The app went to the background, so the battle pauses
  // The character on the home page and on the rune tab steps aside for a tutorial, or comes back [bool
  // visible]
  kSetLobbyCharacterVisible = 179,
  kUnused180 = 180,                      // not used
  kCharacterBought = 181,                // The character was bought
  kCharacterSelected = 182,              // The server stored which character the player uses
  kCharacterSelectionFailed = 183,       // Storing which character the player uses failed
  kFriendshipRequestSent = 184,          // The friendship request was sent
  kFriendshipRequestFailed = 185,        // Sending the friendship request failed
  kOpenHomePageAfterBattleResult = 186,  // Leave the battle result page for the home page
  kFriendshipRequestListReceived = 187,  // The received friendship requests arrived, so their page opens
  kRelogin = 188,                        // Start the game again from the logo and log in anew
  kContinueBattle = 189,                 // Continue the lost battle for spirit stones
  kRefuseBattleContinue = 190,           // The player does not continue, so the battle ends
  kShowBattleContinue = 191,             // Offer to continue the lost battle
  kHideBattleContinue = 192,             // The offer to continue the battle is over
  kShowResumeCountdown = 193,            // Show the countdown before the battle resumes
  kHideResumeCountdown = 194,            // The countdown is over and the battle resumes
  kBuyGoldInBattle = 195,                // Buy the chosen amount of gold without leaving the battle
  kShowSpiritStoneShopInBattle = 196,    // Show the spirit stones on offer without leaving the battle
  kShowTutorial = 197,                   // A lobby tutorial step begins, so the tutorial layer shows
  kHideTutorial = 198,                   // The lobby tutorial step is done, so the tutorial layer hides
  // Show what a tutorial character says [TutorialSpeakerType speaker, int32 positionId, string captionId]
  kShowTutorialSpeech = 199,
  kShowTutorialAttentionMark = 200,    // Show the mark that tells the player where to tap
  kMoveTutorialAttentionMark = 201,    // Move the tutorial's attention mark to this point [float x, float y]
  kTutorialSpeechConfirmed = 202,      // The player has read the tutorial's speech
  kTutorialAttentionMarkTapped = 203,  // The player tapped the tutorial's attention mark
  // Another screen became active or was shown on top [UiId activeUi, UiId previousUi]
  kActiveScreenChanged = 204,
  // Something a tutorial may wait for happened, such as a card's level-up by crystals [string eventName]
  kTutorialEventOccurred = 205,
  kPopupHidden = 206,              // A popup a tutorial may wait for was hidden [UiId popupUi]
  kOpenReviewPage = 207,           // Open the store's review page and ask for the review reward
  kNicknameChanged = 208,          // The server accepted the player's new nickname
  kHideBattleTutorialPopup = 209,  // The player closed the tutorial popup in the battle
  // Show the box to type a new nickname or a coupon code [InputMessageBoxType type]
  kShowInputMessageBox = 210,
  kShowLastWeekScore = 211,          // Show last week's score ranking among friends
  kHideLastWeekScore = 212,          // Hide last week's score ranking
  kShowLastWeekLeagueRanking = 213,  // Show last week's league ranking [LeagueSubcategory category]
  kHideLastWeekLeagueRanking = 214,  // Hide last week's league ranking
  kOpenAppUpdatePage = 215,          // The app is too old, so open its update page and end the game
  kOpenUrgentNoticeLink = 216,       // An urgent notice closes the game, so open its link and end the game
  kRetryLogin = 217,                 // Log in again although the account is logged in elsewhere
  kRetryUrgentNotice = 218,          // Ask for the urgent notice again after a network failure
  // Ask again for the friends, the push setting and the store that follow the login
  kRequestNextInfoAfterLogin = 219,
  kRetryResourcePatch = 220,          // Patch the game's resources again
  kRetryRedirect = 221,               // Ask the redirect server for the start-up settings again
  kNotificationOptionsChanged = 222,  // The option for platform messages or for boss alarms changed
  kLogOut = 223,                      // Log the player out
  kInviteRewardStepChanged = 224,     // The player reached another reward step for invited platform friends
  kContinueAfterUrgentNoticeError = 225,  // The urgent notice could not be read, go on with the version check
  kRetryTextNotices = 226,                // Ask for the text notices again
  kRetryImageNotices = 227,               // Ask for the image notices again
  kContinueAfterTextNoticeError = 228,    // The text notices could not be read, go on with the image notices
  kContinueAfterImageNoticeError = 229,   // The image notices could not be read, go on with the game login
  kContinueAfterHomeTextNotice = 230,     // A text notice was closed, the home page shows its next message
  kOpenHomeTextNoticeLink = 231,  // Open the text notice's link, then the home page shows its next message
  kContinueAfterHomeImageNotice = 232,  // An image notice was closed, the home page shows its next message
  kOpenHomeImageNoticeLink = 233,  // Open the image notice's link, then the home page shows its next message
  kAskDeleteAccountAgain = 234,    // Ask a second time whether to delete the account
  kDeleteAccount = 235,            // Delete the player's account on the server
  kAccountDeleted = 236,           // The account was deleted, so the game starts again from the logo
  // Show an image notice that has no link [int32 noticeNumber, string imageUrl, UiCommandType reply]
  kShowImageNotice = 237,
  // Show an image notice with a button for its link [int32 noticeNumber, string imageUrl, string linkUrl,
  // UiCommandType reply, UiCommandType linkReply]
  kShowImageNoticeWithLink = 238,
  // Show a big message box without a title, with one button [string message, UiCommandType reply,
  // MessageBoxBtnType button]
  kShowBigOneButtonMessageBox = 239,
  // Show a big message box with two buttons [string title, string message, UiCommandType reply1,
  // MessageBoxBtnType button1, UiCommandType reply2, MessageBoxBtnType button2]
  kShowBigTwoButtonMessageBox = 240,
  // Show the reward for this many invited friends [int32 inviteCount, int32 rewardIndex]
  kShowInviteRewardMessageBox = 241,
  kShowImageNoticeList = 242,   // Show the event list of image notices
  kFillImageNoticeList = 243,   // Build the event list of image notices
  kClearImageNoticeList = 244,  // Empty the event list of image notices
  // As a reply it closes an image notice opened from the event list and shows the list again
  kReturnToImageNoticeList = 245,
  // As a reply it opens the link of an image notice opened from the event list
  kOpenListedImageNoticeLink = 246,
  kReloginAfterLeavingGame =
      247,                       // The account had left the game, so log out of the platform and log in anew
  kBuyCharacter = 248,           // Buy the character selected on the character page
  kHideImageNoticeList = 249,    // Hide the event list of image notices
  kLoadingPercentChanged = 250,  // The loading of the lobby or the battle got this far [float percent]
  kHomeCharacterChanged = 251,   // The home page shows this character now [int32 characterIndex]
  kSummonDiscountChanged = 252,  // The summon discount may have changed, so prices and marks are drawn again
  kSummonDiscountStarted = 253,  // A new summon discount started, so its banner is due
  kSummonDiscountBannerPlayed = 254,  // The summon discount's banner was played and is not due any more
  kOpenMailbox = 255,                 // Open the mailbox [bool unused]
  kBuyPackage = 256,                  // Buy the chosen package
  kAskBuyPackage = 257,       // The magic stone warning was accepted, so ask whether to buy the package
  kDeselectPackage = 258,     // Forget which package was chosen
  kPackageShopChanged = 259,  // The packages on offer changed or one was bought
  kHideNicknameInput = 260,   // The server refused the nickname, so its text field makes room for the message
  kShowNicknameInput = 261,   // Bring the nickname's text field back after the message
  // The received friendship requests may have changed, so their number is written again
  kFriendshipRequestListChanged = 262,
  kCardInfoShown = 263,  // The card information page was shown, so the other open boxes rearrange around it
  kCardInfoHidden =
      264,  // The card information page was hidden, so the other boxes return to their own depth
  kReceiveGiftOptionChanged = 265,  // The option to receive gifts from platform friends changed
  kEnableTutorialTouch = 266,       // The box above the tutorial is gone, so the tutorial takes touches again
  kDisableTutorialTouch = 267,      // A box lies above the tutorial, so the tutorial takes no touches
  kExitGame = 268,                  // End the game
  kShowDeleteAccountNotice = 269,   // Show the last warning before the account is deleted
  kRestoreMessageBoxDepth = 270,  // The purchase message was read, so message boxes return to their own depth
  kExitGameAfterClientError = 271,  // End the game because it cannot start
  kAdviceReceived = 272,            // The home character's advice arrived
  kAdviceGiftCollected = 273,       // The gift of the home character's advice was collected
  kLeagueRankingReceived = 274,     // The weekly league ranking arrived, so its page opens
  // Show the popup that reinforces this card [int32 cardNumber, CardGrade grade, int32 experience]
  kShowCardReinforcement = 275,
  kHideCardReinforcement = 276,    // Hide the popup that reinforces a card
  kReinforcementItemBought = 277,  // An item was bought, and the open reinforcement popup uses it at once
  kBuyReinforcementItem = 278,     // Buy the item needed to reinforce the card
  // Open the ranking page of the platform friends, then post the next command [UiCommandType nextCommand]
  kOpenPlatformFriendRanking = 279,
  kShowPlatformFriendRanking = 280,  // The page of the platform friends shows the ranking
  kFoldQuickButtons = 281,           // Fold the home page's quick buttons away
  // Show or hide the home page's menu for achievements and leaderboards [bool visible]
  kSetGameServiceMenuVisible = 282,
  // Open the black market with this kind of deal [int32 timerSource (1 advice reward or 2 server offer),
  // BlackMarketKind kind]
  kOpenBlackMarket = 283,
  kCancelBlackMarketElementCardSummon =
      284,  // Do not summon a card of the chosen element in the black market
  // Ask whether to buy a special item of the black market [int32 specialItemNumber, UiCommandType reply1,
  // MessageBoxBtnType button1, UiCommandType reply2, MessageBoxBtnType button2]
  kShowBlackMarketSpecialItemMessageBox = 285,
  kShowRuneCollectionWayMessageBox = 286,  // Show where runes can be collected
  kBuyBlackMarketSpecialItem = 287,        // Buy the chosen special item of the black market
  kBlackMarketSpecialItemBought = 288,     // A special item of the black market was bought
  kUnused289 = 289,                        // not used
  kUnused290 = 290,                        // not used
  // The kind and end time of today's battle arrived [int32 todayBattleType, int32 endTime, bool randomBattle]
  kTodayBattleReceived = 291,
  kTrySelectedCharacter = 292,  // The player agreed to try the selected character in a trial battle
  kStartCharacterTrial = 293,   // Start a trial battle with this character [int32 characterIndex]
  // Show the crystal box of a card without the controls to use crystals [string title, string message, int32
  // cardNumber, CardGrade grade, int32 experience, int32 unused, UiCommandType reply1, MessageBoxBtnType
  // button1, UiCommandType reply2, MessageBoxBtnType button2]
  kShowCrystalUseMessageBoxReadOnly = 294,
  kBlackMarketScrollUsed = 295,  // A black market scroll was used, so the black market is open
  kShowTextBalloonScreen = 296,  // Show the screen that carries the text balloon, with no balloon yet
  kHideTextBalloonScreen = 297,  // Hide the screen that carries the text balloon
  kShowTextBalloon = 298,        // Pop up a text balloon at this point [float x, float y, string text]
  kHideTextBalloon = 299,        // Take the text balloon away
  kItemBought = 300,  // An item was bought, and the item page tells when it raised the rank or friend limit
  kUseCardLevelCapItem = 301,   // Use the item that raises the chosen card's level limit
  kCardLevelCapItemUsed = 302,  // A card's level limit was raised by an item
  kHideItemUsePage = 303,  // Hide the page that uses an item on a card, the item page shows its items again
  kHideItemUsePageOnly = 304,  // Hide the page that uses an item on a card and leave the item page as it is
  kRefreshItemUseCard = 305,   // Mark again whether the item can still be used on the chosen card
  // Show what an item just used or bought has done [string title, string message, ItemCategory category,
  // int32 cardNumber (-1 for none), UiCommandType reply, MessageBoxBtnType button]
  kShowItemResultMessageBox = 306,
  kShowRankUpBonus = 307,  // Show what the raised player rank brings
  // Show how the character is reinforced, which only basic character 9 has [int32 basicCharacterIndex, int32
  // characterIndex, UiCommandType reply, MessageBoxBtnType button]
  kShowCharacterReinforcementMessageBox = 308,
  // Show the reward for clearing today's battle [Asset asset, UiCommandType reply, MessageBoxBtnType button]
  kShowTodayBattleRewardMessageBox = 309,
  // The item result box shows the picture of this kind of item [ItemCategory category]
  kShowItemResultImage = 310,
  // The card synthesis page shows this grade and its price in runes [CardGrade grade, RuneDataType runeType,
  // RuneDataRankType runeRank, int32 price]
  kShowCardSynthesis = 311,
  // Build the list of own cards that can be synthesized [CardGrade grade, CardListSortTypeInSynthesis
  // sortOrder, int32 leftCardNumber, int32 rightCardNumber]
  kFillCardSynthesisList = 312,
  // The cards chosen for synthesis changed, so the list counts the spare copies again [int32 leftCardNumber,
  // int32 rightCardNumber]
  kRefreshCardSynthesisList = 313,
  kUnused314 = 314,  // not used
  // The synthesis of two cards has started and takes its time [CardGrade grade, int32 leftCardNumber, int32
  // rightCardNumber]
  kCardSynthesisStarted = 315,
  kBoostCardSynthesis = 316,         // Pay to finish the selected card synthesis at once
  kCardSynthesisBoosted = 317,       // The card synthesis was paid to finish at once
  kCardSynthesisBoostFailed = 318,   // Paying to finish the card synthesis at once failed
  kCardSynthesisFinished = 319,      // The finished card synthesis was collected, so its card is presented
  kCardSynthesisFinishFailed = 320,  // Collecting the finished card synthesis failed
  kSynthesizedCardPresented = 321,   // The synthesized card has been presented, so its slot is free again
  kStartCardSynthesisReplied = 322,  // The server replied to starting a card synthesis [bool success]
  // Show a message box with two texts and two buttons [string title, string message1, string message2,
  // UiCommandType reply1, MessageBoxBtnType button1, UiCommandType reply2, MessageBoxBtnType button2]
  kShowTwoTextMessageBox = 323,
  // Remember which card synthesis the player may pay to finish at once [CardGrade grade]
  kSelectCardSynthesisToBoost = 324,
  kFinishCardSynthesis = 325,  // Collect the finished card synthesis of this grade [CardGrade grade]
  // A card synthesis finished or was collected, so the bottom menu's mark changes [bool finished]
  kCardSynthesisNewMarkChanged = 326,
  kClearSynthesizedCards = 327,  // The synthesis slots forget the result cards they show
  kShowEmblemDetail = 328,       // Show the detail box of this emblem [int32 emblemNumber]
  kHideEmblemDetail = 329,       // Hide the detail box of an emblem
  kEquipEmblem = 330,            // Put this emblem into the selected emblem slot [int32 emblemNumber]
  // Present a magic stone the player has gained, then post the close command [int32 magicStoneNumber,
  // UiCommandType closeCommand, string timelineName]
  kShowNewMagicStone = 331,
  kHideNewMagicStone = 332,  // Close the presentation of the new magic stone
  // Ask whether to synthesize these two cards [int32 leftCardNumber, int32 rightCardNumber, CardGrade grade,
  // RuneDataType runeType, RuneDataRankType runeRank, int32 price]
  kShowCardSynthesisMessageBox = 333,
  kHideCardSynthesisMessageBox = 334,   // Hide the question whether to synthesize two cards
  kSetQuestPageToMainTab = 335,         // The quest page opens on its main tab next time
  kUseReinforcementItem = 336,          // Use the owned items to reinforce the card
  kRequestCrystalUse = 337,             // Ask the server to use the chosen crystals on the card
  kReturnToCrystalUseMessageBox = 338,  // The warning was declined, so show the crystal box again
  kShowFirstItemTab = 339,              // The item page returns to its first tab
  // The option for card synthesis alarms changed, so the alarms are set anew
  kCardSynthesisAlarmOptionChanged = 340,
  kSetMagicStoneBookFilled = 341,  // Fill the grid of the magic stone book, or empty it [bool filled]
  kShowMagicStoneDetail = 342,     // Show everything about this kind of magic stone [int32 magicStoneIndex]
  // Ask whether to equip the card with this magic stone [int32 cardNumber, int32 magicStoneNumber]
  kAskEquipMagicStone = 343,
  // Ask whether to replace the card's magic stone with this one [int32 cardNumber, int32 magicStoneNumber]
  kAskReplaceMagicStone = 344,
  // Ask whether to take the magic stone off the card [int32 cardNumber, int32 magicStoneNumber]
  kAskDetachMagicStone = 345,
  // Show the information popup for one of the player's magic stones [PopupMagicStoneInfoMode mode, int32
  // cardNumber (-1 for none), int32 magicStoneNumber]
  kShowOwnMagicStoneInfo = 346,
  // Show the information popup for another player's magic stone [PopupMagicStoneInfoMode mode, string userId,
  // int32 cardNumber, int32 magicStoneNumber]
  kShowOtherPlayerMagicStoneInfo = 347,
  kMagicStoneWishAdded = 348,          // A magic stone got the wish mark
  kMagicStoneWishAddFailed = 349,      // Giving a magic stone the wish mark failed
  kMagicStoneWishRemoved = 350,        // A magic stone lost its wish mark
  kMagicStoneWishRemoveFailed = 351,   // Taking a magic stone's wish mark away failed
  kMagicStoneEquipped = 352,           // A card was equipped with a magic stone
  kMagicStoneDetached = 353,           // A magic stone was taken off its card
  kSellMagicStones = 354,              // Sell the chosen magic stones
  kMagicStonesSold = 355,              // Magic stones were sold
  kExpandMagicStoneInventory = 356,    // Buy more room for magic stones
  kMagicStoneInventoryExpanded = 357,  // More room for magic stones was bought
  kShowMagicStoneInventoryTab = 358,   // The magic stone inventory shows its inventory tab
  // The magic stone synthesis page takes stones of this rank [MagicStoneRankType rank]
  kSetMagicStoneSynthesisRank = 359,
  // Build the list of magic stones that can be synthesized [MagicStoneRankType rank,
  // MagicStoneListSortTypeInSynthesis sortOrder, int32 leftMagicStoneNumber, int32 rightMagicStoneNumber]
  kFillMagicStoneSynthesisList = 360,
  // The magic stones chosen for synthesis changed, so the list marks them again [int32 leftMagicStoneNumber,
  // int32 rightMagicStoneNumber]
  kRefreshMagicStoneSynthesisList = 361,
  kClearMagicStoneSynthesisList = 362,  // Empty the list of magic stones that can be synthesized
  // Ask whether to synthesize these two magic stones [int32 leftMagicStoneNumber, int32
  // rightMagicStoneNumber, MagicStoneRankType rank]
  kShowMagicStoneSynthesisMessageBox = 363,
  kHideMagicStoneSynthesisMessageBox = 364,  // Hide the question whether to synthesize two magic stones
  kSetTopMenuTouchEnabled = 365,             // The buttons of the top menu take touches or not [bool enabled]
  // The top menu leaves out gold changed by this server operation until it is released [string operationName
  // (empty to release)]
  kHoldBackGoldOfOperation = 366,
  kSetBottomMenuTouchEnabled = 367,  // The buttons of the bottom menu take touches or not [bool enabled]
  // The player selected this magic stone for synthesis [int32 magicStoneNumber]
  kMagicStoneSelectedForSynthesis = 368,
  // This magic stone's wish mark changed while the synthesis list is shown [int32 magicStoneNumber]
  kMagicStoneWishChanged = 369,
  kMagicStoneSynthesisFinished = 370,     // Two magic stones were synthesized, so the new one is presented
  kSynthesizedMagicStonePresented = 371,  // The synthesized magic stone has been presented
  kRequestBlackMarketOpening = 372,       // Ask the server to open the chosen black market, free or for runes
  kBlackMarketOpened = 373,               // The chosen black market is open, so the player is taken there
  // Add the reward of today's battle to the home page's queued messages [Asset asset]
  kQueueTodayBattleReward = 374,
  // Show or hide the mark that a black market opens for free [bool visible]
  kSetFreeBlackMarketMarkVisible = 375,
  kRefreshHomeEmblemButton =
      376,                     // The emblem slots changed, so the home page fits its emblem button to them
  kUseCouponReplied = 377,     // The server replied to the coupon code [bool success]
  kHideInputMessageBox = 378,  // The coupon worked, so hide the box in which it was typed
  kShowCouponInput = 379,      // Bring the coupon's text field back after the error message
  kResetBlackMarketMagicStones = 380,    // Pay for three other magic stones in the black market's fixed list
  kBlackMarketMagicStonesReset = 381,    // The black market's fixed list got three other magic stones
  kSummonBlackMarketMagicStone = 382,    // Summon from the black market's fixed list of three magic stones
  kBlackMarketMagicStoneSummoned = 383,  // A magic stone from the black market's fixed list was summoned
  kPostLoginFinished = 384,              // The requests after the login are complete, so the lobby is loaded
  kCloseBlackMarketTimeOver = 385,       // Leave the black market because its time is over
  // Show the event shop on this menu [EventShopMenu menu, bool fromHomeMessages, int32 packageShopNumber
  // (only when menu is 0)]
  kShowEventShop = 386,
  kAskPlayTodayGacha = 387,         // The rank warning was accepted, so ask whether to play the today gacha
  kPlayTodayGacha = 388,            // Play the today gacha roulette once
  kRefreshTodayGacha = 389,         // Pay for new prizes in the today gacha
  kPlayTodayGachaReplied = 390,     // The server replied to playing the today gacha [bool success]
  kRefreshTodayGachaReplied = 391,  // The server replied to renewing the today gacha's prizes [bool success]
  // The today gacha has shown the prize won, so the next play may start
  kTodayGachaPrizeAnimationFinished = 392,
  kUnused393 = 393,  // not used
  // Show the rewards of a finished quest and leave the shown gold alone [int32 questNumber, UiCommandType
  // reply]
  kShowQuestRewardMessageBoxWithoutGoldSync = 394,
  kHideVisibleMessageBox = 395,  // Clear and hide the message box, but only when one is visible
  kFillSpecialSynthesisFormulaList =
      396,  // Build the list of special synthesis formulas [SynthesisType type]
  // Show the book of synthesis formulas for cards or magic stones [SynthesisType type]
  kShowSynthesisFormulaBook = 397,
  kHideSynthesisFormulaBook = 398,  // Hide the book of synthesis formulas
  kDateChanged = 399,               // A new day began in the game, so the home page renews the day's content
  // The cards chosen for the random deck changed, so their number and bonuses are drawn again
  kRandomCardsChanged = 400,
  kRandomCardOptionChanged = 401,  // The option to play with the random deck changed
  // The player tapped a card to put it into the random deck's pool or take it out [int32 elementBits, int32
  // cardNumber]
  kRandomCardTapped = 402,
  kDiscardRandomCardChanges = 403,  // Leave the random card selection without saving
  kOpenRandomCardSelection = 404,   // Open the page where the cards for the random deck are chosen
  kTurnOffRandomCardOption = 405,   // Stop playing with the random deck
  kResetRandomCards = 406,          // Take all shown cards out of the random deck's pools
  // A consecutive summon succeeded, so its results are shown [int32 summonCount, int32 discountCount, {int32
  // discountLevel} x discountCount]
  kConsecutiveSummonFinished = 407,
  kSummonConsecutiveCardsWithSummonPoint = 408,    // Summon several cards in a row with summon points
  kSummonConsecutiveCardsWithMedal = 409,          // Summon several cards in a row with medals
  kSummonConsecutiveCardsWithSpiritStone = 410,    // Summon several cards in a row with spirit stones
  kSummonConsecutiveCardsWithPremiumTicket = 411,  // Summon several cards in a row with premium tickets
  // Summon several magic stones in a row with summon points
  kSummonConsecutiveMagicStonesWithSummonPoint = 412,
  kSummonConsecutiveMagicStonesWithGold = 413,  // Summon several magic stones in a row with gold
  // Summon several magic stones in a row with magic stone pieces
  kSummonConsecutiveMagicStonesWithPiece = 414,
  // Summon several magic stones in a row with spirit stones
  kSummonConsecutiveMagicStonesWithSpiritStone = 415,
  // Summon several magic stones in a row with magic stone tickets
  kSummonConsecutiveMagicStonesWithTicket = 416,
  // Fill the grid of cards the player may choose from a gift, or empty it [ListSetType action, int32
  // giftNumber (only when action is 1)]
  kSetRewardSelectionCardList = 417,
  // Fill the grid of magic stones the player may choose from a gift, or empty it [ListSetType action, int32
  // giftNumber (only when action is 1)]
  kSetRewardSelectionMagicStoneList = 418,
  kShowAttendanceBoard = 419,  // Show the attendance board [bool animate]
  kHideAttendanceBoard = 420,  // Hide the attendance board
  // The card selection will choose from this gift when it opens [int32 giftNumber]
  kSetRewardSelectionCardGift = 421,
  // The magic stone selection will choose from this gift when it opens [int32 giftNumber]
  kSetRewardSelectionMagicStoneGift = 422,
  // The card chosen from a gift has been presented, so the selection closes
  kRewardSelectionCardPresented = 423,
  // The magic stone chosen from a gift has been presented, so the selection closes
  kRewardSelectionMagicStonePresented = 424,
  kQuickButtonsFolded = 425,    // The quick buttons were folded away, so the character button shows
  kQuickButtonsUnfolded = 426,  // The quick buttons were unfolded, so the character button hides
  // The card awakening page opens on this tab, fixed or random [CardAwakeningType tab]
  kSetCardAwakeningTab = 427,
  // Empty the list of cards to awaken, fill it, or mark the chosen cards in it [ListSetType action,
  // CardAwakeningType tab (unless action is 0), CardAwakeningSortType sortOrder (only when action is 1),
  // int32 count (unless action is 0), {int32 cardNumber} x count]
  kSetCardAwakeningList = 428,
  kStartFixedAwakening = 429,      // Awaken the chosen card
  kStartRandomAwakening = 430,     // Awaken the chosen cards into a random one
  kRandomAwakeningFinished = 431,  // The random awakening succeeded, so the page starts afresh
  // Show the popup that invites friends back who stopped playing [bool fromHomeMessages]
  kShowReturnUserInvite = 432,
  kHideReturnUserInvite = 433,  // Hide the popup that invites friends back
  // The number of friends invited back reached a reward step [int32 rewardStep]
  kReturnUserInviteRewardReached = 434,
  kSendReturnUserInvite = 435,      // Invite the chosen friend back
  kReturnUserInviteSent = 436,      // The friend was invited back [string message]
  kUnused437 = 437,                 // not used
  kFillReturnUserInviteList = 438,  // Build the list of friends who can be invited back
  // Show the reward of this step for inviting friends back [int32 inviteCount, int32 rewardStep]
  kShowReturnUserInviteRewardMessageBox = 439,
  kShowGuidePopup = 440,  // Show the guide to the deck cost or to awakening [PopupGuideType guide]
  kHideGuidePopup = 441,  // Hide the guide
  // The player touched an owned card on the deck page, which becomes the current one [int32 cardNumber]
  kDeckCardTouched = 442,
  // Tell that every reward for inviting friends back has been given
  kShowReturnUserInviteCompleteMessageBox = 443,
  kSetLeagueRankingCategory = 444,  // The league ranking opens on this category [LeagueSubcategory category]
  // Fill the league ranking's list, or empty it [ListSetType action, LeagueSubcategory category (unless
  // action is 0)]
  kSetLeagueRankingList = 445,
  kUnused446 = 446,  // not used
  // The server replied to asking for the insane league's ranking [bool success]
  kInsaneLeagueRankingReplied = 447,
  // Show one player's league scores and the cards used [string userId, LeagueSubcategory category, int32
  // place]
  kShowLeagueFriendScore = 448,
  kHideLeagueFriendScore = 449,  // Hide the player's league scores
  kShowLeagueReward = 450,       // Show the rewards of this league [WeeklyLeagueType league]
  kHideLeagueReward = 451,       // Hide the league's rewards
  // Show the popup that chooses a character's weapon, or hide it [bool visible, int32 baseCharacterIndex
  // (only when visible is true), CharacterWeaponType weapon (only when visible is true)]
  kSetCharacterWeaponPopupVisible = 452,
  // The player selected this weapon for the character [int32 baseCharacterIndex, CharacterWeaponType weapon]
  kCharacterWeaponSelected = 453,
  kStageListReceived = 454,   // The player's stages arrived, so the stage dungeon can be entered
  kSetStageListFilled = 455,  // Fill the ready room's list of stages, or empty it [bool filled]
  // Move the selection mark to another stage [int32 previousStageNumber, int32 newStageNumber]
  kMoveStageSelectionMark = 456,
  // The server replied to asking how far the platform friends got in the stages [bool success]
  kPlatformFriendStagesReplied = 457,
  // A platform friend's profile picture for the stage list was downloaded [string userId, bool saved]
  kPlatformFriendPictureDownloaded = 458,
  // The result of the stage battle arrived, with the clear grades before and now [bool cleared, int32
  // stageNumber, int32 previousGrade, int32 grade]
  kStageResultReceived = 459,
  kShowLanguagePopup = 460,  // Show the popup that chooses the language [LanguageOption language]
  kHideLanguagePopup = 461,  // Hide the popup that chooses the language
  kChangeLanguage = 462,     // Tell the server the chosen language
  kLanguageChanged = 463,    // The server stored the language, so the game starts again in it
  kNewCardsConfirmed = 464,  // New cards were marked as seen
  // The server replied to marking the cards that can be promoted as seen [bool success]
  kConfirmPromotableCardsReplied = 465,
  kCloseBranchZoneError = 466,  // The player closed the message that the branch zone could not be read
  kRetryBranchZone = 467,       // Ask for the branch zone, the player's server region, again
  kRetryPlatformLogin = 468,    // Log in to the platform again
  kRetryPlatformProfile = 469,  // Ask the platform for the player's profile again
  kRetryPlatformFriends = 470,  // Ask the platform for the player's friends again
  kPlayerRankChanged = 471,     // The player's rank changed, which may unlock an achievement
  kAcquiredGoldChanged = 472,   // The gold acquired in total changed, which may unlock an achievement
  kAcquiredCardsChanged = 473,  // The cards acquired in total changed, which may unlock an achievement
  kDownloadWithoutWifi = 474,   // Download the patch although there is no Wi-Fi
  // Open the card information page for one of the player's own cards [CardInfoViewType viewType, string
  // cardId, CardGrade grade, int32 experience, UiCommandType returnCommand, bool preview]
  kOpenOwnCardInfo = 475,
  // Open the card information page for another player's card [string userId, string cardId, CardGrade grade,
  // int32 experience, UiCommandType returnCommand, bool preview]
  kOpenOtherPlayerCardInfo = 476,
  kOpenCardPromotion = 477,  // Open the promotion page for this card [string cardId]
  // Remember this emblem and open its detail box [int32 emblemNumber (-1 to forget it)]
  kOpenEmblemDetail = 478,
  // Open the card synthesis page for this grade and price [CardGrade grade, RuneDataType runeType,
  // RuneDataRankType runeRank, int32 price]
  kOpenCardSynthesis = 479,
  // The picture of an image notice was downloaded, or failed to [bool success, string imageUrl]
  kImageNoticeDownloaded = 480,
};
