/*
 * Paints the menu's pictures as rows and builds the node trees that show them, all gathered into
 * one `batch2` list. A picture and the nodes that use it meet only through the path from
 * `frameOf`. Small helpers make labels, buttons and tiles, and the two modes are put together from
 * these, each under a component of its own. Both modes stand at the middle of one prefab, while
 * the target tile and the group plate are prefabs of their own. Everything is built once as the
 * module loads, so helpers and sizes must stand above their first use.
 */
import { MIRROR7011_ASSETS, MIRROR7011_SPRITES } from '../../../../v2/src/mirror7011/art';
import { plate } from '../../../hosted/art/boards';
import { prefab, type Row, type Size } from '../../../hosted/bundle/rows';
import { node, part, skeletonPlayer, type Branch } from '../../../hosted/bundle/tree';
import { button, inset, panel, roundBox, SKINS } from '../../../kit';
import { DEEP, STYLE } from '../../look';
import { drawn, image, line } from '../../ui/parts';
import type { ClientArt } from './client-art';

const HOME = 'battle/2d/texture/AIMenu';
/**
 * Rows and nodes both take their paths from here, so a frame's name must be spelt alike in both: a
 * node with a name that no row draws would point at nothing.
 */
const frameOf = (name: string) => `${HOME}/${name}`;

const SIMPLE: Size = [760, 470];
const EXPERT: Size = [1200, 590];
/**
 * `tile` compares with this very array, not with its numbers: another `[140, 84]` would get the
 * large "Text" label instead of the small "Name" one.
 */
const TILE: Size = [140, 84];
const BUTTON: Size = [190, 62];
const VALUE: Size = [190, 46];
const STEP: Size = [56, 45];
const TARGETS: Size = [1110, 226];
const INFO: Size = [118, 54];
const BOX: Size = [44, 44];

const art: readonly Row[] = [
  ...(
    [
      ['AIMenu_Panel', SIMPLE],
      ['AIMenu_Wide', EXPERT],
    ] as const
  ).map(([name, size]) =>
    drawn(frameOf(name), size, (pen, box) => panel(pen, inset(box, 3), { skin: STYLE.deep, radius: 30, rim: 8 }), {
      detail: 1.25,
    }),
  ),
  drawn(frameOf('AIMenu_Tile'), TILE, (pen, box) =>
    panel(pen, inset(box, 2), { skin: STYLE.panel, radius: 16, rim: 3 }),
  ),
  drawn(
    frameOf('AIMenu_Chosen'),
    TILE,
    (pen, box) => {
      roundBox(pen, inset(box, 3), 15);
      // Half of the stroke, 2.5, falls outside the path, so the inset of 3 keeps it from being cut
      // at the picture's edge.
      pen.lineWidth = 5;
      pen.strokeStyle = DEEP.gold;
      pen.stroke();
      // The last two digits are the alpha, 64 of 255 or about a quarter. This picture lies over
      // the tile and its label, and a solid fill would hide both.
      pen.fillStyle = '#ffc85a40';
      pen.fill();
    },
    { detail: 1 },
  ),
  drawn(frameOf('AIMenu_Start'), BUTTON, (pen, box) => button(pen, inset(box, 2), { skin: SKINS.gold })),
  drawn(frameOf('AIMenu_Other'), BUTTON, (pen, box) => button(pen, inset(box, 2), { skin: SKINS.purple })),
  drawn(frameOf('AIMenu_Value'), VALUE, plate(STYLE)),
  drawn(frameOf('AIMenu_Box'), BOX, (pen, box) => panel(pen, inset(box, 2), { skin: STYLE.panel, radius: 10, rim: 3 })),
  drawn(frameOf('AIMenu_Tick'), BOX, (pen) => {
    // The round ends reach 3.5 past the points, so the tick spans 7.5 to 37.5 across and stays
    // within the box of 44. Here y grows downwards, unlike in the nodes' places.
    pen.lineWidth = 7;
    pen.lineCap = pen.lineJoin = 'round';
    pen.strokeStyle = DEEP.gold;
    pen.beginPath();
    pen.moveTo(11, 23);
    pen.lineTo(19, 32);
    pen.lineTo(34, 12);
    pen.stroke();
  }),
];

/**
 * The label starts empty, with a height of 1.3 times the letters: size 28 gives 36.
 */
const words = (name: string, size: number, width: number, at: readonly [number, number], tint = '#ffffff') =>
  node(name, { at, size: [width, Math.round(size * 1.3)] }, line('', size, { tint }));

const press = (name: string, frame: string, x: number, y: number): Branch =>
  image(name, frameOf(frame), BUTTON, { at: [x, y] }, [words('Text', 28, 160, [0, 0])]);

