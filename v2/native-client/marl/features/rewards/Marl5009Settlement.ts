/*
 * Shows beside a cannon, for about three seconds, what a fish or a feature paid its player. The
 * art is loaded once, and the mount it yields builds a settlement on a given layer. There, show
 * checks an entry, builds a hidden node with its movers and puts it on the list. Each draw then
 * works from the age of the entries: it places, pops and fades the badges and destroys those that
 * are too old. Without a draw a new badge stays hidden. The curve for the room's swell stands
 * apart, as a plain function of age.
 */
import { SceneNode, type Point } from '../../../../../engine/index';
import { SETTLEMENT_ART, settlementIcon } from '../../../../src/mirror-marl/art/pearls';
import { isInteger } from '../../../../src/primitives';
import type { ServerMs, UnitText } from '../../../../src/records/authority';
import type { VexaSpine38 } from '../../../kit/skeleton';
import type { PaintNumber } from '../../art/label-atlas';
import type { MarlVexaArt } from '../../art/MarlVexaArt';
import type { MakeSprite } from '../../art/sprites';
import { coins } from '../../../../src/numeric/money';
import { backIn } from '../../../../src/presentation/easing';
import { isPaid } from '../amounts';
import { ramp, share } from '../motion';
import type { Mounts } from '../Mounts';
import { drawStamp, readStamps, type Stamps } from './stamp';

/** A badge beside a player's cannon that tells what he was paid. */
export interface Marl5009SettlementEntry {
  readonly uid: string;
  readonly type: number;
  readonly units: UnitText;
  /**
   * Ages are counted from here, on the same clock that draw is given. An entry may lie in the
   * future: its badge waits unseen until then.
   */
  readonly at: ServerMs;
  /**
   * Taken as it is if it names one of the three places, even when another badge stands there.
   * Otherwise a free place is sought.
   */
  readonly slot?: number;
  readonly zOrder?: number;
  /**
   * Left out, it counts as 1: no stamp and no critical skeleton.
   */
  readonly forceMulti?: number;
}

export interface SeatPlace {
  /** The cannon's base on the screen. */
  readonly point: Point;
  /**
   * Turns the offsets over, so that badges go down from an upper cannon and up from a lower one.
   */
  readonly upper: boolean;
  readonly own: boolean;
  /** On the screen. */
  readonly index: number;
}

export interface RewardScene {
  seat(uid: string): SeatPlace | undefined;
  scale(): number;
  /** One of the player's own badges has come: the room swells. */
  pulse(at: ServerMs): void;
}

/** Badges of features; those of fish have the fish's own number. */
export const marl5009SettlementType = { bomb: 10_000, wheel: 10_001, pearl: 10_002 } as const;
type Feature = keyof typeof marl5009SettlementType;
/**
 * The cast keeps the names typed, since Object.entries gives plain strings. Loading uses the same
 * names as keys into SETTLEMENT_ART, so a new feature needs its art under its own name there.
 */
const FEATURES = Object.entries(marl5009SettlementType) as readonly (readonly [Feature, number])[];

const RARE: readonly number[] = [101, 102, 103, 106, 107, 108, 109, 110, 1001];
const hasIcon = (type: number) => isInteger(type, 10, 50) || RARE.includes(type);

/** From the cannon towards the middle of the screen. */
const SLOTS: readonly Point[] = [
  { x: 0, y: 288 },
  { x: -158, y: 232 },
  { x: 158, y: 232 },
];
/**
 * Must outlast delay and fade together. A feature's badge has faded at 100 + 2300 + 500 = 2900 ms,
 * before its node is destroyed at 3100.
 */
const LIVES_MS = 3100;
const FADES_MS = 2300;
/** Badges of features come a little later and further away, and are larger. */
const FEATURE = { delay: 100, rise: 80, scale: 1.5 } as const;
/**
 * The stamp starts where fillFish writes the amount, at (0, 89), and ends up to the right of it,
 * tilted.
 */
const STAMP_WAY = { from: { x: 0, y: 89, rotation: 0, scale: 0 }, to: { x: 72, y: -100, rotation: 30 } } as const;
/** By how many times it pays: how far a stamp's middle lies below the point that moves. */
const STAMP_BELOW: Readonly<Record<number, number>> = { 3: 27, 7: 26, 10: 23 };
/**
 * The same age at which drawStamp begins to grow the stamp, so both start together.
 */
const CRITICAL_AT = 100;

