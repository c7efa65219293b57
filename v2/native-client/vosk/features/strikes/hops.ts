import type { Point, SceneNode } from '../../../../../engine/index';
import { between } from '../../../../src/presentation/easing';
import { isPoint } from '../../../../src/vosk/numbers';
import type { VoskBombFlight } from '../../../../src/vosk/records';
import { effectNode } from '../../art/effects/room-effect';
import { drawClip } from '../../../kit/picture/draw-clip';
import type { VoskPond } from '../../room/VoskPond';

const LASTS_LONGER_MS = 120;
const BLAST_MS = 800;
const TILT = 20;

/** The places that a bomb hops between; nothing where one of them makes no sense. */
export function soundHops(hops: unknown): readonly VoskBombFlight[] | undefined {
  const isSound =
    Array.isArray(hops) && hops.length > 0 && hops.every((hop) => isPoint(hop?.start) && isPoint(hop.end));
  return isSound ? (hops as VoskBombFlight[]) : undefined;
}

/** The bomb itself on a box that offers it. */
export function drawBomb({ art }: VoskPond, box: SceneNode, y: number): void {
  const clip = art.effects.get('bomb-jump');
  if (clip) drawClip(effectNode(box).at(320, y).scale(1.4), clip, 0);
}

export interface HopOptions {
  readonly hopMs: number;
  /** It is on its way for so long already. */
  readonly elapsedMs?: number;
  /** Each hop is over. */
  landed?(at: Point): void;
}

/** Lets a bomb hop through the pond. */
export function throwBomb(
  { art, effects, view, time, play }: VoskPond,
  hops: readonly VoskBombFlight[],
  { hopMs, elapsedMs = 0, landed }: HopOptions,
): void {
  const clip = art.effects.get('bomb-jump');
  const duration = hops.length * hopMs + LASTS_LONGER_MS;
  if (!clip || elapsedMs >= duration) return;
  play(art.featureAudio?.get('bomb-jump'));
  const node = effectNode(effects.layer, 'bomb');
  node.rotation = TILT;
  let round = 0;
  const land = (over: number) => {
    for (; round < over; round++) landed?.(hops[round]!.end);
  };
  const draw = (age: number) => {
    const now = Math.min(hops.length, Math.floor(age / hopMs));
    land(now);
    const hop = hops[now];
    node.visible = hop !== undefined;
    if (!hop) return;
    const hopAge = age - now * hopMs;
    view.placeFx(node, between(hop.start, hop.end, hopAge / hopMs));
    drawClip(node, clip, hopAge);
  };
  const born = time.now() - elapsedMs;
  const update = (fraction: number) => draw(fraction * duration);
  draw(elapsedMs);
  // The last frame may come after the end.
  effects.add({ node, born, until: born + duration, update, ended: () => land(hops.length) });
}

export function showBlast({ art, effects }: VoskPond, at: Point): void {
  const clip = art.effects.get('bomb');
  if (clip) effects.animate(effects.layer, clip, at, BLAST_MS);
}
