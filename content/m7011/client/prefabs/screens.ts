/*
 * Makes the flat layers that the views take in, and the pictures, clips and prefabs that go with
 * them, sorted into batches for loading, lobby and battle. A layer is a branch whose script has
 * fields pointing at nodes below it; `wired` fills these by name once the children are built.
 * Pictures are painted at a given size and found again by path, so a path must agree between the
 * row that draws it and the node that shows it. Many sizes are shared in the same way by painter
 * and node. Labels are mostly laid out without their words.
 */
import { I18nTableEnum, RichTextTableEnum } from '../../../../migration/7011/assets/main/tables/records';
import { MIRROR7011_HALLS, MIRROR7011_PREVIEW_ASSETS } from '../../../../v2/src/mirror7011/art';
import { component, curve, type AssetObject, type FieldValue } from '../../../../v2/src/packages/write';
import { plate } from '../../../hosted/art/boards';
import { clip, prefab, type Paint, type Row, type Size } from '../../../hosted/bundle/rows';
import { motions, node, part, type Branch, type Part } from '../../../hosted/bundle/tree';
import { button, inset, linear, panel, roundBox, SKINS, type Pen } from '../../../kit';
import { trace } from '../../../creatures/curve';
import { volume } from '../../../creatures/volume';
import { DEEP, STYLE } from '../../look';
import { HALLS } from '../../ui/lobby';
import { amount, breathing, drawn, faded, image, light, line, shrunk, turning } from '../../ui/parts';
import type { ClientArt } from './client-art';
import { SCREEN_FIGURES, SIGNS } from './screen-figures';

const SCREEN: Size = [1564, 640];
/** Beyond the design the window may show more, in whichever direction. */
const EVERYTHING: Size = [4000, 4000];

/**
 * The height follows from the letters: size 26 gives 36.4, rounded to 36, and size 44 gives 62.
 */
const words = (name: string, size: number, width: number, at: readonly [number, number] = [0, 0], tint = '#ffffff') =>
  node(name, { at, size: [width, Math.round(size * 1.4)] }, line('', size, { tint }));

/** A script whose fields are nodes below its own, or components of theirs. */
const wired =
  (
    script: string,
    fields: Readonly<Record<string, string | readonly string[] | readonly [node: string, kind: string]>>,
  ) =>
  (_find: unknown, children: readonly AssetObject[]): AssetObject =>
    component(script, Object.fromEntries(Object.entries(fields).map(([field, path]) => [field, wire(children, path)])));

/**
 * Tells three forms of path apart. A plain string gives the child node. A pair whose second entry
 * has a dot, such as ['Fill', 'cc.Sprite'], gives that component of the child. Any other list,
 * such as ['Place_0', 'Place_1', 'Place_2'], gives a list of nodes. A node's name in second place
 * must therefore have no dot in it.
 */
function wire(children: readonly AssetObject[], path: string | readonly string[]): FieldValue {
  // Looks among direct children only, and takes the first of that name. Nothing is checked when a
  // name isn't found, so rename a node and its field together.
  const child = (name: string) => children.find(({ fields }) => fields._name === name)!;
  if (typeof path === 'string') return child(path);
  const [name, kind] = path;
  if (!kind?.includes('.')) return path.map(child);
  // The kind has to match exactly, and the child must already carry its components.
  return (child(name!).fields._components as AssetObject[]).find((each) => each.kind === kind)!;
}

/** A node over the whole screen, with the script that fills it. */
const layer = (name: string, fields: Parameters<typeof wired>[1], children: readonly Branch[]): Branch =>
  node(name, { size: SCREEN }, wired(`${name}Component`, fields), children);

// ── Before the lobby ─────────────────────────────────────────────────────────────────────────────────────────────────

const LOADING = 'loading/texture';
/**
 * The frame is drawn 20 larger both ways, 640 by 46, which leaves a border of 10 around the bar.
 */
const BAR: Size = [620, 26];
const PHONE: Size = [150, 230];
const VEIL = `${LOADING}/Veil`;
/** Darkens what lies below. Each bundle has one. */
const veil = (path: string): Row =>
  drawn(path, [8, 8], (pen, { w, h }) => {
    // Painted in full strength. How dark it gets is up to the node that shows it, for example 236
    // behind the notice to turn the phone and 150 in the guide. One flat colour can be stretched
    // from 8 to 4000 without harm.
    pen.fillStyle = DEEP.ink;
    pen.fillRect(0, 0, w, h);
  });

