/*
 * Shows the medal with the winnings of a scratch card: a label board posed by clips, with turning
 * lights behind it and particle bursts upon it. Reading gathers the clips, the board's art, the
 * light's settings and the bursts from one prefab. Mounting picks the plain or the critical clips
 * and returns a view whose whole look is set by calling draw with its age in milliseconds. Each
 * draw first poses the board, then writes the amount, then moves the lights and bursts, since the
 * clips decide which of the bursts are visible.
 */
import { SceneNode } from '../../../../../engine/index';
import { MIRROR7011_MEDAL_CLIPS } from '../../../../src/mirror7011/art/specials';
import type { M7011AssetRef } from '../../../../src/mirror7011/art/asset';
import type { Mirror7011Special } from '../../../../src/mirror7011/records';
import type { M7011Timeline } from '../../../../src/packages/model';
import type { AssetDocument } from '../../../../src/packages/model/asset-source';
import { componentsOf } from '../../../../src/packages/model/prefab/prefab';
import { numberOr } from '../../../../src/packages/model/records';
import { NO_TURN, ORIGIN } from '../../../../src/packages/model/space/vector';
import { mix } from '../../../../src/presentation/easing';
import { fail, requireValue } from '../../../../src/primitives';
import { rgba, type Rgba } from '../../../kit/prefab/values';
import { drawTurned } from '../../../kit/picture/particles';
import type { M7011Sprite } from '../package/letters';
import type { M7011Loader } from '../package/M7011Loader';
import { nodeNamed } from '../package/prefab-nodes';
import { readM7011Symbol104Embedded } from '../particles/feature-sets';
import { M7011BattleEmitters, type M7011Burst } from '../particles/M7011BattleEmitters';
import type { EmbeddedSet } from '../particles/M7011EmbeddedParticles';
import type { ParticleEye } from '../particles/ParticleSheet';
import { mountLabelBoard } from './label-board';
import { moneyText } from '../../../../src/numeric/money';
import type { BoardArt } from './table-bonus';
import { hex, lengthOf, PrefabParts, readM7011Ui, type M7011UiArt } from './ui-art';

/** Particles that stay where they are, and only turn, grow and change their colour. Times are seconds. */
export interface M7011ScratchParticleArt {
  readonly sprite: M7011Sprite;
  /**
   * Births in a second; the time between two is one divided by this.
   */
  readonly rate: number;
  readonly life: number;
  /**
   * The most that are alive at once.
   */
  readonly capacity: number;
  readonly startSize: number;
  readonly endSize: number;
  /** Degrees, each with how much it may differ. */
  readonly startSpin: readonly [number, number];
  readonly endSpin: readonly [number, number];
  readonly start: Rgba;
  readonly end: Rgba;
  readonly isAdded: boolean;
}

/** The medal that shows what a scratch card has won. */
export interface M7011ScratchMedalArt {
  readonly art: M7011UiArt;
  readonly clips: Readonly<Record<'in' | 'idle' | 'out' | 'exIn' | 'exIdle' | 'exOut', M7011Timeline>>;
  readonly particle: M7011ScratchParticleArt;
  readonly bursts: EmbeddedSet;
}

const LIGHT = 'Light_BG_FX';
const FONT = 'Battle_WinMedal_FNT';

export async function readScratchMedal(
  loader: M7011Loader,
  ref: M7011AssetRef,
  isOther: boolean,
): Promise<M7011ScratchMedalArt> {
  const document = await loader.prefab(ref);
  const names = MIRROR7011_MEDAL_CLIPS;
  // The order matters: the clips are taken apart by position below. The other medal has a smaller
  // entry for critical wins and shares the remaining names.
  const wanted = [names.in, names.idle, names.out, isOther ? names.exSmallIn : names.exIn, names.exIdle, names.exOut];
  const read = await new PrefabParts(loader, ref, [document]).clips(wanted, 'M7011_SCRATCH_MEDAL_CLIP:');
  const [first, idle, out, exIn, exIdle, exOut] = wanted.map((name) => read.get(name)!);
  const [art, particle, bursts] = await Promise.all([
    readM7011Ui(loader, document, { clips: [...read.values()] }),
    readM7011ScratchParticle(loader, document),
    readM7011Symbol104Embedded(loader, ref),
  ]);
  return {
    art,
    particle,
    bursts,
    clips: { in: first!, idle: idle!, out: out!, exIn: exIn!, exIdle: exIdle!, exOut: exOut! },
  };
}

const ADDED = [770, 1];

