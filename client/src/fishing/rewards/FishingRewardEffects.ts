/*
 * Turns a winning shot into floating "+amount" numbers: one for each fish that counts and, where
 * the shot has a sum, one total for the seat. `play` drops shots it has already seen, queues
 * hidden nodes with a start time and ends with a `tick`. `tick` removes expired numbers, places
 * and fades the due ones and lets a newer total push out an older one. The queue keeps seats and
 * world points instead of screen positions, so a changed perspective moves numbers already on show
 * at the following `tick`.
 */
import { assets, Label, SceneNode, type Color } from '../../../../engine/index';
import { isInteger } from '../../../../v2/src/primitives';
import { RecentMap } from '../../../../v2/src/projection/recent';
import { FishingPerspective } from '../../room/FishingPerspective';
import { REWARD_DIGITS } from '../../shared/digits';
import { fishingCapturePresentations, type FishingShotEvent } from '../captures/FishingShotPresentation';
import {
  DIGIT,
  fishOffset,
  POP_MS,
  rewardPlace,
  rewardPopScale,
  rewardScale,
  rewardWidth,
  type RewardAnchor,
  type RewardKind,
} from './reward-layout';

/** The viewer's own wins are gold. */
type RewardStyle = 'gold' | 'silver';

/** "+" and the ten digits, nine in a row. To be loaded before a battle; plain letters stand in for them. */
export const FISHING_REWARD_ATLASES: Readonly<Record<RewardStyle, string>> = {
  gold: 'fishing/original/res/images/game/ui/score_gold_0.png',
  silver: 'fishing/original/res/images/game/ui/score_silver_0.png',
};

const LETTERS: Readonly<Record<RewardStyle, Color>> = { gold: '#ffdf67', silver: '#eefaff' };
const OUTLINE: Color = '#37200a';

export interface FishingRewardNotice {
  readonly operationId: string;
  readonly userId: string;
  readonly seat: number;
  readonly amount: number;
  readonly kind: RewardKind;
  readonly style: RewardStyle;
  readonly species?: string;
  readonly fishId?: string;
}

/**
 * Both lives have to stay above POP_MS (600), because `show` divides by the difference.
 */
const LIFE_MS: Readonly<Record<RewardKind, number>> = { fish: 1800, total: 2200 };
const FADE_MS = 500;
const YIELD_MS = 150;
const RISE = 45;
const MOST_NUMBERS = 64;
const MOST_SHOTS = 256;

interface Reward {
  readonly notice: FishingRewardNotice;
  readonly node: SceneNode;
  readonly startAt: number;
  /**
   * The resting size, which `show` multiplies by the pop. The anchor's width already includes it.
   */
  readonly scale: number;
  readonly anchor: RewardAnchor;
  /**
   * Keeps `notify` to one call per number, although `show` runs again at later ticks.
   */
  started: boolean;
}

const NOWHERE = { x: 0, y: 0 };

/** The numbers that spring up where a shot has won money. It has no clock: `play` and `tick` share their owner's. */
export class FishingRewardEffects {
  readonly root = new SceneNode('fishing-reward-foreground').size(1280, 720);
  /** The oldest first. */
  private rewards: Reward[] = [];
  /** Shots that have been shown. */
  private readonly seen = new RecentMap<string, true>(MOST_SHOTS);
  private perspective = new FishingPerspective();

  constructor(
    parent: SceneNode,
    /** Hears of each number when it first shows. */
    private readonly notify: (notice: FishingRewardNotice) => void = () => {},
  ) {
    this.root.input = 'off';
    parent.add(this.root);
  }

  get size(): number {
    return this.rewards.length;
  }

  setPerspective(ownSeat: number): void {
    this.perspective = new FishingPerspective(ownSeat);
  }

  members({ ownSeat }: { ownSeat: number }): void {
    this.setPerspective(ownSeat);
  }

  play({ userId, seat, shot }: FishingShotEvent, ownUserId: string, now: number, fallbackDelayMs = 0): void {
    const { operationId, reward, caught } = shot;
    // JSON keeps the two ids apart whatever characters they contain, and two players may use the
    // same operationId.
    const key = JSON.stringify([userId, operationId]);
    if (!operationId || this.seen.has(key)) return;
    // Marked before the captures are examined, so a shot that yields no number counts as seen too.
    this.seen.set(key, true);
    const style: RewardStyle = userId === ownUserId ? 'gold' : 'silver';
    const won = { operationId, userId, seat, style };
    const presentations = fishingCapturePresentations({ userId, seat, shot }, fallbackDelayMs);
    const counted = new Set<string>();
    let lastDelay = Math.max(0, fallbackDelayMs);
    presentations.forEach(({ capture, delayMs }, index) => {
      const { fishId, species, reward: amount, x, y } = capture;
      // A repeated fish, an amount such as 0.5 or a position that isn't finite is skipped. It
      // still uses up its index, which leaves a gap in the grid of offsets, but it doesn't hold
      // back the total.
      if (!isInteger(amount, 1) || ![x, y].every(Number.isFinite) || counted.has(fishId)) return;
      counted.add(fishId);
      lastDelay = Math.max(lastDelay, delayMs);
      this.add({ ...won, amount, kind: 'fish', species, fishId }, now + delayMs, { x, y }, fishOffset(index));
    });
    if (isInteger(reward, 1) && (caught || presentations.length > 0)) {
      // Starts together with the latest accepted fish: played at 1000 with a single fish delayed
      // by 200, the total begins at 1200.
      this.add({ ...won, amount: reward, kind: 'total' }, now + lastDelay);
    }
    // Numbers without a delay show at once, so `notify` can run before `play` returns.
    this.tick(now);
  }

