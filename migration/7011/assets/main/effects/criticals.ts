/*
 * A critical hit pays a multiple. It is shown instead of the hit's score; the lucky bags at the end of firecracker and lightning
 * are shown like one.
 */
import { Label, Sprite, tween, UIOpacity, Vec3 } from '../../../../../hosted/engine';
import { script } from '../../../../../hosted/engine/script';
import { FortProxy } from '../battle/forts/FortProxy';
import { notify } from '../framework/mvc';
import { DataProxy } from '../host/DataProxy';
import {
  getMasterHitOdds,
  getMathType,
  getMechanismResultByName,
  getSpecialFeatureResultByName,
  getTargetId,
  getTargetSN,
  type SCSyncProtocolData,
} from '../protocol/sync';
import { BitmapLabelDataTableEnum, CriticalTableEnum } from '../tables/records';
import { tables } from '../tables/TableProxy';
import { AnimationNode } from '../util/AnimationNode';
import { CanvasUtil } from '../util/CanvasUtil';
import { getWinString, NumberUtil } from '../util/numbers';
import { BitmapLabelUtil, SpineUtil } from '../util/table-art';
import { CriticalEvent, type CriticalData, type Place } from './events';
import { holdWin, releaseWin } from './held-wins';
import { playHitMedals } from './medals';
import { opacityOf, PresentationComponent } from './presentation';
import { moveCriticalScores, oddsString } from './scores';
import { entriesOf, isInRange, resultCommands, targetPoint, type HitCode } from './selections';
import { SoundEvent } from './sound/events';

interface CriticalConfig {
  readonly id: number;
  readonly odds: string;
  readonly strategy: string;
}

/** Plays what a cell has for these odds. */
export function playCriticals(
  sync: SCSyncProtocolData,
  cell: string | undefined,
  critical: Pick<CriticalData, 'point' | 'totalWin' | 'multiplier' | 'oddsList'>,
  hitOdds?: number,
): void {
  const { playerId, isSelf } = sync;
  // Each entry in range sends its own notification, so one hit may start several shows. Without
  // `hitOdds` the ranges are not looked at and every entry plays.
  for (const { id, odds } of entriesOf<CriticalConfig>(cell))
    if (hitOdds === undefined || isInRange(odds, hitOdds))
      notify(CriticalEvent.PLAY, {
        ...critical,
        tableEntityID: id,
        playerId,
        isSelf,
        extra: sync,
        targetSN: getTargetSN(sync),
        isCredit: true,
      } satisfies CriticalData);
}

/**
 * The handler plays nothing unless the hit has a flagged 'SF_15' result, a mechanism result for
 * `code` and a point to show it at. The cell is picked by target and by the same `code`.
 */
export const CRITICAL_COMMANDS = resultCommands('Critical', ['MN_058', 'MN_059'], (sync, code) => {
  const feature = getSpecialFeatureResultByName(sync, 'SF_15');
  const result = getMechanismResultByName(sync, code);
  const point = targetPoint(sync);
  if (!feature?.flag || !result || !point) return;
  const { totalWin, oddsList } = result;
  const { multiplier = 1 } = feature;
  playCriticals(
    sync,
    tables().getCriticalSetTableData(getTargetId(sync))?.[code],
    { point, totalWin, multiplier, oddsList },
    getMasterHitOdds(sync),
  );
});

/**
 * Seconds. It times the last flight, the wait between the moving of the scores and the boost of a
 * lucky bag, and how long before the end of the sum's clip the flight begins.
 */
const FLIGHT = 0.4;
/** It stays on the screen, whatever swims at its edge. */
const MARGIN = { x: 220, y: 170 };
/**
 * Multipliers above this take the clips with 15X in their names, the others those with 10X: 10
 * itself still gives 10X, 11 gives 15X.
 */
