/*
 * Shows a dancing fish with a coin and an amount for paid catches of certain fish, and tells the
 * caller when the next effect may follow. `receive` keeps each player's time of higher pay, which
 * is looked up when a central show is first drawn. `show` builds the nodes and stores one show per
 * uid; `draw` plays it by its age, then destroys it and calls `finished`. Ages are counted from
 * the catch's own time, so `at` must come from the same clock in every call.
 */
import { SceneNode, type Point } from '../../../../../engine/index';
import { LUCKY_COIN, LUCKY_FISH } from '../../../../src/mirror-marl/art/lucky-coin';
import { SOUND_NAMES } from '../../../../src/mirror-marl/art/sounds';
import type { MirrorMarlMessage } from '../../../../src/mirror-marl/records';
import { between } from '../../../../src/presentation/easing';
import { isRecord } from '../../../../src/primitives';
import type { ServerMs } from '../../../../src/records/authority';
import type { VexaSpine38 } from '../../../kit/skeleton';
import type { PaintNumber } from '../../art/label-atlas';
import type { MarlVexaArt } from '../../art/MarlVexaArt';
import type { MakeSprite } from '../../art/sprites';
import { isPaid, plainAmount } from '../amounts';
import { readAddition, type Addition } from '../modes/addition';
import { ramp, share } from '../motion';
import type { Mounts } from '../Mounts';
import type { Marl5009SettlementEntry, SeatPlace, RewardScene } from './Marl5009Settlement';
import { drawStamp, readStamps, type Stamps } from './stamp';

export interface LuckyCoinScene extends Omit<RewardScene, 'pulse'> {
  center(): Point;
  sound(name: string): void;
}

/** By the seat on the screen. */
const MEDIUM_HEIGHT = [72, 70, 75, 72] as const;
const SEAT_AMOUNT = [
  [-5, 64],
  [-10, 68],
  [-7, 64],
  [-9, 68],
] as const;

const AT_SEAT_MS = 2000;
const FLIGHT_MS = 300;
const STAMP_WAY = {
  from: { x: 373, y: -276, rotation: 40, scale: 2.5 },
  to: { x: 62, y: -98, rotation: -30 },
} as const;

interface LuckyArt {
  readonly medium: () => VexaSpine38;
  readonly large: () => VexaSpine38;
  readonly coin: () => VexaSpine38;
  readonly ownDigits: PaintNumber;
  readonly peerDigits: PaintNumber;
  readonly centreDigits: PaintNumber;
  readonly stamps: Stamps;
  readonly tip: TipArt;
}

interface TipArt {
  readonly icon: MakeSprite;
  readonly title: MakeSprite;
  readonly seconds: MakeSprite;
  readonly digits: PaintNumber;
}

/**
 * One running catch. `at` is the time of the catch and `length` the milliseconds from then until
 * `finished` is due.
 */
interface Show {
  readonly node: SceneNode;
  readonly at: ServerMs;
  readonly length: number;
  draw(age: number): void;
  finished(at: ServerMs): void;
}

export async function prepareMarl5009LuckyCoin(art: MarlVexaArt): Promise<Mounts<Marl5009LuckyCoin, LuckyCoinScene>> {
  const source = LUCKY_COIN;
  const [medium, large, coin, ownDigits, peerDigits, centreDigits, stamps, icon, title, seconds, digits] =
    await Promise.all([
      art.prepareSpine(source.medium),
      art.prepareSpine(source.large),
      art.prepareSpine(source.coin),
      art.prepareLabelAtlas(source.ownDigits),
      art.prepareLabelAtlas(source.peerDigits),
      art.prepareLabelAtlas(source.centreDigits),
      readStamps(art, source.stamps),
      art.prepareSprite(source.tipIcon),
      art.prepareAtlasSprite(source.tipTitle.atlas, source.tipTitle.frame),
      art.prepareSprite(source.tipSeconds),
      art.prepareLabelAtlas(source.tipDigits),
    ]);
  const tip = { icon, title, seconds, digits };
  const ready = { medium, large, coin, ownDigits, peerDigits, centreDigits, stamps, tip };
  return { mount: (layer, scene) => new Marl5009LuckyCoin(layer, ready, scene) };
}

