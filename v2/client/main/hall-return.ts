import { hostStorage } from '../../../client/src/platform/RuntimeHost';
import { fishingAudio } from '../../../client/src/sound/FishingOriginalAudio';
import { AccessibleButton } from '../../../client/src/ui/AccessibleButton';
import { assets } from '../../../engine/index';
import { endStay } from '../../../files/stay';
import { requireValue } from '../../src/primitives';
import type { HallWallet } from '../../src/records/hall';
import { calls } from './calls';
import { setCaptureQaBadge } from './capture-badge';
import { showPageFor } from './page';
import { HALL_NOT_LOADED, SETTLEMENT_UNKNOWN } from './player-texts';
import { productSockets } from './room/product-sockets';
import { roomLifecycle, state } from './state';
import { offerWayOn, withdrawOffer } from './status-line';
import { hallOf, RELOAD_HALL } from './texts';

const READ_LIMIT_MS = 10_000;
const PAUSES_MS = [0, 500, 1000];
const PICTURES_LIMIT_MS = 3000;
const SOCKET_OPEN = 1;

/** Takes the player to the hall, from wherever he is, and tells him why. */
export async function showHall(message = ''): Promise<void> {
  const host = state.nativeBattleHost;
  roomLifecycle.reset();
  calls.clearBattle();
  endStay();
  if (host) {
    calls.log('');
    state.screen = 'hall';
    state.nativeBattleHost = undefined;
    return host.returnToHall(message);
  }
  // Until the hall can be drawn; it may take some time, or a second try.
  if (state.loginArt) state.loginArt.root.visible = true;
  showPageFor('hall');
  const visit = beginVisit();
  if (productSockets().enabled) {
    state.screen = 'leaving';
    try {
      await productSockets().retire();
    } catch (error) {
      console.warn(error);
      // Nobody can tell whether the player is out of his last room. A new login does.
      if (visit.isSamePlayer()) calls.loggedOut(SETTLEMENT_UNKNOWN);
      return;
    }
    if (!visit.isSamePlayer()) return;
  }
  state.screen = 'hall';
  const [record] = await Promise.all([readHall(visit.inHall, message), fetchLostPictures()]);
  const isConnected = productSockets().enabled || state.ws?.readyState === SOCKET_OPEN;
  if (!record || !visit.inHall() || !isConnected) return;
  try {
    openHall(record, visit.inHall);
  } catch (error) {
    offerHall(visit.inHall, message);
    throw error;
  }
  calls.log(message);
  AccessibleButton.syncAll();
}

/** Tells later steps whether the player is still on this visit to the hall. */
function beginVisit() {
  const generation = roomLifecycle.capture();
  const { me, token } = state;
  const isSamePlayer = () => roomLifecycle.current(generation) && state.me === me && state.token === token;
  return { isSamePlayer, inHall: () => isSamePlayer() && state.screen === 'hall' };
}

/** Reads the hall, three times if need be. After that it is for the player to try again. */
export async function readHall(inHall: () => boolean, message: string): Promise<HallWallet | undefined> {
  for (const pause of PAUSES_MS) {
    if (pause) await new Promise((resolve) => setTimeout(resolve, pause));
    if (!inHall()) return undefined;
    try {
      return await calls.api('/api/hall', undefined, READ_LIMIT_MS);
    } catch {
      // Perhaps the next one.
    }
  }
  if (inHall()) offerHall(inHall, message);
  return undefined;
}

/** The hall draws what is there when it opens: what the line has lost before is asked for again, but not waited for long. */
async function fetchLostPictures(): Promise<void> {
  const limit = new Promise((resolve) => setTimeout(resolve, PICTURES_LIMIT_MS));
  await Promise.race([assets.load(calls.hallAssets()), limit]);
}

function offerHall(inHall: () => boolean, message: string): void {
  offerWayOn(HALL_NOT_LOADED, RELOAD_HALL, () => {
    if (inHall()) showHall(message).catch(calls.fail);
  });
}

function keepNewest(record: HallWallet): HallWallet {
  const known = state.hallData;
  state.hallData = known?.userId === record.userId ? calls.latestHallSnapshot(known, record) : record;
  return state.hallData;
}

function nameScreen(data: HallWallet): void {
  if (state.semantic) state.semantic.textContent = hallOf(data.nickname, calls.hallBankText(data));
}

function openHall(record: HallWallet, inHall: () => boolean): void {
  const data = keepNewest(record);
  setCaptureQaBadge(record.captureQa);
  state.weapon = Number(data.equipped || data.cannons[0]?.id) || 1;
  state.hall?.dispose();
  if (state.loginArt) state.loginArt.root.visible = false;

  const requireHall = () => requireValue(inHall(), 'CASHBACK_HALL_ONLY');
  const inHallOnly = async <Result>(work: () => Promise<Result>): Promise<Result> => {
    requireHall();
    const result = await work();
    requireHall();
    return result;
  };
  const refresh = async () => {
    const newest = keepNewest(await inHallOnly(() => calls.api('/api/hall', undefined, READ_LIMIT_MS)));
    state.hall?.update(newest);
    nameScreen(newest);
    return newest;
  };
  const cashback = calls.makeCashbackFlow({
    userId: data.userId,
    // Reached at each use: a page whose storage is forbidden throws then, and the flow says so.
    storage: {
      getItem: (key) => hostStorage().getItem(key),
      setItem: (key, value) => hostStorage().setItem(key, value),
      removeItem: (key) => hostStorage().removeItem(key),
    },
    inHall,
    read: async () => {
      requireHall();
      // Coins also come and go elsewhere. The balance that shows stays when it can't be read.
      refresh().catch(() => {});
      return calls.api('/api/cashback', undefined, READ_LIMIT_MS);
    },
    claim: async (request) => {
      requireHall();
      return calls.api('/api/cashback/claim', request, READ_LIMIT_MS);
    },
    refreshWallet: async () => void (await refresh()),
  });
  state.cashbackFlow = cashback;
  state.hall = calls.openHall({
    parent: state.design!,
    data,
    enter: calls.enterRoom,
    expect: calls.expectRoom,
    roomFiles: calls.roomFiles,
    fail: calls.fail,
    logout: () => calls.loggedOut(),
    refresh,
    cashback,
  });
  withdrawOffer();
  showPageFor('hall');
  fishingAudio.setMusic('bgm_city');
  nameScreen(data);
}
