/*
 * Builds prefabs in which flat sheets of light grow, turn and fade. Each look is written once as a
 * texture with a material, and the sheets of all bursts point to these by path. For every burst
 * one function writes a square mesh, a node for each sheet, a clip that moves them and one that
 * fades them, then hangs two players on the root. The moving clip finds its sheets by their path
 * below the root, so names and tree have to agree.
 */
import {
  component,
  curve,
  modelNode,
  ModelWriter,
  moves,
  turns,
  type AssetLink,
  type BoneClip,
} from '../../../v2/src/packages/write';
import { glow, picture, radial, type Canvas } from '../../kit';
import { around, softRing } from '../art/auras';
import { sunburst } from '../art/big-win';
import { skin, type AssetRow, type Row } from '../bundle/rows';
import { SQUARE, surface } from '../models/surfaces';
import { PLAIN } from './models';

const SIDE = 256;
const painted = (paint: (pen: Parameters<typeof glow>[0]) => void) => (): Canvas =>
  picture(SIDE, SIDE, (pen) => {
    // Puts the origin in the middle, so looks are painted around 0, 0 and a radius of 128 just
    // reaches the edge.
    pen.translate(SIDE / 2, SIDE / 2);
    paint(pen);
  });

const LOOKS = {
  // Does without painted, because sunburst is given a box that starts at the top left corner.
  rays: () => picture(SIDE, SIDE, (pen) => sunburst('#fff4b0', '#ffb02a')(pen, { x: 0, y: 0, w: SIDE, h: SIDE })),
  ring: painted((pen) => softRing(pen, 104, 34, '#ffd24a')),
  flare: painted((pen) => glow(pen, 0, 0, 128, '#fff6d0')),
  cloud: painted((pen) =>
    around(pen, 9, 58, (i) => {
      // The radius goes 50, 58, 66 and round again, so neighbouring puffs differ in size.
      pen.fillStyle = radial(pen, 0, 0, 50 + (i % 3) * 8, ['#ffe9a8d0', [0.6, '#ff9a3a70'], '#ff6a2a00']);
      // Reaches 70 to each side, more than the largest radius of 66, so the gradient is fully
      // clear before the square ends.
      pen.fillRect(-70, -70, 140, 140);
    }),
  ),
} as const;

/** A sheet of light that faces the player: how large it is by the second, in shares of the screen's dots, and how far it turns. */
interface Sheet {
  /**
   * Must be unique within a burst: tracks and fading curves are kept by name, and a second sheet
   * of the same name would replace those of the first.
   */
  readonly name: string;
  readonly look: keyof typeof LOOKS;
  /**
   * Place across the screen; the depth comes from the sheet's position in the list.
   */
  readonly at?: readonly [x: number, y: number];
  readonly grows: Readonly<Record<number, number>>;
  /**
   * Degrees about z over a whole clip, however long that clip is; the sign gives the direction,
   * and without it the sheet does not turn.
   */
  readonly turns?: number;
  /** How clear it is by the second, up to 255. */
  readonly fades: Readonly<Record<number, number>>;
  /** Nobody sees it: games leave such sheets in their prefabs. */
  readonly isOff?: true;
}

interface Burst {
  readonly path: string;
  /** The node that holds the sheets, and one between it and them. */
  readonly root: string;
  /**
   * When set, this name also becomes part of the path of every moving track.
   */
  readonly inner?: string;
  /**
   * Length of the moving and the fading clip; those in later bring their own.
   */
  readonly seconds: number;
  /** Names of the clips that move the sheets and that fade them. */
  readonly moves: string;
  readonly fades: string;
  /**
   * The order counts, since the index becomes the depth.
   */
  readonly sheets: readonly Sheet[];
  /** Further clips by their names: how the sheets turn, and whether they shrink meanwhile. */
  readonly later?: Readonly<Record<string, { readonly seconds: number; readonly shrinks: boolean }>>;
}

/**
 * Texture, material and the search for the material all use this, so that they meet at one path.
 */
const lookPath = (look: string) => `texture/burst/${look}`;
const cube = (size: number) => [size, size, size] as const;

