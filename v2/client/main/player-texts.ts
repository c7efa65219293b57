import { fateOf } from '../../../files/file-fate';
import { codeOf } from '../../src/primitives';
import { VOSK_PROP_TEXTS } from '../../src/vosk/props';

const OFFLINE = '连不上服务器，请检查网络后重试。';
const FILES_MISSING = '游戏文件加载失败，请检查网络后重试。';
const SLOW = '游戏没有及时打开，请检查网络后重试。';
const BUSY = '服务器暂时无法处理，请稍后重试。';
const LOGIN_AGAIN = '登录已失效，请重新登录。';
const LEFT = '您已不在该房间，请返回大厅。';
export const GAME_NOT_OPEN = '该游戏暂未开放，请先玩其他游戏。';
const CLOSED = '该场次已关闭，请选择其他场次。';
const NO_COINS = '金币不足，请降低炮倍或选择其他场次。';
const UPDATED = '游戏已更新，请刷新页面后重试。';
const UNSETTLED = '上一局还在结算，请稍候再入场。';
const CANNON = '当前炮台不能用于该场次。';

/** Why a room lets a player out who hasn't asked for it. The authority doesn't say; most often it is his other device. */
export const PUT_OUT = '已结算离桌：该账号在别处进入了游戏，或被请离。如非本人操作，请联系管理员。';

// Failures on the way through the page that have no code
export const NO_PICTURE = '这个浏览器无法显示游戏画面，请更新浏览器或打开硬件加速。';
export const NOT_LOADED = '游戏没有加载完成，请检查网络后重试。';
export const HALL_NOT_LOADED = '大厅暂时加载失败，捕鱼已退出；请重试。';
export const NOT_CONNECTED = '连接失败，请检查网络后重试。';
export const LINE_UNSTEADY = '网络不稳定，正在等待服务器…';
export const ROOM_LINE_LOST = '连接已断开，已停火。请重新登录。';
export const SETTLEMENT_UNKNOWN = '上一局的结算没有得到确认，请重新登录核对余额。';
export const CASHBACK_BUSY = '返水请求确认中，请稍候再入场。';
export const CHANGE_CANNON = '当前炮台不适用于该场次，请在大厅更换';

const CHECKING = '正在核对余额…';
/** The app's hall after a lost line, until it has read the balance. */
export const LINE_LOST = `连接已断开，${CHECKING}`;
export const balanceChecked = (words: string): string => words.replace(CHECKING, '余额已核对');
/** The same without a word about the balance. */
export const withoutBalance = (words: string): string => words.replace(`，${CHECKING}`, '');

