/*
 * What the server tells. Each message is read here once: who gets a record can rely on its type, and one that can't be read is
 * an error of the server.
 */
import type { GSXValues } from '../../../../shared/game-server';
import { fail, isRecord } from '../../../../../v2/src/primitives';

interface Kinds {
  Int: number;
  Long: number;
  Double: number;
  Bool: boolean;
  UtfString: string;
  IntArray: readonly number[];
}

type Kind = keyof Kinds;
/** With "?" the server may leave it out. */
type Wire = Kind | `${Kind}?`;
/**
 * 'Int?' is no Kind, so it goes to the second branch, where Name is inferred as 'Int' and the
 * field reads as number | undefined.
 */
type Read<Value extends Wire> = Value extends Kind
  ? Kinds[Value]
  : Value extends `${infer Name extends Kind}?`
    ? Kinds[Name] | undefined
    : never;

/**
 * Undefined passes none of these checks, which is how a missing field that is required gets
 * caught. A Long must be a safe integer too: above 9007199254740991 numbers are no longer exact,
 * so it is refused.
 */
const CHECKS: Readonly<Record<Kind, (value: unknown) => boolean>> = {
  Int: Number.isSafeInteger,
  Long: Number.isSafeInteger,
  Double: Number.isFinite,
  Bool: (value) => typeof value === 'boolean',
  UtfString: (value) => typeof value === 'string',
  // Array.from turns holes into undefined, which then fail; every alone would skip them.
  IntArray: (value) => isList(value) && Array.from(value as ArrayLike<unknown>).every(Number.isSafeInteger),
};

const isList = (value: unknown) => Array.isArray(value) || ArrayBuffer.isView(value);

/**
 * Makes a reader from a shape of names and kinds. The const type parameter keeps 'Int?' as a
 * literal, and the record's type is worked out from it, so changing a shape changes the exported
 * types too.
 */
const reader =
  <const Shape extends Readonly<Record<string, Wire>>>(shape: Shape) =>
  (data: GSXValues): { -readonly [Key in keyof Shape]: Read<Shape[Key]> } => {
    const read = ([key, wire]: [string, Wire]) => {
      const kind = wire.replace('?', '') as Kind;
      // The kind is part of the getter's name, so each key of Kinds needs its getter in GSXValues.
      // Null counts as missing; 0, false and an empty text stay as they are.
      const value = data[`get${kind}`](key) ?? undefined;
      // A required field counts as there even when undefined, so that the check below refuses it.
      // An optional one is let off only when missing: with a wrong type it fails too.
      const isThere = value !== undefined || !wire.endsWith('?');
      if (isThere && !CHECKS[kind](value)) fail(`SERVER_FIELD: ${key}`);
      return [key, value];
    };
    // An optional field that is missing keeps its key, with undefined as its value. Fields that
    // the shape doesn't name are dropped.
    return Object.fromEntries(Object.entries(shape).map(read));
  };

const errorCode = reader({ bSystemError: 'Bool?', iErrorCode: 'Int', iExtraData: 'Int?', iPlayerID: 'Int?' });
const lobbyInfo = reader({ iLobbyRoomInfo: 'IntArray', iRoomCount: 'Int?' });
const quickRoomLoginFail = reader({ iErrorCode: 'Int' });
const roomLogout = reader({ bLogOutSuccess: 'Bool' });
const playerRoomLogin = reader({ iLocation: 'Int', iPlayerID: 'Int', llPlayerCent: 'Long', sUid: 'UtfString' });
const playerRoomLogout = reader({ iLocation: 'Int', iPlayerID: 'Int', llPlayerCent: 'Long?' });
const turn = reader({ llTurn: 'Long' });
const changeBalance = reader({ balance: 'Double', ts: 'Long?', ts1: 'Long?' });
const accountStatus = reader({ status_code: 'Int', err_msg: 'Int?' });
const transferAmount = reader({ allowed: 'Bool' });
const achievementDraw = reader({ c: 'Int?', w: 'Double?', b: 'Double?', balance: 'Double?', ts: 'Long?' });
const achievementDrawError = reader({ c: 'Int?', code: 'Int' });