/** Sheets of light that grow, turn and fade. */
function burst({ path, root, inner, seconds, sheets, later = {}, ...names }: Burst): AssetRow {
  // The names of the two clips stay together in names: taken out singly, moves would hide the
  // imported function that is called below.
  return {
    path,
    type: 'cc.Prefab',
    write(writer, find) {
      // Mesh and clips are filed under the root's name, so two bursts with the same root would
      // write to the same paths.
      const folder = `model/${root}`;
      const models = new ModelWriter(writer);
      // One square serves all sheets of the burst; their sizes come from scale alone.
      const mesh = models.mesh(`${folder}/mesh`, [SQUARE]);
      // Depths run 0, 1, 2 and so on, which keeps sheets at the same place from lying in one
      // plane. A sheet that is off still gets its node and its tracks.
      const nodes = sheets.map(({ name, look, at: [x, y] = [0, 0], isOff }, i) =>
        modelNode(name, {
          at: [x, y, i],
          active: !isOff,
          components: [component('cc.MeshRenderer', { mesh, materials: [find('cc.Material', lookPath(look))] })],
        }),
      );
      // Paths begin beneath the root, which carries the players: with an inner node a track is
      // called FishDeath_FX/ring, without one just ring.
      const below = inner ? `${inner}/` : '';
      const clipOf = (
        name: string,
        length: number,
        sizes: (sheet: Sheet) => Readonly<Record<number, number>>,
      ): AssetLink => {
        const tracks = sheets.map(
          (sheet): [string, BoneClip['tracks'] extends ReadonlyMap<string, infer T> ? T : never] => {
            // Turns each size into a scale for three axes: 900 at 0.5 seconds becomes [900, 900,
            // 900].
            const scale = moves(
              Object.fromEntries(Object.entries(sizes(sheet)).map(([second, size]) => [second, cube(size)])),
            );
            // Renamed to angle, because the imported turns is called on the next line.
            const { turns: angle = 0 } = sheet;
            // The middle key splits the turn evenly: -90 over 3 seconds gives -45 at 1.5.
            const rotation = turns({ 0: [0, 0, 0], [length / 2]: [0, 0, angle / 2], [length]: [0, 0, angle] });
            return [below + sheet.name, { scale, rotation }];
          },
        );
        // Two equal keys hold the node between root and sheets at its natural size.
        if (inner) tracks.push([inner, { scale: moves({ 0: cube(1), [length]: cube(1) }) }]);
        return models.clip(`${folder}/${name}`, { duration: length, sampleRate: 30, tracks: new Map(tracks) });
      };
      const moving = clipOf(names.moves, seconds, ({ grows }) => grows);
      const last = ({ grows }: Sheet) => Object.entries(grows).at(-1)![1];
      // These clips go through the same builder, so in each the sheets turn once more from 0 to
      // their full angle, over that clip's own length.
      const others = Object.entries(later).map(([name, { seconds: length, shrinks }]) =>
        clipOf(name, length, (sheet) => ({ 0: last(sheet), [length]: shrinks ? 0.01 : last(sheet) })),
      );
      // The alpha of a material is no motion of a bone, so this clip goes through the plain writer
      // and not through ModelWriter.
      const fading = writer.clip(`${folder}/${names.fades}`, {
        duration: seconds,
        curves: Object.fromEntries(sheets.map(({ name, fades }) => [name, [curve('mainColor.a', fades)]])),
      });
      // The first clip is the default and starts on load; further ones wait until they are played.
      const player = (first: AssetLink, ...more: readonly AssetLink[]) =>
        component('cc.Animation', { clips: [first, ...more], defaultClip: first, playOnLoad: true });
      const movers = player(moving, ...others);
      const faders = player(fading);
      // In this order: readers take the first clip for the one that fades.
      const components = [faders, movers];
      const top = modelNode(root, { components, children: inner ? [modelNode(inner, { children: nodes })] : nodes });
      return writer.prefab(path, top);
    },
  };
}

/**
 * Dark until shortly after late, full 0.1 seconds later, then fading out: flash(1.8, 0.24) is 0 at
 * 0.26, 255 at 0.36 and 0 at 1.8. The end must lie beyond late + 0.12.
 */
const flash = (seconds: number, late = 0) => ({ 0: 0, [late + 0.02]: 0, [late + 0.12]: 255, [seconds]: 0 });
/**
 * Most of the growth comes early: opens(0.8, 460) is 1 at 0.01, 368 at 0.25 and 460 at 0.8. The
 * end must lie beyond late + 0.25.
 */
const opens = (seconds: number, size: number, late = 0) => ({
  0: 1,
  [late + 0.01]: 1,
  [late + 0.25]: size * 0.8,
  [seconds]: size,
});