/** Before the badge of a lucky fish: the fish dances with a coin, the player's own large ones in the middle of the screen. */
export class Marl5009LuckyCoin {
  private readonly layer: SceneNode;
  private readonly shows = new Map<string, Show>();
  /** When each player's catches pay more. */
  private readonly additions = new Map<string, Addition>();

  constructor(
    parent: SceneNode,
    private readonly art: LuckyArt,
    private readonly scene: LuckyCoinScene,
  ) {
    this.layer = parent.add(new SceneNode('lucky-coins'));
    this.layer.input = 'off';
  }

  receive({ service, cmd, body }: MirrorMarlMessage): void {
    if (service !== 21) return;
    // Command 48 sets one player's time and 47 removes it. Command 3 brings the whole list, so the
    // old entries are cleared first; otherwise players who are no longer in it would keep theirs.
    if (cmd === 48) this.addition(body);
    else if (cmd === 47) this.additions.delete(String(body.uid));
    else if (cmd === 3 && Array.isArray(body.role)) {
      this.additions.clear();
      for (const row of body.role) if (isRecord(row)) this.addition(row);
    }
  }

  private addition(row: MirrorMarlMessage['body']): void {
    const addition = readAddition(row);
    // A row without a sound addition changes nothing. Entries aren't removed when their time is
    // over, which is why `extras` compares the times itself.
    if (addition) this.additions.set(String(row.uid), addition);
  }

  /** True when it shows the catch; the badge follows at the time that `finished` gets. */
  show(entry: Marl5009SettlementEntry, finished: (at: ServerMs) => void): boolean {
    const { uid, type, units, at } = entry;
    const fish = LUCKY_FISH[type];
    const seat = this.scene.seat(uid);
    // Checked before anything is built. After false, `finished` is never called, so the caller has
    // to go on by itself.
    if (!fish || !seat || !isPaid(units)) return false;
    const before = this.shows.get(uid);
    const [first = '', next = ''] = fish.animations;
    const actor = fish.large ? this.art.large() : this.art.medium();
    // Only a large fish of the player's own goes to the middle. This choice sets the layout, the
    // length and the extras of the whole show.
    const isCentral = fish.large && seat.own;
    const lead = actor.duration(first) * 1000;
    const node = new SceneNode('lucky-coin');
    // Hidden until the first draw has given it a place.
    node.visible = false;
    const coin = this.fill(node, actor, entry, seat, isCentral);
    let movers: readonly ((age: number) => void)[] = [];
    let drawnAt: number | undefined;
    const draw = (age: number) => {
      // The seat is looked up at each draw, so the show follows it. If the player has left, the
      // node is hidden, but the show still runs out and calls `finished`.
      const current = this.scene.seat(uid);
      node.visible = !!current;
      if (!current) return;
      if (drawnAt === undefined) {
        // The messages that came with the catch have been read by now.
        if (isCentral) movers = this.extras(node, entry);
        actor.play(first, false);
        actor.queue(next, false);
        coin.play(LUCKY_COIN.coinAnimation, false);
        const [midSound, bigSound] = SOUND_NAMES.luckyCoin;
        this.scene.sound(fish.large ? bigSound : midSound);
      }
      // The first draw makes a step of 0, so animations begin at their start even when that draw
      // comes late. Later steps never go backwards.
      const step = Math.max(0, age - (drawnAt ?? age)) / 1000;
      drawnAt = age;
      actor.tick(step);
      coin.tick(step);
      for (const move of movers) move(age);
      this.place(node, current, seat.own, isCentral ? age - lead : undefined);
    };
    this.layer.add(node);
    // In the middle the first animation is followed by a flight and a fade of 300 ms each: a lead
    // of 1500 ms makes 2100 ms in all.
    this.shows.set(uid, { node, at, length: isCentral ? lead + 2 * FLIGHT_MS : AT_SEAT_MS, draw, finished });
    if (before) {
      before.node.destroy();
      // A newer catch of the same player cuts the older one short, and the older one's follow-up
      // is released at the newer time, though never before its own catch: 5000 and 5800 give 5800.
      // The new show is already stored by then.
      before.finished(Math.max(before.at, at));
    }
    return true;
  }