/** Marks what concerns the player himself. */
export interface Own {
  isSelf: boolean;
}

export type SCErrorCodeProtocolData = ReturnType<typeof errorCode>;
export type SCLobbyInfoProtocolData = ReturnType<typeof lobbyInfo>;
export type SCQuickRoomLoginFailProtocolData = ReturnType<typeof quickRoomLoginFail>;
export type SCRoomLogoutProtocolData = ReturnType<typeof roomLogout>;
export type SCPlayerRoomLoginProtocolData = ReturnType<typeof playerRoomLogin> & Own;
export type SCPlayerRoomLogoutProtocolData = ReturnType<typeof playerRoomLogout> & Own;
export type SCTurnProtocolData = ReturnType<typeof turn>;
export type SCChangeBalanceProtocolData = ReturnType<typeof changeBalance>;
export type SCTransferAmountProtocolData = ReturnType<typeof transferAmount>;

const loggedIn = reader({
  balance: 'Double',
  GroupId: 'UtfString?',
  loginRoom: 'UtfString?',
  sc: 'Bool?',
  serverId: 'UtfString?',
  testMode: 'Bool?',
  ts: 'Long?',
  achv: 'UtfString?',
});
const notLoggedIn = reader({ code: 'Int', message: 'UtfString?' });

export type SCGameLoginProtocolData =
  | (Omit<ReturnType<typeof loggedIn>, 'achv'> & { readonly data: true; readonly achv: unknown })
  | (ReturnType<typeof notLoggedIn> & { readonly data: false });

function gameLogin(data: GSXValues): SCGameLoginProtocolData {
  // Whatever isn't true counts as a refusal, and then a code is required. The choice comes before
  // the reading, since loggedIn would insist on a balance.
  if (data.getBool('data') !== true) return { data: false, ...notLoggedIn(data) };
  const { achv, ...login } = loggedIn(data);
  // achv is JSON inside a text field; text that can't be parsed throws, and no login is returned.
  return { data: true, ...login, achv: achv === undefined ? undefined : JSON.parse(achv) };
}

const userInfoFields = reader({
  iDenom: 'IntArray',
  iMaxBet: 'IntArray',
  iMinBet: 'IntArray',
  iRoomCount: 'Int?',
  iRoomType: 'IntArray',
  llCent: 'Long',
  showName: 'UtfString?',
  availableBalance: 'UtfString?',
  singleMode: 'Bool?',
  specificRoomType: 'Int?',
});

/** Entry by entry the lists say for each type of room what it costs. */
export type SCUserInfoProtocolData = ReturnType<typeof userInfoFields> & {
  /** Unset where no transfer is told of. */
  readonly amountTransferCompleted?: boolean;
};

function userInfo(data: GSXValues): SCUserInfoProtocolData {
  // Without the key the field is left out, as spreading false adds nothing. With the key it is
  // true for null and false for a value.
  const isTold = data.containsKey('amountTransferCompleted');
  return {
    ...userInfoFields(data),
    ...(isTold && { amountTransferCompleted: data.isNull('amountTransferCompleted') }),
  };
}

const roomLoginFields = reader({
  iDenom: 'Int?',
  iMaxBet: 'Int',
  iMinBet: 'Int',
  iRoomNum: 'Int?',
  iRoomType: 'Int',
  llTurn: 'Long',
  sRoomView: 'UtfString',
  bStreamer: 'Bool?',
});

export type SCRoomLoginProtocolData = ReturnType<typeof roomLoginFields> & {
  readonly bLogInSuccess: boolean;
  readonly jpPools: readonly JackpotPoolProtocolData[];
};

/** Nothing where the player isn't let in. */
function roomLogin(data: GSXValues): SCRoomLoginProtocolData | undefined {
  // Looked at before the other fields, so a refusal may lack the required ones.
  if (data.getBool('bLogInSuccess') !== true) return undefined;
  return { bLogInSuccess: true, ...roomLoginFields(data), jpPools: pools(data, 'jackpotPools') };
}

