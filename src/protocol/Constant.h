#pragma once

#include <array>
#include <cstdint>
#include <string_view>

/// Limits and special values that the game servers, the game library and the client share. None may change,
/// types included.
namespace Protocol::Constant {

// Sizes of the sets of flags that the server keeps

inline constexpr std::uint64_t cFlagQuestMax = 4096, cFlagUnlockMax = 1024, cFlagDailyRewardMax = 4,
                               cExchangeMax = 150, cExchangeSlot = 5, cFlagTurnOnFeatureMax = 64,
                               cFlagPersonalCheckInMax = 7, cFlagVillageSkin = 61, cFlagNewbieTeach = 640,
                               cQuestProgressMax = 512, cFlagExchangeMax = cExchangeMax * cExchangeSlot;
inline constexpr std::uint16_t cQuestFlagIdNoSave = 0;
inline constexpr std::int32_t cQuestValueZero = 0, cQuestValueOne = 1;

// What stands for no id, or no value

inline constexpr std::uint32_t cInvalidPlayerId = 0, cInvalidPlayerLevel = 0, cInvalidVillageID = 0,
                               cInvalidDungeonRoomId = 0, cInvalidGuildMemberId = 0, cInvalidPrice = 99999999;
inline constexpr std::int8_t cInvalidVillagePos = -1, cInvalidDomainBlockIndex = -1,
                             cInvalidDomainLocate = -1;
inline constexpr std::uint64_t cInvalidDomainID = 0, cInvalidDomainObjID = 0, cInvalidModifyId = 0,
                               cInvalidTransformId = 0, cInvalidMailId = 0, cInvalidPublicMailSerial = 0,
                               cInvalidGuildId = 0, cInvalidGuildInviteId = 0;
inline constexpr std::int32_t cInvalidAnimalId = 0, cInvalidPKey = 0, cInvalidQuestValue = 0,
                              cInvalidGuildSn = 0, cInvalidPartnerId = 0, cInvalidGuildBonusVer = 0,
                              cInvalidGuildMileIndex = 0, cInvalidCheckInRewardGroup = 0;
inline constexpr std::string_view cInvalidToken = "";
inline constexpr std::uint16_t cInvalidFlagId = 0, cInvalidDomainBlockGroup = 0;
inline constexpr std::uint8_t cInvalidProduceSerial = 0;
inline constexpr std::int64_t cInvalidGuildBonusId = 0;

// Bytes of text fields, the closing zero included

inline constexpr std::uint32_t cIPLength = 64, cEncryptKeyLength = 41, cShutdownReasonLength = 100,
                               cTokenLength = 37, cAccountLength = 17, cPasswordLength = 17,
                               cRoleNameLength = 33, cGuildNameLength = 25, cGuildAnnouncementLength = 145,
                               cChatLength = 257;
inline constexpr std::uint64_t cGMCommandLength = 800, cVerNoLength = 12;
inline constexpr std::uint16_t cJUXCommandLength = 800;
inline constexpr std::int64_t cBigMapMaxBookMarkMemoSize = 20;

// The connection: milliseconds, the first serial number, digits

inline constexpr std::uint64_t cHeartbeatExpiredTime = 30000, cWaitLoginSecondTime = 10000,
                               cServerStatusWidth = 4;
inline constexpr std::uint16_t cPacketSnStart = 5000;
inline constexpr std::int32_t cSecondToStringPrecision = 3;

// Editions of the game with an id of their own: a matter of configuration

inline constexpr std::uint64_t cJuxGameId_IOS_TW = 0, cJuxGameId_AND_TW = 0;

// New players, and data for trying things

inline constexpr std::uint16_t cBeginnerRole = 0, cBeginnerVillage = 1, cBeginnerGift = 2;
inline constexpr std::uint32_t cInitialPlayerId = 10000100, cInitialPlayerLevel = 1, cInitialPlayerExp = 0,
                               cInitialProfessionLevel = 1, cInitialPartnerLevel = 1, cInitialPartnerExp = 0;
inline constexpr std::int16_t cInitialToolLevel = 1;
inline constexpr std::int32_t cFakeMax = 10000, cFakePKeyBegin = 990000;

// Ranges of the player, the looks and the currencies

inline constexpr std::uint32_t cPlayerLevelMin = 0, cPlayerLevelMax = 1000, cPlayerExpMin = 0,
                               cPlayerExpMax = 2147483647, cAvatarFaceDataLength = 48,
                               cAvatarStyleDataLength = 12, cAvatarColorDataLength = 8, cCoinMin = 0,
                               cCoinMax = 100000000, cCashMin = 0, cCashMax = 1000000, cCouponMin = 0,
                               cCouponMax = 1000000, cDailyActiveMin = 0, cDailyActiveMax = 100,
                               cGuildCoinMin = 0, cGuildCoinMax = 1000000, cTradeGrassMin = 0,
                               cTradeGrassMax = 1000000000, cTradeSandMin = 0, cTradeSandMax = 1000000000,
                               cTradeIceMin = 0, cTradeIceMax = 1000000000, cGuestHarvestTimesMin = 0,
                               cGuestHarvestTimesMax = 10000, cMaxActionPt = 100000000;
inline constexpr std::uint16_t cItemGridMin = 0, cItemGridMax = 10000;

// Questions in one message at game entry

inline constexpr std::uint64_t cInformationEnquireMax = 50;

// Village, land blocks and buildings

inline constexpr std::uint64_t cDomainBlockSizeX = 4, cDomainBlockSizeY = 4, cDomainMax = 8,
                               cBuildingCombineMaxRequire = 4, cVillageVisitorRecordNum = 10,
                               cProduceBuildingSlotMax = 8, cMaxCollectNum = 50, cMaxCollectBornNum = 10,
                               cDomainBlockSize = cDomainBlockSizeX * cDomainBlockSizeY;
inline constexpr std::int32_t cEcoWaterValueMax = 100, cEcoVegeValueMax = 100;
inline constexpr std::uint32_t AnimalHouseSlotMaxInPacket = 10;

// Shops, buffs and orders

inline constexpr std::uint32_t cMaxMagicShopGoodsNum = 30, cShopDiscountMax = 100, cPlayerMaxOrder = 10,
                               cOrderConditionMax = 6, cWholeGroup = 0, cOrderAdRewardScale = 2,
                               cModifyMax = 20;
inline constexpr std::uint64_t cMaxInGameShopGoodsNum = 50, cMaxBuffNum = 100;
inline constexpr std::int32_t ShowVipLeastLevel = 7;

// Big world map

inline constexpr std::int64_t cBigMapMaxPlayer = 100000;
inline constexpr std::uint32_t cBigMapAreaWGrid = 50, cBigMapAreaHGrid = 50, cBigMapWArea = 16,
                               cBigMapHArea = 16, cBigMapTotalW = cBigMapWArea * cBigMapAreaWGrid,
                               cBigMapTotalH = cBigMapHArea * cBigMapAreaHGrid,
                               cBigMapTotalGrid = cBigMapTotalW * cBigMapTotalH,
                               cBigMapAreaTotalGrid = cBigMapAreaWGrid * cBigMapAreaHGrid,
                               cBigMapTotalArea = cBigMapWArea * cBigMapHArea,
                               cBigMapIdleGridAlert = cBigMapTotalGrid / 10 * 3;
inline constexpr std::uint8_t cBigMapMinCaravan = 2, cBigMapMaxCaravan = 4, cBigMapMaxBookMark = 20;
inline constexpr std::int8_t cBigMapMaxInfoGetNewTradeUnit = 5, cBigMapMaxStayUnit = 4;
inline constexpr std::uint64_t cMaxWorldListCount = 200;

// Social, name cards, mail and chat

inline constexpr std::uint64_t cMeishiKeepTime = 86400;
inline constexpr std::uint32_t cMeishiMax = 10, cSocialFriendMax = 50, cSocialBlackMax = 20,
                               cSocialInviteSendMax = 20, cSocialInviteRecvMax = 50, cReceiveGiftSize = 5,
                               cMaxMailAttachCount = 4, cMaxProcessMailCount = 50,
                               cPlayerHintTypeMaxSize = 32;
inline constexpr std::uint8_t cMaxRecLikePushNum = 10, cMaxDailyLikePushNum = 10, cMaxHelpActionType = 5;
inline constexpr std::int32_t cAtkGiftTimesPerDay = 5, cDefGiftTimesPerDay = 30, SendMaxChatPlayerCount = 150,
                              SendChatInfoRecordCount = 2;

// Dungeons, treasure, wardrobe, professions and forge

inline constexpr std::int16_t cDungeonEnterTimesMin = 0, cDungeonEnterTimesMax = 10000;
inline constexpr std::uint64_t cShowDungeonRoomMax = 10, cDungeonRoomSwitchCooldown = 10;
inline constexpr std::uint8_t cMaxDecideTreasureChoice = 4, cMaxProfessionType = 4, cForgeStuffNum = 6;
inline constexpr std::int64_t cOneWardrobeSwitch = 64, cWardrobeSwitchRate = 16, cMaxWardrobeSize = 1024;

// Guilds and ranking

inline constexpr std::uint32_t cGuildBonusCount = 300, cGuildMileCount = 1;
inline constexpr std::uint64_t cGuildQuestFinishTopListSize = 3;
inline constexpr std::int32_t cGuildJoinLockTimeHour = 24, cGuildHelpMaxDonatePlayer = 10,
                              cRankMaxShowRankId = 100, cRankMaxSaveRankId = 100, cRankBuffer = 20;

// Partners

inline constexpr std::uint32_t cPartnerLevelMin = 0, cPartnerLevelMax = 99, cPartnerExpMin = 0,
                               cPartnerExpMax = 2147483647, cPartnerTypeNpc = 110, cPartnerTypeRide = 38;
inline constexpr std::int32_t cPartnerIdDivisor = 100;

// Check-in, activities and achievements

inline constexpr std::uint32_t cDailyCheckInLength = 5;
inline constexpr std::int32_t MaxSendAchievementCount = 70, cActivityConditionMaxCount = 10;

/// Width and height, in cells, of what the big map shows, by `eBigMapViewScale`: none, then from far to near.
inline constexpr std::array<std::array<std::uint32_t, 2>, 5> cBigMapViewWH{
    {{0, 0}, {280, 180}, {130, 80}, {70, 50}, {20, 20}}};

}  // namespace Protocol::Constant
