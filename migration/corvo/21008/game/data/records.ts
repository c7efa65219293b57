/*
 * Records and numbers of the game's protocol by the names that its parts and the page know them under. Records without fields
 * get theirs from whoever fills them.
 */

const filled = () => class {};

class AccountInfoData {
  id = '';
  seat = 0;
}
class AudioPreloadData {
  /**
   * Made anew for each instance, so filling one list leaves those of other instances alone.
   */
  all: unknown[] = [];
  lang: unknown[] = [];
}
/**
 * Has no defaults, unlike the other records with fields: both texts must be given.
 */
class AutoTestInfoData {
  constructor(
    readonly title: string,
    readonly content: string,
  ) {}
}
class GetNotifyData {
  gameID = 0;
}
class MedalData {
  position: unknown = null;
  addScreenPoint = true;
}
class MoveData {
  elapsedTime = 0;
}
/**
 * new PlayerSettingData(2) has roomIndex 2 and extension null. Both are fixed on creation, as far
 * as the compiler can see to it.
 */
class PlayerSettingData {
  constructor(
    readonly roomIndex = 0,
    readonly extension: unknown = null,
  ) {}
}
class UpdatePointData {
  location = 0;
  point = 0;
}

/**
 * Each call of filled() gives a class of its own, so instanceof tells even records without fields
 * apart. The entries are readonly to the compiler only; nothing freezes them while the program
 * runs.
 */
export const RECORDS = {
  AccountInfoData,
  AudioPreloadData,
  AutoTestInfoData,
  AutoTestMenu: { TEST_CASE: 0, GAME_SPEED: 1 },
  CertificationVersion: { BRAZIL: 'A', BMM: 'B' },
  CoinsData: filled(),
  CoreRemoteResource: { GLOBAL_BUTTON: 'globalButton' },
  FireExtensionData: filled(),
  FireRequestData: filled(),
  GameInfoMode: { PAGE: 0, TAB: 1 },
  GameServerSetting: filled(),
  GetFishLevelData: filled(),
  GetNotifyData,
  HitRequestData: filled(),
  JackpotDrawData: filled(),
  JackpotDrawPrizeType: { LEVEL: 'LEVEL' },
  LevelProtocol: { EV_SC_JACKPOT_DRAW: 'EV_SC_JACKPOT_DRAW' },
  MedalData,
  MoveData,
  PlayerSettingData,
  PlayerState: { IDLE: 0, WORKING: 1 },
  RoomOptionData: filled(),
  RouteNextPointData: filled(),
  ScheduleNotifyEvent: { ALL_EVENT_COMPLETE: 'AllEventComplete' },
  ScopeSymbolData: filled(),
  ScriptSyncType: { ONCE: 'ScriptSyncType.once', ALL: 'ScriptSyncType.all' },
  ServerNotifyData: filled(),
  UpdatePointData,
  VersionSetting: filled(),
} as const;
