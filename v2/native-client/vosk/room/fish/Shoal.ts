import { SceneNode, type Point } from '../../../../../engine/index';
import { reachesInto } from '../../../../src/combat/fishingGeometry';
import type { ServerMs } from '../../../../src/records/authority';
import { headingFor } from '../../../../src/vosk/facing';
import { radiusOf } from '../../../../src/vosk/lockable';
import { isPoint, toRadians } from '../../../../src/vosk/numbers';
import { fishKey, type FishIdentity } from '../../../../src/vosk/page/fish-key';
import type { VoskSourceId } from '../../../../src/vosk/products';
import type { VoskScene, VoskSceneFish } from '../../../../src/vosk/records';
import type { VoskBossLifecycle } from '../../../../src/vosk/room-state';
import type { FishArt } from '../../art/fish/fish-art';
import { clamp, STAGE, STAGE_MARGIN } from '../../art/stage';
import { Faults } from '../../../room/RoomPart';
import type { VoskGame } from '../../games';
import type { FishDress } from './FishPainter';
import { place } from '../stage/PondView';
import { PUFFER } from './brann-fish';
import { actorPosition, type VoskFishActor } from './FishActor';
import { FishPainter } from './FishPainter';
import { growUp } from './growth';
import { swimOff } from './retreat';
import { keepPose, PoseClock, sampleFishPose } from './poses';

const BLEND_MS = [20, 160] as const;
/** States that were made before a fish went must not bring it back. */
const GONE_MS = 4000;

/** The fish of the pond: they come, swim and go as the authority's states say. */
export class Shoal {
  /** In the order in which they came. */
  readonly actors = new Map<string, VoskFishActor>();
  /** A formation was announced. Some authorities list its fish only when they are born. */
  awaitsFormation = false;
  private readonly gone = new Map<string, number>();
  private readonly clock = new PoseClock();
  private readonly painter: FishPainter;
  private readonly faults = new Faults();
  /** The server's time of the latest state. */
  private installedAt: ServerMs | undefined;

  constructor(
    private readonly layer: SceneNode,
    private readonly art: FishArt,
    private readonly game: Pick<
      VoskGame,
      'isWide' | 'fishOrder' | 'blendsFish' | 'uprightFish' | 'guidesBoss' | 'retreat'
    >,
    private readonly play: (sound: string | undefined) => void,
    isTurned = false,
    private readonly dress?: FishDress,
  ) {
    this.painter = new FishPainter(art, game.uprightFish, isTurned, dress);
  }

  find(fish: FishIdentity): VoskFishActor | undefined {
    return this.actors.get(fishKey(fish));
  }

  /** `bossComes`: the fish that make room for it swim off, as those do that a formation drives away. */
  install({ fish, at, bossLifecycle, gameType }: VoskScene, now: number, bossComes = false): void {
    const { blendsFish, guidesBoss } = this.game;
    if (blendsFish) this.clock.observe(at, now);
    const boss = guidesBoss ? bossLifecycle : undefined;
    // Births come with a state of their own, of the same time: it says nothing new of how the others swim.
    const isRepeat = at === this.installedAt;
    this.installedAt = at;
    const isFormationHere = fish.some(({ vosk }) => vosk.formationId !== undefined);
    const retreats = bossComes || isFormationHere || this.awaitsFormation;
    if (isFormationHere) this.awaitsFormation = false;
    const present = new Set<string>();
    for (const row of fish) {
      const { position, elapsedMs } = row.vosk;
      if (!isPoint(position) || !Number.isFinite(elapsedMs)) continue;
      const key = fishKey(row);
      present.add(key);
      if (this.gone.has(key)) continue;
      const isBoss = boss?.fishId === row.id && boss.generation === row.generation;
      const known = this.actors.get(key);
      if (known) this.update(known, row, isRepeat ? undefined : position, now, isBoss ? boss : undefined);
      else this.create(key, row, position, now, isBoss ? boss : undefined);
      const actor = this.actors.get(key);
      if (actor?.brann) keepPose(actor.brann.poses, { at, ...position, rotation: rotationOf(actor, row) });
    }
    for (const actor of this.actors.values()) {
      if (present.has(actor.key) || actor.retiredAt !== undefined) continue;
      if (!retreats || !this.retreat(actor, now, gameType)) this.destroy(actor);
    }
  }

  private create(key: string, row: VoskSceneFish, position: Point, now: number, boss?: VoskBossLifecycle): void {
    const { fishType, level, setFishId, isBonus } = row.vosk;
    const looks = this.art.fish(fishType, level, setFishId, isBonus);
    if (!looks) return;
    const node = place(this.layer.add(new SceneNode(`fish-${fishType}`)), position);
    node.z = this.game.fishOrder?.(fishType, level) ?? 0;
    const puffer = fishType === PUFFER ? { puffer: { swimLevel: level } } : undefined;
    this.actors.set(key, {
      key,
      node,
      source: row,
      position,
      from: position,
      at: now,
      delay: 1,
      frozen: false,
      snapshotDelay: delayOf(row, boss),
      looks,
      renderAge: 0,
      turned: undefined,
      drawnAt: 0,
      wendBoss: boss,
      ...(this.game.blendsFish && { brann: { poses: [], restarts: [], ...puffer } }),
    });
    this.dress?.put(this.actors.get(key)!);
  }