/**
 * A filled sprite that runs from left to right: a fillRange of 0 shows nothing, 0.5 the left half
 * and 1 the whole bar. It starts empty, and the layer's script gets this component as its `bar`.
 * The size is the node's, not the picture's.
 */
const filled: Part = (find) =>
  component('cc.Sprite', {
    spriteFrame: find('cc.SpriteFrame', `${LOADING}/Loading_Fill`),
    sizeMode: 0,
    type: 3,
    fillType: 0,
    fillStart: 0,
    fillRange: 0,
  });

/**
 * Fill comes after Frame at the same place, so the bar lies on top of its border.
 */
export const LOADING_LAYER = layer(
  'LoadingLayer',
  { background: 'Background', logo: 'Logo', tip: 'Tip', bar: ['Fill', 'cc.Sprite'] },
  [
    node('Background', { scale: 1.6 }),
    node('Logo', { at: [0, 70] }),
    image('Frame', `${LOADING}/Loading_Frame`, [BAR[0] + 20, BAR[1] + 20], { at: [0, -150] }),
    node('Fill', { at: [0, -150], size: BAR }, filled),
    node('Tip', { at: [0, -210] }, [words('Text', 26, 1100, [0, 0], '#fff0c0')]),
  ],
);

/** While the last game is settled. */
export const LEAVING = node(
  'Leaving',
  part('AttachRichTextComponent', {
    richTextTableEnum: RichTextTableEnum.GENERAL,
    i18nLabelTableEnum: I18nTableEnum.Leaving,
  }),
);

const loading: readonly Row[] = [
  drawn(`${LOADING}/Loading_Frame`, [BAR[0] + 20, BAR[1] + 20], plate(STYLE)),
  drawn(`${LOADING}/Loading_Fill`, BAR, (pen, box) => {
    roundBox(pen, inset(box, 1), box.h / 2);
    // The colours span the whole width. As the sprite uncovers the picture instead of squeezing
    // it, the gold end comes into sight only when the bar is nearly full.
    pen.fillStyle = linear(pen, 0, 0, box.w, 0, ['#8a5aff', '#ffc85a']);
    pen.fill();
    // A pale strip along the upper edge, 620 - 12 = 608 wide, which makes the bar look round.
    roundBox(pen, { x: 6, y: 4, w: box.w - 12, h: 7 }, 4);
    pen.fillStyle = '#ffffff60';
    pen.fill();
  }),
  veil(VEIL),
  drawn(`${LOADING}/Phone`, PHONE, (pen, { w, h }) => {
    // The body is 100 by 218 and stands upright in the middle of the 150 by 230 picture.
    panel(pen, { x: 25, y: 6, w: w - 50, h: h - 12 }, { skin: STYLE.panel, radius: 18, rim: 6 });
    // The way in which it is to be turned.
    pen.translate(w / 2, h / 2);
    pen.lineWidth = 9;
    pen.lineCap = 'round';
    pen.strokeStyle = DEEP.gold;
    pen.beginPath();
    // The arc covers 4.4 radians, about 252 degrees, and leaves a gap. The arrowhead sits on its
    // start at -0.4, near 24,-10, and points up into the gap, so the turn reads as anticlockwise.
    // Move the start and the outline below has to move with it.
    pen.arc(0, 0, 26, -0.4, 4);
    pen.stroke();
    volume(pen, trace('10,-12 40,-8 27,-34'), DEEP.gold, { hard: true, gloss: 0.8 });
  }),
  prefab(
    'loading/prefab/Orientation',
    node('Orientation', [
      image('Cover', VEIL, EVERYTHING, { opacity: 236 }),
      image('Phone', `${LOADING}/Phone`, PHONE, { at: [0, 70] }),
      words('Text', 44, 900, [0, -110], '#ffe08a'),
    ]),
  ),
];

// ── The lobby ────────────────────────────────────────────────────────────────────────────────────────────────────────