/** Every view has a way out, and one to the other. */
const presses = (y: number) => [
  press('CancelButton', 'AIMenu_Other', -215, y),
  press('SwitchButton', 'AIMenu_Other', 0, y),
  press('ConfirmButton', 'AIMenu_Start', 215, y),
];

/** Is on or off. Its picture and its text are put in by the menu. */
const tile = (name: string, x: number, size: Size): Branch =>
  image(name, frameOf('AIMenu_Tile'), size, { at: [x, 0] }, [
    size === TILE ? words('Name', 18, 126, [0, -24]) : words('Text', 28, 120, [0, 0]),
    image('Checkmark', frameOf('AIMenu_Chosen'), size),
  ]);
/** One target, with its place in the order of choice. */
const target = image('AIMenuTile', frameOf('AIMenu_Tile'), TILE, {}, [
  words('Text', 15, 60, [-36, 29]),
  words('Name', 16, 128, [0, -25]),
  image('Checkmark', frameOf('AIMenu_Chosen'), TILE, {}, [words('Order', 19, 30, [54, 29], '#ffe08a')]),
]);
const group = image('AIMenuGroup', frameOf('AIMenu_Value'), [140, 32], {}, [words('Text', 18, 120, [0, 0])]);

/**
 * Children are named "0" to "3" and centred on the row: the places are -249, -83, 83 and 249,
 * which leaves 26 between tiles 140 wide.
 */
const four = (names: string, y: number, size: Size) =>
  node(
    names,
    { at: [0, y] },
    Array.from({ length: 4 }, (_, i) => tile(`${i}`, (i - 1.5) * 166, size)),
  );

const simple = node('SimpleMode', part('AIMenuSimpleLayerComponent'), [
  image('Panel', frameOf('AIMenu_Panel'), SIMPLE),
  words('Title', 34, 500, [0, 188], '#ffe08a'),
  words('TargetsText', 22, 500, [0, 146]),
  four('Groups', 86, TILE),
  words('ShotsText', 22, 500, [0, 18]),
  four('Counts', -36, [140, 60]),
  ...presses(-152),
]);

/** A value that is made smaller and larger; some can be switched off. */
const value = (name: string, x: number, isSwitched: boolean) =>
  node(name, { at: [x, -98] }, [
    words('Text', 20, 330, [0, 42], '#d8d0ff'),
    ...(isSwitched
      ? [
          image('Toggle', frameOf('AIMenu_Box'), BOX, { at: [-124, 0] }, [
            image('Checkmark', frameOf('AIMenu_Tick'), BOX),
          ]),
        ]
      : []),
    image('Board', frameOf('AIMenu_Value'), VALUE, {}, [words('Value', 26, 170, [0, 0])]),
    image('Subtract', MIRROR7011_SPRITES.betMinus.path, STEP, { at: [-76, -52] }),
    image('Add', MIRROR7011_SPRITES.betPlus.path, STEP, { at: [76, -52] }),
  ]);

/**
 * The panel comes first so that the rest is drawn over it. Content hangs by its left edge at -555,
 * half of 1110, so that it begins at the left edge of the mask and can grow to the right.
 */
const expert = node('ExpertMode', part('AIMenuExpertLayerComponent'), [
  image('Panel', frameOf('AIMenu_Wide'), EXPERT),
  words('Title', 34, 500, [0, 252], '#ffe08a'),
  node('ScrollView', { at: [0, 98], size: TARGETS }, part('cc.Mask', { type: 0 }), [
    node('Content', { at: [-TARGETS[0] / 2, 0], size: TARGETS, anchor: [0, 0.5] }),
  ]),
  value('Count', -370, false),
  value('Odds', 0, true),
  value('Credit', 370, true),
  ...presses(-238),
]);

/** What shows and chooses how the player shoots. */
export const attack: ClientArt = {
  batch2: [
    prefab(
      'battle/2d/prefab/AttackLockSign',
      node('AttackLockSign', part('AttackLockSignComponent'), [
        node('Sight', skeletonPlayer(MIRROR7011_ASSETS.reticle.path, 'Loop')),
      ]),
    ),
    ...art,
    prefab('battle/2d/prefab/AIMenuTile', target),
    prefab('battle/2d/prefab/AIMenuGroup', group),
    prefab('battle/2d/prefab/AIMenu', node('AIMenu', { size: [1564, 640] }, [simple, expert])),
    prefab(
      'battle/2d/prefab/AIInfo',
      node('AIInfo', { at: [700, -228] }, [
        image('Board', frameOf('AIMenu_Value'), INFO),
        words('Word', 16, 100, [0, 12], '#ffe08a'),
        words('Count', 22, 100, [0, -9]),
      ]),
    ),
  ],
};
