/*
 * Builds the pictures, clips and prefabs of the rare and bonus fish, and of a puffer that comes in
 * three sizes. RARE_BODIES says how each body is drawn, and RARE says which prefab shows which
 * body and under which clip names. From these, rareFish makes the swim and hurt clips and then the
 * prefabs that play them. Both sides put the clip paths together from the same stems, so a stem is
 * changed in one place. The look alters only the layout of the prefabs, not the pictures.
 */
import { creature } from '../../creatures/catalogue';
import { curve } from '../../../v2/src/packages/write';
import { aura, flareRing } from '../art/auras';
import { bomb, inBubble, laserCrystal, purse, thunderbolt } from '../art/bubble-fish';
import { DRAGON_MIDDLE, windingDragon } from '../art/dragon';
import { fishPictures, hurtFilm, HURT_SECONDS, swimFilm, SWIM_SECONDS } from '../art/fish-rows';
import { swimmer, type Swimmer } from '../art/swimmer';
import { grown } from '../bundle/curves';
import { clip, pictures, prefab, type Row } from '../bundle/rows';
import { animation, motions, node, sprite, type Branch } from '../bundle/tree';
import { LIGHTS, lockNode } from './fish-marks';
import type { GameLook } from './look';

/**
 * One animal for all three sizes; only its width and the colour of its light change.
 */
const puffer = (width: number, light: `#${string}`): Swimmer => ({
  animal: creature('刺豚', width),
  light,
  looksLeft: true,
  rocks: true,
});

/** Fish with sheets of their own, which a room gets late. */
export const RARE_BODIES: Readonly<Record<string, () => Swimmer>> = {
  // The keys name the picture folders too, and RARE refers to them as body. Each value is a
  // function, so reading the table draws nothing.
  Fish_24: () => swimmer('独角鲸', 250, { light: '#9fe8ff', looksLeft: true }),
  Fish_25: () => swimmer('招财金蟾', 300, { light: '#ffb52a', faces: true }),
  // No width is given here, but a middle of its own, which comes with the drawing.
  Fish_26: () => ({ animal: windingDragon('金龙'), light: '#ffb52a', looksLeft: true, middle: DRAGON_MIDDLE }),
  // The arrow hands on the pen and nothing else, whatever more it may be called with.
  Fish_27: () => ({ animal: inBubble('#ffc22e', 200, (pen) => purse(pen)), faces: true }),
  Fish_28: () => ({ animal: inBubble('#ff5ad0', 190, laserCrystal), faces: true }),
  Fish_29: () => ({ animal: inBubble('#ff7a3a', 190, bomb), faces: true }),
  Fish_30: () => ({ animal: inBubble('#4ac8ff', 190, thunderbolt), faces: true }),
  // The three widths, 170, 250 and 340, are the stages of one fish: FishPuffer starts with the
  // first and knows the clips of all.
  Fish_31_1: () => puffer(170, '#bff4ff'),
  Fish_31_2: () => puffer(250, '#ffe08a'),
  Fish_31_3: () => puffer(340, '#ff7a3a'),
};
/**
 * These get the sheet "growing" together instead of none given. They also serve as both body and
 * stem, so each size has clips under its own name.
 */
const PUFFERS = ['Fish_31_1', 'Fish_31_2', 'Fish_31_3'];

interface Rare {
  /**
   * Name of the prefab's file and of its root node as well. The look's choice of holder is also
   * read from it.
   */
  readonly prefab: string;
  /**
   * A key of RARE_BODIES. It isn't checked by the type, and a wrong one leads to pictures that are
   * never made.
   */
  readonly body: string;
  /** What its clips are called before "_swim" and "_hurt". Each stem has a folder of its own where fish share it. */
  readonly stems: readonly string[];
  /**
   * Name of a picture under LIGHTS. Without it the fish gets no MagicLight node at all.
   */
  readonly light?: string;
  /**
   * Added after the fish under the root, so it lies on top.
   */
  readonly more?: readonly Branch[];
}

const CLIPS = 'animation/fish';

/** Bonus fish know the same motions by the names of both games that have them. */
const RARE: readonly Rare[] = [
  { prefab: 'Fish24', body: 'Fish_24', stems: ['Fish_24'], light: 'ice' },
  { prefab: 'FishToad', body: 'Fish_25', stems: ['Fish_25'], light: 'gold' },
  { prefab: 'FishDragon', body: 'Fish_26', stems: ['Fish_26'] },
  { prefab: 'FishBonus27', body: 'Fish_27', stems: ['27/Fish', '27/bonus_27', '27/FishBonus'] },
  { prefab: 'FishBonus28', body: 'Fish_28', stems: ['28/Fish', '28/bonusBomb', '28/FishBonus'] },
  { prefab: 'FishBonus29', body: 'Fish_29', stems: ['29/Fish', '29/bonus_29', '29/FishBonus'], more: [lockNode] },
  { prefab: 'FishBonus30', body: 'Fish_30', stems: ['30/Fish_29'] },
];

