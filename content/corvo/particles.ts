/*
 * Paints the particle pictures and writes each as an image with a material of its own. LOOKS ties
 * a path to its painter and its technique; the first piece encodes those paintings as webp, then
 * walks the same table again to write them, so paths and bytes meet by key. The second piece
 * writes the one picture kept in the internal bundle, together with the effect asset that the
 * materials link to by id.
 */
import { CORVO_PARTICLE_EFFECT, CORVO_PARTICLES } from '../../v2/src/mirror-corvo/art';
import { link, type ListedWriter } from '../../v2/src/packages/write';
import { glint } from '../creatures/volume';
import { fade, glow, picture, radial, random, type Canvas, type Pen, webp } from '../kit';
import { softRing } from '../hosted/art/auras';
import { piece, type Piece } from './build/pieces';
import { arc, EMBER, LAMP, SPARK } from './look';

/** The one effect that all materials name, by its id. What it does is the client's own. */
export const FLAT_EFFECT = 'c0b0e7a1-2100-4800-8a5e-0a6c5f1d7e01';
/** Numbers of its techniques: light that adds to what lies behind, and pictures that cover it. */
const LIGHT = 0;
const COVER = 1;

const square = (size: number, paint: (pen: Pen, radius: number) => void): Canvas =>
  picture(size, size, (pen) => {
    // Painters work from the middle outwards, with half the side as their radius.
    pen.translate(size / 2, size / 2);
    paint(pen, size / 2);
  });

/** Pictures of a movie in rows, each with an edge that keeps it from its neighbours. */
const film = (cell: number, columns: number, rows: number, paint: (pen: Pen, radius: number, share: number) => void) =>
  picture(cell * columns, cell * rows, (pen) => {
    for (let i = 0; i < columns * rows; i++) {
      pen.save();
      // Cells fill row by row. In a film of four columns of 96, picture 5 is in column 1 of row 1,
      // so its middle is at 144, 144.
      pen.translate(((i % columns) + 0.5) * cell, (Math.floor(i / columns) + 0.5) * cell);
      pen.beginPath();
      // One pixel is left free on each side, so two lie between neighbours.
      pen.rect(-cell / 2 + 1, -cell / 2 + 1, cell - 2, cell - 2);
      pen.clip();
      // The share starts at 0 and stops short of 1: the last of 16 pictures gets 0.9375.
      paint(pen, cell / 2, i / (columns * rows));
      pen.restore();
    }
  });

/** Flames lay dozens of it over each other: most of it is edge, or they would be blots larger than their fish. */
const soft = () =>
  square(64, (pen, r) => {
    pen.fillStyle = radial(pen, 0, 0, r, ['#ffffffd0', [0.15, '#ffffff70'], [0.4, '#ffffff18'], [0.7, '#ffffff00']]);
    pen.fillRect(-r, -r, r * 2, r * 2);
  });

const star = () =>
  square(64, (pen, r) => {
    glow(pen, 0, 0, r * 0.8, '#ffffff', 0.7);
    glint(pen, 0, 0, r * 0.94);
  });

/** Bright in front, thin behind. */
const streak = () =>
  picture(128, 32, (pen) => {
    // A round glow on a square of 128 is pressed to a quarter of its height, which fills the 32
    // rows. Its middle lands at 24, 16, and its radius of 104 ends exactly at the right edge.
    pen.scale(1, 0.25);
    pen.fillStyle = radial(pen, 24, 64, 104, ['#ffffff', [0.2, '#ffffffc0'], [0.6, '#ffffff40'], '#ffffff00']);
    pen.fillRect(0, 0, 128, 128);
  });

const wave = () =>
  square(256, (pen, r) => {
    softRing(pen, r * 0.8, r * 0.22, LAMP, 0.9);
    // Clear up to 0.6 of the way out, then warmer towards the ring, so the middle of the wave
    // stays open.
    pen.fillStyle = radial(pen, 0, 0, r * 0.8, ['#ffffff00', [0.6, '#ffffff00'], fade(EMBER, 0.4)]);
    pen.beginPath();
    pen.arc(0, 0, r * 0.8, 0, 7);
    pen.fill();
  });

const flash = () =>
  square(256, (pen, r) => {
    glow(pen, 0, 0, r, LAMP, 0.8);
    for (let i = 0; i < 10; i++) {
      // The turns add up: ten of 36 degrees bring the rays once around. Long and short ones
      // alternate.
      pen.rotate(Math.PI / 5);
      const far = r * (i % 2 ? 0.95 : 0.7);
      // Made anew for each ray, since the fade must end at that ray's own tip.
      const light = pen.createLinearGradient(0, 0, 0, -far);
      light.addColorStop(0, '#ffffffe0');
      light.addColorStop(1, fade(LAMP, 0));
      pen.fillStyle = light;
      pen.beginPath();
      pen.moveTo(-r * 0.07, 0);
      pen.lineTo(0, -far);
      pen.lineTo(r * 0.07, 0);
      pen.fill();
    }
  });