  private update(
    actor: VoskFishActor,
    row: VoskSceneFish,
    position: Point | undefined,
    now: number,
    boss?: VoskBossLifecycle,
  ): void {
    const { vosk } = actor.source;
    const { fishType, level, setFishId, isBonus, elapsedMs } = row.vosk;
    if (position) {
      // The boss begins each of its ways anew, far from where the last one ended.
      actor.from = boss?.pathIndex === actor.wendBoss?.pathIndex ? actorPosition(actor, now) : position;
      actor.delay = clamp(now - actor.at, ...BLEND_MS);
      actor.frozen = elapsedMs <= vosk.elapsedMs;
      Object.assign(actor, { position, at: now, snapshotDelay: delayOf(row, boss) });
    }
    if (level !== vosk.level || isBonus !== vosk.isBonus || setFishId !== vosk.setFishId) {
      actor.looks = this.art.fish(fishType, level, setFishId, isBonus) ?? actor.looks;
      actor.renderAge = 0;
      actor.node.z = this.game.fishOrder?.(fishType, level) ?? 0;
    }
    if (fishType === PUFFER && level > vosk.level) growUp(actor, row, now, this.play);
    Object.assign(actor, { source: row, wendBoss: boss });
  }

  /** False for a fish that nobody sees go. */
  private retreat(actor: VoskFishActor, now: number, gameType: VoskSourceId): boolean {
    const { node, source, brann, from, position } = actor;
    const { formationId, rotation, fishType } = source.vosk;
    const { x, y } = sampleFishPose(brann?.poses ?? [], this.clock.step(now)) ?? actorPosition(actor, now);
    // A wide screen shows the sea beside the pond, too.
    const beside = this.game.isWide ? Infinity : STAGE_MARGIN;
    const isSeen = node.visible && reachesInto(STAGE, { x, y }, radiusOf(gameType, fishType) + beside);
    if (!isSeen || formationId !== undefined || !Number.isFinite(rotation)) return false;
    const step = { x: position.x - from.x, y: position.y - from.y };
    const heading = headingFor(gameType, toRadians(rotation));
    const { to, ms, fades } = this.game.retreat?.({ x, y }, step) ?? swimOff({ x, y }, heading);
    actor.retreat = { at: now, duration: ms, from: { x, y }, to, ...(fades && { fades }) };
    this.retire(actor, now, ms);
    return true;
  }

  /** The fish is seen for so many ms more, and doesn't come back. */
  retire(actor: VoskFishActor, now: number, ms: number): void {
    actor.retiredAt = now + ms;
    this.gone.set(actor.key, now + GONE_MS);
  }

  destroy({ key, node, aura, growthFx, brann }: VoskFishActor): void {
    for (const each of [node, aura, growthFx, brann?.puffer?.rateLabel]) each?.destroy();
    this.actors.delete(key);
  }

  /** The room has rested until now. */
  skip(now: number): void {
    this.clock.skip(now);
  }

  /** A fish that can't be drawn goes, and the others swim on. */
  private draw(actor: VoskFishActor, now: number, renderAt: ServerMs | undefined): void {
    try {
      this.painter.draw(actor, now, renderAt);
    } catch (error) {
      this.faults.report(error);
      this.retire(actor, now, 0);
    }
  }

  tick(now: number): void {
    const renderAt: ServerMs | undefined = this.clock.step(now);
    for (const actor of this.actors.values()) {
      if (actor.retiredAt !== undefined && now >= actor.retiredAt) this.destroy(actor);
      else if (show(actor, now >= actor.at + actor.snapshotDelay)) this.draw(actor, now, renderAt);
    }
    for (const [key, until] of this.gone) if (now >= until) this.gone.delete(key);
  }
}

/** Milliseconds until a fish is seen. The boss waits for the end of its title. */
function delayOf({ vosk }: VoskSceneFish, boss: VoskBossLifecycle | undefined): number {
  if (boss && boss.phase !== 'active') return Infinity;
  return Math.max(vosk.startsInMs || 0, vosk.visibleInMs || 0);
}

function rotationOf({ brann }: VoskFishActor, { vosk }: VoskSceneFish): number {
  return Number.isFinite(vosk.rotation) ? vosk.rotation : (brann?.poses.at(-1)?.rotation ?? 0);
}

/** What belongs to a hidden fish is hidden too; the painter shows it again. */
function show({ node, aura, growthFx, brann }: VoskFishActor, isShown: boolean): boolean {
  if (node.visible === isShown) return isShown;
  for (const each of [node, aura, growthFx, brann?.puffer?.rateLabel]) if (each) each.visible = isShown;
  return isShown;
}
