/* Each plays one thing of the battle, by the number of its row in a table of ready-made requests. */
import { SeatProxy } from '../battle/seats/SeatProxy';
import {
  BillboardEvent,
  BonusEvent,
  Coin3DEvent,
  CoinEvent,
  EffectEvent,
  MedalEvent,
  ScoreEvent,
  type MedalFXData,
} from '../effects/events';
import { drawsAndWheels, scratchCard } from '../effects/bonus/boards';
import { MedalProxy } from '../effects/kinds';
import { SoundEvent, SpeakSoundEvent } from '../effects/sound/events';
import { notify, type EventName } from '../framework/mvc';
import type { SCSyncProtocolData } from '../protocol/sync';
import { SceneEnum } from '../scene/events';
import { SceneProxy } from '../scene/SceneProxy';
import { tables } from '../tables/TableProxy';
import { numberOf, registerTools } from './ControlPanel';
import { sendBroadcast, sends } from './inject-tools';
import { playSymbol } from './mock-targets';

/**
 * Each name completes a method name of the tables: 'Coin3D' reads `getMockCoin3DTableData`. A new
 * one needs a method there that is called the same way.
 */
type Requests = 'Billboard' | 'Bonus' | 'Coin' | 'Coin3D' | 'Effect' | 'Medal' | 'Score';

/**
 * Names just the fields that `requestOf` reads. Whatever else the row's JSON holds goes on to the
 * event as it is, unchecked.
 */
interface Request {
  readonly isSelf?: boolean;
  /** Boards, and medals that replay them, have here what they show. */
  readonly syncData?: SCSyncProtocolData;
  /**
   * Looked at for a board where `syncData` is missing.
   */
  readonly scSync?: SCSyncProtocolData;
}

/** Requests for the own player hold for whoever plays. */
function requestOf(table: Requests, id: number): Request | undefined {
  const row = tables()[`getMock${table}TableData`](id);
  if (!row) return undefined;
  // The row's text has to be valid JSON, or this throws and nothing is played.
  const request = JSON.parse(row.text) as Request;
  const sync = request.syncData ?? request.scSync;
  // A scratch card is preferred, then the first of the draws and wheels that is there. Without any
  // of them the row must bring its own `extra` and `winCent`.
  const board = sync && [scratchCard(sync), ...drawsAndWheels(sync)].find(Boolean);
  // Stays undefined without a seat too, and then the row's `playerId` is kept.
  const own = request.isSelf ? SeatProxy.getInstance().getSelfSeatData() : undefined;
  // Later parts win, so the order matters. A row with winCent 500 whose board says 300 sends 500,
  // whereas the own player's id replaces the one in the row.
  return {
    ...(board && { extra: board.extra, winCent: board.winCent }),
    ...request,
    ...(own && { playerId: own.playerId }),
  };
}

/**
 * Makes the `run` of a tool out of a table and an event. The row is looked up at each run, and a
 * number without a row sends nothing.
 */
const plays =
  (table: Requests, event: EventName) =>
  (text: string): void => {
    const request = requestOf(table, numberOf(text));
    if (request) notify(event, request);
  };

/** Sends one request so many times: "1_30". */
function playManyCoins(text: string): void {
  // "1_30" gives id 1 and count 30. "1" leaves the count undefined and "1_30_2" has a part too
  // many: both send nothing.
  const [id, count, ...more] = text.split('_');
  const request = count !== undefined && !more.length && requestOf('Coin3D', Number(id));
  // The row is read once, and all sends share that one object. A count that is no number compares
  // as false at once, so the loop sends nothing.
  if (request) for (let i = 0; i < Number(count); i++) notify(Coin3DEvent.PLAY, request);
}

/** Over the cannon that it belongs to: the own one's medals aren't shown over those of others, nor theirs over it. */
function playMedal(text: string): void {
  // Nothing is read or sent while the medals have no activity.
  if (!MedalProxy.getInstance().activity) return;
  const medal = requestOf('Medal', numberOf(text)) as (Request & MedalFXData) | undefined;
  const own = SeatProxy.getInstance().getSelfSeatData();
  if (!medal || !own) return;
  // Another player's medal that names the own seat moves to the first other one: with the own seat
  // at 0 it goes to 1, with the own seat at 1 or 2 it goes to 0.
  const other = medal.seatId === own.seatId ? [0, 1, 2].find((seat) => seat !== own.seatId) : medal.seatId;
  notify(MedalEvent.PLAY, { ...medal, seatId: medal.isSelf ? own.seatId : other });
}

registerTools('C', {
  PlayBillboardControlPanel: {
    label: '播放廣告(id)',
    begins: 'MockBillboard',
    run: plays('Billboard', BillboardEvent.PLAY),
  },
  PlayBonusControlPanel: {
    label: '播放Bonus(id)',
    begins: 'MockBonus',
    // The scene is checked at each run, since the tool stays registered when the battle is left.
    // Elsewhere the request is dropped without a word.
    run(text) {
      if (SceneProxy.getInstance().scene === SceneEnum.Battle) plays('Bonus', BonusEvent.PLAY)(text);
    },
  },
  PlayBroadcastControlPanel: { label: '播放廣播(筆,倍)', begins: 'MockBroadcast', run: sendBroadcast },
  PlayCoin3DControlPanel: {
    label: '播放Coin3D(id)',
    begins: 'MockSlash',
    run: plays('Coin3D', Coin3DEvent.PLAY),
  },
  PlayCoinControlPanel: { label: '播放金幣(id)', begins: 'MockCoin', run: plays('Coin', CoinEvent.PLAY) },
  PlayEffectControlPanel: { label: '播放特效(id)', begins: 'MockEffect', run: plays('Effect', EffectEvent.PLAY) },
  // The game has no hint to play.
  PlayHintControlPanel: { label: '播放Hint', begins: 'Text', run() {} },
  PlayJPBroadcastControlPanel: {
    label: '播放Jackpot廣播(id)',
    begins: '1',
    run: sends('SCJackpotBroadcast', 'scJackpotHitBroadcast'),
  },
  PlayMedalControlPanel: { label: '播放獎牌(id)', begins: 'MockMedal', run: playMedal },
  PlayMultiCoin3DControlPanel: { label: 'multi3D(id_num)', begins: '1_30', run: playManyCoins },
  PlayScoreControlPanel: { label: '播放分數(id)', begins: 'MockScore', run: plays('Score', ScoreEvent.PLAY) },
  PlaySoundControlPanel: {
    label: '播放音效(id)',
    begins: 'MockSound',
    // The number typed is that of the mock row. What is played is the sound that the row names.
    run(text) {
      const row = tables().getMockSoundTableData(numberOf(text));
      if (row) notify(SoundEvent.PLAY, row.soundID);
    },
  },
  PlaySpeakSoundControlPanel: {
    label: '播放口白(id)',
    begins: '1',
    // Goes through a mock row as well, but a speech has its own id and its own event.
    run(text) {
      const row = tables().getMockSpeakSoundTableData(numberOf(text));
      if (row) notify(SpeakSoundEvent.PLAY_SPEAK_SOUND, row.speakSoundID);
    },
  },
  PlaySymbolControlPanel: { label: '播放Symbol(id-pathID)', begins: 'MockSymbol', run: playSymbol },
});