async function readM7011ScratchParticle(
  loader: M7011Loader,
  document: AssetDocument,
): Promise<M7011ScratchParticleArt> {
  // Without such a component the settings are empty, and the check below then fails.
  const data = componentsOf(document, nodeNamed(document, LIGHT), 'cc.ParticleSystem2D')[0]?.data ?? {};
  const number = (field: string, otherwise: number) => numberOr(data[field], otherwise);
  const picture = document.dependencies[data._spriteFrame as number]?.uuid;
  // The drawing has no movement in it, so only particles that stand still are accepted. Defaults
  // count as well: a missing speed is taken as 180 and refused, a missing acceleration as 0 and
  // accepted.
  const stands =
    data._custom === true &&
    data.rotationIsDir !== true &&
    !number('speed', 180) &&
    !number('speedVar', 50) &&
    !number('tangentialAccel', 0) &&
    !number('radialAccel', 0);
  if (!picture || !stands) return fail('M7011_SCRATCH_PARTICLE_CONFIGURATION');
  const rate = number('emissionRate', 10);
  // The rate is a divisor later on; at 0 no particle would ever be born.
  requireValue(rate > 0, 'M7011_SCRATCH_PARTICLE_CONFIGURATION');
  const blend = [number('_srcBlendFactor', 770), number('_dstBlendFactor', 771)];
  return {
    sprite: await loader.sprite(picture),
    rate,
    life: number('life', 1),
    capacity: number('_totalParticles', 150),
    startSize: number('startSize', 50),
    endSize: number('endSize', 0),
    startSpin: [number('startSpin', 0), number('startSpinVar', 0)],
    endSpin: [number('endSpin', 0), number('endSpinVar', 0)],
    start: rgba(data._startColor),
    end: rgba(data._endColor, [255, 255, 255, 0]),
    isAdded: blend.every((factor, i) => factor === ADDED[i]),
  };
}

/**
 * Birth in seconds, and the turn in degrees at birth and at the end of life, drawn by lot once so
 * that each light turns evenly.
 */
interface Light {
  readonly born: number;
  readonly from: number;
  readonly to: number;
}

/**
 * A spin of 90 that may differ by 30 gives something from 60 up to 120.
 */
const spinOf = ([spin, by]: readonly [number, number]) => spin + (Math.random() * 2 - 1) * by;

/** Draws such particles on a node of their own, by the milliseconds since they began. An earlier time begins anew. */
function mountM7011ScratchParticle(parent: SceneNode, art: M7011ScratchParticleArt) {
  const node = parent.add(new SceneNode('lights'));
  node.input = 'off';
  if (art.isAdded) node.blend = 'add';
  const { sprite, rate, life, capacity, start, end } = art;
  let lights: Light[] = [];
  // The first light comes one interval after the start, not at 0.
  let next = 1 / rate;
  let before = 0;
  return {
    draw(ms: number): void {
      const now = Math.max(0, ms / 1000);
      // Time went back, so the lights of the later time are dropped and births are counted from
      // the start.
      if (now < before) {
        lights = [];
        next = 1 / rate;
      }
      before = now;
      // Catches up on all births since the last draw: at rate 10, a first draw at 0.35 s makes
      // those of 0.1, 0.2 and 0.3. After a long gap, those whose life is already over are passed
      // by.
      for (; next <= now; next += 1 / rate) {
        const isAlive = now - next < life;
        // When the list is full a birth is left out, not put off.
        if (isAlive && lights.length < capacity)
          lights.push({ born: next, from: spinOf(art.startSpin), to: spinOf(art.endSpin) });
      }
      lights = lights.filter(({ born }) => now - born < life);
      node.draw.clear();
      // The oldest lie on top.
      for (const { born, from, to } of lights.slice().reverse()) {
        // The part of its life that has passed, from 0 to below 1: an age of 0.5 s in a life of 2
        // s gives 0.25. Size, colour and turn all follow it.
        const share = (now - born) / life;
        const size = mix(art.startSize, art.endSize, share);
        const color = start.map((channel, i) => mix(channel, end[i]!, share));
        const tint = hex(...color.slice(0, 3));
        const turn = -mix(from, to, share);
        drawTurned(node, sprite, 0, 0, size / sprite.width, size / sprite.height, turn, color[3]! / 255, tint);
      }
    },
    dispose: () => node.destroy(),
  };
}

/** Looks at particles of space as if they lay on a board. */
const onBoard: ParticleEye = {
  position: { ...ORIGIN, z: -1e9 },
  rotation: NO_TURN,
  // Leaves out the depth and turns y round for the stage. The third value is 1 at any depth.
  projectInto(x, y, _z, out) {
    out[0] = x;
    out[1] = -y;
    return (out[2] = 1);
  },
};

