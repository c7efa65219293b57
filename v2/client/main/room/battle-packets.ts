/*
 * Applies the server's packets about fish, world events and room features to the battle and the
 * shared state. Spawns and poses add fish through the same filter, so one that the battle already
 * holds isn't added again; poses also remove fish and carry the world, the room and the server's
 * time. Boss entries reach the effects from a spawn or from a world event. Without a battle the
 * effects are skipped, but poses still update the state.
 */
import type { Fields } from '../../../src/primitives';
import type { ServerMs } from '../../../src/records/authority';
import type { Point } from '../../../src/records/geometry';
import type { FishFrost, ViewFish } from '../../../src/records/view-fish';
import { attempt } from '../attempt';
import { calls } from '../calls';
import { receipt } from './receipts';
import { serverClock } from '../server-clock';
import { state, type PymFishActor, type RoomRecord, type WorldEvent, type WorldRecord } from '../state';

/** A world event that comes later than this has missed its moment. */
const FRESH_MS = 5000;
/** How far ahead a pose tells where its fish will be. */
const AHEAD_MS = 30;

const ABYSS = 'dragon7001_102';
const BOSSES: ReadonlyMap<string, number> = new Map([
  ['dragon7001_104', 104],
  [ABYSS, 102],
]);

interface FishPose {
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
  fish: FishPose[];
  added?: ViewFish[];
}

const serverNow = (): ServerMs => Date.now() + state.clockOffset;

function addNew(fish: readonly ViewFish[] | undefined, at: ServerMs): ViewFish[] {
  // The list is settled before the first fish is added, so the caller gets just those that were
  // new.
  const unknown = (fish ?? []).filter(({ id }) => !state.battle?.fish.has(id));
  for (const each of unknown) attempt(() => calls.addFish(each, at));
  return unknown;
}

export function applySpawn(body: Fields): void {
  const { at, fish } = body as unknown as Pick<Poses, 'at'> & { fish?: ViewFish[] };
  const added = addNew(fish, at);
  if (state.battle?.view.pymPack !== 7001) return;
  for (const { id, generation, species, bornAt } of added) {
    const symbolId = BOSSES.get(species);
    if (symbolId === undefined) continue;
    // Fish f1 in generation 2 gives the id keel-spawn:f1:2. The event is dated by the fish's
    // birth, not by the packet.
    const event = { id: `keel-spawn:${id}:${generation}`, kind: 'boss-enter', symbolId, at: bornAt };
    attempt(() => enterBoss(event, at, species === ABYSS));
  }
}

function enterBoss(event: WorldEvent, at: ServerMs, silencesMusic: boolean): void {
  const { specials, pymAudio } = state.battle?.effects ?? {};
  const duration = specials?.world(event, at);
  if (duration && silencesMusic) pymAudio?.pauseBackground(duration, at);
}

export function applyWorldEvent(body: Fields): void {
  const event = body as unknown as WorldEvent;
  const now = serverNow();
  // An event 4999 ms old still plays, one of 5000 ms doesn't. One dated ahead of the estimated
  // server time passes.
  if (!receipt(`world:${event.id}`) || now - event.at >= FRESH_MS) return;
  if (state.worldState?.gamePack === 'dragon7001-v1') attempt(() => enterBoss(event, now, true));
  const { effects } = state.battle ?? {};
  if (event.kind === 'boss-enter') effects?.announcement?.play('boss', event.name ?? '', Date.now());
  if (event.kind === 'tide-warning') warnOfTide(event, now);
}

function warnOfTide(event: WorldEvent, now: ServerMs): void {
  const { effects = {}, view } = state.battle ?? {};
  // The transition has the first say. If it doesn't take the event, only a view without a pack
  // announces the tide in words.
  if (effects.pymTransition?.event(event, now)) {
    if (view?.pymPack === 7001) effects.ombrelAim?.releaseGround(Date.now());
    effects.pymAudio?.world(event, now);
  } else if (!view?.pymPack) {
    effects.announcement?.play('tide', (event.name ?? '').replace('即将来临', ''), Date.now());
  }
}

export function applyPoses(body: Fields): void {
  const { at, world, room, fish: poses, added } = body as unknown as Poses;
  state.worldState = world;
  const { effects, fish } = state.battle ?? {};
  attempt(() => effects?.specials?.setDirected(world.directedCase));
  const present = new Set(poses.map(({ id }) => id));
  // The list of poses counts as complete: a fish without a pose in it leaves the battle.
  for (const id of fish?.keys() ?? []) if (!present.has(id)) attempt(() => calls.removeFish(id));
  addNew(added, at);
  state.clockOffset = serverClock.follow(at, Date.now());
  state.room = keepMagazines(room, state.room);
  for (const pose of poses) {
    const actor = fish?.get(pose.id);
    if (actor) movePymFish(actor, pose, at);
  }
  calls.updateMembers();
}

/** A member that a record says nothing new of keeps the free shots that he had. */
export function keepMagazines(room: RoomRecord, before: RoomRecord | undefined): RoomRecord {
  // The test is for the key, not its value, so a magazine sent as null still replaces the known
  // one. A session not seen before gets undefined.
  const members = room.members.map((member) => {
    if ('magazine' in member) return member;
    const known = before?.members.find(({ sessionId }) => sessionId === member.sessionId);
    return { ...member, magazine: known?.magazine };
  });
  return { ...room, members };
}

function movePymFish(actor: PymFishActor, { position, next, expiresAt, dragonFrost }: FishPose, at: ServerMs): void {
  const { data } = actor;
  const before = data.position ?? position;
  // With 100 ms between poses the share is 0.3, so a step of 10 puts the next point 3 further on.
  // The floor of 1 prevents a division by zero when two poses bear the same time.
  const share = AHEAD_MS / Math.max(1, at - actor.poseAt);
  actor.next = next ?? {
    x: position.x + (position.x - before.x) * share,
    y: position.y + (position.y - before.y) * share,
  };
  // Written only after the next point is worked out, which needs the old position.
  data.position = position;
  if (expiresAt !== undefined) data.expiresAt = expiresAt;
  if (dragonFrost !== undefined) data.dragonFrost = dragonFrost;
  actor.poseAt = at;
}

export function applyFeature(body: Fields): void {
  const { packBonus, specials } = state.battle?.effects ?? {};
  if (body.packId === undefined) specials?.wheel(body);
  else packBonus?.sync([body]);
}
