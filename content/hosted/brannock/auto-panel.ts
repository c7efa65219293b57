import { component, color } from '../../../v2/src/packages/write';
import { VOSK_SPECIES } from '../../../v2/src/vosk/species';
import { amounts } from '../art/digits';
import { board, plate } from '../art/boards';
import { CORAL as style } from '../art/style';
import { font } from '../bundle/fonts';
import { pictures, type Row } from '../bundle/rows';
import { node, sprite, type Branch, type Part } from '../bundle/tree';
import { inset, panel } from '../../kit';
import { tick } from '../art/marks';
import { odds } from '../art/odds';
import { PORTRAIT, portraitOf, portraits } from '../art/portraits';

const FOLDER = 'texture/auto';
const COLUMNS = 7;
const CARD = [236, 178] as const;
const GAP = [244, 190] as const;

/** Names and odds, outlined as the panel reads them. */
const label =
  (text: string, size: number): Part =>
  () =>
    component('cc.Label', {
      string: text,
      fontSize: size,
      color: color('#ffffff'),
      outlineColor: color('#412a21'),
      outlineWidth: 2,
      overflow: 2,
    });

const FISH = VOSK_SPECIES[38001];
const [PURSE, CRYSTAL, BOMB, GROWING] = [27, 28, 29, 31];
const BUBBLES = FISH.filter(({ symbolId }) => [PURSE, CRYSTAL, BOMB].includes(symbolId));

/** The panel draws its digits as large as they are told to be: ranges have to be smaller. */
const oddsLabel = (text: string) => label(text, Math.min(30, Math.round(140 / text.length)));

/**
 * The largest fish first: automatic fire wants them in the order of the cards. Purse, crystal and bomb share the bomb's card;
 * the growing fish has none.
 */
const TYPES = FISH.toReversed()
  .filter(({ symbolId }) => ![PURSE, CRYSTAL, GROWING].includes(symbolId))
  .map((fish) =>
    fish.symbolId === BOMB
      ? { ...fish, name: '奖励泡泡', multiples: BUBBLES.flatMap(({ multiples }) => multiples) }
      : fish,
  );

const card = ({ symbolId, name, multiples }: (typeof TYPES)[number], i: number): Branch => {
  const at = [((i % COLUMNS) - (COLUMNS - 1) / 2) * GAP[0], (1.5 - Math.floor(i / COLUMNS)) * GAP[1]] as const;
  return node(`CHOOSE_${symbolId}_BTN`, { at, size: CARD }, [
    node('BG', { size: CARD }, sprite(`${FOLDER}/card`, { stretched: true })),
    node('Fish', { at: [0, 22], size: PORTRAIT }, sprite(portraitOf(symbolId), { stretched: true })),
    node('CHOOSE_TICK', [
      node('tick', { at: [88, 58], size: [48, 48] }, sprite(`${FOLDER}/tick`, { stretched: true })),
    ]),
    node('FishName', { at: [-42, -62], size: [120, 38] }, label(name, 26)),
    node('rateLabel', { at: [64, -62], size: [96, 38] }, oddsLabel(odds(multiples))),
    ...(symbolId === 30 ? [node('tx', { at: [-70, 62], size: [84, 32] }, sprite(`${FOLDER}/bonus`))] : []),
  ]);
};

/** The 28 kinds of fish that automatic fire can be told to aim at. */
export const autoPanel: Branch = node('AutoSelectUI', { active: false, size: [1920, 1080] }, [
  node('BgDown', { size: [1800, 1000] }, sprite(`${FOLDER}/board`, { stretched: true })),
  node('AUTO_TX', { at: [0, 452], size: [560, 90] }),
  node('Scale', [
    node('CHOOSE', { at: [0, 20] }, TYPES.map(card)),
    node('ALL_BTN', { at: [-200, -440], size: [270, 96] }),
    node('CLEAR_BTN', { at: [-200, -440], size: [270, 96] }),
    node('ENTER_BTN', { at: [200, -440], size: [270, 96] }),
  ]),
]);

/** The panel's pictures, for the fish that the game has. */
export const autoPanelArt = (fish: readonly Row[]): readonly Row[] => [
  ...portraits(TYPES, fish),
  ...pictures(FOLDER, {
    board: [900, 500, board(style)],
    card: [236, 178, (pen, box) => panel(pen, inset(box, 2), { skin: style.panel, radius: 22, rim: 5 })],
    tick: [48, 48, tick],
    bonus: [84, 32, plate(style)],
  }),
  ...font('font/30102_num_auto', { ...amounts(36, ['#fffbe0', '#ffd24a'], '#5a2000'), characters: '0123456789x~.' }),
];