/** What the player reads for a code. Everything that tells him of a failure takes its words from here. */
const TEXTS: Readonly<Record<string, string>> = {
  // Account
  LOGIN_FAILED: '账号或密码不正确，请重新输入。',
  LOGIN_TOO_OFTEN: '尝试次数过多，请等一会儿再登录。',
  AUTH_REQUIRED: LOGIN_AGAIN,
  REGISTER_ACCOUNT_INVALID: '账号需为4～32位，以字母开头，只用字母、数字和下划线。',
  REGISTER_ACCOUNT_TAKEN: '这个账号已被注册，请换一个；如果是您的账号，请直接登录。',
  REGISTER_NICKNAME_INVALID: '昵称需为1～16个字，可用文字、数字、空格、下划线和短横线。',
  REGISTER_PASSWORD_INVALID: '密码需为8～64位。',
  REGISTER_PASSWORD_MISMATCH: '两次输入的密码不一致。',
  REFERRAL_CODE_INVALID: '推荐码无效。推荐码是6位数字，没有可以不填。',
  REGISTER_CLOSED: '目前暂停注册，请稍后再来。',
  REGISTER_REPLY_INVALID: '没有收到完整的注册结果，请再提交一次，不会重复注册。',

  // Connection
  SERVER_UNREACHABLE: OFFLINE,
  NETWORK_ERROR: OFFLINE,
  REQUEST_TIMEOUT: '服务器没有及时回应，请检查网络后重试。',
  AUTH_TIMEOUT: '服务器没有及时回应，请检查网络后重试。',
  CONNECTION_CLOSED: '连接已断开，请重新登录。',
  CONNECTION_CHANGED: '连接已更换，请重试。',
  ACCOUNT_CONNECTED: '该账号正在别处游戏，请稍后再试。',
  REQUEST_FAILED: BUSY,
  INTERNAL_ERROR: BUSY,
  SERVER_BUSY: BUSY,
  RATE_LIMITED: BUSY,
  TOO_MANY_REQUESTS: BUSY,
  CLIENT_BACKPRESSURE: BUSY,
  SERVER_DRAINING: '服务器正在维护，暂时不能入场和开炮。',
  CLIENT_OUTDATED: UPDATED,
  SOURCE_ART_MISSING: FILES_MISSING,
  VOSK_ENGINE_BOOT_FAILED: FILES_MISSING,
  VOSK_ORIGINAL_ROOT_LOAD_FAILED: FILES_MISSING,
  VOSK_ORIGINAL_MAIN_FAILED: FILES_MISSING,
  PELKO_ENGINE_BOOT: FILES_MISSING,
  MIRROR_CORVO_WORLD_LOAD: FILES_MISSING,
  GAME_LOAD_TIMEOUT: SLOW,
  VOSK_BOOT_TIMEOUT: SLOW,
  VOSK_LOBBY_BOOT_TIMEOUT: SLOW,
  MIRROR_CORVO_BOOT_TIMEOUT: SLOW,
  MIRROR7011_ROOM_TIMEOUT: SLOW,

  // Rooms
  FEATURE_NOT_AVAILABLE: GAME_NOT_OPEN,
  KEEL_RENDERER_NOT_IMPLEMENTED: GAME_NOT_OPEN,
  KEEL_SOURCE_ADAPTER_PENDING: GAME_NOT_OPEN,
  GAME_RENDERER_NOT_CONFIGURED: GAME_NOT_OPEN,
  // A package whose parts the client doesn't find: no second try helps.
  PELKO_MAIN_INIT: GAME_NOT_OPEN,
  MIRROR_CORVO_LIBRARY_UNKNOWN: GAME_NOT_OPEN,
  ROOM_CLOSED: CLOSED,
  ROOM_FULL: '该场次已满，请稍候再试或选择其他场次。',
  ROOM_FAILED: BUSY,
  INSUFFICIENT_COINS: NO_COINS,
  INSUFFICIENT_BALANCE: NO_COINS,
  KEEL_SESSION_UNSETTLED: UNSETTLED,
  SESSION_UNSETTLED: UNSETTLED,
  PRODUCT_SOCKET_UNSETTLED: UNSETTLED,
  ROOM_CONTEXT_CHANGED: '房间已变化，刚才的操作没有生效。',
  SESSION_CLOSED: LEFT,
  ROOM_NOT_FOUND: LEFT,
  NOT_IN_ROOM: LEFT,
  STALE_ROUTE: LEFT,
  STALE_EPOCH: LEFT,
  CATALOG_CHANGED: '场次规则已更新，请重新选场。',
  KEEL_TEMPLATE_CHANGED: '场次规则已更新，请重新选场。',
  VOSK_LOBBY_ROOM_CHANGED: '场次规则已更新，请重新选场。',
  KEEL_TEMPLATE_NOT_PUBLISHED: CLOSED,
  CANNON_NOT_AVAILABLE: CANNON,
  BET_NOT_ALLOWED: '该场次不能使用这个炮倍。',
  FREE_BET_LOCKED: '当前武器被奖励锁定。',
  WEAPON_OVERHEATED: '炮台过热，请稍候再开炮。',
  FREE_WEAPON_IN_FLIGHT: '免费武器仍在飞行，请等待命中或结束。',
  FIRE_TOO_FAST: '开炮太快，请稍候。',
  MIRROR_CORVO_LIGHTNING_NOT_GRANTED: '闪电炮的使用时间已过。',
  ...VOSK_PROP_TEXTS,

  // Exchange of coins into points
  WD_BANK_INSUFFICIENT: '金币余额不足，请减少兑换的积分。',
  WD_EXCHANGE_ZERO: '请先选择要兑换的积分。',
  WD_EXCHANGE_POINTS: '请先选择要兑换的积分。',
  WD_POINTS_RANGE: '桌上积分已达上限，请减少兑换的积分。',
  WD_EXCHANGE_RETRY_SAME_POINTS: '上次兑换还在确认，请按原来的积分再试一次，不会重复扣款。',

  // Cashback
  CASHBACK_NOT_READY: '返水暂时无法读取，请稍后重试。',
  CASHBACK_VERSION_CONFLICT: '返水金额已变化，请刷新后再领取。',
  CASHBACK_NOTHING_TO_CLAIM: '目前没有可领取的返水。',
  CASHBACK_HALL_ONLY: '该账号还在游戏中，离桌后才能领取返水。',
};

/** The text of a code; nothing for one that has none. */
export function textOfCode(code: string): string | undefined {
  if (Object.hasOwn(TEXTS, code)) return TEXTS[code];
  // From a game's page, with the file's address behind it.
  return /^(?:FILE_|HOSTED_SCRIPT:|MIRROR_CORVO_SCRIPT_LOAD:)/.test(code) ? FILES_MISSING : undefined;
}

/** For all that nobody has found words for. */
export const GENERAL = '操作没有成功，请重试。';

/** Whatever a file was for, and whatever became of it: the player reads one sentence. Nothing for other failures. */
export const missingFileText = (error: unknown): string | undefined => (fateOf(error) ? FILES_MISSING : undefined);

/** The words for a failure: a known code's text, a sentence as it stands, and for all else a general one. */
export function playerText(error: unknown): string {
  const missing = missingFileText(error);
  if (missing) return missing;
  const text = textOfCode(codeOf(error) ?? String(error));
  return text ?? (isSentence(error) ? messageOf(error) : GENERAL);
}

const messageOf = (error: unknown) => (error instanceof Error ? error.message : String(error));

/** Whether a failure is already put in the player's own language. */
export const isSentence = (error: unknown): boolean => /\p{Script=Han}/u.test(messageOf(error));
