/*
 * Measures what it costs to pose and draw many skeletons in a frame, as a ratio to plain sprites
 * with a limit beside it. One decoded skeleton serves all actors, which stand in a grid and are
 * ticked by a frame callback on a stage that doesn't start by itself.
 */
import { frames, startStage } from '../../../../engine/index';
import { textureFrom } from '../../../../engine/texture';
import { frameCost } from '../../../../engine/testing/frame-cost';
import { decodeVexaSpine38, VexaSpine38 } from './index';

const SKELETONS = 60;
const BONES = 20;

/** Every second bone hangs on the one before, and all of them swing. */
const names = Array.from({ length: BONES }, (_, i) => `bone${i}`);
/**
 * Even bones hang on the one before and odd ones two back, so bone4 and bone5 both hang on bone3
 * and the chain runs on through the odd ones.
 */
const SWIMMER = {
  bones: names.map((name, i) => ({ name, ...(i > 0 && { parent: names[i - 1 - (i % 2)] }), x: 12 })),
  slots: names.map((name) => ({ name, bone: name, attachment: 'scale' })),
  skins: { default: Object.fromEntries(names.map((name) => [name, { scale: { width: 16, height: 16 } }])) },
  animations: {
    swim: {
      bones: Object.fromEntries(
        names.map((name, i) => {
          const times = [0, 0.4, 0.8, 1.2, 1.6];
          // Bone i swings between -i and i degrees, so bones further along turn more.
          const rotate = times.map((time, key) => ({ time, angle: key % 2 ? i : -i }));
          return [name, { rotate, translate: times.map((time, key) => ({ time, x: key % 2, y: key % 3 })) }];
        }),
      ),
    },
  },
};

/** Processor time of a frame in which all skeletons are posed and drawn, against as many plain sprites as they have pictures. */
export async function measureSkeletons(): Promise<Record<string, { ratio: number; limit: number }>> {
  const canvas = new OffscreenCanvas(16, 16);
  // A canvas without a context can't hand over its bitmap, so one is asked for though nothing is
  // drawn.
  canvas.getContext('2d');
  const textures = new Map([['scale.png', textureFrom(canvas.transferToImageBitmap())]]);
  const data = decodeVexaSpine38(SWIMMER, '\nscale.png\nscale\n  xy: 0, 0\n  size: 16, 16\n', textures);
  const stage = await startStage({ autoStart: false });
  const actors = Array.from({ length: SKELETONS }, (_, i) => {
    const actor = new VexaSpine38(data);
    stage.root.add(actor.node).at((i % 10) * 120, Math.floor(i / 10) * 120);
    actor.play('swim', true);
    // Spreads the actors over the animation, a thirtieth of a second apart, so that they don't all
    // pass a key in the same frame.
    actor.advance(i / 30);
    return actor;
  });
  frames.each(stage.root, () => {
    for (const actor of actors) actor.tick(1 / 60);
  });
  let now = 0;
  return {
    '60 skeletons of 20 bones': { ratio: await frameCost(stage, () => (now += 16), { inQuads: true }), limit: 3.2 },
  };
}
