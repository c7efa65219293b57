/*
 * Applies the packets of a room to the shared battle state. receiveBattle looks up the handler by
 * event name; some handlers live here, while snapshots, launches and impacts go to other modules.
 * Poses are the regular update: they decide which fish exist, where they head and what the members
 * hold. Presentations run inside attempt, so a picture that fails doesn't keep the state from
 * being updated.
 */
import { isHidden } from '../../../client/src/platform/RuntimeHost';
import type { Fields } from '../../src/primitives';
import type { ServerMs } from '../../src/records/authority';
import type { Point } from '../../src/records/geometry';
import type { PymEntrySnapshot, PymRoomPacket } from '../../src/records/pym';
import type { FishFrost, ViewFish } from '../../src/records/view-fish';
import { attempt } from '../battle-base/attempt';
import type { BattleFish } from '../battle-base/fish';
import type { WorldEvent } from '../battle-base/records';
import { calls, state, type RoomRecord, type WorldRecord } from '../main';
import { serverClock } from '../main/server-clock';
import { driver, serverTime } from './driver';
import { addFish, removeFish } from './fish/battle-fish';
import { impact } from './hits/impact';
import { install, keepMagazines } from './room/install';
import { updateMembers } from './room/members';
import { launch } from './shots/launch';

/** A world event that comes later than this has missed its moment. */
const FRESH_MS = 5000;
/** How far ahead a pose tells where its fish will be. */
const AHEAD_MS = 30;

const ABYSS = 'dragon7001_102';
const BOSSES: ReadonlyMap<string, number> = new Map([
  ['dragon7001_104', 104],
  [ABYSS, 102],
]);

/**
 * Only the fields that are present change the fish; a missing expiry or frost leaves the old one
 * standing.
 */
interface FishNews {
  id: string;
  position: Point;
  next?: Point;
  expiresAt?: ServerMs;
  dragonFrost?: FishFrost;
}

interface Poses {
  at: ServerMs;
  world: WorldRecord;
  room: RoomRecord;
  fish: FishNews[];
  added?: ViewFish[];
}

/** The same record as a plain type: only those pass for the battle's records, which may hold other fields too. */
type Plain<Record> = Record extends object ? { [Field in keyof Record]: Plain<Record[Field]> } : Record;

/** What the projection beside this client sends, by event. Nothing reads the presentations that come by themselves. */
type Bodies = {
  [Packet in PymRoomPacket as Exclude<Packet['event'], 'source.pymFeature'>]: Plain<Packet['body']>;
} & { snapshot: Plain<PymEntrySnapshot> };

/**
 * The mapped type ties each handler to the body of its own event. That tie is lost in
 * receiveBattle, where the event is a plain string.
 */
const HANDLERS: { readonly [Event in keyof Bodies]: (body: Bodies[Event]) => void } = {
  snapshot: install,
  poses: applyPoses,
  'source.spawn': applySpawn,
  world: applyWorldEvent,
  feature: applyFeature,
  launch,
  impact,
};

/** Brings the battle in line with a packet of its room. */
export function receiveBattle(event: string, body: Fields): void {
  // Events without a handler are ignored. hasOwn also keeps names that every object inherits, such
  // as toString, from being taken for one.
  if (Object.hasOwn(HANDLERS, event)) (HANDLERS as Readonly<Record<string, (body: unknown) => void>>)[event]!(body);
}

/**
 * Fish that are already known are left as they are, so a repeated spawn neither resets them nor
 * lets a boss enter twice. The result names the new ones even if adding one of them failed.
 */
function addNew(fish: readonly ViewFish[] = [], at: ServerMs): ViewFish[] {
  const unknown = fish.filter(({ id }) => !driver.fish.has(id));
  for (const each of unknown) attempt(() => addFish(each, at));
  return unknown;
}

function applySpawn({ at, fish }: { at: ServerMs; fish?: ViewFish[] }): void {
  const added = addNew(fish, at);
  for (const { id, generation, species, bornAt } of added) {
    const symbolId = BOSSES.get(species);
    if (symbolId === undefined) continue;
    // The generation is part of the id, so the same fish id in a new generation makes a different
    // event.
    enterBoss(
      { id: `keel-spawn:${id}:${generation}`, kind: 'boss-enter', symbolId, at: bornAt },
      at,
      species === ABYSS,
    );
  }
}

