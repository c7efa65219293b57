/*
 * Gathers what the room must know about its art into one descriptor: where each prefab lies, which
 * clips and sounds go with it, how coins and scores fly, and how the boss travels. Most tables are
 * worked out when the module loads, from the lists of symbols, cannons and paths, so a new entry
 * there gets its row here by rule. The paths come from the modules that also build the prefabs.
 * The descriptor holds references and numbers and draws nothing itself.
 */
import {
  MIRROR7011_ASSETS,
  MIRROR7011_CLIPS,
  MIRROR7011_FONTS,
  mirror7011Font,
  MIRROR7011_SYMBOLS,
  OMBREL,
  type M7011AssetRef,
  type M7011CoinStyle,
  type M7011OmbrelPath,
  type M7011RoomArtDescriptor,
  type M7011ScoreStyle,
  type M7011SymbolRow,
  type M7011WeaponRow,
} from '../../v2/src/mirror7011/art';
import { PAID_CANNONS } from '../../v2/src/mirror7011/weapons';
import { MIRROR7011_PATHS, OMBREL_PATHS, OMBREL_TOUR_MS } from '../../v2/src/mirror7011/world/paths';
import { poseOn } from '../../v2/src/mirror7011/world/route';
import { MIRROR7011_BOUNDARY } from '../../v2/src/mirror7011/world/sea';
import { CAST } from './models/cast';
import { symbolPath } from './models/fish';
import { COIN } from './models/gold';
import { CANNONS } from './models/guns';
import { ombrelClip, OMBREL_CLIPS, OMBREL_LIGHTS } from './models/ombrel';
import { HAMMER } from './models/treasures';
import { NETS } from './particles/nets';
import { HAMMER_BLOWS, PAID_NETS } from './particles/sets';
import { PANELS } from './plan-panels';
import { DEATHS, SOUND_REFS, SOUND_VOLUMES, VOICES } from './sounds';
import { bubblePaths, OMBREL_CAMERA } from './stage';
import { CRITICAL, MAGAZINE } from './ui/boards';
import { BAG, BUTTON_CLIPS, BUTTONS, WORD_BONES } from './ui/figures';
import { MODE_WORDS } from './ui/hud';

/**
 * Points into "batch2". Whatever is named through this must be among the rows of that bundle.
 */
const battle = (path: string): M7011AssetRef => ({ bundle: 'batch2', path });

// ── Coins ────────────────────────────────────────────────────────────────────────────────────────────────────────────

type Rain = readonly [upTo: number, count: number, height: number, distance: number];
/** By what a catch pays, in bets; each range begins where the one before ends. */
const rain = (steps: readonly Rain[], category: M7011CoinStyle['targetCategory'] = 'single'): M7011CoinStyle[] =>
  steps.map(([upTo, count, height, distance], i) => ({
    odds: `${i === 0 ? 0 : steps[i - 1]![0]}~${upTo}`,
    count,
    height,
    distance,
    flingTime: 0.55 + i * 0.05,
    elapsedTime: 0.1,
    targetCategory: category,
    staggerDelayMin: 0,
    staggerDelayMax: 0.1 + i * 0.06,
    landStop: 0.15 + i * 0.05,
    recycleTime: 0.5,
  }));
/**
 * The upper end of the last range in each table, large enough to stand for no limit: the last
 * range of SMALL reads "50~1000000".
 */
const MOST = 1_000_000;

/**
 * The second step gives the range "3~8" with 4 coins, a fling time of 0.6, delays of up to 0.16
 * and a landing stop of 0.2. Steps must rise, since each one's start is read from the step before.
 */
const SMALL = rain([
  [3, 2, 90, 26],
  [8, 4, 110, 40],
  [20, 7, 130, 60],
  [50, 12, 160, 90],
  [MOST, 20, 190, 120],
]);
const RICH = rain(
  [
    [20, 10, 160, 90],
    [60, 16, 190, 120],
    [150, 22, 220, 150],
    [MOST, 30, 250, 190],
  ],
  'group',
);
const STAGES = rain([
  [5, 6, 130, 70],
  [20, 10, 150, 90],
  [80, 16, 180, 120],
  [MOST, 24, 210, 150],
]);