const lightning = () =>
  film(96, 2, 4, (pen, r, share) => {
    // The share is part of the seed, so each picture gets bolts of its own, and the same ones at
    // the next making.
    const chance = random(`hit ${share}`);
    // Three bolts overlap in each picture. Their first and last points, x at 0 and 6, stay at
    // height 0, so all of them meet at both ends while the five points between jump about.
    for (let i = 0; i < 3; i++)
      arc(
        pen,
        Array.from(
          { length: 7 },
          (_, x) => [(x / 3 - 1) * r * 0.94, x % 6 ? chance.between(-0.5, 0.5) * r : 0] as const,
        ),
        1.8,
        LAMP,
      );
  });

const scraps = () =>
  square(256, (pen, r) => {
    const chance = random('scraps');
    for (let i = 0; i < 26; i++) {
      const [angle, far, size] = [chance.between(0, 7), r * chance.between(0.35, 0.9), r * chance.between(0.02, 0.07)];
      glow(pen, Math.cos(angle) * far, Math.sin(angle) * far, size * 2.4, EMBER, 0.8);
      glint(pen, Math.cos(angle) * far, Math.sin(angle) * far, size * 1.4, '#fff2c0');
    }
  });

const halo = () =>
  square(256, (pen, r) => {
    softRing(pen, r * 0.6, r * 0.08, SPARK);
    glow(pen, 0, 0, r * 0.9, LAMP, 0.35);
  });

/** A puff of fire that rises, breaks up and turns to smoke. */
const fire = () =>
  film(96, 4, 4, (pen, r, share) => {
    // The seed is the same for every picture, and each puff takes its three numbers in the same
    // order. That is what lets a puff keep its place and size from one picture to the next; a draw
    // that depended on the share would make the fire flicker at random.
    const chance = random('fire');
    const left = 1 - share;
    for (let i = 0; i < 12; i++) {
      // The square root spreads the puffs evenly over the disc instead of crowding them in the
      // middle. The last factor grows from 0.5 to about 1.16, which drives them apart.
      const [angle, far] = [chance.between(0, 7), r * 0.55 * Math.sqrt(chance.next()) * (0.5 + share * 0.7)];
      const size = r * chance.between(0.24, 0.46) * (0.6 + 0.5 * Math.sin(Math.PI * Math.min(1, share + 0.2)));
      const [x, y] = [Math.cos(angle + share) * far, Math.sin(angle + share) * far];
      // The core fades faster than the ember around it: with a quarter left, their strengths are
      // 0.2 and about 0.28.
      pen.fillStyle = radial(pen, x, y, size, [
        fade('#fff0a0', 0.8 * left),
        [0.45, fade(EMBER, 0.65 * left ** 0.6)],
        fade('#8a1a08', 0),
      ]);
      pen.fillRect(x - size, y - size, size * 2, size * 2);
    }
  });

/**
 * The order counts: the index becomes the end of the path under bossHit, and index 0, the wave, is
 * the one that covers.
 */
const picked = [wave, flash, lightning, scraps, halo, streak];
const [sparks, plain, trail] = CORVO_PARTICLES.mouths[104];
const [flames, embers] = CORVO_PARTICLES.mouths[105];

interface Look {
  readonly draw: () => Canvas;
  readonly technique: number;
}

/**
 * The picked entries must stay last, because the particles piece takes the boss hit materials from
 * the end of this table.
 */
const LOOKS: Readonly<Record<string, Look>> = {
  [sparks]: { draw: streak, technique: LIGHT },
  [trail]: { draw: streak, technique: LIGHT },
  [flames]: { draw: fire, technique: LIGHT },
  [embers]: { draw: soft, technique: LIGHT },
  [CORVO_PARTICLES.attached[1]]: { draw: star, technique: LIGHT },
  ...Object.fromEntries(
    picked.map((draw, i) => [`${CORVO_PARTICLES.bossHit}/${i}`, { draw, technique: i === 0 ? COVER : LIGHT }]),
  ),
};

/**
 * Image and material share one path, and the image is written first because the material refers to
 * it.
 */
function addMaterial(writer: ListedWriter, path: string, technique: number, bytes?: Uint8Array) {
  const image = writer.bundle.native(path, 'cc.ImageAsset', { suffix: '.webp', bytes });
  return writer.material(path, link(FLAT_EFFECT), image, technique);
}

export const PARTICLE_PIECES: readonly Piece[] = [
  piece(
    'particles',
    () => Object.fromEntries(Object.entries(LOOKS).map(([path, { draw }]) => [path, { bytes: webp(draw()) }])),
    (writer, made: Readonly<Record<string, { bytes?: Uint8Array }>>) => {
      const materials = Object.entries(LOOKS).map(([path, { technique }]) =>
        addMaterial(writer, path, technique, made[path]!.bytes),
      );
      // Hands over the last six materials, those of the boss hit, in the order of picked.
      writer.needs(CORVO_PARTICLES.bossHit, materials.slice(-picked.length));
    },
  ),
  piece(
    'plain particles',
    () => ({ bytes: webp(soft()) }),
    (writer, { bytes }: { bytes?: Uint8Array }) => {
      // The id must be the one that addMaterial links to, or the materials would name an effect
      // that is not there.
      writer.bundle.asset(CORVO_PARTICLE_EFFECT, 'cc.EffectAsset', { techniques: [] }, { id: FLAT_EFFECT });
      addMaterial(writer, plain, LIGHT, bytes);
    },
    'internal',
  ),
];
