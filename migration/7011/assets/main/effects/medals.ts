/*
 * A win that is worth it is shown on a medal over the winner's cannon. It counts for him when the medal goes.
 */
import { tween, type Label } from '../../../../../hosted/engine';
import { script } from '../../../../../hosted/engine/script';
import { FortProxy } from '../battle/forts/FortProxy';
import { SeatProxy } from '../battle/seats/SeatProxy';
import { commandOf, notify, type CommandClass } from '../framework/mvc';
import {
  getBulletType,
  getMasterHitOdds,
  getMasterTotalWin,
  getSpecialFeatureResultByName,
  getTargetId,
  type SCSyncProtocolData,
} from '../protocol/sync';
import { EffectTableEnum, MedalTableEnum } from '../tables/records';
import type { MedalTableData } from '../tables/records/presentations';
import { tables } from '../tables/TableProxy';
import { AnimationNode } from '../util/AnimationNode';
import { CanvasUtil } from '../util/CanvasUtil';
import { getWinString } from '../util/numbers';
import { BitmapLabelUtil } from '../util/table-art';
import { EffectEvent, MedalEvent, type EffectData, type MedalFXData } from './events';
import { holdWin, releaseWin } from './held-wins';
import { opacityOf, PresentationComponent } from './presentation';
import { oddsString } from './scores';
import { entriesOf, HIT_CODES, isInRange, resultCommands, targetPoint, type HitCode } from './selections';
import { SoundEvent, SpeakSoundEvent } from './sound/events';

interface MedalConfig {
  readonly id: number;
  readonly odds: string;
}

/** What a medal of a hit shows; nothing where the winner has gone. */
export function medalOf(
  sync: SCSyncProtocolData,
  medal: {
    readonly tableEntityID: number;
    readonly winCent: number;
    readonly odds: number;
    readonly criticalOdds?: number;
  },
): MedalFXData | undefined {
  const { playerId, isSelf } = sync;
  const seatId = SeatProxy.getInstance().getSeatIdByPlayerId(playerId);
  if (seatId === undefined) return undefined;
  return { ...medal, seatId, playerId, isSelf, scSync: sync };
}

/** Plays a medal for each entry of the cell whose range has the odds. */
export function playMedals(
  sync: SCSyncProtocolData,
  cell: string | undefined,
  win: { readonly winCent: number; readonly odds: number; readonly criticalOdds?: number },
): void {
  for (const { id, odds } of entriesOf<MedalConfig>(cell)) {
    const medal = isInRange(odds, win.odds) && medalOf(sync, { ...win, tableEntityID: id });
    if (medal) notify(MedalEvent.PLAY, medal);
  }
}

const winOf = (sync: SCSyncProtocolData) => ({ winCent: getMasterTotalWin(sync), odds: getMasterHitOdds(sync) });

export function playHitMedals(sync: SCSyncProtocolData, code: HitCode): void {
  const win = winOf(sync);
  if (win.winCent !== 0) playMedals(sync, tables().getMedalSetTableData(getTargetId(sync))?.[code], win);
}

export const MEDAL_COMMANDS = resultCommands('Medal', HIT_CODES, (sync, code) => {
  // Those of critical hits wait until these have been shown.
  const isCritical = code !== 'MN_056' && getSpecialFeatureResultByName(sync, 'SF_15')?.flag;
  if (!isCritical && targetPoint(sync)) playHitMedals(sync, code);
});

/** A coin has brought the medal to the winner: its target may have gone meanwhile. */
export const PlayMedalCoinCommand: CommandClass = commandOf(
  'PlayMedalCoinCommand',
  ([sync, tableEntityID]: readonly [SCSyncProtocolData, number]) => {
    const win = winOf(sync);
    const medal = win.winCent === 0 ? undefined : medalOf(sync, { ...win, tableEntityID });
    if (medal) notify(MedalEvent.PLAY, medal);
  },
);

/** Of all medals. While it is shown, its win doesn't count for the seat, where its row says so. */
export abstract class BaseFXMedalComponent extends PresentationComponent<MedalFXData> {
  protected readonly events = MedalEvent;

  protected get row(): MedalTableData {
    return tables().getMedalTableData(this.data.tableEntityID)!;
  }

  /** Wins of some bullets count at once. */
  private get isHolding(): boolean {
    return this.row.isHold && !tables().getBulletTypeTableData(getBulletType(this.data.scSync))?.isAccWin;
  }