/** Nobody sees it in a hidden page, where no frame would end it. */
function enterBoss(event: WorldEvent, at: ServerMs, silencesMusic: boolean): void {
  const { specials, pymAudio } = driver.scene?.parts ?? {};
  if (isHidden()) return;
  attempt(() => {
    // The music pauses only when the entrance reports a duration, and for just that long.
    const duration = specials?.world(event, at);
    if (duration && silencesMusic) pymAudio?.pauseBackground(duration, at);
  });
}

function applyWorldEvent(event: WorldEvent): void {
  const now = serverTime();
  // An event that is 4999 ms old still plays, one of 5000 ms doesn't. The receipt is asked first,
  // even for an event that turns out to be too late.
  if (!calls.receipt(`world:${event.id}`) || now - event.at >= FRESH_MS) return;
  enterBoss(event, now, true);
  if (event.kind === 'boss-enter') {
    attempt(() => driver.scene?.parts.announcement?.play('boss', event.name ?? '', performance.now()));
  }
  if (event.kind === 'tide-warning') attempt(() => warnOfTide(event, now));
}

function warnOfTide(event: WorldEvent, now: ServerMs): void {
  const { parts = {}, view } = driver.scene ?? {};
  // If the transition takes the event, the ground mark is let go and the tide is heard. Otherwise
  // only rooms without a pack announce it, with the fixed phrase cut from its name.
  if (parts.pymTransition?.event(event, now)) {
    parts.ombrelAim?.releaseGround(performance.now());
    parts.pymAudio?.world(event, now);
  } else if (!view?.pymPack) {
    parts.announcement?.play('tide', (event.name ?? '').replace('即将来临', ''), performance.now());
  }
}

function applyPoses({ at, world, room, fish: poses, added }: Poses): void {
  state.worldState = world;
  attempt(() => driver.scene?.parts.specials?.setDirected(world.directedCase));
  const present = new Set(poses.map(({ id }) => id));
  // The poses are the full list of living fish: whatever they don't name is removed. An empty list
  // therefore clears the table.
  for (const id of driver.fish.keys()) if (!present.has(id)) attempt(() => removeFish(id));
  // After the removal and before the moves, so that new fish get their pose from this same packet.
  addNew(added, at);
  state.clockOffset = serverClock.follow(at, performance.now());
  // The old room is handed over too, because the magazines that the client keeps must outlast the
  // packet's members.
  state.room = keepMagazines(room, state.room);
  for (const pose of poses) {
    const fish = driver.fish.get(pose.id);
    if (fish) moveFish(fish, pose, at);
  }
  // Last, since it has to see the new room.
  updateMembers();
}

function moveFish(fish: BattleFish, { position, next, expiresAt, dragonFrost }: FishNews, at: ServerMs): void {
  const { data } = fish;
  const before = data.position ?? position;
  // Carries the last movement on for 30 ms. From x 600 to 603 within 15 ms the share is 2, so next
  // is 609. The lower bound of 1 avoids dividing by zero when two poses bear the same time.
  const share = AHEAD_MS / Math.max(1, at - fish.poseAt);
  fish.next = next ?? {
    x: position.x + (position.x - before.x) * share,
    y: position.y + (position.y - before.y) * share,
  };
  // Only now, because the guess above needs the old position; the same goes for poseAt below.
  data.position = position;
  if (expiresAt !== undefined) data.expiresAt = expiresAt;
  if (dragonFrost !== undefined) data.dragonFrost = dragonFrost;
  fish.poseAt = at;
}

function applyFeature(body: Fields): void {
  const { packBonus, specials } = driver.scene?.parts ?? {};
  // A body without a packId belongs to the wheel; any other goes to the pack's bonus as a list of
  // one.
  if (body.packId === undefined) specials?.wheel(body);
  else packBonus?.sync([body]);
}
