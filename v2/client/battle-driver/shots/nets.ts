/*
 * Puts nets into the effects layer and runs them on the local clock. `castNets` stores them in
 * `driver.nativeNets`; `showNets` has to be called repeatedly to open the delayed ones and release
 * the finished, while `clearNets` releases them all at once.
 */
import type { Point } from '../../../src/records/geometry';
import { attempt } from '../../battle-base/attempt';
import { pymNativeNets, type PymNet } from '../../pym/cannons/nets';
import type { PymCannonState } from '../../pym/cannons/PymNativeCannonRules';
import { driver, type Scene } from '../driver';

/** A net with its time; both ends on the local clock. */
export interface NetActor extends PymNet {
  readonly start: number;
  readonly end: number;
}

/** Casts the nets of a cannon at a point of the world. */
export function castNets({ view, fx }: Scene, state: PymCannonState, { x, y }: Point, now: number): void {
  for (const net of pymNativeNets(view.pymPack, state)) {
    net.node.at(x, y).visible = net.delayMs === 0;
    fx.add(net.node);
    const start = now + net.delayMs;
    // With now at 1000, a delay of 120 and a duration of 400, the net starts at 1120 and ends at
    // 1520.
    driver.nativeNets.push({ ...net, start, end: start + net.durationMs });
  }
}

export function showNets(now: number): void {
  const { nativeNets } = driver;
  if (nativeNets.length === 0) return;
  for (const net of nativeNets) {
    if (now >= net.end) release(net);
    else if (now >= net.start && !net.node.visible) {
      // Visibility doubles as the mark that a net has begun, so `begin` is called once at most. A
      // net without delay is visible from the cast and doesn't come here.
      net.node.visible = true;
      attempt(() => net.begin());
    }
  }
  // Has to stay the exact opposite of the release test above, or a released net would be kept and
  // released again.
  driver.nativeNets = nativeNets.filter(({ end }) => now < end);
}

export function clearNets(): void {
  for (const net of driver.nativeNets) release(net);
  driver.nativeNets = [];
}

function release(net: NetActor): void {
  attempt(() => net.dispose());
  net.node.destroy();
}
