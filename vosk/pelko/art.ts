/*
 * Builds one table from short keys, such as `fish.` with a type, to the kind and path of an asset,
 * and hands it to the shared art loader. The keys also steer loading: patterns over them pick what
 * is needed first and what may come late, so a renamed prefix can move art from one group to
 * another. The functions exported from `art` then serve the rest of the game by the same keys.
 */
import { artOf, type ArtRow } from '../../hosted/kit/art';
import { PELKO_FISH, pelkoFishIcon } from '../../v2/src/vosk/pelko-art/fish';
import {
  PELKO_DIGITS,
  PELKO_FOLDERS,
  PELKO_GUI,
  PELKO_LANGUAGE,
  PELKO_MARKS,
  PELKO_POPUP,
  pelkoDigitPaths,
  pelkoPropFrame,
  PELKO_PROPS,
  PELKO_SYSTEM,
  PELKO_WORDS,
} from '../../v2/src/vosk/pelko-art/frames';
import { PELKO_SOUNDS } from '../../v2/src/vosk/pelko-art/sounds';

const { gui, system, popup, dragon, words } = PELKO_FOLDERS;

type Rows = Record<string, ArtRow>;

/**
 * Turns a list of names into rows: with prefix `gui.` and folder `f/`, the entry `a: 'b'` becomes
 * `gui.a` with path `f/b`. `more` is spread last, so it can add a field, as the words do with
 * their bundle, or replace one.
 */
const rows = (
  kind: ArtRow['kind'],
  prefix: string,
  folder: string,
  names: Readonly<Record<string, string>>,
  more = {},
): Rows =>
  Object.fromEntries(
    Object.entries(names).map(([key, name]) => [prefix + key, { kind, path: folder + name, ...more }]),
  );

const picture = (path: string): ArtRow => ({ kind: 'picture', path });
const prefab = (path: string): ArtRow => ({ kind: 'prefab', path });

/** All that the game shows and plays. Pictures of one folder begin with its word. */
const TABLE: Rows = {
  ...rows('picture', 'gui.', gui, PELKO_GUI),
  ...rows('picture', 'mark.', gui, PELKO_MARKS),
  ...rows('picture', 'system.', system, PELKO_SYSTEM),
  ...rows('picture', 'popup.', popup, PELKO_POPUP),
  ...rows('picture', 'word.', words, PELKO_WORDS, { bundle: PELKO_LANGUAGE }),
  ...rows('sound', 'sound.', '', PELKO_SOUNDS),
  ...Object.fromEntries(
    PELKO_PROPS.flatMap((prop) =>
      ['up', 'down', 'over'].map((state) => [`prop.${prop}.${state}`, picture(gui + pelkoPropFrame(prop, state))]),
    ),
  ),
  ...Object.fromEntries(
    Object.entries(PELKO_DIGITS).flatMap(([set, digits]) =>
      Object.entries(pelkoDigitPaths(digits)).map(([character, path]) => [`digit.${set}.${character}`, picture(path)]),
    ),
  ),
  ...Object.fromEntries(
    PELKO_FISH.flatMap(({ type, number, prefab: path }) => [
      [`fish.${type}`, prefab(path)],
      [`icon.${type}`, picture(popup + pelkoFishIcon(number))],
    ]),
  ),
  ...Object.fromEntries(
    [1, 2, 3, 4, 5].flatMap((number) =>
      ['cannon_turret', 'cannon_barrel', 'bullet', 'fishNet'].map((name) => [
        `${name}.${number}`,
        picture(`${gui}${name}_${number}`),
      ]),
    ),
  ),
  sea: picture('bg/bg_1'),
  bossSea: picture('bg/bg_2'),
  frozenSea: picture('bg/fishPelkoFrozen/spriteFrame'),
  wave: prefab('prefab/aniEffect/wave'),
  award: prefab('prefab/aniEffect/bigCoin'),
  turningCoin: { kind: 'clip', path: 'animation/coin/turning' },
  blast: prefab('prefab/aniEffect/blast'),
  lightning: picture('prefab/textures/lightning'),
  close: picture(`${popup}btn_close_up`),
  warningBand: picture(`${popup}pic_title_bg`),
  killBrush: picture(`${dragon}kill_dragon_brush`),
  scroll: picture(`${dragon}reel_mid`),
  scrollRod: picture(`${dragon}reel_rod`),
};

/**
 * Must run after `TABLE` is filled. The patterns carry no `g` flag, with which `test` would
 * remember its position and could skip keys.
 */
const keysLike = (pattern: RegExp) => Object.keys(TABLE).filter((key) => pattern.test(key));

/**
 * `sea$` matches that one key alone, while the others end in a dot and take a whole family, such
 * as `bullet.1` to `bullet.5`.
 */
const NEEDED = keysLike(/^(?:sea$|fish\.|cannon_barrel\.|bullet\.)/);
/** What a room can begin without: panels, props, awards and the dragon's lair. */
const LATE = keysLike(/^(?:popup\.|icon\.|boss|frozen|blast|award|warning|kill|scroll|wave)/);

/**
 * Keys that neither pattern matches, such as `close` or `lightning`, are in neither list.
 */
export const art = artOf(NEEDED, LATE);

export const { addArt, clipOf, pictureOf, soundOf, nodeOf } = art;

/**
 * Given for the table as a whole, though the `word.` rows name a bundle themselves.
 */
const BUNDLE = 'GameResources';

export const loadPelkoArt = (): Promise<void> => art.loadArt(TABLE, BUNDLE);
/** Addresses of the large files that a room begins with. */
export const pelkoFiles = (): Promise<string[]> => art.firstFiles(TABLE, BUNDLE);
