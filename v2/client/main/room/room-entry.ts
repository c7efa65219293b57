/*
 * Takes the player from the hall into a room: it loads the client's part and the art for the
 * room's kind, then hands over to that kind's own entry. `enterRoom` runs `prepare` and then
 * `enterLoadedRoom`, with `state.screen` and `state.entryLoad` keeping a second entry out and
 * telling a stale one to stop. `expectRoom` and `roomFiles` fetch the same things ahead of an
 * entry.
 */
import { bringAhead } from '../../../../files/bring-files';
import { stay } from '../../../../files/stay';
import { familyOf } from '../../../src/primitives/sources';
import type { HallRoom } from '../../../src/records/hall';
import { fetchProjection } from '../../keel/gateway/projections';
import { rendererRoute, type RendererRoute } from '../../keel/renderer-route';
import {
  bringRoomScripts,
  checkLoadSignal,
  isCancellation,
  prepareSubgame,
  registry,
  subgameLoading,
  type LoadingHandle,
  waitForSubgame,
} from '../../SubgameAssets';
import { enterBattleRoom } from './battle-entry';
import { calls } from '../calls';
import { loadPart } from '../parts';
import { CASHBACK_BUSY } from '../player-texts';
import { roomLifecycle, state } from '../state';

/**
 * These two kinds need the battle part and its scene; the others load 'bridges' instead.
 */
const isBattle = ({ kind }: RendererRoute) => kind === 'dragon' || kind === 'legacy';

function requireSettledCashback(): void {
  if (state.cashbackFlow?.busy) throw new Error(CASHBACK_BUSY);
}

/**
 * The hall's entry: fetches what the room needs and enters it, behind a picture that stays until the room can be seen. The
 * player can call it off all the time.
 */
export async function enterRoom(type: HallRoom): Promise<void> {
  // A second tap during a load ends here, since the first has already set both the screen and
  // `entryLoad`.
  if (state.screen !== 'hall' || state.entryLoad) return;
  requireSettledCashback();
  const route = rendererRoute(type);
  const generation = roomLifecycle.capture();
  const load = subgameLoading(route.sourceId);
  state.entryLoad = load;
  state.screen = 'entering';
  // `releaseRoom` clears `entryLoad`, so a load that was dropped there must no longer touch the
  // screen when its waits end.
  const isCurrent = () => state.entryLoad === load && roomLifecycle.current(generation);
  try {
    await prepare(route, load);
    if (!isCurrent()) return;
    // `enterLoadedRoom` returns at once unless the screen is 'hall', so 'entering' has to be taken
    // back first.
    state.screen = 'hall';
    await enterLoadedRoom(type);
  } catch (error) {
    if (isCurrent()) state.screen = 'hall';
    if (isCancellation(error)) return;
    throw error;
  } finally {
    load.finish();
    // By now another entry may have put its own load here, and that one has to stay.
    if (state.entryLoad === load) state.entryLoad = undefined;
  }
}

async function prepare(route: RendererRoute, { ready: artReady, signal, told }: LoadingHandle): Promise<void> {
  if (route.kind !== 'legacy') {
    const { sourceId } = route;
    const all = [prepareSubgame(sourceId, signal), fetchProjection(sourceId), artReady];
    await waitForSubgame(Promise.all(all), signal);
  }
  // A legacy room has no scripts to bring; the undefined counts as done in `Promise.all`.
  const scripts = route.kind === 'legacy' ? undefined : bringRoomScripts(route.sourceId, signal);
  await waitForSubgame(Promise.all([loadPart(isBattle(route) ? 'battle' : 'bridges'), scripts]), signal);
  if (isBattle(route)) {
    // Scene and pack are both started before the wait, so they load side by side, but only after
    // the battle part is in.
    const scene = calls.ensureBattle(route.kind === 'legacy');
    const pack = route.kind === 'dragon' ? calls.loadPymPack(route.sourceId, told) : undefined;
    await waitForSubgame(Promise.all([scene, pack]), signal);
  }
  checkLoadSignal(signal);
}

/** The lobby has what it needs already. */
const ROOM_FILES_AT_ONCE = 3;

const loadOwnPart = (sourceId: number) =>
  Promise.all([loadPart(familyOf(sourceId) === 'pym' ? 'battle' : 'bridges'), fetchProjection(sourceId)]);

/** Fetches what a game's rooms need while the player still chooses one. The entry waits for the rest. */
export function expectRoom(sourceId: number, isWanted: () => boolean): void {
  const fetchArt = async () => {
    if (familyOf(sourceId) === 'pym') return calls.fetchPymPack(sourceId, isWanted);
    const files = await registry.pageFiles(sourceId, ['room']);
    await bringAhead([...files.keys()], ROOM_FILES_AT_ONCE, isWanted, { signal: stay() });
  };
  // Nobody waits for this, so a failure is swallowed. `prepare` asks again for what the entry
  // needs.
  loadOwnPart(sourceId)
    .then(fetchArt)
    .catch(() => {});
}

/** Loads the client's own part for a game's rooms, and tells what else they begin with. The second family's are prepared already. */
export async function roomFiles(sourceId: number): Promise<readonly string[]> {
  await loadOwnPart(sourceId);
  if (familyOf(sourceId) === 'pym') return calls.pymFiles(sourceId);
  // The lobby's files belong to this list, while `expectRoom` brings only the room's.
  return [...(await registry.pageFiles(sourceId, ['lobby', 'room'])).keys()];
}

export async function enterLoadedRoom(type: HallRoom): Promise<void> {
  if (state.screen !== 'hall') return;
  requireSettledCashback();
  await calls.ensureProductSocket(type);
  checkLoadSignal(state.entryLoad?.signal);
  // `ensureProductSocket` may show 'entering' while it waits and puts 'hall' back only if the
  // visit is still current. Any other screen means the player has moved on.
  if (state.screen !== 'hall') return;
  calls.clearPymPresentation();
  const route = rendererRoute(type);
  switch (route.kind) {
    case 'mirrorCorvo':
      return calls.enterMirrorCorvo(type);
    case 'mirrorMarl':
      return calls.enterMirrorMarl(type, route.sourceId);
    case 'mirror7011':
      return calls.enterMirrorRoom(type);
    case 'vosk':
      return calls.enterVoskRoom(type, route.sourceId);
    default:
      return enterBattleRoom(type, route.sourceId);
  }
}