interface BadgeArt {
  readonly iconGround: MakeSprite;
  readonly moneyGround: MakeSprite;
  readonly icons: ReadonlyMap<string, MakeSprite>;
  readonly digits: PaintNumber;
  readonly features: ReadonlyMap<number, { readonly make: () => VexaSpine38; readonly animation: string }>;
  readonly stamps: Stamps;
  readonly critical: () => VexaSpine38;
}

interface Badge {
  readonly entry: Marl5009SettlementEntry;
  readonly slot: number;
  readonly isFeature: boolean;
  readonly node: SceneNode;
  /** What moves on it, by its age. */
  readonly movers: readonly ((age: number) => void)[];
}

export async function prepareMarl5009Settlement(art: MarlVexaArt): Promise<Mounts<Marl5009Settlement, RewardScene>> {
  const source = SETTLEMENT_ART;
  // The names follow the order of the promises, with the features last because the rest element
  // gathers however many there are. One failed load rejects the whole preparation.
  const [iconGround, moneyGround, icons, digits, stamps, critical, ...features] = await Promise.all([
    art.prepareSprite(source.iconGround),
    art.prepareSprite(source.moneyGround),
    art.prepareAtlasSprites(source.fishIcons),
    art.prepareLabelAtlas(source.digits),
    readStamps(art, source.stamps),
    art.prepareSpine(source.critical.skeleton),
    ...FEATURES.map(async ([name, type]) => {
      const { skeleton, animation } = source[name];
      return [type, { make: await art.prepareSpine(skeleton), animation }] as const;
    }),
  ]);
  const ready = { iconGround, moneyGround, icons, digits, stamps, critical, features: new Map(features) };
  return { mount: (layer, scene) => new Marl5009Settlement(layer, ready, scene) };
}

/** Badges beside the cannons that tell what each player was paid, up to three at a time. */
export class Marl5009Settlement {
  private readonly layer: SceneNode;
  private badges: Badge[] = [];

  constructor(
    parent: SceneNode,
    private readonly art: BadgeArt,
    private readonly scene: RewardScene,
  ) {
    this.layer = parent.add(new SceneNode('settlement'));
    this.layer.input = 'off';
  }

  /** False for what has no badge. */
  show(entry: Marl5009SettlementEntry): boolean {
    // Refuses a player without a seat, an amount that does not count as paid, and a type with
    // neither feature art nor an icon. Nothing has been built by then, so a refusal leaves no
    // trace.
    const { uid, type, units, at, zOrder } = entry;
    const seat = this.scene.seat(uid);
    const isFeature = this.art.features.has(type);
    if (!seat || !isPaid(units) || !(isFeature || hasIcon(type))) return false;
    const node = new SceneNode('badge');
    node.visible = false;
    // Without a given order, a newer badge lies above those still listed: with two on the list it
    // gets 3.
    node.z = zOrder ?? this.badges.length + 1;
    const movers = isFeature ? this.fillFeature(node, entry) : this.fillFish(node, entry);
    // The slot is worked out before the push, so a badge does not find its own place taken.
    this.badges.push({ entry, slot: this.slotFor(entry), isFeature, node, movers });
    this.layer.add(node);
    if (seat.own) this.scene.pulse(at);
    return true;
  }

  private slotFor({ uid, slot }: Marl5009SettlementEntry): number {
    if (slot !== undefined && SLOTS[slot]) return slot;
    // Only this player's badges count, as places are relative to his own cannon. With 0 and 2 held
    // he gets 1. With all three held, one of the side places is picked at random and two badges
    // overlap.
    const held = new Set(this.badges.filter(({ entry }) => entry.uid === uid).map((badge) => badge.slot));
    const free = SLOTS.findIndex((_, i) => !held.has(i));
    return free >= 0 ? free : 1 + Math.floor(Math.random() * 2);
  }

  private write(node: SceneNode, units: string, x: number, y: number): void {
    this.art.digits(node.add(new SceneNode('amount')).at(x, y), coins(units), 36);
  }

  private fillFeature(node: SceneNode, { type, units }: Marl5009SettlementEntry) {
    // The entry is there, because show sends only types found in this map.
    const { make, animation } = this.art.features.get(type)!;
    const movers = [played(node, make(), animation, true, FEATURE.delay)];
    this.write(node, units, -7, 100);
    return movers;
  }

