/*
 * Turns the looks, machines and symbol measures into one Sailor per symbol id. A drawing function
 * (`looking`, `posed` or `built`) goes into `sailor`, which waits for the id, reads the measures
 * of that symbol and fills the gaps with defaults. FLEET runs all makers once when the module
 * loads, but the pictures are painted only when `paint` is called. Motion is data too: a Stroke's
 * `whole` maps a share from 0 to 1 to turns and shifts of the whole body.
 */
import { corvoSymbol, corvoSymbols, type CorvoSymbolId } from '../../../v2/src/mirror-corvo/source';
import { screenDragon } from '../../creatures/animals/screen-dragon';
import { turtle } from '../../creatures/animals/turtle';
import type { Creature } from '../../creatures/creature';
import { fish } from '../../creatures/fish/fish';
import type { FishLook } from '../../creatures/fish/fish-look';
import { manta } from '../../creatures/fish/manta';
import { picture, visibleBox, type Canvas } from '../../kit';
import { swimming } from '../../rig/motion';
import { drawPosed } from '../../rig/posed';
import { BRASS, COPPER, EMBER, IRON } from '../look';
import { LOOKS } from './looks';
import { BOSSES } from './bosses';
import type { Machine } from './machine';
import { MACHINES } from './machines';
import { SPECIALS, stormBall, stormMine } from './specials';
import type { Stroke } from './swim';

/** A fish of the game: how it looks from the side, how large it is in the measures of its model, and how it moves. */
export interface Sailor {
  readonly name: string;
  /**
   * The makers here keep no result, so each call paints the picture again; hold on to the canvas
   * if it is needed more than once.
   */
  readonly paint: () => Canvas;
  /**
   * In units of the model, before `scale` is applied.
   */
  readonly length: number;
  readonly middle: readonly [y: number, z: number];
  readonly thickness: number;
  readonly scale: number;
  readonly stroke: Stroke;
  /** What else it can be seen doing. */
  readonly acts?: Readonly<Record<string, Stroke>>;
  /** Where fire comes out of its mouth, seen from the first joint. */
  readonly mouth?: readonly [y: number, z: number];
  /** A ball of this size, not a body with two flanks. */
  readonly round?: readonly [x: number, y: number, z: number];
}

/** Screens show two pixels for each unit of the plane at the most. */
const DETAIL = 2;
/**
 * Posed creatures get a square canvas 1.5 times their length, with the origin in its centre, so
 * that fins and manes have space; `cut` trims the rest away.
 */
const ROOM = 1.5;

interface Posing {
  /** A share of its stroke; at rest where none is given. */
  readonly share?: number;
  /** How much higher than drawn; bodies that are seen from above are pressed flat. */
  readonly flat?: number;
  /** For creatures that are always of one size. */
  readonly natural?: number;
}

/** A creature that is `length` pixels long. */
const posed =
  (make: (width: number) => Creature, { share = 0, flat = 1, natural }: Posing = {}) =>
  (length: number): Canvas => {
    const { parts, swim } = make(length);
    // A share of 0 counts as no pose: the clip then has no moves and the creature is drawn at
    // rest.
    const clips = { side: { frames: 24, moves: share ? swim : {} } };
    return picture(length * ROOM, length * ROOM, (pen) => {
      pen.translate(pen.canvas.width / 2, pen.canvas.height / 2);
      // A creature with a natural size ignores the width it is offered and is scaled instead. The
      // iron dragon is asked for 430 * 1 * 2 = 860 pixels with a natural 600, so it grows by 1.43,
      // and by 1.3 times that in height.
      const scale = natural ? length / natural : 1;
      pen.scale(scale, scale * flat);
      if (natural) pen.translate(-natural * 0.3, 0);
      drawPosed(pen, { name: 'side', frameRate: 24, parts, clips }, 'side', share);
    });
  };

const looking = (look: FishLook) => posed((width) => fish(look, width));

const built =
  ({ box: [w, h], paint }: Machine) =>
  (length: number): Canvas => {
    // Space in box units for pipes and glows that stand out of the box. The length belongs to the
    // box alone: the crab is asked for 140 * 1.6 * 2 = 448 pixels over 190 units, about 2.36 each,
    // and its canvas becomes (190 + 32) * 2.36, some 523 wide.
    const edge = 16;
    const scale = length / w;
    return picture((w + 2 * edge) * scale, (h + 2 * edge) * scale, (pen) => {
      pen.scale(scale, scale);
      pen.translate(edge, edge);
      paint(pen);
    });
  };

/** A dragon of iron plates, as it winds through the water. */
const ironDragon = () => {
  const look = { scale: IRON, belly: BRASS, mane: COPPER, light: EMBER } as const;
  const made = screenDragon(look);
  // Leaves the aura out, then takes the first part that can bend as the body that the swimming
  // motion drives. The `!` relies on there being such a part.
  const parts = made.parts.filter(({ name }) => name !== 'Aura');
  const body = parts.find(({ bend }) => bend)!;
  return { parts, swim: swimming(body, { reach: 0.12, head: 0.5, waves: 1.25, tilt: 1 }) };
};

