/*
 * Builds the hall in which a player picks a tier: `hall` returns the rows of pictures and
 * animations, and `hallNodes` the tree that shows them. Each tier becomes a rig in `card`, put
 * together from a window, the strokes of a fish and a painted frame, and `hall` files it as a
 * skeleton or an armature. Where `cardNode` plays such a rig, it asks for the same key and clip
 * name, so these two must change together. Which nodes a card gets depends on `sourceId`.
 */
import { entranceArt, HAS_SCENE_CARDS, rate5009Frames } from '../../../v2/src/mirror-marl/art/hall';
import { menuButton } from '../../hosted/art/buttons';
import { headline } from '../../hosted/art/big-win';
import { board, plate, plateCoin } from '../../hosted/art/boards';
import { reefScene } from '../../hosted/art/reef-scene';
import { roomOf, swimmer, swimPicture } from '../../hosted/art/swimmer';
import { tierCard, viewOf } from '../../hosted/art/tier-card';
import { tierWindow } from '../../hosted/art/tier-window';
import { caption, CAPTIONS, visibleBox } from '../../kit';
import { drift } from '../../rig/motion';
import { art, type Art, type Part, type Rig } from '../../rig/rig';
import { armature, backdrop, pictureAtlas, pictures, skeleton, type Drawn, type Row } from '../build/rows';
import { armaturePlayer, label, node, scene, skeletonPlayer, sprite, type Branch } from '../build/tree';
import type { MarlLook } from '../look';

const CARD = { w: 300, h: 400 } as const;
/** The painter's measures are larger. */
const DETAIL = 430 / CARD.w;
/**
 * From centre to centre, so 40 units stay free between cards of 300. Three tiers would stand at
 * -340, 0 and 340.
 */
const GAP = 340;
const STROKE = 8;
/** Room for a fish in a card's window. */
const HERO = { w: 216, h: 178 } as const;

/** The fish of a tier swims before its window, in a frame that says the tier's name. */
function card(look: MarlLook, tier: number, canBend: boolean): Rig {
  const { style, mood, tiers } = look;
  const [name, fish] = tiers[tier]!;
  const box = { x: 0, y: 0, w: CARD.w * DETAIL, h: CARD.h * DETAIL };
  const view = viewOf(box);
  // `viewOf` is given the painter's measures, counted from the top left corner, while the rig
  // counts in card units from the middle. An x of 215 becomes 215 / 1.433 - 150 = 0.
  const window = tierWindow(
    {
      x: view.x / DETAIL - CARD.w / 2,
      y: view.y / DETAIL - CARD.h / 2,
      w: view.w / DETAIL,
      h: view.h / DETAIL,
    },
    { ...mood, seed: `${mood.seed} ${tier}` },
    tier * 0.29,
  );
  const { frames, moves = {} } = window.clips.idle!;
  // Inside this function the name hides the imported `board`, which `hall` uses for its plate.
  const board = art(
    -CARD.w / 2,
    -CARD.h / 2,
    CARD.w,
    CARD.h,
    (pen) => {
      // The shift comes first, in card units. After the scaling, -150 would move the pen by only
      // about 105.
      pen.translate(-CARD.w / 2, -CARD.h / 2);
      pen.scale(1 / DETAIL, 1 / DETAIL);
      tierCard(style, { name, rank: tier + 1, hasPlate: false })(pen, box);
    },
    DETAIL,
  );
  // The length of the window's clip in whole seconds, with one swim stroke for each. A whole
  // number lets the fish end on the stroke it began with. A clip under half a second rounds to 0,
  // and the fish then keeps `stroke0`.
  const beats = Math.round(frames / window.frameRate);
  const hero: Part = { name: 'hero', at: [0, -14], art: strokes(fish) };
  return {
    ...window,
    name: 'card',
    parts: [...window.parts.filter(({ bend, add }) => canBend || !(bend || add)), hero, { name: 'board', art: board }],
    clips: {
      [CLIP]: {
        frames,
        moves: {
          ...moves,
          // With 4 beats and a share of 0.3 this is 0.3 * 4 * 8 = 9.6, cut to 9, and 9 % 8 shows
          // `stroke1`. A share of 1 is back at `stroke0`.
          hero: (share) => ({
            ...drift(7, 6, { times: 2 })(share),
            show: `stroke${Math.floor(share * beats * STROKE) % STROKE}`,
          }),
        },
      },
    },
  };
}

const CLIP = 'animation';

/** The largest fish that fits into the window, whatever it carries before it. */
function strokes(name: string): Readonly<Record<string, Art>> {
  const fish = swimmer(name, 250, { light: '#fff0b0' });
  const room = roomOf(fish);
  const drawn = Array.from({ length: STROKE }, (_, i) => swimPicture(fish, room, i / STROKE));
  // Only the first stroke is measured, and its scale and place serve for the others too, so the
  // fish doesn't jump between pictures. That picture must not be blank.
  const seen = visibleBox(drawn[0]!)!;
  // The tighter side decides. A visible fish of 540 by 356 gives 2.5 and 2, so it is shrunk 2.5
  // times, to 216 by 142.
  const detail = Math.max(seen.w / HERO.w, seen.h / HERO.h);
  const [w, h] = [room.w / detail, room.h / detail];
  // Puts the middle of the visible fish on the part's origin, not the middle of the room around
  // it.
  const place = { x: -(seen.x + seen.w / 2) / detail, y: -(seen.y + seen.h / 2) / detail, w, h };
  return Object.fromEntries(drawn.map((image, i) => [`stroke${i}`, { image, detail, ...place }]));
}