const score = (heightSingle: number, scaleSingle: number): M7011ScoreStyle => ({ heightSingle, scaleSingle });
/**
 * Height and scale grow with the symbol's number and stop growing at 20. Symbol 10 gets 40 and
 * 0.84; 20 and above get 56 and 1.06.
 */
const scoreOf = (symbol: number) => score(24 + Math.min(symbol, 20) * 1.6, 0.62 + Math.min(symbol, 20) * 0.022);

/**
 * Coins and voices count 15 itself as large, while `deathOf` asks for more than 15. So 15 pays
 * RICH coins but dies with the sound of 10 to 14.
 */
const LARGE = 15;
const captureRewards = Object.fromEntries(
  MIRROR7011_SYMBOLS.map((symbol) => {
    const reward = { score: scoreOf(symbol), coins: symbol >= LARGE ? RICH : SMALL };
    // 101 and 200 are picked out before the comparison with OMBREL, so their second code does not
    // depend on which side of it they stand. All codes of a symbol share one reward object.
    const codes =
      symbol === 200 || symbol === 101 ? ['MN_056', 'MN_059'] : symbol < OMBREL ? ['MN_056', 'MN_058'] : ['MN_056'];
    return [symbol, Object.fromEntries(codes.map((code) => [code, reward]))];
  }),
);

// ── Who swims, and with what it is hunted ────────────────────────────────────────────────────────────────────────────

const deathOf = (symbol: number): number => {
  // The order of the tests matters, as each takes what the ones above have left. Below OMBREL, 16
  // and up sound gold, 10 to 15 large, 5 to 9 fair and the rest small.
  if (symbol >= OMBREL) return DEATHS.treasure;
  if (symbol > LARGE) return DEATHS.gold;
  return symbol >= 10 ? DEATHS.large : symbol >= 5 ? DEATHS.fair : DEATHS.small;
};

/**
 * A symbol without an idle clip of its own falls back to "Idle", in both places that name the
 * clip. For the boss, the death label is the text "null", not an empty value.
 */
const symbols = Object.fromEntries(
  MIRROR7011_SYMBOLS.map((symbol): [number, M7011SymbolRow] => [
    symbol,
    {
      moveAnimations: [MIRROR7011_CLIPS.idle[symbol] ?? 'Idle'],
      moveLabelName: MIRROR7011_CLIPS.idle[symbol] ?? 'Idle',
      // The boss shrinks as he was.
      dieLabelName: symbol === OMBREL ? 'null' : 'Die',
      dieSound: deathOf(symbol),
      speakSoundGroupID: symbol === OMBREL ? 1 : symbol >= LARGE ? 3 : symbol >= 10 ? 2 : 0,
      useMultiAnimation: false,
    },
  ]),
);

const SHOT_SOUNDS = { 0: 1401, 5: 1402, 9: 1404, 11: 1403, 12: 1404 } as const;
const NET_PATHS: Readonly<Record<number, string>> = { 0: NETS[0].path, 5: NETS[5].path, ...PAID_NETS };

const weaponAssets = Object.fromEntries(
  CANNONS.map(({ type, gun, bullet, idle, fire }): [number, M7011WeaponRow] => {
    // A type that is not in NET_PATHS, such as 9, gives undefined here, and its row is then
    // written without a `net` field.
    const net = NET_PATHS[type];
    return [
      type,
      {
        gun,
        bullet,
        ...(net && { net: battle(net) }),
        sourceFort: { idleLabelName: idle, fireLabelName: fire },
        sourceBullet: {
          isRandomPointByNet: type === 5,
          randomPointRangeByNet: 14,
          isRandomRotationByNet: type === 0,
          randomRotationRangeByNet: 25,
        },
        fireSoundId: SHOT_SOUNDS[type],
        bulletType: { betRatio: PAID_CANNONS.get(type)?.ratio ?? 1 },
      },
    ];
  }),
);

// ── The boss's tours ─────────────────────────────────────────────────────────────────────────────────────────────────

const SAMPLES = 30;
/**
 * The length of a tour in seconds. Times 30 it should be a whole number, so that the last sample
 * falls exactly on the end of the path.
 */
const SECONDS = OMBREL_TOUR_MS / 1000;
const round = (value: number) => Math.round(value * 100) / 100;