/**
 * Trims a picture to what can be seen, with 2 pixels left on each side. It counts on something
 * having been painted.
 */
const cut = (canvas: Canvas): Canvas => {
  const { x, y, w, h } = visibleBox(canvas)!;
  return picture(w + 4, h + 4, (pen) => pen.drawImage(canvas, x, y, w, h, 2, 2, w, h));
};

interface Build {
  readonly thickness?: number;
  /** Bosses have no measures of their own in the symbol tables. */
  readonly length?: number;
  readonly scale?: number;
  /**
   * Laid over the default `seconds` and `bend`, so an entry need only name what differs.
   */
  readonly stroke?: Partial<Stroke>;
  readonly acts?: Sailor['acts'];
  readonly mouth?: Sailor['mouth'];
}

const sailor =
  (name: string, draw: (length: number) => Canvas, build: Build = {}) =>
  (id: number): Sailor => {
    const symbol = corvoSymbol(id);
    // A build without a length needs a symbol with a size; an id that has neither would throw
    // here. A scale, by contrast, falls back to 1.
    const length = build.length ?? symbol!.size[2];
    const scale = build.scale ?? symbol?.scale ?? 1;
    const [, y = 0, z = 0] = symbol?.center ?? [];
    // Large bodies move more slowly: the crab with 140 * 1.6 = 224 takes 0.7 + 224 / 120, about
    // 2.6 seconds for a stroke.
    const seconds = 0.7 + (length * scale) / 120;
    return {
      name,
      paint: () => cut(draw(length * scale * DETAIL)),
      length,
      middle: [y, z],
      thickness: build.thickness ?? length * 0.3,
      scale,
      stroke: { seconds, bend: 9, ...build.stroke },
      acts: build.acts,
      mouth: build.mouth,
    };
  };

/** Machines are stiff: they roll and dip more than they bend. */
const stiff = (roll: number, bend = 2.5): Partial<Stroke> => ({
  bend,
  // The given roll is the reach of the yaw; pitch gets 0.4 of it and y 0.2, so 10 yields 10, 4 and
  // 2. The added 1 and 2 keep the three out of step, and whole turns of the sine make the end meet
  // the start.
  whole: (share) => ({
    roll: 0,
    pitch: roll * 0.4 * Math.sin(share * 2 * Math.PI),
    yaw: roll * Math.sin(share * 2 * Math.PI + 1),
    y: roll * 0.2 * Math.sin(share * 2 * Math.PI + 2),
  }),
});

/** Struck: it rears, shudders and comes back. */
const hurt = (seconds: number, reach = 1): Stroke => ({
  seconds,
  bend: 12 * reach,
  beats: 3,
  whole: (share) => {
    // Falls from 1 to 0, about 0.35 at half time, and multiplies every movement. So the body ends
    // at rest although the sines below stop in the middle of a swing.
    const left = (1 - share) ** 1.5;
    return {
      pitch: -16 * reach * left * Math.sin(share * 14),
      yaw: 22 * reach * left * Math.cos(share * 19),
      size: 1 + 0.1 * left,
    };
  },
});

const wheel: Stroke = {
  seconds: 1.6,
  bend: 14,
  beats: 2,
  // Yaw and pitch are both 0 at the start and the end, so the turn leaves and returns to the
  // straight course without a jump.
  whole: (share) => ({ roll: 0, yaw: 30 * Math.sin(share * Math.PI), pitch: 8 * Math.sin(share * 2 * Math.PI) }),
};

const flight: Stroke = {
  seconds: 6,
  bend: 11,
  beats: 4,
  // Two full waves in 6 seconds, one every 3; at `rest` a single wave takes 5.
  whole: (share) => ({ pitch: 7 * Math.sin(share * 4 * Math.PI), y: 10 * Math.sin(share * 4 * Math.PI) }),
};
const rest: Stroke = {
  seconds: 5,
  bend: 6,
  beats: 2,
  whole: (share) => ({ pitch: 4 * Math.sin(share * 2 * Math.PI), y: 5 * Math.sin(share * 2 * Math.PI) }),
};

const orbOf =
  (name: string, { box, paint }: Machine) =>
  (id: number): Sailor => {
    const { scale, size } = corvoSymbol(id)!;
    const turning: Stroke = {
      seconds: 6,
      bend: 0,
      // One whole turn with two bobs, so 360 degrees joins 0 unseen.
      whole: (share) => ({ yaw: share * 360, y: 3 * Math.sin(share * 4 * Math.PI) }),
    };
    return {
      name,
      // Painted at DETAIL pixels per box unit, without the extra edge and the trimming that the
      // others get. `map` forgets that the box is a pair, hence the cast.
      paint: () =>
        picture(...(box.map((side) => side * DETAIL) as [number, number]), (pen) => {
          pen.scale(DETAIL, DETAIL);
          paint(pen);
        }),
      length: size[2],
      middle: [0, 0],
      thickness: 0,
      scale,
      stroke: turning,
      round: [72, 66, 72],
    };
  };

