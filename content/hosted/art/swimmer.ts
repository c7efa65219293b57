import { creature } from '../../creatures/catalogue';
import type { Creature } from '../../creatures/creature';
import { apart, fade, picture, shadowed, visibleBox, type Canvas, type Colour, type Pen } from '../../kit';
import { drawPosed } from '../../rig/posed';
import type { Rig } from '../../rig/rig';

/** An animal as the games show it. */
export interface Swimmer {
  readonly animal: Creature;
  /** Light that lies around it: the more it pays, the warmer. */
  readonly light?: Colour;
  /** Faces the player, so that it isn't turned round. */
  readonly faces?: boolean;
  /** Looks to the left, as all fish do in the pictures of some games. */
  readonly looksLeft?: boolean;
  /** Rocks to and fro, as all do that face the player: the way back shows the same pictures, which are stored once. */
  readonly rocks?: boolean;
  /** Stands upright as it is drawn, and swims top first all the same: the games turn it to its way. */
  readonly leads?: boolean;
  readonly scale?: number;
  /** How far its colours are turned, in degrees. */
  readonly hue?: number;
  /** Where its middle lies, seen from its own origin. */
  readonly middle?: readonly [x: number, y: number];
}

/** These swim bell first. */
export const JELLIES: ReadonlySet<string> = new Set(['水母', '灯笼水母']);

export const swimmer = (name: string, width: number, more: Omit<Swimmer, 'animal'> = {}): Swimmer => ({
  animal: creature(name, width),
  ...more,
});

const rigOf = ({ parts, swim }: Creature): Rig => ({
  name: 'swimmer',
  frameRate: 24,
  parts,
  clips: { swim: { frames: 24, moves: swim } },
});

/** From one end of a stroke to the other and back, slower at both ends. Rounded, so that the way back is exactly the same. */
const toAndFro = (share: number) => Number((0.5 - 0.25 * Math.cos(share * 2 * Math.PI)).toFixed(6));

/** Draws it around the origin, at a share of its stroke. */
export function drawSwimmer(
  pen: Pen,
  { animal, faces = false, looksLeft = faces, rocks = faces, leads, scale = 1, middle = [0, 0] }: Swimmer,
  share: number,
): void {
  apart(pen, () => {
    // The creatures look to the left.
    pen.scale(looksLeft ? scale : -scale, scale);
    if (leads) pen.rotate(-Math.PI / 2);
    pen.translate(-middle[0], -middle[1]);
    drawPosed(pen, rigOf(animal), 'swim', rocks ? toAndFro(share) : share);
  });
}

const LARGEST = 1000;
const EDGE = 12;

/** The box around the origin that holds the whole stroke. */
export function roomOf(fish: Swimmer): { w: number; h: number } {
  const drawn = picture(LARGEST, LARGEST, (pen) => {
    pen.translate(LARGEST / 2, LARGEST / 2);
    for (let i = 0; i < 6; i++) drawSwimmer(pen, fish, i / 6);
  });
  const { x, y, w, h } = visibleBox(drawn)!;
  const reach = (from: number, size: number) =>
    2 * Math.ceil(Math.max(LARGEST / 2 - from, from + size - LARGEST / 2)) + 2 * EDGE;
  return { w: reach(x, w), h: reach(y, h) };
}

/** One moment of its stroke, with a soft edge that lifts it off the sea. */
export function swimPicture(fish: Swimmer, { w, h }: { w: number; h: number }, share: number): Canvas {
  const bare = picture(w, h, (pen) => {
    pen.translate(w / 2, h / 2);
    drawSwimmer(pen, fish, share);
  });
  const { hue } = fish;
  const edge = fish.light ? { colour: fade(fish.light, 0.8), blur: 12 } : { colour: fade('#021a3a', 0.55), blur: 6 };
  return picture(w, h, (pen) => shadowed(pen, edge, () => pen.drawImage(hue ? turned(bare, hue) : bare, 0, 0)));
}

const turned = (bare: Canvas, hue: number): Canvas =>
  picture(bare.width, bare.height, (pen) => {
    pen.filter = `hue-rotate(${hue}deg)`;
    pen.drawImage(bare, 0, 0);
  });

/** The same moment as it is hit: the fish flares up. */
export function flared(swum: Canvas, flare: number): Canvas {
  return picture(swum.width, swum.height, (pen) => {
    pen.drawImage(swum, 0, 0);
    pen.globalCompositeOperation = 'source-atop';
    pen.fillStyle = fade(flare > 0.5 ? '#fff4d8' : '#ff7a4a', flare * 0.75);
    pen.fillRect(0, 0, swum.width, swum.height);
  });
}
