import { CORVO_BANNED_MATERIAL, CORVO_FIRE_JOINT, corvoModelPath } from '../../../v2/src/mirror-corvo/art';
import { link, type ListedNode, type ListedWriter, type MeshPiece } from '../../../v2/src/packages/write';
import { encoded } from '../../hosted/bundle/sheets';
import { picture, type Canvas } from '../../kit';
import { piece, type Piece } from '../build/pieces';
import { FLAT_EFFECT } from '../particles';
import { relief } from './relief';
import { FLEET, portraitOf, type Sailor } from './fleet';
import { orb } from './orb';
import { spineNodes, spineOf, swimClip, type Stroke } from './swim';

interface Flat {
  readonly bytes?: Uint8Array;
  readonly size: { readonly width: number; readonly height: number };
}

/** What the writer has to know of a fish. */
interface Drawn extends Flat {
  /** A ball's picture is a wrapper: here is one of the ball, and the wrapper without its colours. */
  readonly ball?: Flat;
  readonly gray?: Uint8Array;
  readonly mesh: MeshPiece;
  readonly joints: readonly number[];
}

/** Every fish as a model of one mesh on a spine. All that it does shares the mesh. */
export const FISH_PIECES: readonly Piece[] = Object.entries(FLEET).map(([id, sailor]) => {
  const symbol = Number(id);
  return piece(
    `fish ${id}`,
    () => drawn(symbol),
    (writer, made) => addFish(writer, symbol, sailor, made),
  );
});

function drawn(id: number): Drawn {
  const { paint, length, middle, thickness, round } = FLEET[id]!;
  const canvas = paint();
  const joints = spineOf(length, middle);
  const mesh = round ? orb(round, joints) : relief({ picture: canvas, length, middle, thickness }, joints);
  const balls = round && { ball: flat(portraitOf(id)), gray: encoded(drained(canvas)) };
  return { ...flat(canvas), ...balls, mesh, joints };
}

const flat = (canvas: Canvas): Flat => ({
  bytes: encoded(canvas),
  size: { width: canvas.width, height: canvas.height },
});

const drained = (canvas: Canvas): Canvas =>
  picture(canvas.width, canvas.height, (pen) => {
    pen.filter = 'grayscale(1) brightness(0.75)';
    pen.drawImage(canvas, 0, 0);
  });

/** The flame's place in the mouth is given in measures of its joint, which is as large as the flame. */
const FIRE_SIZE = 430;

function addFish(
  writer: ListedWriter,
  symbol: number,
  sailor: Sailor,
  { bytes, size, ball, gray, mesh, joints }: Drawn,
): void {
  const path = corvoModelPath(symbol);
  const image = (name: string, content?: Uint8Array) =>
    writer.bundle.native(name, 'cc.ImageAsset', { suffix: '.webp', bytes: content });
  const skinImage = image(path, bytes);
  const material = writer.material(path, link(FLAT_EFFECT), skinImage);
  // For those who draw no models: the same picture, two pixels to a unit of the plane.
  const side = ball ? image(`${path}_ball`, ball.bytes) : skinImage;
  writer.frame(path, side, { rect: { x: 0, y: 0, ...(ball?.size ?? size) } });
  if (sailor.round) writer.material(CORVO_BANNED_MATERIAL, link(FLAT_EFFECT), image(CORVO_BANNED_MATERIAL, gray));
  const shape = writer.mesh(path, [mesh]);
  const skin = writer.skin(
    path,
    joints.map((_, i) => i + 1),
  );
  const roles: [string, Stroke][] = Object.entries({ idle: sailor.stroke, ...sailor.acts });
  for (const [role, stroke] of roles) {
    const place = `${path}@${role}`;
    writer.needs(place, [material, shape, skin]);
    writer.model(place, spineNodes(joints, sailor.mouth && [fireJoint(sailor.mouth)]));
    writer.clip(place, swimClip(joints, stroke));
  }
}

/** Seen from the first joint. The joint's own x leads out of the mouth. */
const fireJoint = ([y, z]: readonly [number, number]): Omit<ListedNode, 'path' | 'children'> => ({
  name: CORVO_FIRE_JOINT,
  position: [0, y, z],
  quat: [0, -Math.SQRT1_2, 0, Math.SQRT1_2],
  scale: [FIRE_SIZE, FIRE_SIZE, FIRE_SIZE],
});
