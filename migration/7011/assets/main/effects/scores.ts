/*
 * What somebody has won rises from what has paid it. A hit asks a command for the scores of all targets that it has paid, and
 * that plays them one by one.
 */
import { tween, type Label } from '../../../../../hosted/engine';
import { script } from '../../../../../hosted/engine/script';
import { FortProxy } from '../battle/forts/FortProxy';
import { SeatProxy } from '../battle/seats/SeatProxy';
import { commandOf, notify, type CommandClass } from '../framework/mvc';
import { proxyNamed } from '../framework/proxies';
import {
  getMechanismResultByName,
  getMasterTotalWin,
  getSpecialFeatureResultByName,
  getTargetId,
} from '../protocol/sync';
import type { SCSyncProtocolData } from '../protocol/sync';
import type { ScoreTableData } from '../tables/records/presentations';
import { tables } from '../tables/TableProxy';
import { CanvasUtil } from '../util/CanvasUtil';
import { getWinString } from '../util/numbers';
import { BitmapLabelUtil } from '../util/table-art';
import {
  ScoreEvent,
  type GoldFishScoreData,
  type GoldScoreConfig,
  type Place,
  type ScoreData,
  type ScoreExtraData,
  type SingleScoreData,
} from './events';
import { ScoreProxy } from './kinds';
import { opacityOf, PresentationComponent } from './presentation';
import { entriesOf, HIT_CODES, resultCommands, targetPoint } from './selections';

/** The player chooses whether he sees credits, or how many times the bet he has won. */
const isCreditMode = (): boolean => proxyNamed('ScoreToggleProxy')?.isCreditMode() ?? true;

type Request = Omit<ScoreData, 'extra' | 'winCent' | 'odds'> & Pick<ScoreExtraData, 'distance' | 'config'>;

const playScore = (
  { tableEntityID, playerId, isSelf, bet, ts, point, elapsedTime, distance, config }: Request,
  { odds, winCent }: Pick<ScoreData, 'odds' | 'winCent'>,
  extra: ScoreExtraData,
): void => {
  const score = { tableEntityID, playerId, isSelf, bet, ts, point, elapsedTime, odds, winCent };
  notify(ScoreEvent.PLAY, { ...score, extra: { distance, config, ...extra } } satisfies ScoreData);
};

/** Plays a score for each win of a hit. */
export function spreadScores(request: GoldFishScoreData): void {
  const { oddsList, fishWinsList, config, extra: syncData, point: refPoint, targetSN, endPoint } = request;
  // A row without `oddsChange` shows credits whatever the player has chosen.
  const isCredit = !config.oddsChange || isCreditMode();
  const all = { syncData, refPoint, count: oddsList.length, isCredit, offsetX: 0, offsetY: 0, targetSN, endPoint };
  // The list that will be shown decides how many scores there are. With wins of 500 and 300 in
  // credit mode two are played, with index 0 and 1; the index later gives each its delay and
  // height.
  for (const index of (isCredit ? fishWinsList : oddsList).keys())
    playScore(request, { odds: oddsList[index], winCent: fishWinsList[index] ?? 0 }, { ...all, index });
}

/** Where the winner's cannon stands, beside the others. */
function seatPoint(playerId: number): Place | undefined {
  const seat = SeatProxy.getInstance().getSeatIdByPlayerId(playerId);
  // A copy, since the position is handed on in a message and the cannon's own must not change with
  // it.
  return seat === undefined
    ? undefined
    : FortProxy.getInstance().getViewObject(seat)?.getFortRootNode().position.clone();
}

const GoldFXScoreCommand = commandOf('GoldFXScoreCommand', spreadScores);

export const SCORE_COMMANDS: readonly CommandClass[] = [
  ...resultCommands('Score', HIT_CODES, (sync, code) => {
    const result = getMechanismResultByName(sync, code);
    // A target that lives on gets no score, even where the hit has paid something.
    if (!result?.hitResult?.killCount || getMasterTotalWin(sync) === 0) return;
    // A critical hit is shown by itself.
    if (code !== 'MN_056' && getSpecialFeatureResultByName(sync, 'SF_15')?.flag) return;
    const point = targetPoint(sync);
    const seat = SeatProxy.getInstance().getSeatDataByPlayerId(sync.playerId);
    if (!point || !seat) return;
    // Each entry asks for a whole set: two entries and a hit on three paid targets make six
    // scores.
    for (const config of entriesOf<GoldScoreConfig>(tables().getScoreSetTableData(getTargetId(sync))?.[code]))
      notify(GoldFXScoreCommand.NAME, {
        tableEntityID: config.id,
        ts: sync.ts,
        isSelf: seat.isSelf,
        playerId: sync.playerId,
        oddsList: [...(result.oddsList ?? [])],
        fishWinsList: [...(result.fishWinsList ?? [])],
        bet: sync.spinRequest.bulletInfo.credit,
        point,
        distance: config.distance,
        elapsedTime: config.elapsedTime,
        extra: sync,
        config,
      } satisfies GoldFishScoreData);
  }),
  GoldFXScoreCommand,
  commandOf('FireFXScoreCommand', spreadScores),
  commandOf('LightingCrabFXScoreCommand', spreadScores),
  commandOf('Float3DFXScoreCommand', (request: SingleScoreData) => {
    const { winCent, extra, playerId } = request;
    const syncData = extra as SCSyncProtocolData;
    // Odds, index and count are left out, so `playFX` falls back to credits, no delay for its
    // place and the height of a single score.
    playScore(request, { winCent }, { syncData, refPoint: seatPoint(playerId) });
  }),
  commandOf('PriestessFXScoreCommand', (request: SingleScoreData) =>
    playScore(request, request, { extra: request.extra, refPoint: seatPoint(request.playerId) }),
  ),
];

