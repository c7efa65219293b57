import { apart, fade, glow, random } from '../../kit';
import { crystal } from '../../scenes/landmarks';
import { reefScene } from '../art/reef-scene';
import { foamWall } from '../art/wave';
import { backdrop, pictures, prefab, type Paint, type Row } from '../bundle/rows';
import { node, sprite } from '../bundle/tree';
import { PELKO_LOOK } from '../looks/pelko';

/** Ice that grows from the edges of the screen; the middle stays open. */
const frost: Paint = (pen, { w, h }) => {
  const chance = random('frozen sea');
  pen.fillStyle = fade('#bfeaff', 0.34);
  pen.fillRect(0, 0, w, h);
  for (let i = 0; i < 46; i++) {
    const x = (i / 46) * w + chance.between(-16, 16);
    const edge = Math.abs(x / w - 0.5) * 2;
    const high = h * (0.1 + 0.3 * edge ** 2) * chance.between(0.7, 1.2);
    apart(pen, () => {
      if (i % 2) {
        pen.translate(0, h);
        pen.scale(1, -1);
      }
      crystal(pen, x, h + 10, high, chance.between(26, 52), chance.between(-0.2, 0.2), i % 3 ? '#a8e6ff' : '#e0f8ff');
    });
  }
  for (let i = 0; i < 60; i++)
    glow(pen, chance.between(0, w), chance.between(0, h), chance.between(3, 14), '#ffffff', 0.6);
};

/** The sea by day, the dragon's lair, the wave that brings one after the other, and ice. */
export const SEA: readonly Row[] = [
  ...PELKO_LOOK.moods.map((mood, i) => backdrop(`bg/bg_${i + 1}`, () => reefScene(mood))),
  ...pictures('bg/fishPelkoFrozen', { spriteFrame: [960, 540, frost] }),
  ...pictures('texture/wave', { wave: [420, 1160, foamWall('#eef4ff')] }),
  prefab('prefab/aniEffect/wave', node('wave', { size: [420, 1160] }, sprite('texture/wave/wave'))),
];
