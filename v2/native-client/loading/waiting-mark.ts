import { frames, SceneNode } from '../../../engine/index';

const DOTS = 8;
const RING = 14;
const DOT = 3;
const ROUND_MS = 1000;

/** Dots that light up in turn: whoever waits for a slow line sees that it goes on. */
export function waitingMark(parent: SceneNode, x: number, y: number): void {
  const mark = parent.add(new SceneNode('waiting-mark').at(x, y));
  mark.input = 'off';
  // It may lie over a bright picture.
  mark.draw.circle(0, 0, RING + 3 * DOT, { fill: '#001322b0' });
  const dots = Array.from({ length: DOTS }, (_, index) => {
    const angle = (index / DOTS) * 2 * Math.PI;
    const dot = mark.add(new SceneNode().at(RING * Math.sin(angle), -RING * Math.cos(angle)));
    dot.draw.circle(0, 0, DOT, { fill: '#9fd4ea' });
    return dot;
  });
  frames.each(mark, (now) => {
    const turn = (now % ROUND_MS) / ROUND_MS;
    dots.forEach((dot, index) => (dot.alpha = 1 - 0.85 * ((turn - index / DOTS + 1) % 1)));
  });
}