  override play(): void {
    if (this.isHolding) holdWin(this.data.scSync);
    super.play();
  }

  protected override onCompleteFX(): void {
    if (this.isHolding) releaseWin(this.data.scSync);
  }
}

/** Over the cannon. */
const HEIGHT = 190;
/** The places of a seat's medals, from the one over the cannon. */
const PLACES = [0, 250, -250];
const ROLL = 0.9;
const STAY = 1.6;

/** A win on a medal, which counts up to it. */
class FXMedalComponent extends BaseFXMedalComponent {
  /** Which of its seat's places each medal has. */
  private static readonly taken = new Map<FXMedalComponent, string>();
  private model: AnimationNode | undefined;
  private score: Label | undefined;
  private odds: Label | undefined;

  protected override initFX(): void {
    const { resType, resID, scoreSlotName, scoreLabelID, oddsSlotName, oddsLabelID } = this.row;
    const model = new AnimationNode();
    model.setData(resType, resID, this.node);
    const write = (slot: string, id: number) => {
      const node = model.slot(slot);
      return node && BitmapLabelUtil.getBitmapLabelByID(id, node);
    };
    this.model = model;
    this.score = write(scoreSlotName, scoreLabelID);
    this.odds = write(oddsSlotName, oddsLabelID);
  }

  protected playFX(): void {
    const { row, data, model } = this;
    const { seatId, isSelf, odds, winCent } = data;
    const fort = FortProxy.getInstance().getPlace(seatId);
    if (!fort || !model) return this.onComplete();
    const { x, y } = CanvasUtil.getVecPosition(fort);
    const scale = isSelf ? row.selfScale : row.otherScale;
    const aside = PLACES[this.takePlace(seatId)] ?? 0;
    this.node.setPosition(x + aside * scale, y + HEIGHT * scale + row.bottomOffset);
    this.node.setScale(scale, scale, 1);
    this.opacity = opacityOf(row, isSelf);
    if (this.odds) this.odds.string = oddsString(odds);
    this.tell();
    const into = model.play(row.animationIn);
    this.roll(row.isRoll ? 0 : winCent, winCent);
    this.scheduleOnce(() => model.play(row.animationLoop, true), into);
    this.scheduleOnce(() => {
      const out = model.play(row.animationOut);
      this.scheduleOnce(() => this.onComplete(), out);
    }, into + STAY);
  }

  /** A seat may win again before its last medal has gone. */
  private takePlace(seatId: number): number {
    const { taken } = FXMedalComponent;
    const used = new Set(taken.values());
    const last = tables().getMedalConfigTableData().pointCount - 1;
    let place = 0;
    while (place < last && used.has(`${seatId}.${place}`)) place++;
    taken.set(this, `${seatId}.${place}`);
    return place;
  }

  private roll(from: number, to: number): void {
    const { score } = this;
    if (!score) return;
    // Only the sum itself has all its digits.
    const at = (share: number) => (share === 1 ? to : Math.round((from + (to - from) * share) / 100) * 100);
    const write = (share: number) => (score.string = getWinString(at(share)));
    write(0);
    if (from !== to)
      tween(this.node)
        .to(ROLL, {}, { onUpdate: (_, share) => void write(share) })
        .start();
  }

  private tell(): void {
    const { row, data } = this;
    const { isSelf, tableEntityID } = data;
    const play = (sound: number) => {
      if (sound > 0) notify(SoundEvent.PLAY, sound);
    };
    if (isSelf || row.isSoundByOther) {
      play(row.soundID);
      play(row.rollSoundID);
    }
    if (!isSelf) return;
    if (row.speakSoundGroupID > 0)
      this.scheduleOnce(
        () => notify(SpeakSoundEvent.PLAY_SPEAK_SOUND, row.speakSoundGroupID),
        row.speakSoundElapsedTime,
      );
    if (tableEntityID !== MedalTableEnum.NormalLV2) return;
    const { x, y, z } = this.node.worldPosition;
    const shake: EffectData = { tableEntityID: EffectTableEnum.CoinBigWin, isSelf, point: { x, y, z } };
    notify(EffectEvent.PLAY, shake);
  }

  protected override onCompleteFX(): void {
    FXMedalComponent.taken.delete(this);
    super.onCompleteFX();
  }
}

script('Medals', { FXMedalComponent });
