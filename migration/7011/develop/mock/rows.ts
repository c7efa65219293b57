import {
  BillboardTableEnum,
  BonusTableEnum,
  Coin3DTableEnum,
  CoinTableEnum,
  EffectTableEnum,
  MedalTableEnum,
  MockDefaultTableEnum,
  ScoreTableEnum,
  SoundTableEnum,
  SpeakSoundGroupTableEnum,
  SymbolTableEnum,
  type TableValues,
} from '../../assets/main/tables/records';
import { OMBREL } from '../../../../v2/src/mirror7011/art';
import { OMBREL_PATHS } from '../../../../v2/src/mirror7011/world/paths';
import { HITS, hitOf, hitTexts, type HitName } from './hits';

/*
 * What the developers' tools play by number. Each tool starts with the number 1. The tools put whoever plays in the place of the
 * player of own requests.
 */

const OWN = { playerId: 1, isSelf: true } as const;
/** From the middle of the sea to the cannon in the middle. Flat coins fly on the screen. */
const SEA = { begin: { x: 480, y: 0, z: 80 }, end: { x: 480, y: 0, z: 400 } } as const;
const SCREEN = { begin: { x: 0, y: 0 }, end: { x: 0, y: -260 } } as const;

/** The largest one has ways of its own. */
const pathOf = (target: number): number => (target === OMBREL ? OMBREL_PATHS[0]! : 3);

const rowsOf = (records: readonly Readonly<Record<string, unknown>>[]) =>
  records.map(({ note = '', ...record }, i) => ({ id: i + 1, enumNote: String(note), text: JSON.stringify(record) }));

/** One request for each kind, which the row of the same number asks for. */
const requests = (kinds: Readonly<Record<string, number>>, request: (id: number) => object) =>
  rowsOf(Object.entries(kinds).map(([note, id]) => ({ note, tableEntityID: id, ...OWN, ...request(id) })));

const kill = hitOf('kill');

// ── Boards ───────────────────────────────────────────────────────────────────────────────────────────────────────────

/** What a board shows is in its hit. It has the same name among the boards and among the medals that replay them. */
const BOARDS: Readonly<Record<string, HitName>> = {
  Roulette: 'SF_48.wheel',
  GoldRoulette: 'SF_50',
  Draw: 'SF_48',
  GoldDraw: 'SF_49',
  Scratch: 'SF_53',
  GodScratch: 'SF_53.god',
  CritScratch: 'SF_53.critical',
} satisfies Record<keyof typeof BonusTableEnum, HitName>;

const bonuses = Object.entries(BonusTableEnum).map(([note, tableEntityID]) => ({
  note,
  tableEntityID,
  ...OWN,
  syncData: hitOf(BOARDS[note]!),
}));

const medals = Object.entries(MedalTableEnum).map(([note, tableEntityID]) => {
  const board = BOARDS[note];
  const winner = board ? { playerId: 2, isSelf: false, seatId: 1 } : { ...OWN, seatId: 0, winCent: 100_000 };
  return { note, tableEntityID, ...winner, odds: 100, scSync: hitOf(board ?? 'kill') };
});

// ── Coins and scores ─────────────────────────────────────────────────────────────────────────────────────────────────

const coin3D = (id: number) => {
  const config = { strategy: 'Gold', id, count: 1, elapsedTime: 0, distance: 80, recycleTime: 0.5 };
  return {
    beginPoint: SEA.begin,
    endPoint: SEA.end,
    index: 1,
    count: 1,
    playSound: true,
    config,
    extra: { config, syncData: kill },
  };
};

const score = (id: number) => ({
  odds: 20,
  winCent: 20_000,
  bet: 1000,
  ts: 0,
  elapsedTime: 0,
  point: SEA.begin,
  extra: { syncData: kill, config: { strategy: 'Gold', id, elapsedTime: 0, distance: 60 }, distance: 60 },
});

