import { CANNON_PREFAB, LOCK_LINE_PREFAB, WAITING_ART, WALLET_PREFAB } from '../../../v2/src/mirror-marl/art/seats';
import { cannonSeats } from '../../../v2/src/mirror-marl/world/contract';
import type { Point } from '../../../v2/src/records/geometry';
import { betPlate, freeSeat, plate, plateCoin } from '../../hosted/art/boards';
import { cannonBarrel, cannonBase, cannonCap, type CannonLook } from '../../hosted/art/cannon';
import { apart, caption, CAPTIONS, glow, type Box, type Pen } from '../../kit';
import { pictureAtlas, pictures, type Drawn, type Row } from '../build/rows';
import { node, prefab, sprite, type Branch } from '../build/tree';
import type { MarlLook } from '../look';

/** Barrel and house in one picture, twice as large as its node. The joint stands so far above the foot. */
const BARREL = { w: 150, h: 250, joint: 62 } as const;

const barrel =
  (look: CannonLook) =>
  (pen: Pen): void => {
    const { w, h, joint } = BARREL;
    const part = (paint: (pen: Pen, box: Box) => void, width: number, height: number, foot: number) =>
      apart(pen, () => {
        pen.translate((w - width) / 2, h - foot - height);
        paint(pen, { x: 0, y: 0, w: width, h: height });
      });
    part(cannonBarrel(look), 104, 170, joint + 10);
    part(cannonCap(look), 142, 120, joint - 60);
  };

const barrelNode = (more: readonly Branch[] = []): Branch => {
  const { w, h, joint } = BARREL;
  return node('BatterySprite', { size: [w / 2, h / 2], anchor: [0.5, joint / h] }, sprite('seats/barrel'), more);
};

const BET = { size: [96, 42] } as const;
/** A screen of 4:3 shows the sea without so much of its sides. The cannons have to stand on what is left. */
const CUT_OFF = 54;
const baseSize = ({ sourceId }: MarlLook) => {
  const [{ x }] = cannonSeats(sourceId) as [Point];
  return [Math.min(176, 2 * (x - CUT_OFF)), 112] as const;
};
/** As high as the barrel lets it: very wide windows show little below the cannons. */
const UNDER_BARREL = -48;
/** Most games write the bet in small letters: `scale` makes them legible. */
const bet = (y: number, plateName = 'chipsPlate', scale = 1.5): Branch[] => [
  node(plateName, { ...BET, at: [0, y] }, sprite('seats/bet')),
  node('textChips', { at: [0, y], size: [84 / scale, 30 / scale], scale }),
];

/** What each game's cannon has beside barrel and bet. */
function cannon(look: MarlLook): Branch {
  const { sourceId } = look;
  const [width, height] = baseSize(look);
  const size = [width, 130] as const;
  const base = node('base', { at: [0, -14], size: [width, height] }, sprite('seats/base'));
  const flash = node('effectSprite', { at: [0, 96], size: [96, 96] }, sprite('shots/flash'));
  if (sourceId === 5004) {
    const mark = node('operateBg', { at: [0, -8], size: [230, 150] }, sprite('seats/own'));
    return node('NormalBattery', { size }, [mark, base, barrelNode([flash]), ...bet(UNDER_BARREL, 'chipsBg', 1)]);
  }
  if (sourceId === 5009) {
    const counter = node('SplitBulletAmount', { at: [0, -32], size: [104, 40] }, sprite('seats/bet'), [
      node('Amount', { size: [92, 30] }),
    ]);
    return node('NormalBattery', { size }, [barrelNode([flash]), base, ...bet(19), counter]);
  }
  return node('NormalBattery', { size }, [base, barrelNode(), ...bet(UNDER_BARREL)]);
}