  /** Fish, coin and amount. In the middle the amount lies over the coin. */
  private fill(
    node: SceneNode,
    fish: VexaSpine38,
    { type, units }: Marl5009SettlementEntry,
    { own, index }: SeatPlace,
    isCentral: boolean,
  ): VexaSpine38 {
    const { art } = this;
    const coin = art.coin();
    const amount = new SceneNode('amount');
    node.add(fish.node);
    if (isCentral) {
      node.add(coin.node);
      node.add(amount).at(-13, 199);
      art.centreDigits(amount, plainAmount(units), 78);
      return coin;
    }
    // `show` has already made sure that the type is in the table. At a seat, unlike in the middle,
    // the coin is added last and lies over the amount.
    if (LUCKY_FISH[type]!.large) fish.node.at(0, -50).scale(0.6);
    else fish.node.at(0, -MEDIUM_HEIGHT[index]!);
    const [x, y] = SEAT_AMOUNT[index]!;
    node.add(amount).at(x, y);
    (own ? art.ownDigits : art.peerDigits)(amount, plainAmount(units), 50);
    node.add(coin.node);
    return coin;
  }

  /** What only large catches of the player's own have: how many times over they pay, and why. */
  private extras(node: SceneNode, { uid, type, at, forceMulti = 1 }: Marl5009SettlementEntry) {
    const addition = this.additions.get(uid);
    // What counts is the time of the catch, not of the draw: the start is included, the end is
    // not.
    if (type === 24 && addition && at >= addition.start && at < addition.end) {
      node.add(profitTip(this.art.tip, addition)).at(-26, 0);
    }
    // A multiple without a stamp gives no movers, and a missing one counts as 1.
    const stamp = this.art.stamps.get(forceMulti)?.();
    if (!stamp) return [];
    node.add(stamp);
    return [(age: number) => drawStamp(stamp, age, STAMP_WAY)];
  }

  /** `sinceLead`: since the fish has danced in the middle and flies to its player. */
  private place(node: SceneNode, { point, upper }: SeatPlace, own: boolean, sinceLead?: number): void {
    const scale = this.scene.scale();
    // Upper seats show it below their point, the others above. With a scale of 0.5, a lower seat
    // at y 700 gives 700 - 125 = 575.
    const target: Point = { x: point.x, y: point.y + (upper ? 280 : -250) * scale };
    if (sinceLead === undefined) {
      node.at(target.x, target.y).scale(scale * (own ? 0.6 : 0.45)).alpha = own ? 1 : 200 / 255;
      return;
    }
    // During the dance `sinceLead` is negative, and `share` holds it at 0, so the fish stays in
    // the middle at full strength. After 150 ms it is halfway there at a scale of 0.475; after 450
    // ms it has arrived and is half faded.
    const { x, y } = between(this.scene.center(), target, share(sinceLead, FLIGHT_MS));
    node.at(x, y).scale(ramp(0.6, 0.35, sinceLead, FLIGHT_MS) * scale);
    node.alpha = 1 - share(sinceLead - FLIGHT_MS, FLIGHT_MS);
  }

  draw(at: ServerMs): void {
    for (const [uid, show] of this.shows) {
      const age = at - show.at;
      if (age < 0) continue;
      if (age < show.length) {
        show.draw(age);
        continue;
      }
      // Removed before the callback, so that a new show started from there for the same player
      // isn't deleted. `finished` gets the planned end rather than `at`, so a late draw doesn't
      // shift what follows.
      this.shows.delete(uid);
      show.node.destroy();
      show.finished(show.at + show.length);
    }
  }

  dispose(): void {
    // Shows still running are dropped without a call to `finished`.
    this.layer.destroy();
    this.shows.clear();
    this.additions.clear();
  }
}

/** Tells that the catch fell into a time that pays more, and how much. */
function profitTip({ icon, title, seconds, digits }: TipArt, { value, start, end }: Addition): SceneNode {
  const tip = new SceneNode('profit-tip');
  tip.add(icon()).at(-319, 228);
  tip.add(title()).at(31, 290);
  const time = tip.add(new SceneNode('time')).at(-211.6, 291.3);
  // The whole length of the window, not what is left of it: from 10,000 to 40,000 it says 30.
  digits(time, String((end - start) / 1000), 50);
  time.add(seconds()).at(65, 0);
  digits(tip.add(new SceneNode('value')).at(245.9, 287.9), `${value}:`, 50);
  return tip;
}