  private add(notice: FishingRewardNotice, startAt: number, point = NOWHERE, offset = NOWHERE): void {
    // The list is in order of adding, not of starting. A number dropped here may still be waiting,
    // and then `notify` never hears of it.
    while (this.rewards.length >= MOST_NUMBERS) this.rewards.shift()!.node.destroy();
    const { kind, seat, amount, style } = notice;
    const text = `+${amount}`;
    const width = rewardWidth(text);
    const scale = rewardScale(kind, width);
    const node = this.root.add(new SceneNode(`fishing-reward-${kind}`)).size(width, DIGIT.height);
    // With the pivot in the middle, the number pops around the point where `show` puts it.
    node.pivot(width / 2, DIGIT.height / 2).input = 'off';
    node.visible = false;
    writeAmount(node, text, style);
    if (kind === 'total') node.add(caption(width));
    this.rewards.push({
      notice,
      node,
      startAt,
      scale,
      anchor: { kind, seat, point, offset, width: width * scale },
      started: false,
    });
  }

  tick(now: number): void {
    this.rewards = this.rewards.filter(({ node, startAt, notice }) => {
      const isOver = now - startAt >= LIFE_MS[notice.kind] || node.destroyed;
      if (isOver) node.destroy();
      return !isOver;
    });
    /** When the newest total of each seat began: earlier ones, at the same place, make room for it. */
    const totals = new Map<number, number>();
    // Newest first, so the first due total found for a seat is the one that stays. The copy keeps
    // `reverse` from turning the stored list around.
    for (const reward of this.rewards.slice().reverse()) {
      const { startAt, notice, node } = reward;
      // A total that is still waiting doesn't push out the one on show.
      if (now < startAt) continue;
      this.show(reward, now - startAt);
      if (notice.kind !== 'total') continue;
      const newer = totals.get(notice.seat);
      // `show` has just set alpha afresh, so this factor doesn't build up from tick to tick. When
      // the newest total is 75 ms old, the earlier ones are at half strength; from 150 ms on they
      // are invisible.
      if (newer === undefined) totals.set(notice.seat, startAt);
      else node.alpha *= Math.max(0, 1 - (now - newer) / YIELD_MS);
    }
  }

  private show(reward: Reward, age: number): void {
    const { node, notice, scale, anchor } = reward;
    if (!reward.started) this.notify(notice);
    reward.started = true;
    const life = LIFE_MS[notice.kind];
    const { x, y } = rewardPlace(anchor, this.perspective);
    // Stands still during the pop, then climbs evenly: a fish number aged 1200 has risen (600 /
    // 1200) * 45 = 22.5.
    const risen = (Math.max(0, age - POP_MS) / (life - POP_MS)) * RISE;
    // A cannon at the upper edge would hide a total that rises.
    const sinks = notice.kind === 'total' && this.perspective.displaySeat(notice.seat) >= 2;
    node.at(x, sinks ? y + risen : y - risen).scale(scale * rewardPopScale(age));
    node.alpha = Math.min(1, (life - age) / FADE_MS);
    node.visible = true;
  }

  clear(): void {
    for (const { node } of this.rewards) node.destroy();
    this.rewards = [];
    // From here on a shot shown earlier can be played again under the same id.
    this.seen.clear();
  }
}

function writeAmount(node: SceneNode, text: string, style: RewardStyle): void {
  const { width, height, advance } = DIGIT;
  const digits = assets.texture(FISHING_REWARD_ATLASES[style]);
  // Decided once, when the number is added: an atlas that loads later doesn't change numbers
  // already queued.
  if (!digits) {
    const outline = { color: OUTLINE, width: 4 };
    const look = { size: 52, bold: true, color: LETTERS[style], outline, align: 'center', valign: 'middle' } as const;
    node.add(new Label(text, { ...look, width: node.width, height: 70 }));
    return;
  }
  [...text].forEach((letter, place) => {
    const { x, y } = REWARD_DIGITS[letter]!;
    // The cells are 54 wide but stand 49 apart, so neighbours overlap by 5.
    node.draw.image(digits.cut(x, y, width, height), place * advance, 0, width, height);
  });
}

function caption(width: number): Label {
  const outline = { color: '#25384c', width: 2 } as const;
  const look = { size: 19, outline, align: 'center', valign: 'middle', width: width + 80, height: 28 } as const;
  // 80 wider than the number and moved 40 to the left, which keeps the caption centred even over a
  // short number.
  return new Label('本炮奖励', look).at(-40, -28);
}