/**
 * The body chooses the pictures and the stem only the path. Fish_27 has three stems and so gets
 * six clips with the same two films, among them animation/fish/27/bonus_27_swim.
 */
const bodyClips = (body: string, stem: string): Row[] => [
  clip(`${CLIPS}/${stem}_swim`, { duration: SWIM_SECONDS, loop: true, films: swimFilm(body) }),
  clip(`${CLIPS}/${stem}_hurt`, { duration: HURT_SECONDS, films: hurtFilm(body) }),
];

/**
 * The wave spreads and fades over all of this time, while the flash is gone after 0.4 seconds, so
 * it must stay longer than 0.5, the wave's middle key.
 */
const BURST = 0.9;

/** The hidden burst in which a fish grows. */
const bigger = node('bigger', { active: false }, motions(`${CLIPS}/bigger`), [
  node('wave', { opacity: 0 }, sprite(`${LIGHTS}/burst`, { glow: true })),
  node('flash', { opacity: 0 }, sprite(`${LIGHTS}/halo`, { glow: true })),
]);

/**
 * Put together once when the module loads, as nothing in it depends on the look.
 */
const PICTURES: readonly Row[] = [
  ...Object.entries(RARE_BODIES).flatMap(([name, make]) =>
    fishPictures(name, make, PUFFERS.includes(name) ? 'texture/fish/growing' : undefined),
  ),
  ...pictures(LIGHTS, {
    ice: [420, 420, aura('#3aa8ff', '#bff4ff')],
    gold: [440, 440, aura('#ff8a1f', '#ffe27a')],
    // Some games enlarge it by the size of the whole picture.
    storm: [488, 488, aura('#a04aff', '#ffb0f0', 0.78)],
    burst: [360, 360, flareRing('#ffe08a')],
  }),
];

/** Fish that prefabs draw. The light behind one turns on by itself, and some games look for it in another place. */
export function rareFish({ sourceId }: GameLook): Row[] {
  // Decides two things below: whether the light sits inside the fish's holder or beside it, and
  // what the holder is called.
  const isBrannock = sourceId === 38001;
  const draw = ({ prefab: name, body, stems, light, more = [] }: Rare): Row => {
    // A list of one node or none, so that it can be spread into either place. The MagicLight clip
    // has an empty path and thus turns the very node that carries it.
    const behind = light
      ? [node('MagicLight', { opacity: 185 }, sprite(`${LIGHTS}/${light}`), animation(`${CLIPS}/MagicLight`))]
      : [];
    // Must give the same paths as bodyClips, since the prefab finds its clips by them.
    const clips = stems.flatMap((stem) => [`${CLIPS}/${stem}_swim`, `${CLIPS}/${stem}_hurt`]);
    // The pattern fits FishBonus27, 28 and 29, but not FishBonus30, which keeps the usual name
    // like the puffer.
    const holder = isBrannock && /Bonus2/.test(name) ? 'FishBonusNode' : 'FishNode';
    const shown = node(holder, animation(...clips), [
      ...(isBrannock ? behind : []),
      node('fish', sprite(`texture/fish/${body}/swim_1`)),
    ]);
    // In either layout the light comes before the fish among its siblings, and so is drawn behind
    // it.
    return prefab(`prefab/fish/${name}`, node(name, [...(isBrannock ? [] : behind), shown, ...more]));
  };
  return [
    ...PICTURES,
    clip(`${CLIPS}/MagicLight`, { duration: 12, loop: true, curves: { '': [curve('angle', { 0: 0, 12: -360 })] } }),
    ...RARE.flatMap(({ body, stems }) => stems.flatMap((stem) => bodyClips(body, stem))),
    ...RARE.map(draw),
    ...PUFFERS.flatMap((body) => bodyClips(body, body)),
    draw({ prefab: 'FishPuffer', body: 'Fish_31_1', stems: PUFFERS, light: 'storm', more: [bigger] }),
    clip(`${CLIPS}/bigger`, {
      duration: BURST,
      curves: {
        wave: [curve('opacity', { 0: 255, 0.5: 200, [BURST]: 0 }), ...grown({ 0: 0.3, [BURST]: 1.9 })],
        flash: [curve('opacity', { 0: 255, 0.4: 0 }), ...grown({ 0: 0.8, 0.4: 1.8 })],
      },
    }),
  ];
}