/**
 * Each of these three is both the length of a burst's clip and the end of its growth, so change it
 * here and not in the sheets.
 */
const OPENING = 3;
const KILL = 1.8;
const DEATH = 0.8;
const FOLDER = 'prefab/aniEffect';

/** Where the dragon comes and goes, and where fish die. */
export const BURSTS: readonly Row[] = [
  ...Object.entries(LOOKS).flatMap(([look, draw]): Row[] => [
    skin(lookPath(look), draw),
    surface(lookPath(look), PLAIN, 'light'),
  ]),
  burst({
    path: `${FOLDER}/fish_24_opening`,
    root: 'goldDragonOpening',
    seconds: OPENING,
    moves: 'in',
    fades: 'fishFx24Opening',
    later: { idle: { seconds: 4, shrinks: false }, out: { seconds: 1, shrinks: true } },
    sheets: [
      ...[0, 1, 2].map((i): Sheet => ({
        name: `rays${i}`,
        look: 'rays',
        grows: { 0: 1, 0.5: 900, [OPENING]: 1500 + i * 260 },
        turns: i % 2 ? 90 : -90,
        fades: { 0: 0, 0.4: 230, [OPENING]: 46 },
      })),
      ...[0, 1].map((i): Sheet => ({
        name: `ring${i}`,
        look: 'ring',
        grows: { 0: 1, [0.4 + i * 0.3]: 400, [OPENING]: 1700 },
        fades: { 0: 0, [0.4 + i * 0.3]: 255, 2: 0, [OPENING]: 0 },
      })),
      ...[0, 1, 2, 3, 4, 5].map((i): Sheet => ({
        name: `cloud${i}`,
        look: 'cloud',
        at: [(i - 2.5) * 360, (i % 2 ? 1 : -1) * 420],
        grows: { 0: 1, 0.8: 420, [OPENING]: 620 },
        turns: i % 2 ? 60 : -60,
        fades: { 0: 0, 0.8: 200, [OPENING]: 90 },
      })),
    ],
  }),
  burst({
    path: `${FOLDER}/nuclearBombDragon`,
    root: 'nuclearBombDragon',
    seconds: KILL,
    moves: 'animations',
    fades: 'nuclearBombDragonOpacity',
    sheets: [
      ...[0, 1, 2].flatMap((i): Sheet[] => [
        {
          name: `rays${i}`,
          look: 'rays',
          grows: opens(KILL, 1400 + i * 300, i * 0.12),
          turns: 80 - i * 70,
          fades: flash(KILL, i * 0.12),
        },
        {
          name: `ring${i}`,
          look: 'ring',
          grows: opens(KILL, 1300 + i * 420, i * 0.2),
          fades: flash(KILL - 0.3, i * 0.2),
        },
        {
          name: `flare${i}`,
          look: i ? 'cloud' : 'flare',
          grows: opens(KILL, 900 + i * 300),
          turns: i * 40,
          fades: flash(KILL - 0.2 * i),
        },
      ]),
      { name: 'draft', look: 'flare', grows: { 0: 1 }, fades: { 0: 0 }, isOff: true },
    ],
  }),
  burst({
    path: `${FOLDER}/fishDeath`,
    root: 'fishDeath',
    inner: 'FishDeath_FX',
    seconds: DEATH,
    moves: 'animations',
    fades: 'fishDeathFxOpacity',
    sheets: [
      { name: 'rays', look: 'rays', grows: opens(DEATH, 460), turns: 60, fades: flash(DEATH) },
      { name: 'flare', look: 'flare', grows: opens(DEATH, 300), fades: flash(DEATH * 0.6) },
      { name: 'ring', look: 'ring', grows: opens(DEATH, 420), fades: flash(DEATH) },
      { name: 'ringToo', look: 'ring', grows: opens(DEATH, 300, 0.12), fades: flash(DEATH, 0.12) },
    ],
  }),
  burst({
    path: `${FOLDER}/giftbomb`,
    root: 'giftbomb',
    seconds: 0.5,
    moves: 'animations',
    fades: 'giftbombOpacity',
    sheets: [
      { name: 'cloud', look: 'cloud', grows: opens(0.5, 420), turns: 70, fades: flash(0.5) },
      { name: 'flare', look: 'flare', grows: opens(0.5, 320), fades: flash(0.4) },
      { name: 'ring', look: 'ring', grows: opens(0.5, 480), fades: flash(0.5) },
    ],
  }),
];