const LOBBY = 'lobby/2d/texture/client';
/**
 * Has to stand above HELP_LAYERS, which is built as the module loads and already needs this path.
 */
const BATTLE = 'battle/2d/texture/client';
/**
 * The mask's two clips meet at opacity 205: Lobby_Mask_In ends there and Lobby_Mask_Out begins
 * there. Change both, or the veil jumps as it leaves. Lobby_All_Out shrinks the cards by name, so
 * the names in MIRROR7011_HALLS must be those of the cards.
 */
const CLIPS = 'lobby/2d/animation';
const ROUND: Size = [72, 72];

/**
 * Signs are drawn around 0,0, while a picture starts at its corner, so the pen moves to the middle
 * before the sign. The shrinking to 0.86 comes after the button and leaves the button's size
 * alone.
 */
const round =
  (sign: (pen: Pen) => void, skin = STYLE.panel): Paint =>
  (pen, { w, h }) => {
    button(pen, inset({ x: 0, y: 0, w, h }, 2), { skin, radius: w / 2, rim: 5 });
    pen.translate(w / 2, h / 2);
    pen.scale(0.86, 0.86);
    sign(pen);
  };

/**
 * Keys go leftwards in steps of 86, which leaves 14 between buttons 72 wide. The cc.Button is what
 * the option layer's fields look for.
 */
const key = (name: string, frame: string, x: number, children: readonly Branch[] = []) =>
  image(name, `${LOBBY}/${frame}`, ROUND, { at: [x, 0] }, part('cc.Button'), children);

/**
 * At -590 the plate reaches from -760 to -420. Its left edge is 22 from the edge of the screen,
 * just as the Home key is on the right: 724 + 36 = 760.
 */
const NAME_PLATE: Size = [340, 60];
/**
 * The size of the shade that lies over a card until its hall opens, both where it is painted and
 * where it is hung.
 */
const CARD: Size = [340, 440];

/**
 * LobbyPlayerInfo only gives the place; the script sits on the node inside it, because its fields
 * can point at nothing but its own direct children. The keys hang directly below LobbyOptionLayer
 * for the same reason.
 */
export const LOBBY_LAYERS: readonly Branch[] = [
  node('LobbyAreaLayer', { at: [0, -22], size: SCREEN }, part('LobbyAreaLayerComponent')),
  node('LobbyPlayerInfo', { at: [-590, 282] }, [
    node(
      'LobbyPlayerInfoLayer',
      { size: NAME_PLATE },
      wired('LobbyPlayerInfoLayerComponent', { nameLabel: ['Name', 'cc.Label'], creditLabel: ['Credit', 'cc.Label'] }),
      [
        image('Board', `${LOBBY}/Lobby_Player`, NAME_PLATE),
        node('Name', { at: [-88, 0], size: [130, 30] }, line('', 22)),
        node('Credit', { at: [72, 0], size: [160, 34] }, line('', 27, { tint: '#ffe08a' })),
      ],
    ),
  ]),
  node(
    'LobbyOptionLayer',
    { at: [724, 282], size: [10, 10] },
    wired('LobbyOptionLayerComponent', {
      homeButton: ['Home', 'cc.Button'],
      soundButton: ['Sound', 'cc.Button'],
      helpButton: ['Help', 'cc.Button'],
      reportButton: ['Report', 'cc.Button'],
    }),
    [
      key('Home', 'Lobby_Home', 0),
      key('Sound', 'Lobby_Sound', -86, [image('Off', `${LOBBY}/Lobby_Mute`, ROUND)]),
      key('Help', 'Lobby_Help', -172),
      key('Report', 'Lobby_Report', -258),
    ],
  ),
];

/**
 * Wired by hand, since `layer` would ask for HelpLayerComponent and the script is called
 * helpLayerComponent. The veil is a child of Wait, so making Wait active brings up the words and
 * the darkness together.
 */
const helpLayer = (shade: string) =>
  node(
    'HelpLayer',
    { size: SCREEN },
    wired('helpLayerComponent', { playerCountLabel: ['PlayerCount', 'cc.Label'], waiting: 'Wait' }),
    [
      node('PlayerCount', { at: [710, -300], size: [120, 26] }, line('', 17, { tint: '#d8d0ff' })),
      node('Wait', { active: false }, [
        image('Veil', shade, EVERYTHING, { opacity: 190 }),
        words('Text', 32, 900, [0, 0], '#ffe08a'),
      ]),
    ],
  );
