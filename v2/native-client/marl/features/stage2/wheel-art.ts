/*
 * Loads all the art that one kind of wheel needs and hands it out by name. Sprites, skeletons and
 * digit strips are fetched together with the backdrop, and a single failure rejects the whole
 * read. After that nothing waits: sprites and skeletons are made anew at each call, while the
 * digit writers cut letters out of a strip that is already loaded.
 */
import type { SceneNode, Texture } from '../../../../../engine/index';
import { BACKDROP_5009, WHEEL_DIGITS, WHEEL_SKELETONS, WHEEL_SPRITES } from '../../../../src/mirror-marl/art/wheels';
import type { VexaSpine38 } from '../../../kit/skeleton';
import type { MarlVexaArt } from '../../art/MarlVexaArt';
import type { MakeSprite } from '../../art/sprites';

type SpriteName = keyof typeof WHEEL_SPRITES;
type SkeletonName = keyof typeof WHEEL_SKELETONS;
type DigitsName = keyof typeof WHEEL_DIGITS;

const COMMON = {
  sprites: ['outer', 'go', 'goPressed', 'goText', 'title', 'multiple'],
  skeletons: ['point', 'flash', 'light', 'result'],
  digits: ['outer', 'multiple', 'clock', 'result'],
} as const;
const SINGLE = { sprites: ['singleCenter'], skeletons: ['singleFrame', 'singleHit'], digits: [] } as const;
const DOUBLE = {
  sprites: ['doubleCenter', 'all', 'randomTwo', 'randomThree', 'double'],
  skeletons: ['doubleFrame', 'outerHit', 'innerHit'],
  digits: ['inner'],
} as const;

/** The art of one kind of wheel. What belongs to the other kind alone isn't there, and fails. */
export interface WheelArt {
  sprite(name: SpriteName): SceneNode;
  skeleton(name: SkeletonName): VexaSpine38;
  /** Writes a text in the middle of a node. */
  digits(name: DigitsName): (node: SceneNode, text: string, maxWidth?: number) => void;
  readonly backdrop: Texture;
}

export async function readWheelArt(art: MarlVexaArt, isDouble: boolean): Promise<WheelArt> {
  const own = isDouble ? DOUBLE : SINGLE;
  // Keys the loaded art by name. The loads run side by side, and the map exists only once all of
  // them are done.
  const read = async <Name extends string, Made>(names: readonly Name[], load: (name: Name) => Promise<Made>) =>
    new Map(await Promise.all(names.map(async (name) => [name, await load(name)] as const)));
  const [sprites, skeletons, strips, backdrop] = await Promise.all([
    read<SpriteName, MakeSprite>([...COMMON.sprites, ...own.sprites], (name) => art.prepareSprite(WHEEL_SPRITES[name])),
    read<SkeletonName, () => VexaSpine38>([...COMMON.skeletons, ...own.skeletons], (name) =>
      art.prepareSpine(WHEEL_SKELETONS[name].id),
    ),
    read<DigitsName, Texture>([...COMMON.digits, ...own.digits], (name) =>
      art.sourceTexture(WHEEL_DIGITS[name].texture),
    ),
    art.sourceTexture(BACKDROP_5009),
  ]);
  return {
    // Names of the other kind of wheel aren't in the map, so the call on undefined throws.
    sprite: (name) => sprites.get(name)!(),
    skeleton: (name) => skeletons.get(name)!(),
    digits: (name) => (node, text, maxWidth) => writeStrip(node, strips.get(name)!, WHEEL_DIGITS[name], text, maxWidth),
    backdrop,
  };
}

/** How much of a letter's width a point takes in a text. */
const POINT = 0.45;

/** The letters lie side by side in one picture, all of one size, in the order of their codes. */
function writeStrip(
  node: SceneNode,
  strip: Texture,
  { width, height, first }: (typeof WHEEL_DIGITS)[DigitsName],
  text: string,
  maxWidth = Infinity,
): void {
  const line = Array.from(text, (letter) => ({ letter, takes: letter === '.' ? POINT * width : width }));
  const total = line.reduce((sum, { takes }) => sum + takes, 0);
  // Shrinks a text that is too wide but never enlarges one: 49 wide with a limit of 24.5 gives
  // 0.5. An empty text has a total of 0, and the 1 keeps that out of the division.
  const scale = Math.min(1, maxWidth / (total || 1));
  node.draw.clear();
  let pen = -total / 2;
  for (const { letter, takes } of line) {
    const x = (letter.charCodeAt(0) - first.charCodeAt(0)) * width;
    const uvs = strip.corners({ x, y: 0, width, height });
    // The whole cell is drawn, centred on the room it takes. In "1.5" with letters 20 wide, the
    // point takes 9 from -4.5 on, so its cell starts at -4.5 - 5.5 = -10 and overlaps its
    // neighbours.
    const left = pen + (takes - width) / 2;
    node.draw.image(strip, left * scale, (-height * scale) / 2, width * scale, height * scale, { uvs });
    pen += takes;
  }
}