export function portraitOf(id: number): Canvas {
  // An id outside the fleet throws here. Round sailors are shown as a ball in place of their own
  // picture, sized by the first of their three measures: 72 * 2 = 144 pixels for each unit of
  // scale.
  const { paint, round, scale } = FLEET[id]!;
  return round ? ballPicture(round[0] * scale * DETAIL) : paint();
}

const ballPicture = (size: number): Canvas =>
  picture(size * 1.3, size * 1.3, (pen) => {
    pen.translate(size * 0.65, size * 0.65);
    stormBall(pen, size / 2);
  });

/**
 * Keyed by the symbol id type, so a new id without an entry fails to compile. The values are still
 * functions, because only the id leads them to their measures.
 */
const CREW: Readonly<Record<CorvoSymbolId, (id: number) => Sailor>> = {
  1: sailor('铆钉鱼', looking(LOOKS.rivetFish), { stroke: { bend: 13 } }),
  2: sailor('罗盘鱼', looking(LOOKS.compassFish), { stroke: { bend: 10 }, thickness: 14 }),
  3: sailor('针线鱼', looking(LOOKS.needleFish), { stroke: { bend: 13 } }),
  4: sailor('提灯鱼', looking(LOOKS.lampFish)),
  5: sailor('水雷豚', looking(LOOKS.minePuffer), { thickness: 40, stroke: { bend: 7 } }),
  6: sailor('锯鳍鱼', looking(LOOKS.sawFish), { stroke: { bend: 12 } }),
  7: sailor('缆绳鳗', looking(LOOKS.ropeEel), { stroke: { bend: 17 } }),
  8: sailor('铁盔鲷', looking(LOOKS.helmetFish)),
  9: sailor(
    '铆甲龟',
    posed((width) => turtle({ shell: COPPER, plate: IRON, skin: '#8fb25a', shine: true }, width), { share: 0.2 }),
    { stroke: stiff(12) },
  ),
  10: sailor('双擎飞鱼', looking(LOOKS.wingFish), { stroke: stiff(10, 5) }),
  11: sailor('黑帆魟', posed(manta, { flat: 0.52 }), {
    stroke: {
      bend: 6,
      whole: (share) => ({ pitch: 6 * Math.sin(share * 2 * Math.PI), yaw: 14 * Math.sin(share * 2 * Math.PI) }),
    },
  }),
  12: sailor('潜水钟章鱼', built(MACHINES.bellOctopus), { thickness: 40, stroke: stiff(14) }),
  13: sailor('齿轮蟹', built(MACHINES.gearCrab), { thickness: 30, stroke: stiff(12) }),
  14: sailor('锅炉鱼', built(MACHINES.boilerFish), { thickness: 36, stroke: stiff(10, 4) }),
  15: sailor('负锚龙龟', built(MACHINES.anchorDragon), { thickness: 70, stroke: stiff(9) }),
  16: sailor('鱼雷鲨', looking(LOOKS.torpedoShark), { thickness: 22, stroke: { bend: 8 } }),
  17: sailor('黄金潜艇鱼', built(MACHINES.goldSubmarine), { thickness: 60, stroke: stiff(9) }),
  100: sailor('引擎蟹王', built(BOSSES.engineCrab), { length: 140, scale: 1.6, thickness: 60, stroke: stiff(10) }),
  101: sailor('汽笛海象', built(BOSSES.hornWalrus), { length: 140, scale: 1.6, thickness: 56, stroke: stiff(10, 5) }),
  102: sailor('铁甲战鲸', built(BOSSES.warWhale), { length: 176, scale: 1.6, thickness: 66, stroke: stiff(8, 4) }),
  103: sailor('沉船船长', built(BOSSES.captain), {
    length: 108,
    scale: 1.35,
    thickness: 44,
    stroke: stiff(14),
    acts: { damage: hurt(1.2) },
  }),
  104: sailor('铁甲巨鲨', looking(LOOKS.ironShark), {
    length: 216,
    scale: 1.2,
    thickness: 46,
    stroke: { seconds: 4.8, bend: 9, beats: 3 },
    acts: { damage: hurt(1) },
  }),
  105: sailor('蒸汽铁龙', posed(ironDragon, { share: 0.3, natural: 600, flat: 1.3 }), {
    length: 430,
    scale: 1,
    thickness: 46,
    stroke: rest,
    acts: {
      damage: hurt(1.4, 0.7),
      fly: flight,
      idle_fly: flight,
      idleaim: rest,
      switch: wheel,
      switchaim: wheel,
      switchleft: wheel,
      switchright: wheel,
      switchright_b: wheel,
    },
    mouth: [16, 68],
  }),
  200: sailor('鱼尾雄狮', built(SPECIALS.merlion), { thickness: 40, stroke: stiff(12) }),
  201: sailor('爆破熊', built(SPECIALS.bombBear), { thickness: 44, stroke: stiff(12) }),
  202: sailor('漩涡鲸', built(SPECIALS.vortexWhale), { thickness: 44, stroke: stiff(12, 5) }),
  203: orbOf('风暴水雷', stormMine),
};

/** Everyone who sails under these waters, by symbol. */
export const FLEET: Readonly<Record<number, Sailor>> = Object.fromEntries(corvoSymbols.map((id) => [id, CREW[id](id)]));
