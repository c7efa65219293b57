/*
 * Wraps the game's own placing of a medal, so that each time it has run, the positions it chose
 * for medal and amount are recorded and both are shifted into the bounds. Later layouts start
 * again from the recorded positions, with the bounds of that moment. Only medals of one symbol
 * type are tracked, and disposing removes the wrapper and restores the recorded positions.
 */
import type { CorvoSides } from '../../../../../v2/src/mirror-corvo/plane';
import type { Point } from '../../../../../v2/src/records/geometry';
import { around, type Instead } from '../around';
import type { WeaponMedal } from '../modules';
import { boundsOf, moveTo, placeOf, pointOf, putAt, scaleOf, toPlane } from '../nodes';
import type { HostedGame } from '../page';
import type { Faults } from '../steps';

const GAUSS_FISH = 203;
/** The medal's amount grows to this size at its end, and must fit then too. */
const LARGEST_SCORE = 1.8;

/**
 * Both are in their parent's coordinates and need `toPlane` before they can be compared with the
 * bounds.
 */
interface Placed {
  /** Where the game had put them. */
  readonly medal: Point;
  readonly score: Point;
}

/** Keeps the medals of won weapons in sight, together with their amounts. */
export class WeaponMedals {
  private readonly medals = new Map<WeaponMedal, Placed>();
  /**
   * Also tells that the hook is in place; until the game's class can be found, every layout tries
   * again.
   */
  private unhook: (() => void) | undefined;

  constructor(
    private readonly game: HostedGame,
    private readonly bounds: () => CorvoSides,
    private readonly faults: Faults,
  ) {}

  layout(): void {
    this.hook();
    for (const medal of this.medals.keys()) this.lay(medal);
  }

  private hook(): void {
    const medal = this.unhook ? undefined : this.game.mod('MedalGComponent')?.prototype;
    if (!medal) return;
    const place: Instead<WeaponMedal, '_setPosition'> = (self, original) => {
      // The game places first; otherwise `track` would record the previous position.
      original();
      this.track(self);
    };
    this.unhook = around(medal, '_setPosition', place, this.faults);
  }

  private track(component: WeaponMedal): void {
    const { node, winTxt, data } = component;
    // Dropped first, so a component that now shows another symbol isn't laid out by its old
    // record.
    this.medals.delete(component);
    if (Number(data?.symbolType) !== GAUSS_FISH || !node.parent || !winTxt?.node.parent) return;
    this.medals.set(component, { medal: pointOf(node.position), score: pointOf(winTxt.node.position) });
    this.lay(component);
  }

  /** Medal and amount move together, as little as is needed. */
  private lay(component: WeaponMedal): void {
    // Both callers pass a component that is in the map.
    const placed = this.medals.get(component)!;
    const { engine } = this.game;
    const { node, winTxt } = component;
    if (!node.isValid || !winTxt.node.isValid || !node.parent || !winTxt.node.parent)
      return void this.medals.delete(component);
    const [text, picture] = engine ? [boundsOf(winTxt.node, engine), boundsOf(node, engine)] : [];
    const [art, shown] = [toPlane(node.parent, placed.medal), placeOf(node)];
    const [score, written] = [toPlane(winTxt.node.parent, placed.score), placeOf(winTxt.node)];
    if (!text || !picture || !art || !shown || !score || !written) return;
    // The picture's box as it would be at the game's own place, whatever shift is in force: an
    // edge at 950 with the medal at 1000 and its home at 1040 gives 990.
    const [x, y] = [picture.x - shown.x + art.x, picture.y - shown.y + art.y];
    const { left, right, bottom, top } = this.bounds();
    // Room left to grow: 1.8 at scale 1, 2 at 0.9, and never below 1. A scale of 0 counts as 1.
    const reserve = (size: number) => Math.max(1, LARGEST_SCORE / Math.abs(size || 1));
    const scale = scaleOf(winTxt.node);
    // It grows around its place, which may lie at its edge.
    const grown = (axis: 'x' | 'y', size: number): Span => {
      // The edge's distance from the text's place is what grows. A text 100 wide, centred on 500
      // at scale 1, reserves 410 to 590.
      const start = text[axis] - written[axis];
      return [score[axis] + start * reserve(scale[axis]), score[axis] + (start + size) * reserve(scale[axis])];
    };
    const across = shift([x, x + picture.width], grown('x', text.width), [left, right]);
    const up = shift([y, y + picture.height], grown('y', text.height), [bottom, top]);
    putAt(node, { x: art.x + across, y: art.y + up });
    putAt(winTxt.node, { x: score.x + across, y: score.y + up });
  }

  dispose(): void {
    // Unhooked first, so the game's next placing isn't tracked again.
    this.unhook?.();
    for (const [{ node, winTxt }, { medal, score }] of this.medals) {
      if (!node.isValid || !winTxt.node.isValid) continue;
      moveTo(node, medal);
      moveTo(winTxt.node, score);
    }
    this.medals.clear();
  }
}

type Span = readonly [least: number, most: number];

/** The smallest move that brings both into sight; where they can't both be, the amount counts, and its middle last of all. */
function shift([low, high]: Span, [start, end]: Span, [least, most]: Span): number {
  // The move closest to 0 within the allowed range, so what already fits stays put.
  const nearest = (lower: number, upper: number) => Math.min(Math.max(0, lower), upper);
  // The range of moves that keeps both in. A medal at 900 to 1000 and an amount at 950 to 1100
  // within 0 to 1050 allow -900 to -50, so the move is -50.
  const both: Span = [least - Math.min(low, start), most - Math.max(high, end)];
  if (both[0] <= both[1]) return nearest(...both);
  // An amount at 0 to 1200 within 0 to 1000 gives 0 and -200, which cross; their mean of -100 lets
  // it stick out equally on both sides.
  const text: Span = [least - start, most - end];
  return text[0] <= text[1] ? nearest(...text) : (text[0] + text[1]) / 2;
}