const BURSTS = ['2_Particle', '2_Particle-001'];
const GROUP = 'ScratchCard_FX';
/**
 * Milliseconds of the medal's age at which it begins to leave.
 */
const OUT_AT = 4000;

export interface M7011ScratchMedalView {
  readonly node: SceneNode;
  readonly introDuration: number;
  /** When the card below it goes, in milliseconds of its age. */
  readonly boardOut: number;
  draw(ageMs: number): void;
  dispose(): void;
}

/** Nothing where the package has no such medal. */
export function mountM7011ScratchMedal(
  parent: SceneNode,
  { fonts, tableBonus }: BoardArt,
  { totalReward, sourceResult }: Pick<Mirror7011Special, 'totalReward' | 'sourceResult'>,
  amountScale: number,
  other = false,
): M7011ScratchMedalView | undefined {
  const medal = tableBonus.medals.get(other);
  if (!medal) return undefined;
  const { clips, bursts } = medal;
  // Card type 3 takes the second set of clips and may show two amounts, one after the other.
  const isCritical = sourceResult.cardType === 3;
  const [intro, idle, out] = isCritical ? [clips.exIn, clips.exIdle, clips.exOut] : [clips.in, clips.idle, clips.out];
  // The clips are left empty because mounting the board doesn't read them; draw passes them to the
  // view itself.
  const board = { art: medal.art, clips: new Map(), font: FONT };
  const { node, view, labels } = mountLabelBoard(parent, fonts, board, [0, 0], 1, '');
  // Its clips scale what lies below.
  if (other) node.scale(0.8);
  const lightPlace = view.node(`Medal_All/${LIGHT}`);
  // Without that node the medal is shown without lights.
  const lights = lightPlace && mountM7011ScratchParticle(lightPlace, medal.particle);
  const group = view.node(GROUP);
  const sparks = BURSTS.flatMap((name) => {
    const emitter = bursts.get(name);
    const anchor = view.node(`${GROUP}/${name}`);
    const player = emitter && new M7011BattleEmitters([emitter], { duration: 5000, stopWhenDrained: true });
    // A burst needs both its emitter and its node; a pair lacking either is left out.
    return player && anchor ? [{ player, anchor, effect: undefined as M7011Burst | undefined, born: 0 }] : [];
  });
  const introDuration = lengthOf(intro);
  const eventAt = (name: string) => intro.events.find((event) => event.name === name)?.at;
  // Without the event the change is at 0, so the full reward is shown from the start.
  const changeAt = eventAt('changeScore') ?? 0;
  const plain = sourceResult.winWithoutMultiplier;
  // Matches the empty text the board was mounted with, so the first amount is written.
  let shown = '';
  const mounted: M7011ScratchMedalView = {
    node,
    introDuration,
    boardOut: eventAt('boardOut') ?? introDuration,
    draw(ageMs) {
      if (ageMs < introDuration) view.tick(intro, ageMs);
      else if (ageMs < OUT_AT) view.tickAfter(intro, idle, (ageMs - introDuration) % Math.max(1, lengthOf(idle)));
      else view.tickAfter(intro, out, ageMs - OUT_AT);
      // A critical win first shows the amount without its multiplier, if the source gives it as
      // text, and changes to the full reward at the event.
      const units = isCritical && ageMs < changeAt && typeof plain === 'string' ? plain : totalReward;
      const amount = moneyText(units, amountScale);
      // Labels are rewritten only when the text differs.
      if (amount !== shown) for (const write of labels.values()) write(amount);
      shown = amount;
      lights?.draw(ageMs);
      for (const spark of sparks) {
        // Looks at visibility after the clip has set it. A missing group counts as visible.
        const isOn = spark.anchor.visible && (group?.visible ?? true);
        if (!isOn) {
          // Once hidden, the burst is thrown away, so that it starts afresh when its node is shown
          // again.
          spark.effect?.node.destroy();
          spark.effect = undefined;
        } else if (!spark.effect) {
          spark.effect = spark.player.burst(ORIGIN);
          // Bursts count time from their own start, not from the medal's.
          spark.born = ageMs;
          spark.anchor.add(spark.effect.node);
        }
        spark.effect?.draw(onBoard, ageMs - spark.born, true);
      }
    },
    dispose() {
      // The players are held apart from the board's nodes, so they are released on their own.
      for (const { player } of sparks) player.dispose();
      node.destroy();
    },
  };
  // Before its entry it would lie there whole, and without an amount.
  mounted.draw(0);
  return mounted;
}
