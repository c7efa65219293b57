/*
 * Builds the rows that let the developers' tools show each coin, score, bonus, medal, effect and
 * sound by itself. For most presentations a helper walks an enumeration and writes one request per
 * kind as JSON text. Symbols, sounds, errors and logs have rows of their own shape. TABLE_VALUES
 * doesn't include these tables.
 */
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
} from '../../../../migration/7011/assets/main/tables/records';
import { table } from './rows';
import { TARGETS } from './targets';

/*
 * What the developers' tools play by number. Each tool starts with the number 1.
 */

const MIDDLE = { x: 0, y: 0, z: 0 } as const;
/**
 * Where the coin requests end; they begin at MIDDLE.
 */
const SEAT = { x: 0, y: -260, z: 0 } as const;

/** One request for each kind, which the row of the same number asks for. */
const requests = (kinds: Readonly<Record<string, number>>, request: object) =>
  Object.values(kinds).map((tableEntityID, index) => ({
    id: index + 1,
    text: JSON.stringify({ tableEntityID, playerId: 1, isSelf: true, ...request }),
  }));

/**
 * The helper numbers rows by their place in the enumeration, not by the id found there: a third
 * kind with the id 7 becomes row 3, with 7 as the tableEntityID in its text. Taking out a kind
 * therefore moves the later numbers. MockDefault and MockSymbol differ and keep the ids of their
 * enumeration and targets. The amounts fit together: 20 times a bet of 1000 is the winCent of
 * 20,000.
 */
export const mock = [
  table(
    'MockDefault',
    { defaultValue: '1' },
    Object.entries(MockDefaultTableEnum).map(([enumName, id]) => ({ id, enumName })),
  ),
  table('MockCoin', {}, requests(CoinTableEnum, { beginPoint: MIDDLE, endPoint: SEAT, index: 1, count: 1 })),
  table('MockCoin3D', {}, requests(Coin3DTableEnum, { beginPoint: MIDDLE, endPoint: SEAT, index: 1, count: 1 })),
  table('MockScore', {}, requests(ScoreTableEnum, { odds: 20, winCent: 20_000, bet: 1000, point: MIDDLE })),
  table('MockBonus', {}, requests(BonusTableEnum, {})),
  table('MockBillboard', {}, requests(BillboardTableEnum, {})),
  table('MockMedal', {}, requests(MedalTableEnum, { seatId: 0, winCent: 100_000, odds: 100 })),
  table('MockEffect', {}, requests(EffectTableEnum, { position: MIDDLE, rotation: MIDDLE })),
  table(
    'MockSymbol',
    { pathID: 3 },
    TARGETS.map((symbolID) => ({ id: symbolID, text: JSON.stringify({ symbolID }) })),
  ),
  table(
    'MockSound',
    {},
    Object.values(SoundTableEnum).map((soundID, index) => ({ id: index + 1, soundID })),
  ),
  table('MockSpeakSound', {}, [{ id: 1, speakSoundID: 3101 }]),
  table('MockSCErrorCode', {}, [{ id: 1, text: JSON.stringify({ iErrorCode: 10 }) }]),
  table('MockError', {}, [{ id: 1, text: 'ErrorMessageEvent.showError' }]),
  table('MockAutoPlayConfig', {}, [{ id: 1, attackButtonComponentNameArray: ['AiAttackButtonComponent'] }]),
  table('MockLog', {}, [
    { id: 1, text: 'Symbol,Bullet,Fort,Seat' },
    { id: 2, text: 'Protocol,Session,Web' },
  ]),
];
