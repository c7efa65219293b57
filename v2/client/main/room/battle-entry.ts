/*
 * Takes a player into a room of the battle view: it loads what the room needs, asks the server for
 * a seat, records the route and then draws the room. Steps that wait are followed by a check of
 * the entry's generation, so an entry overtaken by a newer one stops there. Failures of an entry
 * that still counts go to giveUpEntry. Route and screen must be set before the second-family entry
 * starts, because the check it is given reads them.
 */
import { letGo } from '../../../src/hand/hand';
import { fishingAudio } from '../../../../client/src/sound/FishingOriginalAudio';
import { AccessibleButton } from '../../../../client/src/ui/AccessibleButton';
import type { RoomScope } from '../../../src/records/authority';
import type { HallRoom } from '../../../src/records/hall';
import { sameRoom, scopeOf } from '../../keel/scope';
import { initializePymEntry } from '../../pym/PymEntry';
import { checkLoadSignal } from '../../SubgameAssets/waiting';
import { calls } from '../calls';
import { giveUpEntry } from './room-leaving';
import { showPageFor } from '../page';
import { CHANGE_CANNON } from '../player-texts';
import { roomLifecycle, state, type BattleScene } from '../state';
import { LOADING } from '../texts';

const FIRST_BACKGROUND = 'fishing/bg01.jpg';
/** The spelling is the scenes' own. */
const BACKGROUNDS: ReadonlyMap<string, string> = new Map(
  ['02', '03', '04'].map((number, i) => [
    `scene_mutiple_${i + 2}`,
    `fishing/original/resources/game/images/bg${number}.jpg`,
  ]),
);
const PACK_SCENE = /^dragon700[134]_/;

/** A step that waited finds that its entry is over. */
class StaleEntry extends Error {}

/** Enters a room that the battle view shows: one of the second family, or of the first generation without a source id. */
export async function enterBattleRoom(type: HallRoom, sourceId?: number): Promise<void> {
  // Checked before a new generation begins, so a refusal leaves the running state as it was.
  // Cannon ids are strings here, so weapon 3 is looked up as '3'.
  if (sourceId === undefined && !type.cannonIds.includes(String(state.weapon))) {
    throw new Error(CHANGE_CANNON);
  }
  const generation = roomLifecycle.begin();
  const isCurrent = () => roomLifecycle.current(generation);
  // Waits for a step and throws when the generation has moved on meanwhile, so that a late result
  // is not used. A step that fails by itself throws its own error instead.
  const stay = async <Result>(work: Promise<Result>): Promise<Result> => {
    const result = await work;
    if (!isCurrent()) throw new StaleEntry();
    return result;
  };
  state.screen = 'entering';
  letGo(state.hand);
  state.currentType = type;
  state.power = type.powers[0]!;
  calls.log(LOADING);
  try {
    await enter(type, sourceId, generation, stay);
  } catch (error) {
    // An overtaken entry ends silently, because giving up here would disturb the one that replaced
    // it.
    if (isCurrent()) await giveUpEntry(error, isCurrent);
  }
}

async function enter(
  type: HallRoom,
  sourceId: number | undefined,
  generation: number,
  stay: <Result>(work: Promise<Result>) => Promise<Result>,
): Promise<void> {
  const battle = state.battle!;
  // The pack comes before the seat: if it can't be loaded, no room.enter has been sent yet.
  if (sourceId !== undefined) {
    await stay(calls.loadPymPack(sourceId));
  }
  const { productId, roomTypeId } = type;
  const admission = await stay(calls.rpc('room.enter', { productId, roomTypeId }));
  const scope = scopeOf(admission);
  state.route = scope;
  roomLifecycle.bind(scope, generation);
  // The admission's template takes the place of the room that the caller passed in, which serves
  // only when none is sent.
  const { template = type } = admission;
  state.currentType = template;
  showCredits(battle, template, sourceId);
  showRoom(battle, template, type.keel?.tierId);
  if (sourceId !== undefined) {
    const entry = initializePymEntry({
      sourceId,
      userId: state.me,
      scope,
      isCurrent: (entered) => isEntered(entered, generation),
      requestSnapshot: (entered) => calls.rpc('room.snapshot', entered),
      install: calls.install,
    });
    if (!(await stay(entry)).installed) return;
    calls.mountPymPresentation(sourceId, generation, scope, template.productId);
  }
  // Called off while he took his seat: he leaves it again.
  checkLoadSignal(state.entryLoad?.signal);
  calls.updateMembers();
  // A pack plays its own sounds.
  if (PACK_SCENE.test(template.sceneId)) fishingAudio.suspend();
  else fishingAudio.scene(template.sceneId);
  calls.log('');
  AccessibleButton.syncAll();
}

const isEntered = (scope: RoomScope, generation: number) =>
  roomLifecycle.current(generation) && state.screen === 'battle' && sameRoom(state.route, scope);

/** Sets what the battle takes a bet for: a second-family room counts in credits of its own. */
function showCredits({ view }: BattleScene, { currency }: HallRoom, sourceId = 0): void {
  // With a source id and 100 gold units per coin the scale is 100. Without a source id, or without
  // a currency, it is 1.
  const scale = sourceId ? (currency?.goldUnitsPerCoin ?? 1) : 1;
  calls.setPymCreditScale(scale);
  view.setPymSource(sourceId, scale);
}

function showRoom({ view }: BattleScene, { name, powers, sceneId }: HallRoom, tier?: string): void {
  state.power = powers[0]!;
  state.seq = 0;
  state.hall?.dispose();
  state.hall = undefined;
  state.screen = 'battle';
  showPageFor('room');
  view.field.visible = true;
  if (state.loginArt) state.loginArt.root.visible = false;
  view.open(name, powers, state.power, BACKGROUNDS.get(sceneId) ?? FIRST_BACKGROUND, tier);
  const background = PACK_SCENE.test(sceneId) ? calls.dragonBackground(1) : undefined;
  if (background) view.setBackground(background);
}