/**
 * These fields aren't checked when a message is read: records from JSON are only cast to their
 * type, unlike those of a reader.
 */
export interface JackpotPoolProtocolData {
  readonly poolType: string | number;
  readonly poolAmount: number;
}

export interface SCJackpotHitProtocolData extends JackpotPoolProtocolData {
  readonly uid: string;
  readonly hitAmount: number;
}

export interface JackpotRank {
  readonly uid: string;
  /** Milliseconds. */
  readonly hitTime: number;
  readonly hitAmount: number;
  readonly self: boolean;
}

export interface SCJackpotRankListProtocolData {
  /** Missing where the server has nothing new. */
  readonly dateSortedRanks: readonly JackpotRank[] | undefined;
  readonly winnerTop3: readonly JackpotRank[];
}

/** Some JSON comes as bytes. Old servers write one for each character, and know no others than those of Western Europe. */
function textOf(bytes: ArrayLike<number>): string {
  // Signed bytes wrap round to 0–255 here: -27 becomes 229, the first byte of 小.
  const all = Uint8Array.from(bytes);
  try {
    // Without fatal, invalid bytes would become replacement characters and the fallback would
    // never run. The é of "José" as the single byte 233 isn't valid UTF-8 before a quotation mark,
    // so decoding throws and the fallback makes character 233 of it, é again.
    return new TextDecoder('utf-8', { fatal: true }).decode(all);
  } catch {
    return Array.from(all, (byte) => String.fromCharCode(byte)).join('');
  }
}

function entity(data: GSXValues, key = 'entity'): Record<string, unknown> {
  const text = textOf((data.getByteArray(key) ?? []) as ArrayLike<number>);
  // No bytes give an empty text, which JSON.parse would refuse, so it ends as an empty record.
  // Broken JSON still throws.
  const record: unknown = text ? JSON.parse(text) : undefined;
  return isRecord(record) ? record : {};
}

const listOf = <Entry>(value: unknown) => (Array.isArray(value) ? (value as readonly Entry[]) : []);

const pools = (data: GSXValues, key?: string) => listOf<JackpotPoolProtocolData>(entity(data, key).pools);

function jackpotRanks(data: GSXValues): SCJackpotRankListProtocolData {
  const { dateSortedRanks, winnerTop3 } = entity(data);
  // An empty list stays a list, so having no ranks differs from having nothing new.
  return { dateSortedRanks: dateSortedRanks ? listOf(dateSortedRanks) : undefined, winnerTop3: listOf(winnerTop3) };
}

/** Readers of all that comes as one record. */
export const messages = {
  errorCode,
  gameLogin,
  lobbyInfo,
  userInfo,
  quickRoomLoginFail,
  roomLogin,
  roomLogout,
  playerRoomLogin,
  playerRoomLogout,
  turn,
  changeBalance,
  accountStatus,
  transferAmount,
  achievementDraw,
  achievementDrawError,
  jackpotPool: (data: GSXValues) => ({ jpPools: pools(data) }),
  jackpotHit: (data: GSXValues) => entity(data) as unknown as SCJackpotHitProtocolData,
  jackpotRanks,
};

/** Somebody who sits in the room. */
export interface SeatInfoProtocolData {
  /** His credits. */
  readonly cb: number;
  readonly id: number;
  /** The name that is shown. */
  readonly uid: string;
}

/** Who sits where when the player comes in. Seats where nobody sits are empty. */
export function seatsOf({ sRoomView }: SCRoomLoginProtocolData, count: number): (SeatInfoProtocolData | undefined)[] {
  const view: unknown = JSON.parse(sRoomView);
  const seats = isRecord(view) ? view : {};
  // The view is keyed by seat number, from 0. With a count of 4, a view with seats 0 and 2 gives
  // [a, undefined, b, undefined]; seats from 4 on are left out.
  return Array.from({ length: count }, (_, seat) => seats[seat] as SeatInfoProtocolData | undefined);
}