/**
 * `toFixed` rounds to two places and `Number` drops the zeros at the end: 2.5 gives "2.5X" and not
 * "2.50X", 3 gives "3X".
 */
export const oddsString = (odds: number): string => `${Number(odds.toFixed(2))}X`;

const POP = { in: 0.23, settle: 0.16, large: 1.5 };
const STAY = 0.5;
const FADE = 0.5;
/** Between two scores of one hit. */
const NEXT = { seconds: 0.08, height: 46 };

/** Pops up over its target, rises and fades. */
class GoldScoreComponent extends PresentationComponent<ScoreData> {
  protected readonly events = ScoreEvent;
  /**
   * One label for each set of letters, kept with the node: the pool may hand it first to the
   * player's own win and then to another's.
   */
  private readonly labels = new Map<number, Label>();

  /** The player's own wins have letters of their own. */
  private write(text: string, { bitmapDataIDBySelf, bitmapDataIDByOther }: ScoreTableData): void {
    const id = this.data.isSelf ? bitmapDataIDBySelf : bitmapDataIDByOther;
    if (!this.labels.has(id)) this.labels.set(id, BitmapLabelUtil.getBitmapLabelByID(id, this.node));
    // The other labels are emptied, or the text of an earlier record would stand beside the new
    // one.
    for (const [each, label] of this.labels) label.string = each === id ? text : '';
  }

  protected playFX(): void {
    const { node, data } = this;
    const { point, winCent, odds = 0, isSelf, elapsedTime, extra } = data;
    const { config, index = 0, isCredit = true, offsetX = 0, offsetY = 0, distance = 0 } = extra;
    const { scaleSingle: rest = 1, heightSingle = 0, heightMulti = heightSingle, recycleTime = 0 } = config ?? {};
    const row = tables().getScoreTableData(data.tableEntityID)!;
    this.write(isCredit ? getWinString(winCent) : oddsString(odds), row);
    // Needed at each start, because the fade of the last record has left a reused node at 0.
    this.opacity = opacityOf(row, isSelf);
    const seen = CanvasUtil.getPointPosition(point);
    // Scores of one hit are stacked. With `heightMulti` 20 the third, index 2, stands at 20 + 2 *
    // 46 = 112 above the point.
    const height = (extra.count ?? 1) > 1 ? heightMulti + index * NEXT.height : heightSingle;
    node.setPosition(seen.x + offsetX, seen.y + offsetY + height);
    // Scale 0 keeps it out of sight while it waits for its turn.
    node.setScale(0, 0, 1);
    const size = (scale: number) => ({ scale: { x: scale, y: scale } });
    // With no delay, a resting scale of 1 and no `recycleTime`, it grows to 1.5 in 0.23 s, shrinks
    // to 1 by 0.39 s, stays until 0.89 s and is gone at 1.39 s. The third score of a hit begins
    // 0.16 s later.
    tween(node)
      .delay(elapsedTime + index * NEXT.seconds)
      .to(POP.in, size(POP.large * rest))
      .to(POP.settle, size(rest))
      .delay(Math.max(STAY, recycleTime))
      .call(() => this.leave(distance))
      .start();
  }

  private leave(distance: number): void {
    // Fade and rise take equally long, so the node goes back to the pool when nothing of it can be
    // seen.
    this.fade(FADE);
    tween(this.node)
      .by(FADE, { position: { y: distance } }, { easing: 'quadOut' })
      .call(() => this.onComplete())
      .start();
  }
}

/** One step of a show that pays in several. Where all of them are summed up, they are called together. */
class StepScoreComponent extends GoldScoreComponent {
  moveToFort({ x, y }: Place, seconds = 0.4): void {
    // The tween of `playFX` must go first: it would keep setting the scale and could end the score
    // before it has arrived.
    this.stopMoves();
    tween(this.node)
      .to(seconds, { position: { x, y }, scale: { x: 0.4, y: 0.4 } }, { easing: 'quadIn' })
      .call(() => this.onComplete())
      .start();
  }
}

/** Lets the scores of one hit fly to a point of the screen. */
export function moveCriticalScores(endPoint: Place, sync: SCSyncProtocolData): void {
  const scores = ScoreProxy.getInstance().getLayer()?.getRootNode().getComponentsInChildren(StepScoreComponent) ?? [];
  // Compared by identity: the scores carry the very object of their hit, so those of another hit
  // stay where they are.
  for (const score of scores) if (score.data.extra.syncData === sync) score.moveToFort(endPoint);
}

/**
 * Empty, yet each is a class of its own for the rows to name, and `moveCriticalScores` finds both
 * through their common base.
 */
class FireScoreComponent extends StepScoreComponent {}
class LightingScoreComponent extends StepScoreComponent {}

script('Scores', { GoldScoreComponent, FireScoreComponent, LightingScoreComponent });