/** Each view has a veil of its own. */
export const HELP_LAYERS = {
  lobby: helpLayer(`${LOBBY}/Lobby_Veil`),
  battle: helpLayer(`${BATTLE}/Guide_Veil`),
} as const;

/** The live room's cards, with what this client says on them. */
const cards = HALLS.children[0]!.children.map((card) => ({
  ...card,
  children: [
    ...card.children.filter(({ name }) => name !== 'Area'),
    node('Name', { at: [0, -92], size: [220, 40] }, line('', 26)),
    node('Players', { at: [0, -187], size: [250, 26] }, line('', 18, { tint: '#b0fff0' })),
    image('Coming', `${LOBBY}/Lobby_Shade`, CARD, { active: false }, [words('Text', 34, 280, [0, 20])]),
    node('Arrow', { at: [0, 250] }),
    ...card.children.filter(({ name }) => name === 'Area'),
  ],
}));

/**
 * In RoomSelector the cards get their labels between their old children and Area. Area is taken
 * out and put back last, so that it stays above everything added, the shade for closed halls
 * included.
 */
const selector: readonly Row[] = [
  ...(
    [
      ['Lobby_Home', SIGNS.home],
      ['Lobby_Sound', SIGNS.sound],
      ['Lobby_Help', SIGNS.help],
      ['Lobby_Report', SIGNS.report],
    ] as const
  ).map(([name, sign]) => drawn(`${LOBBY}/${name}`, ROUND, round(sign))),
  drawn(`${LOBBY}/Lobby_Mute`, ROUND, round(SIGNS.mute, SKINS.grey)),
  drawn(`${LOBBY}/Lobby_Player`, NAME_PLATE, plate(STYLE)),
  drawn(`${LOBBY}/Lobby_Close_BTN`, ROUND, (pen, { w, h }) => {
    // Painted in the picture's own coordinates, without `round`, so the cross below has to work
    // out the middle by itself.
    button(pen, inset({ x: 0, y: 0, w, h }, 2), { skin: SKINS.red, radius: w / 2 });
    pen.lineWidth = 8;
    pen.lineCap = 'round';
    pen.strokeStyle = '#ffffff';
    // The sign of `way` picks the slope. In a picture of 72 the strokes run from 24,48 to 48,24
    // and from 24,24 to 48,48.
    for (const way of [-1, 1]) {
      pen.beginPath();
      pen.moveTo(w / 2 - 12, h / 2 - 12 * way);
      pen.lineTo(w / 2 + 12, h / 2 + 12 * way);
      pen.stroke();
    }
  }),
  drawn(`${LOBBY}/Lobby_Arrow`, [60, 44], (pen) =>
    volume(pen, trace('4,6 56,6 30,40'), DEEP.gold, { hard: true, gloss: 0.9 }),
  ),
  veil(`${LOBBY}/Lobby_Veil`),
  drawn(
    `${LOBBY}/Lobby_Shade`,
    CARD,
    (pen, box) => {
      roundBox(pen, inset(box, 10), 22);
      // The last two digits are the opacity, 176 of 255 or about 69 percent, so the card can still
      // be made out below.
      pen.fillStyle = '#0b0730b0';
      pen.fill();
    },
    { detail: 1 },
  ),
  clip(`${CLIPS}/Lobby_All_Out`, {
    duration: 0.3,
    curves: Object.fromEntries(MIRROR7011_HALLS.map((name) => [name, shrunk(0.3)])),
  }),
  clip(`${CLIPS}/Lobby_Mask_In`, { duration: 0.3, curves: { Veil: faded({ 0: 0, 0.3: 205 }) } }),
  clip(`${CLIPS}/Lobby_Mask_Out`, { duration: 0.3, curves: { Veil: faded({ 0: 205, 0.3: 0 }) } }),
  clip(`${CLIPS}/Lobby_Arrow`, {
    duration: 0.9,
    loop: true,
    curves: { Sign: [curve('position.y', { 0: 0, 0.45: 14, 0.9: 0 }, 'smooth')] },
  }),
  prefab(
    'lobby/2d/prefab/LobbyMask',
    node('LobbyMask', { size: EVERYTHING }, motions(`${CLIPS}/Lobby_Mask_In`, `${CLIPS}/Lobby_Mask_Out`), [
      image('Veil', `${LOBBY}/Lobby_Veil`, EVERYTHING, { opacity: 0 }),
    ]),
  ),
  prefab(
    'lobby/2d/prefab/LobbyArrow',
    node('LobbyArrow', playing(`${CLIPS}/Lobby_Arrow`), [image('Sign', `${LOBBY}/Lobby_Arrow`, [60, 44])]),
  ),
  prefab(
    'lobby/2d/prefab/RoomSelector',
    node('RoomSelector', { size: SCREEN }, [
      node(
        'All',
        { size: SCREEN },
        motions(
          MIRROR7011_PREVIEW_ASSETS.inAnimation.path,
          MIRROR7011_PREVIEW_ASSETS.idleAnimation.path,
          `${CLIPS}/Lobby_All_Out`,
        ),
        [...cards, image('CloseNode', `${LOBBY}/Lobby_Close_BTN`, ROUND, { at: [680, 240], active: false })],
      ),
    ]),
  ),
];

