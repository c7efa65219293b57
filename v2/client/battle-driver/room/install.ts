/*
 * Carries a snapshot into the shared state and the driver, then lets fish, parts and the member
 * display catch up. Each step leans on the one before it: the route is read from the newly stored
 * room, and the parts are configured only once there is a route.
 */
import { SOURCE_PACKS } from '../../../src/numeric/source-packs';
import { attempt } from '../../battle-base/attempt';
import type { Snapshot } from '../../battle-base/records';
import { calls, state, type RoomRecord } from '../../main';
import { serverClock } from '../../main/server-clock';
import { driver } from '../driver';
import { addFish, removeFish } from '../fish/battle-fish';
import { eachPart } from '../parts/company';
import { ownMember } from './own';

/** Sets the battle up as the authority has it now: at the entry, and again when packets were lost. */
export function install(snapshot: Snapshot): void {
  // A snapshot that comes in while the login or the hall is showing changes nothing.
  if (state.screen === 'login' || state.screen === 'hall') return;
  const { at, room, world, rules, fish } = snapshot;
  state.worldState = world;
  state.clockOffset = serverClock.set(at, performance.now());
  driver.sceneRules = rules;
  // The old room has to be still in state when it is passed here, since its magazines are merged
  // into the new one.
  state.room = keepMagazines(room, state.room);
  const own = ownMember();
  if (own) state.route = { roomId: room.roomId, sessionId: own.sessionId, epoch: room.epoch };
  installFish(fish, at);
  configureParts(snapshot);
  calls.updateMembers();
}

/** A member that a record says nothing new of keeps the free shots that he had. */
export function keepMagazines(room: RoomRecord, before: RoomRecord | undefined): RoomRecord {
  // The key's presence decides, not its value. A missing key falls back to the member with the
  // same sessionId, or to undefined if there was none.
  const members = room.members.map((member) => {
    if ('magazine' in member) return member;
    const known = before?.members.find(({ sessionId }) => sessionId === member.sessionId);
    return { ...member, magazine: known?.magazine };
  });
  return { ...room, members };
}

/** A known fish keeps its picture. */
function installFish(fish: Snapshot['fish'], at: number): void {
  const present = new Set(fish.map(({ id }) => id));
  // A Map may lose entries while its keys are being walked, so fish can be removed right here.
  for (const id of driver.fish.keys()) if (!present.has(id)) removeFish(id);
  for (const data of fish) {
    const known = driver.fish.get(data.id);
    if (known) Object.assign(known, { data, poseAt: at, next: undefined });
    else addFish(data, at);
  }
}

function configureParts(snapshot: Snapshot): void {
  const { scene } = driver;
  const { route: scope } = state;
  const { world, featureStates = [] } = snapshot;
  if (!scene || !scope) return;
  const { specials, packBonus } = scene.parts;
  const pack = packOf(world.gamePack);
  driver.magazineViews.configure({ packId: pack, roomId: scope.roomId, epoch: scope.epoch });
  eachPart(scene.parts, (part) => part.configure?.({ scope, pack, snapshot, own: ownMember() }));
  attempt(() => specials?.setDirected(world.directedCase));
  attempt(() => specials?.sync(featureStates.filter(({ packId }) => packId === undefined)));
  attempt(() => packBonus?.sync(featureStates));
}

/** "dragon7001-v1" is 7001; any other world is the first generation's. */
function packOf(gamePack: string | undefined): number {
  // Without a match this is Number(undefined), so NaN, and the check below turns it into 0 just
  // like a number that isn't listed.
  const id = Number(/^dragon(\d+)-v1$/.exec(gamePack ?? '')?.[1]);
  return SOURCE_PACKS.has(id) ? id : 0;
}