/** He is hurt while he is among the players, and pays in passing before he pays where he stands. */
const SWITCHES = [
  [5, 'hurtOn'],
  [5, 'winMoveOn'],
  [24, 'winMoveOff'],
  [24, 'winStayOn'],
  [42, 'winStayOff'],
  [42, 'hurtOff'],
] as const;

/**
 * Samples one path 30 times a second and adds the events, body clips and lights, which are the
 * same for every tour. The id must be among MIRROR7011_PATHS, as its absence is not checked.
 */
function tour(id: number): M7011OmbrelPath {
  const path = MIRROR7011_PATHS.get(id)!;
  // The heading of the sample before, so samples must be made in order. Each step turns the
  // shorter way: from 350 to 10 gives 370, and from 10 to 350 gives -10.
  let last = 0;
  // One more than the number of steps, so that both the start and the end of the path have a row.
  const samples = Array.from({ length: SECONDS * SAMPLES + 1 }, (_, i) => {
    const seconds = i / SAMPLES;
    const { position, rotationY } = poseOn(path, seconds / SECONDS);
    // Readers go straight from row to row: a heading never jumps by a whole turn.
    last = i === 0 ? rotationY : last + ((((rotationY - last) % 360) + 540) % 360) - 180;
    // Rounding touches just the stored row. `last` keeps its full value, so errors do not add up
    // along the tour.
    return [round(seconds), round(position.x), round(position.y), round(position.z), 0, round(last)];
  });
  const play = (frame: number, sound: number) => ({ frame, func: 'playSound', params: [sound] });
  // The sort is stable: events of the same frame keep the order of SWITCHES, so `winMoveOff` comes
  // before `winStayOn` at 24. Body clips follow each other without gaps from 0 to the end. Lights
  // whose names end in "Gold" are on from 16 to 20 and from 32 to 36, just while "Show" plays, so
  // those times must be changed together.
  return {
    samples,
    duration: SECONDS,
    events: [
      play(0.05, 24001),
      play(0.1, 24002),
      ...SWITCHES.map(([frame, func]) => ({ frame, func, params: [] })),
      play(44, 24005),
      { frame: 46, func: 'stopSound', params: [24002] },
    ].toSorted((one, other) => one.frame - other.frame),
    body: [
      { begin: 0, end: 8, clip: 'Move', playSpeed: 1 },
      { begin: 8, end: 16, clip: 'Idel_A', playSpeed: 1 },
      { begin: 16, end: 20, clip: 'Show', playSpeed: 1 },
      { begin: 20, end: 32, clip: 'Idel_A', playSpeed: 1 },
      { begin: 32, end: 36, clip: 'Show', playSpeed: 1 },
      { begin: 36, end: SECONDS, clip: 'Move', playSpeed: 1 },
    ],
    tracks: OMBREL_LIGHTS.map((light) => ({
      path: light,
      keys: light.endsWith('Gold')
        ? [
            [0, false],
            [16, true],
            [20, false],
            [32, true],
            [36, false],
          ]
        : [[0, true]],
    })),
  };
}

// ── All of it ────────────────────────────────────────────────────────────────────────────────────────────────────────

const BUTTON = {
  areaWidth: 90,
  areaHeight: 90,
  idleAnimationName: BUTTON_CLIPS.idle,
  runAnimationName: BUTTON_CLIPS.run,
  disableAnimationName: BUTTON_CLIPS.disabled,
} as const;
const WORDS = {
  idleWordSlotName: WORD_BONES.off,
  runWordSlotName: WORD_BONES.on,
  disableWordBoneName: WORD_BONES.disabled,
} as const;

/**
 * Gives the same value, not copies, to every number from 0 up to the length of CAST. The keys are
 * places in that count, not the numbers in MIRROR7011_SYMBOLS.
 */
const every = <Value>(value: Value) =>
  Object.fromEntries(Array.from({ length: CAST.length }, (_, symbol) => [symbol, value]));

/**
 * Some numbers here must agree with tables above: the attack buttons' `bulletTypeID` 11 and 12 are
 * keys of the paid nets and shot sounds, and the boss scene takes voice group 1, as his symbol row
 * does. The reticle grows with the symbol below OMBREL, so 10 gets 0.83; the boss has 1.6 and
 * those beyond him 1.
 */