const LARGE = 10;
/** As large as the pictures of multipliers. */
const WRITTEN = 1.6;
const BAG = { id: 0, enumName: '', spineName: 'Battle_CriticalBag', skinName: 'default' } as const;

/** The lucky bags' clips. Other critical hits are marked on the target alone. */
const THEMES: Readonly<Record<number, string>> = {
  [CriticalTableEnum.CrabCritical]: 'Crab',
  [CriticalTableEnum.FireCritical]: 'Fire',
};

/** The win, by how much it is multiplied, and what that makes. Then it flies to the winner's cannon. */
class CriticalHitComponent extends PresentationComponent<CriticalData> {
  protected readonly events = CriticalEvent;
  private model: AnimationNode | undefined;
  private bag: ReturnType<typeof SpineUtil.attachSpine> | undefined;

  /**
   * Made the first time `mark` finds the slot of the multipliers, then kept and only rewritten.
   */
  private written: Label | undefined;

  /**
   * Undefined for a critical hit without a lucky bag. That choice decides whether a bag is
   * attached, which clips run and whether medals follow the flight.
   */
  private get theme(): string | undefined {
    return THEMES[this.data.tableEntityID];
  }

  protected override initFX(): void {
    const { resType, resID } = tables().getCriticalTableData(this.data.tableEntityID)!;
    if (this.theme)
      this.bag = SpineUtil.attachSpine({ ...BAG, offsetX: 0, offsetY: 0, timeScale: 1, scale: 0.7 }, this.node);
    this.model = new AnimationNode();
    this.model.setData(resType, resID, this.node);
  }

  /**
   * The win is held before the show starts, and `onCompleteFX` releases it. Both must get the same
   * sync object, because holds are counted by object: a hold without its release would keep the
   * win from the player's credit.
   */
  override play(): void {
    holdWin(this.data.extra);
    super.play();
  }

  protected override onCompleteFX(): void {
    releaseWin(this.data.extra);
  }

  protected playFX(): void {
    const { node, data, theme } = this;
    const { point, isSelf, totalWin, multiplier } = data;
    const row = tables().getCriticalTableData(data.tableEntityID)!;
    node.setPosition(onScreen(point));
    // `moveToEnd` leaves the node at 0.4 of its size, so a node that plays again has to be set
    // back first.
    node.setScale(1, 1, 1);
    this.opacity = opacityOf(row, isSelf);
    if (isSelf && row.soundID > 0) notify(SoundEvent.PLAY, row.soundID);
    this.mark(false);
    // The show starts from the win before it is multiplied: a total of 6000 with multiplier 3 is
    // first written as 2000, and 6000 follows at the end. `|| 1` keeps a multiplier of 0 from
    // becoming the divisor.
    this.write(NumberUtil.division(totalWin, multiplier || 1));
    if (theme) return this.openBag(theme);
    // What `play` returns serves as the delay, so the multiplier and the sum wait for this clip.
    const seconds = this.model!.play('Hit_Map_In');
    this.scheduleOnce(() => {
      this.mark(true);
      this.sum();
    }, seconds);
  }

  /**
   * The steps are nested timers: the bag comes in, the scores move to it while it loops, then it
   * boosts while the multiplier and the total appear, and `sum` follows when the model's clip is
   * over.
   */
  private openBag(theme: string): void {
    const { bag, model, data } = this;
    const size = data.multiplier > LARGE ? '15X' : '10X';
    // Without a bag this gives 0 seconds, so the timers still run through and `sum` is reached.
    const move = (name: string, loop = false) => (bag ? SpineUtil.playAnimation(bag, `${theme}_${name}`, loop) : 0);
    if (bag) bag.node.active = true;
    model!.play(`Hit_${theme}_In`);
    this.scheduleOnce(() => {
      moveCriticalScores(this.node.position, data.extra);
      move('Loop', true);
      this.scheduleOnce(() => {
        move(`${size}_Boost`);
        this.mark(true);
        this.write(data.totalWin);
        this.scheduleOnce(() => this.sum(), model!.play(`Hit_${theme}_${size}`));
      }, FLIGHT);
    }, move('In'));
  }