/** Cards lie side by side; their stakes are written below them. */
const placeOf = (tier: number, count: number) => ({
  at: [(tier - (count - 1) / 2) * GAP, -10] as const,
  size: [CARD.w, CARD.h] as const,
});

const cardKey = (tier: number) => `hall/card${tier + 1}`;

export function hall(look: MarlLook): Row[] {
  const { sourceId, style, mood, title, tiers } = look;
  const cards = tiers.map((_, i): Row => {
    const entrance = entranceArt[sourceId]?.[i];
    if (!entrance) return armature(cardKey(i), () => card(look, i, false));
    const { skeleton: id, animation } = entrance;
    return skeleton(id, () => {
      const rig = card(look, i, true);
      // `entranceArt` sets both the id and the clip's name here, so the clip is filed again under
      // that name with the same frames and moves.
      return { ...rig, clips: { [animation]: rig.clips[CLIP]! } };
    });
  });
  return [
    backdrop('hall/ground', () => reefScene({ ...mood, seed: `${mood.seed} hall` })),
    ...pictures('hall', {
      title: [560, 150, headline(title, style.panel.bottom)],
      back: [150, 150, menuButton(style, 'home')],
      bar: [560, 92, plate(style)],
      coin: [84, 84, plateCoin],
      // Game 5009 makes it as wide as the card.
      plaque:
        sourceId === 5009
          ? [280, 54, (pen, { w, h }) => plate(style)(pen, { x: 42, y: 0, w: w - 84, h })]
          : [196, 54, plate(style)],
      // Lies behind the cards until they have come.
      ...(HAS_SCENE_CARDS[sourceId] && { plate: [135, 185, board(style, 20)] satisfies Drawn }),
    }),
    ...cards,
    ...(sourceId === 5009
      ? pictureAtlas(
          'Lang_zh/Self/hall.plist',
          Object.fromEntries(
            rate5009Frames.map((name, i) => [
              name,
              [
                200,
                56,
                (pen) =>
                  caption(pen, STAKES[i]!, 100, 28, { size: 40, ...CAPTIONS.gold, outlineWidth: 4, maxWidth: 190 }),
              ],
            ]),
          ),
        )
      : []),
    scene('HallScene', node('Canvas', { size: [1280, 720] }, hallNodes(look))),
  ];
}

/** The last card has no room yet. */
const STAKES = ['0.1倍场', '1倍场', '10倍场', '敬请期待'];

const hallNodes = (look: MarlLook): Branch[] => [
  node('skin_hall_bg_h', { size: [1280, 720] }, sprite('hall/ground')),
  node('HallLayer', { size: [1280, 720] }, [
    node('title', { at: [0, 300], size: [373, 100] }, sprite('hall/title')),
    node('player', { at: [-400, 316] }, [
      node('bar', { size: [420, 62] }, sprite('hall/bar')),
      node('coin', { at: [22, 0], size: [42, 42] }, sprite('hall/coin')),
      node(look.sourceId === 5005 ? 'label' : 'skin_name', { at: [-98, 0], size: [180, 30] }, name),
      // What it would say helps nobody, but without a place it is written over the bar.
      node('skin_percentage', { opacity: 0 }, name),
      node('skin_user_money', { at: [124, 0], size: [156, 30] }, money),
    ]),
    node('back', { at: [575, -265], size: [96, 96] }, sprite('hall/back')),
    node(
      'roomSlidePanel',
      look.tiers.map((_, tier) => cardNode(look, tier)),
    ),
  ]),
];

const name = label('', { size: 22, outline: '#1a0a04' });
const money = label('', { size: 22, tint: '#ffe9a0', outline: '#1a0a04' });

function cardNode({ sourceId, tiers }: MarlLook, tier: number): Branch {
  const n = tier + 1;
  const place = placeOf(tier, tiers.length);
  const inner = `skin_room_default_item${n}`;
  if (sourceId === 5001) {
    // This needs an entry for each tier. Id and animation are the ones under which `hall` files
    // the skeleton.
    const { skeleton: id, animation } = entranceArt[5001]![tier]!;
    return node(`roomItem${n}`, place, [
      node(inner, [node('bg', { size: [CARD.w - 30, CARD.h - 30] }, sprite('hall/plate'))]),
      node('fish', skeletonPlayer(id, animation)),
      node('rate', { at: [0, -224], size: [190, 52] }, sprite('hall/plaque'), [
        node('value', { size: [180, 40] }, label(STAKES[tier]!, { size: 26, tint: '#fff5d0', outline: '#112b43' })),
      ]),
    ]);
  }
  if (sourceId === 5009) {
    return node(`skin_room_item${n}`, place, [
      node(`skin_room_rate_bg${n}`, { at: [0, -224] }, sprite('hall/plaque')),
      node(`skin_room_rate${n}`, { size: [150, 42] }),
    ]);
  }
  // Plays the armature that `hall` files for a tier without entrance art. Of the games that come
  // this far, only 5004 gets a plaque.
  return node(`roomItem${n}`, place, [
    node(inner, armaturePlayer(cardKey(tier), CLIP)),
    ...(sourceId === 5004 ? [node(`skin_room_select_rate_bg${n}`, { at: [0, -224] }, sprite('hall/plaque'))] : []),
  ]);
}
