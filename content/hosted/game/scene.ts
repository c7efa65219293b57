import { curve } from '../../../v2/src/packages/write';
import { VOSK_SPECIES } from '../../../v2/src/vosk/species';
import { headline } from '../art/big-win';
import { menuButton } from '../art/buttons';
import { rollingWave } from '../art/wave';
import { swimFrames } from '../art/fish-rows';
import { grown } from '../bundle/curves';
import { clip, pictures, type Row } from '../bundle/rows';
import { motions, node, part, sprite, type Branch } from '../bundle/tree';
import { LAST_PLAIN } from './fish';
import { treasure, treasureArt } from './treasure';
import { lobby, lobbyArt } from './lobby';
import type { GameLook } from './look';

const WAVE = 'animation/wave/FishComing';
const SECONDS = 3.3;

/** Fish that shoot through the title, with their heights and how much later they come. The first is the game's largest. */
const RUNNERS = [
  ['largest', 130, 0],
  [14, -150, 0.14],
  [9, 40, 0.3],
  [15, -60, 0.44],
  [3, 180, 0.5],
] as const;

const largestOf = ({ sourceId }: GameLook): number =>
  VOSK_SPECIES[sourceId].findLast(({ kind, symbolId }) => kind === 'fish' && symbolId <= LAST_PLAIN)!.symbolId;

/** A wave rolls over the screen, and the title stays behind. */
const WAVE_TITLE: readonly Row[] = [
  ...pictures('texture/wave', {
    wave: [900, 640, rollingWave('#2aa8e8')],
    title: [1000, 260, headline('鱼潮来袭', '#1f8aff')],
  }),
  clip(WAVE, {
    duration: SECONDS,
    curves: {
      wave: [
        curve('position.x', { 0: 1900, 1.5: -2100 }),
        curve('position.y', { 0: -60, 0.5: 20, 1: -50, 1.5: 10 }, 'smooth'),
        curve('opacity', { 0: 255, 1.2: 255, 1.5: 0 }),
      ],
      title: [
        ...grown({ 0: 0.1, 0.55: 0.1, 0.85: 1.3, 1.02: 0.94, 1.15: 1, 2.8: 1.05, [SECONDS]: 1.5 }),
        curve('opacity', { 0: 0, 0.55: 0, 0.66: 255, 2.8: 255, [SECONDS]: 0 }),
      ],
      ...Object.fromEntries(
        RUNNERS.map(([, , late], i) => [
          `runner${i}`,
          [curve('position.x', { 0: 1300, [0.7 + late]: 1300, [2 + late]: -1300 })],
        ]),
      ),
    },
  }),
];

/** Announces a wave of fish. */
export const waveTitle = (look: GameLook, name: string, more: readonly Branch[] = []): Branch =>
  node(name, { active: false }, motions(WAVE), [
    ...more,
    ...RUNNERS.map(([fish, y], i) => {
      const number = fish === 'largest' ? largestOf(look) : fish;
      return node(`runner${i}`, { at: [1300, y] }, sprite(swimFrames(`Fish_${number}`)[3]!));
    }),
    node('wave', { at: [1900, 0], scale: 1.9 }, sprite('texture/wave/wave')),
    node('title', { opacity: 0 }, sprite('texture/wave/title')),
  ]);

const exit = node('Exit', { size: [120, 120] }, sprite('texture/QuillvaneButton/btn_exit_up'), part('cc.Button'));

/** Pictures and clips of what the game finds in its scene. */
export const sceneArt = (look: GameLook): Row[] => [
  ...WAVE_TITLE,
  ...treasureArt(look),
  ...lobbyArt(look),
  ...pictures('texture/QuillvaneButton', { btn_exit_up: [120, 120, menuButton(look.style, 'home')] }),
];

/** What the game puts to use, and the lobby that others show of it. All of it waits unseen. */
export const stage = (look: GameLook): Branch[] => [
  ...lobby(look),
  waveTitle(look, 'fishComingWave'),
  treasure('TreasureNode'),
  node('GameUI', { active: false }, [node('SettingUI', [node('Button', [exit])])]),
];