  /**
   * Both ways through `playFX` end here. A lucky bag has written the total already; for the other
   * critical hits this is the first time it is seen.
   */
  private sum(): void {
    const { bag, model, data } = this;
    if (bag) bag.node.active = false;
    this.write(data.totalWin);
    // The flight begins before the clip ends, so that both finish together: a clip of 1.5 seconds
    // gives a delay of 1.1.
    this.scheduleOnce(
      () => {
        notify(CriticalEvent.ON_SHOW_DONE, data);
        this.moveToEnd();
      },
      model!.play('Hit_Map_Score') - FLIGHT,
    );
  }

  private moveToEnd(): void {
    const { playerId, endPos } = this.data;
    const fort = FortProxy.getInstance().getViewObjByPlayerID(playerId)?.getRecycleNode();
    // An end point in the record goes before the winner's cannon. With neither, as when the player
    // has no cannon in view, the node shrinks where it is.
    const end = endPos ?? fort?.worldPosition;
    // `end` is in the world and has to be converted, while the node's own position is already in
    // the units that the tween needs.
    const { x, y } = end ? CanvasUtil.getPointPosition(end) : this.node.position;
    tween(this.node)
      .to(FLIGHT, { position: { x, y }, scale: { x: 0.4, y: 0.4 } }, { easing: 'quadIn' })
      .call(() => {
        const { data, theme } = this;
        notify(CriticalEvent.ON_MOVE_DONE, data);
        // The medals of lucky bags are the matter of their shows.
        const code = theme ? undefined : getMathType(data.extra)[0];
        if (code) playHitMedals(data.extra, code as HitCode);
        this.onComplete();
      })
      .start();
  }

  private write(win: number): void {
    const label = this.model?.slot('Score')?.getComponent(Label);
    if (label) label.string = getWinString(win);
  }

  /** The multiplier has a picture in the player's language, or else is written. */
  private mark(isShown: boolean): void {
    const { model, data } = this;
    const marks = model?.slot('Hit_Mul');
    const title = model?.slot('Title');
    if (title) title.active = !isShown;
    if (!marks) return;
    const wanted = oddsString(data.multiplier);
    // A picture counts only if the child named after the multiplier has a child for the language,
    // and that one a sprite. If any of these is missing, the label is used.
    const picture = marks.getChildByName(wanted)?.getChildByName(DataProxy.getInstance().language);
    const isDrawn = !!picture?.getComponent(Sprite);
    // All marks are set, not just the wanted one, so that a picture left on by an earlier show
    // with another multiplier goes off.
    for (const mark of marks.children) mark.active = isShown && isDrawn && mark.name === wanted;
    this.written ??= BitmapLabelUtil.getBitmapLabelByID(BitmapLabelDataTableEnum.PrizeXerLV3, marks);
    this.written.node.setScale(WRITTEN, WRITTEN, 1);
    this.written.node.active = isShown && !isDrawn;
    this.written.string = wanted;
    const shown = marks.getComponent(UIOpacity);
    if (shown) shown.opacity = isShown ? 255 : 0;
  }
}

/**
 * Coordinates count from the middle of the canvas. On one 1280 wide, x is kept between -420 and
 * 420 (220 - 640 and 640 - 220), so a target at 600 is marked at 420.
 */
function onScreen(point: Place): Vec3 {
  const { width, height } = CanvasUtil.getCanvasUITransform();
  const inside = (at: number, size: number, margin: number) =>
    NumberUtil.clamp(at, margin - size / 2, size / 2 - margin);
  const { x, y } = CanvasUtil.getPointPosition(point);
  return new Vec3(inside(x, width, MARGIN.x), inside(y, height, MARGIN.y), 0);
}

script('Criticals', { CriticalHitComponent });