/** Plays its clip from the moment at which it is seen. */
function playing(path: string): Part {
  // The clip must be in the list as well as being the default. The function is used further up, in
  // the lobby's rows, and may be, because a function declaration is ready before the module's
  // first line runs; an arrow in a const would not be.
  return (find) =>
    component('cc.Animation', {
      clips: [find('cc.AnimationClip', path)],
      defaultClip: find('cc.AnimationClip', path),
      playOnLoad: true,
    });
}

// ── The battle ───────────────────────────────────────────────────────────────────────────────────────────────────────

const frameOf = (name: string) => `${BATTLE}/${name}`;
const BUTTON: Size = [220, 68];
/**
 * Both states of the toggle have this size and lie on each other in one prefab, so a script has to
 * hide one of them.
 */
const TOGGLE: Size = [96, 44];
const POP: Size = [210, 66];
const WALLET: Size = [216, 58];
/**
 * The wheel ends at -220 + 24 = -196 and the words start at 30 - 210 = -180, so a wider label
 * would run into the wheel.
 */
const WAIT: Size = [560, 90];
/**
 * Guide_Box is painted at this size for the hints. The signs over the places show the same picture
 * at 230 by 56.
 */
const BOX: Size = [330, 62];
/**
 * The picture's node comes after the rays and the medal and covers the medal whole: it spans -145
 * to 205 in height, the medal -91 to 139. Keep that order, or the medal would lie on top of the
 * advert.
 */
const ADVERT: Size = [900, 500];

/** At the left edge, from the top to the bottom. */
export const BATTLE_LAYERS = {
  drawer: layer('BattleDrawerLayer', { promote: 'Promote', achievement: 'Achievement' }, [
    node('Promote', { at: [-734, -84] }),
    node('Achievement', { at: [-734, -168] }),
  ]),
  option: layer('BattleOptionLayer', { spineNode: 'Menu' }, [node('Menu', { at: [-740, 300] })]),
  selector: layer('RoomSelectorLayer', { button: 'Button' }, [node('Button', { at: [-734, 254] })]),
  guide: node(
    'GuideLayer',
    { size: EVERYTHING },
    wired('GuideLayerComponent', { positionArray: ['Place_0', 'Place_1', 'Place_2'] }),
    [
      image('Veil', frameOf('Guide_Veil'), EVERYTHING, { opacity: 150 }),
      ...[-565, -13, 565].map((x, i) =>
        node(`Place_${i}`, { at: [x, -150] }, playing('battle/2d/animation/Guide_Place'), [
          light('Ring', frameOf('Guide_Ring'), [280, 280], { at: [0, -50], opacity: 255 }),
          image('Board', frameOf('Guide_Box'), [230, 56], { at: signOf(i) }),
          node('Text', { at: signOf(i), size: [200, 40] }, line('', 28, { tint: '#ffe08a' })),
        ]),
      ),
      hint('MenuBox', [-520, 0]),
      hint('InfoBox', [480, 116]),
      hint('AimBox', [480, -54]),
      hint('AutoBox', [480, -142]),
      hint('BetBox', [0, 40]),
      words('Continue', 32, 800, [0, 190], '#ffe08a'),
    ],
  ),
} as const;