  private fillFish(node: SceneNode, { type, units, forceMulti = 1 }: Marl5009SettlementEntry) {
    const { iconGround, moneyGround, icons, stamps, critical } = this.art;
    node.add(iconGround());
    const icon = icons.get(settlementIcon(type))?.();
    // The taller the icon, the higher it sits: y plus half its height stays 60.3, so a height of
    // 40 gives y = 40.3. Without an icon the badge still tells the amount.
    if (icon) node.add(icon).at(0, 60.3 - icon.height / 2);
    node.add(moneyGround()).at(0, 91);
    this.write(node, units, 0, 89);
    if (forceMulti === 1) return [];
    const movers = [played(node, critical(), SETTLEMENT_ART.critical.animation, false, CRITICAL_AT, 69)];
    // Not every multiple has a picture. One without it still plays the critical skeleton.
    const stamp = stamps.get(forceMulti)?.();
    if (stamp) {
      node.add(stamp).pivot(0, -(STAMP_BELOW[forceMulti] ?? 0));
      movers.push((age) => drawStamp(stamp, age, STAMP_WAY));
    }
    return movers;
  }

  /** The point of a slot beside a player's cannon. */
  flightTarget(uid: string, slot: number): Point | undefined {
    // Leaves out the extra rise that features get. Undefined if the player has no seat or the slot
    // is not 0, 1 or 2.
    return this.placeOf(uid, slot, 0);
  }

  private placeOf(uid: string, slot: number, rise: number): Point | undefined {
    const seat = this.scene.seat(uid);
    const offset = SLOTS[slot];
    if (!seat || !offset) return undefined;
    const scale = this.scene.scale();
    const { x, y } = seat.point;
    // For an upper cannon at (400, 20) and scale 1, slot 1 gives (242, 252). A feature in slot 0
    // comes to 20 + 288 + 80 = 388.
    return { x: x + offset.x * scale, y: y + (seat.upper ? 1 : -1) * (offset.y + rise) * scale };
  }

  draw(at: ServerMs): void {
    // Drops and destroys in one pass, so no destroyed node stays on the list. Badges with a
    // negative age are kept but not drawn.
    this.badges = this.badges.filter((badge) => {
      const age = at - badge.entry.at;
      if (age >= LIVES_MS) badge.node.destroy();
      else if (age >= 0) this.drawBadge(badge, age);
      return age < LIVES_MS;
    });
  }

  private drawBadge({ entry, slot, isFeature, node, movers }: Badge, age: number): void {
    // Looked up again at each draw, so a badge follows its seat when the layout changes, and hides
    // while the player has none.
    const place = this.placeOf(entry.uid, slot, isFeature ? FEATURE.rise : 0);
    const shown = age - (isFeature ? FEATURE.delay : 0);
    node.alpha = 1 - share(shown - FADES_MS, 500);
    node.visible = !!place && shown >= 0 && node.alpha > 0;
    if (!place || !node.visible) return;
    node.at(place.x, place.y).scale(pop(shown) * this.scene.scale() * (isFeature ? FEATURE.scale : 1));
    // Movers get the age since the entry, without the feature's delay taken off, because played
    // compares it with its own start.
    for (const move of movers) move(age);
  }

  dispose(): void {
    this.layer.destroy();
    this.badges = [];
  }
}

/** Adds a skeleton that begins once the badge is old enough. */
function played(node: SceneNode, actor: VexaSpine38, animation: string, loop: boolean, from: number, y = 0) {
  node.add(actor.node).at(0, y);
  actor.node.visible = false;
  let drawnAt: number | undefined;
  // The first draw at or after the start only begins the animation, and later ones tick by the
  // time since the last draw. With a start of 100 and draws at 106 and 122, it begins at 106 and
  // ticks 0.016 s at 122. A late first draw therefore skips nothing.
  return (age: number): void => {
    if (age < from) return;
    if (drawnAt === undefined) actor.play(animation, loop);
    else actor.tick((age - drawnAt) / 1000);
    actor.node.visible = true;
    drawnAt = age;
  };
}

/**
 * Grows to 1.1 by 170 ms, dips to 0.9 by 230 and settles at 1 by 300. Each piece starts at the
 * value where the last one ended, so the size does not jump.
 */
function pop(age: number): number {
  if (age < 170) return ramp(0, 1.1, age, 170);
  return age < 230 ? ramp(1.1, 0.9, age - 170, 60) : ramp(0.9, 1, age - 230, 70);
}

/** The room swells twice when one of the player's own badges comes. */
export function marl5009SettlementPulse(age: number): number {
  // Written as a negation so that NaN also gives 1, the size at rest.
  if (!(age > 0 && age < 400)) return 1;
  const beat = age % 200;
  return beat < 100 ? 1 + 0.05 * backIn(beat / 100) : ramp(1.05, 1, beat - 100, 100);
}