/** Rows for the game's own tables, which have none of them in its package. */
export const MOCK_ROWS: TableValues = {
  MockDefault: Object.entries(MockDefaultTableEnum).map(([enumName, id]) => ({ id, enumName, defaultValue: '1' })),

  // ── Shows ────────────────────────────────────────────────────────────────────────────────────────────────────────
  MockCoin: requests(CoinTableEnum, () => ({ beginPoint: SCREEN.begin, endPoint: SCREEN.end, index: 1, count: 1 })),
  MockCoin3D: requests(Coin3DTableEnum, coin3D),
  MockScore: requests(ScoreTableEnum, score),
  MockBonus: rowsOf(bonuses),
  MockMedal: rowsOf(medals),
  MockBillboard: requests(BillboardTableEnum, () => ({})),
  MockEffect: requests(EffectTableEnum, () => ({ point: SEA.begin })),
  MockSymbol: Object.values(SymbolTableEnum)
    .filter((id) => id < 300)
    .map((symbolID) => ({ id: symbolID, pathID: pathOf(symbolID), text: JSON.stringify({ symbolID }) })),
  MockSound: Object.values(SoundTableEnum).map((soundID, index) => ({ id: index + 1, soundID })),
  MockSpeakSound: Object.values(SpeakSoundGroupTableEnum).map((speakSoundID, index) => ({
    id: index + 1,
    speakSoundID,
  })),

  // ── What the server could have said ──────────────────────────────────────────────────────────────────────────────
  MockSCSync: Array.from(hitTexts, ([enumNote, text], i) => ({
    id: i + 1,
    enumNote,
    pathID: pathOf(HITS[enumNote]),
    text,
  })),
  MockSCBroadcast: rowsOf(
    [100, 300, 500].map((multiplier) => ({
      multiplier,
      roomType: 0,
      targetId: 100,
      uid: 'Mira',
      win: multiplier * 10_000,
    })),
  ),
  MockSCJackpotBroadcast: rowsOf([{ uid: 'Mira', hitAmount: 50_000, poolAmount: 50_000_000, poolType: 'grand' }]),
  MockSCErrorCode: rowsOf([
    { note: 'InsufficientBalance', iErrorCode: 10 },
    { note: 'FireError', iErrorCode: 4 },
    { note: 'LimitReached', iErrorCode: 9 },
  ]),
  MockSCRoomLogin: rowsOf([
    {
      bLogInSuccess: true,
      iDenom: 1,
      iMinBet: 100,
      iMaxBet: 10_000,
      iRoomNum: 1,
      iRoomType: 0,
      llTurn: 1,
      sRoomView: JSON.stringify({ 1: { cb: 5_000_000, id: 2, uid: 'Mira' } }),
      jpPools: [],
      bStreamer: false,
    },
  ]),
  MockSCUserInfo: rowsOf([
    {
      iDenom: [1, 1, 1],
      iMinBet: [100, 1000, 10_000],
      iMaxBet: [10_000, 100_000, 1_000_000],
      iRoomCount: 3,
      iRoomType: [0, 1, 2],
      llCent: 20_000_000,
      showName: 'Mira',
      availableBalance: '12,345.00',
      singleMode: false,
    },
  ]),
  MockDrawer: [
    { id: 1, text: JSON.stringify([{ name: 'achievement', data: { turnover: '1,000' } }]) },
    { id: 2, text: '[]' },
  ],
  MockError: [
    { id: 1, text: 'GameServerEvent.onSCConnectionLost' },
    { id: 2, text: 'ErrorMessageEvent.showMaintenanceAnnounce' },
    { id: 3, text: 'ErrorMessageEvent.onGoToLobby' },
  ],

  MockAutoPlayConfig: [{ id: 1, attackButtonComponentNameArray: ['AiAttackButtonComponent'] }],
  // Without blanks between the names.
  MockLog: [
    { id: 1, text: 'Protocol' },
    { id: 2, text: 'Sound' },
  ],
};
