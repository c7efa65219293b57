/*
 * Lets the cannons show costs such as 0.5 by adding a comma and a point to their sets of digits.
 * The installer wraps `getSpriteFrames` on the manager's prototype; for a cannon's prefix the
 * wrapper fetches the score's digits too and joins the two lists. Users of one class share a
 * single wrapper, counted in `installations`, and the game's own method returns when the last of
 * them ends.
 */
import { fail, isRecord, requireValue } from '../../../src/primitives';
import { isFiniteNumber } from '../../../src/vosk/numbers';
import type { HostedClass, HostedMethod } from '../../vosk-page/module-hook';
import type { SpriteFrame } from '../hosted/engine';

/** The digits on the cannons. They have neither comma nor point, which costs with decimals need. */
const CANNON_DIGITS: readonly unknown[] = ['num_cannon_', 'num_choose_'];
const SCORE_DIGITS = 'num_score_';
const SYMBOLS = ['comma', 'point'];

/** The glyphs of a set of digits. Those of the cannons borrow from the score's. */
export function pelkoCannonDigitFrames(prefix: unknown, frames: unknown, scoreFrames: unknown): unknown {
  if (!CANNON_DIGITS.includes(prefix)) return frames;
  requireValue(Array.isArray(frames) && Array.isArray(scoreFrames), 'PELKO_CANNON_GLYPH_ARRAY');
  // Called for its check alone: one missing or empty digit fails the whole set.
  for (let digit = 0; digit < 10; digit++) glyph(frames, `${prefix as string}${digit}`);
  // With `num_choose_` and a point of its own, only `num_score_comma` is borrowed: ten digits, the
  // point and the comma make 12 frames. A borrowed frame keeps its score name.
  const borrowed = SYMBOLS.flatMap((symbol) => {
    const name = `${prefix as string}${symbol}`;
    if (!frames.some((frame: SpriteFrame) => frame?.name === name)) return [glyph(scoreFrames, SCORE_DIGITS + symbol)];
    glyph(frames, name);
    return [];
  });
  return [...frames, ...borrowed];
}

function glyph(frames: readonly SpriteFrame[], name: string): SpriteFrame {
  const frame = frames.find((each) => each?.name === name);
  const size = frame?.originalSize;
  // The smallest positive number as the lower bound rules out a side of 0.
  const hasSize = isRecord(size) && [size.width, size.height].every((side) => isFiniteNumber(side, Number.MIN_VALUE));
  return frame && hasSize ? frame : fail(`PELKO_CANNON_GLYPH:${name}`);
}

interface Installation {
  readonly own: HostedMethod;
  readonly ours: HostedMethod;
  users: number;
}

interface ResourceManager {
  getSpriteFrames?: HostedMethod;
}

const installations = new WeakMap<object, Installation>();

/** Completes the cannons' digits wherever the game looks for them. Whoever wants that ends it for himself alone. */
export function installPelkoCannonDecimalGlyphs(type: HostedClass): () => void {
  const manager = type.prototype as ResourceManager;
  const current = manager.getSpriteFrames;
  requireValue(typeof current === 'function', 'PELKO_CANNON_GLYPH_MANAGER');
  let installation = installations.get(type);
  // Wraps whatever method is there now, unless it is already our wrapper, which would borrow
  // twice.
  if (installation?.ours !== current) {
    const ours: HostedMethod = function (prefix, ...rest) {
      const frames = current.call(this, prefix, ...rest);
      if (!CANNON_DIGITS.includes(prefix)) return frames;
      // Asks `current`, not the wrapped method, for the score's digits.
      return pelkoCannonDigitFrames(prefix, frames, current.call(this, SCORE_DIGITS));
    };
    installation = { own: current, ours, users: 0 };
    installations.set(type, installation);
    manager.getSpriteFrames = ours;
  }
  // Each end keeps to the installation it was counted in, even if a later one has taken its place
  // in the map.
  const installed = installation;
  installed.users += 1;
  let isOver = false;
  return () => {
    // A second call must not count down for another user.
    if (isOver) return;
    isOver = true;
    installed.users -= 1;
    if (installed.users > 0) return;
    // If somebody has replaced the method since, theirs stays.
    if (manager.getSpriteFrames === installed.ours) manager.getSpriteFrames = installed.own;
    if (installations.get(type) === installed) installations.delete(type);
  };
}