/** Over the ring; on the right the buttons' hints are there already. */
function signOf(place: number): readonly [number, number] {
  // Place_2 stands at 565,-150. A sign 74 above it would reach from -104 to -48 and run into
  // AimBox, which spans -85 to -23. To the left it spans -240 to -184 and stays clear of AutoBox,
  // whose lower edge is at -173.
  return place === 2 ? [-260, -62] : [0, 74];
}

/**
 * The text is 30 narrower than the box, 15 on either side. BOX has to be set before BATTLE_LAYERS,
 * which calls this while the module loads.
 */
function hint(name: string, at: readonly [number, number]): Branch {
  return image(name, frameOf('Guide_Box'), BOX, { at }, [node('Text', { size: [BOX[0] - 30, 40] }, line('', 22))]);
}

const battle: readonly Row[] = [
  ...SCREEN_FIGURES,
  veil(frameOf('Guide_Veil')),
  drawn(
    frameOf('Guide_Ring'),
    [280, 280],
    (pen, { w, h }) => {
      // The wide, half clear stroke goes first and the narrow gold one on top, which leaves a soft
      // rim on both sides. In the other order the glow would tint the gold.
      for (const [width, colour] of [
        [20, '#5ff4e450'],
        [8, '#ffe08a'],
      ] as const) {
        pen.beginPath();
        // An end angle of 7 is more than a full turn of about 6.28, so the ring closes with no
        // seam. The wide stroke reaches 122 + 10 = 132 from the middle and stays inside the 140
        // there is.
        pen.ellipse(w / 2, h / 2, 122, 96, 0, 0, 7);
        pen.lineWidth = width;
        pen.strokeStyle = colour;
        pen.stroke();
      }
    },
    { detail: 1 },
  ),
  drawn(frameOf('Guide_Box'), BOX, (pen, box) => panel(pen, inset(box, 2), { skin: STYLE.deep, radius: 22, rim: 4 })),
  clip('battle/2d/animation/Guide_Place', { duration: 1.4, loop: true, curves: { Ring: breathing(1.4, 0.08) } }),
  ...(['Credit', 'Odds'] as const).map((look, i) =>
    drawn(frameOf(`Score_${look}`), TOGGLE, (pen, box) => {
      panel(pen, inset(box, 2), { skin: STYLE.deep, radius: box.h / 2, rim: 4 });
      // The knob is as wide as the toggle is high. Credit has it at 0 and Odds at 96 - 44 = 52.
      // The prefab's signs are moved by 20 to the other side, into the half that is free; swap the
      // two looks and the signs have to swap too.
      const at = i ? box.w - box.h : 0;
      button(pen, inset({ x: at, y: 0, w: box.h, h: box.h }, 4), { skin: SKINS.gold, radius: box.h / 2 });
    }),
  ),
  prefab(
    'battle/2d/prefab/ScoreToggle',
    node('ScoreToggle', { at: [-734, 190], size: TOGGLE }, [
      image('Credit', frameOf('Score_Credit'), TOGGLE, {}, [
        node('Sign', { at: [20, 0], size: [46, 30] }, line('¥$', 19)),
      ]),
      image('Odds', frameOf('Score_Odds'), TOGGLE, {}, [
        node('Sign', { at: [-20, 0], size: [46, 30] }, line('×N', 19)),
      ]),
    ]),
  ),
  drawn(frameOf('Bet_Pop'), POP, plate(STYLE)),
  prefab(
    'battle/2d/prefab/BetPop',
    node('BetPop', { at: [0, -70] }, [
      node('Group', { size: POP }, [
        image('Board', frameOf('Bet_Pop'), POP),
        node('Bet', { size: [180, 46] }, amount({ font: 'Battle_UI_BetBoard01_FNT', size: 40 })),
        node('Max', { at: [0, 48], size: [120, 34] }, line('MAX', 27, { tint: '#ffc85a' })),
      ]),
    ]),
  ),
  drawn(frameOf('Wallet'), WALLET, plate(STYLE)),
  prefab(
    'battle/2d/prefab/Wallet',
    image('Wallet', frameOf('Wallet'), WALLET, { at: [374, 284] }, [
      node('Title', { at: [0, 14], size: [200, 24] }, line('', 16, { tint: '#d8d0ff' })),
      node('Balance', { at: [0, -9], size: [180, 30] }, line('', 25, { tint: '#ffe08a' })),
    ]),
  ),
  drawn(frameOf('Patcher'), WAIT, (pen, box) =>
    panel(pen, inset(box, 2), { skin: STYLE.deep, radius: 30, rim: 6, clear: 0.1 }),
  ),
  drawn(frameOf('Patcher_Wheel'), [48, 48], (pen, { w, h }) => {
    pen.lineWidth = 7;
    pen.lineCap = 'round';
    pen.strokeStyle = DEEP.gold;
    pen.beginPath();
    // About 5 radians of a circle; the gap is what makes the turning visible. The circle is
    // centred in the picture because the node turns about its own middle, and anything else would
    // wobble.
    pen.arc(w / 2, h / 2, 18, 0.4, 5.4);
    pen.stroke();
  }),
  clip('battle/2d/animation/Patcher_Loop', { duration: 1.1, loop: true, curves: { Wheel: turning(1.1) } }),
  prefab(
    'battle/2d/prefab/Patcher',
    node('Patcher', { at: [0, 120], size: WAIT }, playing('battle/2d/animation/Patcher_Loop'), [
      image('Board', frameOf('Patcher'), WAIT),
      image('Wheel', frameOf('Patcher_Wheel'), [48, 48], { at: [-220, 0] }),
      words('Text', 30, 420, [30, 0]),
    ]),
  ),
  drawn(
    frameOf('Full_Screen'),
    ROUND,
    round((pen) => {
      pen.lineWidth = 6;
      pen.lineCap = 'round';
      pen.strokeStyle = '#ffffff';
      // One corner for each pair of signs. With -1 and -1 the line runs from -6,-17 through
      // -17,-17 to -17,-6, the upper left. `round` has already moved the pen to the middle and
      // shrunk it, so these numbers show at 0.86 of their size.
      for (const x of [-1, 1])
        for (const y of [-1, 1]) {
          pen.beginPath();
          pen.moveTo(6 * x, 17 * y);
          pen.lineTo(17 * x, 17 * y);
          pen.lineTo(17 * x, 6 * y);
          pen.stroke();
        }
    }),
  ),
  prefab(
    'battle/2d/prefab/FullScreen',
    image('FullScreen', frameOf('Full_Screen'), ROUND, { at: [690, 262], scale: 0.8 }),
  ),
  drawn(frameOf('Advert'), ADVERT, (pen, box) => panel(pen, inset(box, 3), { skin: STYLE.deep, radius: 34, rim: 8 }), {
    detail: 1.25,
  }),
  drawn(frameOf('Advert_Open'), BUTTON, (pen, box) => button(pen, inset(box, 2), { skin: SKINS.gold })),
  prefab(
    'battle/2d/prefab/Campaign',
    node('Campaign', { size: EVERYTHING }, [
      image('Veil', frameOf('Guide_Veil'), EVERYTHING, { opacity: 170 }),
      image('Board', frameOf('Advert'), ADVERT),
      // Seen where the advert has no picture of its own.
      light('Rays', 'ui/boards/rays', [380, 380], { at: [0, 24], opacity: 200 }),
      image('Medal', 'ui/boards/medal', [230, 230], { at: [0, 24] }),
      node('Picture', { at: [0, 30], size: [840, 350] }, (): AssetObject => component('cc.Sprite', { sizeMode: 0 })),
      words('Title', 36, 700, [0, 214], '#ffe08a'),
      image('OpenButton', frameOf('Advert_Open'), BUTTON, { at: [0, -196] }, [words('Text', 30, 190)]),
      image('ExitButton', 'battle/2d/texture/help/spriteFrame/Help_Close/spriteFrame', ROUND, { at: [430, 230] }),
    ]),
  ),
];

/** What lies around the battle, and before it. */
export const screens: ClientArt = { batch0: loading, batch1: selector, batch2: battle };