export const ROOM_ART: M7011RoomArtDescriptor = {
  sourceId: 7011,
  bulletBoundary: MIRROR7011_BOUNDARY,
  symbols,
  symbolAssets: Object.fromEntries(MIRROR7011_SYMBOLS.map((symbol) => [symbol, battle(symbolPath(symbol))])),
  weaponAssets,
  specialAssets: {
    GoldCoin: battle(COIN),
    SourceSymbol103: battle(symbolPath(103)),
    SourceSymbol104: battle(symbolPath(104)),
    Hammer: battle(HAMMER),
    CrabHansUp: battle(HAMMER_BLOWS.plain),
    CrabHansUpCrt: battle(HAMMER_BLOWS.critical),
    CriticalHit: battle(CRITICAL),
    BulletCountBoard: battle(MAGAZINE),
    JuBaoPenBlue: MIRROR7011_ASSETS.bowlBlue,
    JuBaoPenGreen: MIRROR7011_ASSETS.bowlGreen,
    DuelMain: MIRROR7011_ASSETS.duel,
    ...PANELS,
  },
  ombrelScene: {
    camera: OMBREL_CAMERA,
    body: Object.keys(OMBREL_CLIPS).map(ombrelClip),
    coins: RICH,
    score: score(120, 1.2),
    voiceIds: VOICES[1].ids,
    reaction: { timeMax: 30, moveMax: 2, stayMax: 5 },
  },
  ombrelPaths: Object.fromEntries(OMBREL_PATHS.map((id) => [id, tour(id)])),
  symbol103Config: {
    movePosi5: [300, 0, -160],
    movePosi2: [680, 0, -260],
    movePosi3: [480, 0, 60],
    movePosi4: [480, 0, -120],
    jumpSec: 0.5,
  },
  aimReticle: {
    spine: MIRROR7011_ASSETS.reticle,
    symbols: Object.fromEntries(
      MIRROR7011_SYMBOLS.map((symbol) => [
        symbol,
        { upScale: symbol === OMBREL ? 1.6 : symbol > OMBREL ? 1 : 0.55 + symbol * 0.028 },
      ]),
    ),
  },
  aimButtons: [
    {
      id: 1,
      enumName: 'AimBtn',
      spine: BUTTONS.lock,
      positionY: -60,
      words: MODE_WORDS.lock.words,
      ...BUTTON,
      ...WORDS,
    },
    {
      id: 4,
      enumName: 'AiBtn',
      spine: BUTTONS.auto,
      positionY: -155,
      words: MODE_WORDS.auto.words,
      ...BUTTON,
      ...WORDS,
    },
  ],
  attackButtons: [
    { id: 2, enumName: 'Extra01Btn', bulletTypeID: 11, spine: BUTTONS.tiger, positionY: 70, ...BUTTON },
    { id: 3, enumName: 'Extra02Btn', bulletTypeID: 12, spine: BUTTONS.dragon, positionY: 185, ...BUTTON },
  ],
  deathEffects: { 18: MIRROR7011_ASSETS.goldDeath },
  criticalSpine: BAG,
  scratchButtonText: '直接开奖',
  captureRewards,
  rewardScoreLabels: [
    { id: 1201, fntName: 'Battle_CreditWin_FNT', lineHeight: 60, fontSize: 56, spacing: -2 },
    { id: 1202, fntName: 'Battle_CreditWin_Other_FNT', lineHeight: 50, fontSize: 44, spacing: -2 },
  ],
  firecrackerCoinStyles: STAGES,
  firecrackerScoreStyle: score(70, 1),
  hammerCoinStyles: every(STAGES),
  hammerScoreStyles: every(score(50, 0.85)),
  shellDeathSound: DEATHS.shell,
  voiceGroups: VOICES,
  sounds: SOUND_REFS,
  rewardFonts: Object.fromEntries(MIRROR7011_FONTS.map((name) => [name, mirror7011Font(name)])),
  soundMetadata: SOUND_VOLUMES,
  bubbles: Object.fromEntries([1, 2, 3].map((sea) => [sea, bubblePaths(sea)])),
};
