/*
 * Measures how long a hosted game takes to move, bend and draw a shoal of skinned meshes, as a
 * ratio that can be held against a limit. All fish share one mesh and one skeleton, but each has
 * its own three nodes, so every one needs a pose of its own. The stage doesn't start by itself:
 * inSprites calls back with a frame number, and that callback moves the nodes before it steps the
 * stage.
 */
import { inSprites, stopDrawing } from '../../../engine/testing/plain-sprites';
import { startStage } from '../../../engine/index';
import { spindle } from '../../../v2/src/packages/model/testing/shapes';
import { trs } from '../../../v2/src/packages/model/space/matrix';
import { Camera, director, game, Layers, Mesh, Node, Scene, Skeleton, SkinnedMeshRenderer } from '..';

const BODIES = 40;

/** What a camera of a hosted game sees: 40 fish of 425 corners, each of which hangs on bones of its own. */
export async function measureBodies(): Promise<Record<string, { ratio: number; limit: number }>> {
  const stage = await startStage({ autoStart: false });
  stopDrawing(stage.canvas.getContext('webgl2')!);
  await game.init({ stage });
  const mesh = new Mesh();
  const { points, uvs, normals, indices, joints, weights } = spindle(0.3, true);
  const floats = (numbers: ArrayLike<number> | undefined) => Float32Array.from(numbers ?? []);
  mesh.take([
    {
      points: floats(points),
      uvs: floats(uvs),
      normals: floats(normals),
      weights: floats(weights),
      joints: Uint16Array.from(joints!),
      indices: Uint16Array.from(indices),
    },
  ]);
  // Each node lies at its parent's origin, unturned, so the inverse of its bind pose is the
  // identity for both joints. The joints are named by their paths below the skinning root.
  const still = trs({ position: [0, 0, 0], rotation: [0, 0, 0, 1], scale: [1, 1, 1] });
  const skeleton = Object.assign(new Skeleton(), { joints: ['Body', 'Body/Tail'], inverseBind: [still, still] });
  const scene = new Scene();
  director.runScene(scene);
  const eye = new Node('Camera');
  scene.addChild(eye);
  // The camera looks along -z from 700, and the fish stand at depths from 700 to 739, between its
  // default near of 1 and far of 1000.
  eye.setPosition(640, 360, 700);
  eye.addComponent(Camera);
  const fish = Array.from({ length: BODIES }, () => {
    const [root, body, tail] = [new Node('Fish'), new Node('Body'), new Node('Tail')];
    scene.addChild(root);
    root.addChild(body);
    body.addChild(tail);
    root.setScale(60, 60, 60);
    // A camera's default visibility leaves out the layer of the interface, so the fish need one
    // that it sees.
    root.layer = Layers.DEFAULT;
    Object.assign(root.addComponent(SkinnedMeshRenderer), { mesh, skeleton, skinningRoot: root });
    return { root, tail };
  });
  const ratio = await inSprites((frame) => {
    fish.forEach(({ root, tail }, i) => {
      // Fish 20 starts at 20 * 97 % 1280 = 660. Adding i to the angle of the tail keeps the fish
      // from all bending alike.
      root.setPosition((i * 97 + frame) % 1280, 360, -i);
      tail.setRotationFromEuler(0, Math.sin(frame / 10 + i) * 30, 0);
    });
    stage.step();
  });
  stage.destroy();
  return { "40 models in a hosted game, in 10,000 sprites' time": { ratio, limit: 0.06 } };
}