function purse({ sourceId }: MarlLook): Branch {
  if (sourceId === 5009) {
    return node('BatteryNode', { size: [339, 125] }, [
      node('plate', { at: [0, -28], size: [330, 64] }, sprite('seats/purse')),
      node('goldicon1', { at: [-134, -28], size: [66, 66] }, sprite('seats/coin'), [node('anim'), node('particle')]),
      node('textMoneys', { at: [26, -28], size: [236, 44] }),
      // The name stays upright where the purse is mirrored, and the level with it.
      node('textUserName', { at: [0, 26], size: [300, 40] }, [
        node('namePlate', { size: [300, 52] }, sprite('seats/name')),
        node('name', { at: [18, 0], size: [160, 34], scale: 1.4 }),
        node('level', { at: [-122, 0], size: [30, 22], scale: 1.5 }),
      ]),
      node('playerStatus', { at: [0, 189] }),
    ]);
  }
  // It has to fit between the edge of a phone and the button that lowers the bet.
  return node('BatteryNode', { size: [212, 84] }, [
    node('nameBgUp', { at: [0, 36], size: [190, 28] }, sprite('seats/name')),
    node('plate', { at: [0, -4], size: [212, 50] }, sprite('seats/purse')),
    node('goldicon1', { at: [-82, -4], size: [50, 50] }, sprite('seats/coin')),
    node('textMoneys', { at: [20, -4], size: [148, 32] }),
    node('textUserName', { at: [0, 36], size: [190, 28] }),
  ]);
}

const SEAT: readonly [w: number, h: number] = [400, 150];

const waiting = ({ style }: MarlLook): Drawn => [
  ...SEAT,
  (pen, box) => {
    freeSeat(style)(pen, box);
    caption(pen, '等待加入', box.w / 2, box.h / 2, { size: 40, ...CAPTIONS.white });
  },
];

const DOTS = 56;
const STEP = 26;

const lockDot: Drawn = [
  36,
  36,
  (pen) => {
    glow(pen, 18, 18, 17, '#ffd24a');
    pen.beginPath();
    pen.arc(18, 18, 7, 0, 7);
    pen.fillStyle = '#fff6d0';
    pen.fill();
  },
];

/** The pictures of a game's menus and seats that share an atlas by name. */
export const seats = (look: MarlLook, named: Readonly<Record<string, Drawn>> = {}): Row[] => {
  const { sourceId, style, cannons } = look;
  const [path, name] = WAITING_ART[sourceId];
  const [first] = cannons;
  const [baseWidth, baseHeight] = baseSize(look);
  return [
    ...pictures('seats', {
      barrel: [BARREL.w, BARREL.h, barrel(first)],
      base: [2 * baseWidth, 2 * baseHeight, cannonBase(first)],
      bet: [224, 92, betPlate(style)],
      purse: [sourceId === 5009 ? 504 : 424, 100, plate(style)],
      coin: [100, 100, plateCoin],
      dot: lockDot,
      name: [380, 56, plate({ ...style, deep: style.panel })],
      ...(sourceId === 5004 && {
        own: [230, 150, (pen: Pen) => glow(pen, 115, 75, 74, style.light, 0.9)] satisfies Drawn,
      }),
    }),
    ...pictureAtlas(path, { [name]: waiting(look), ...named }),
    prefab(CANNON_PREFAB, cannon(look)),
    prefab(WALLET_PREFAB, purse(look)),
    prefab(
      LOCK_LINE_PREFAB,
      node(
        'LockLineNode',
        Array.from({ length: DOTS }, (_, i) =>
          node(`dot${i}`, { at: [(i + 0.5) * STEP, 0], size: [18, 18] }, sprite('seats/dot')),
        ),
      ),
    ),
  ];
};

/** Free seats keep their places on the screen, whoever sits where. */
export const seatNodes = ({ sourceId }: MarlLook): Branch[] =>
  cannonSeats(sourceId).map(({ x, y }, seat) =>
    node(`WaitPos${seat}`, { at: [x, y], size: [SEAT[0] / 2, SEAT[1] / 2] }, sprite()),
  );
