import { Animation, Tween, type Node } from '../../../../../../hosted/engine';
import { mirror7011PlayAnimation } from '../../../../room/art/pieces';
import { PoolComponent } from '../../battle/entities/ObjectPool';
import { FortProxy } from '../../battle/forts/FortProxy';
import { SeatProxy } from '../../battle/seats/SeatProxy';
import { SymbolProxy } from '../../battle/targets/SymbolProxy';
import { partsOf } from '../../battle/targets/swimming';
import { commandOf, notify, type CommandClass, type CommandName } from '../../framework/mvc';
import type { SpecialFeatureResults } from '../../protocol/result-codes';
import { getSpecialFeatureResultByName, getTargetId, type SCSyncProtocolData } from '../../protocol/sync';
import { tables } from '../../tables/TableProxy';
import { CanvasUtil } from '../../util/CanvasUtil';
import { PrefabUtil } from '../../util/table-art';
import { Performance3DEvent, type CriticalData, type PerformanceData, type Place } from '../events';
import { holdWin, releaseWin } from '../held-wins';
import { CriticalProxy } from '../kinds';
import { perform } from '../performances';
import { PresentationComponent } from '../presentation';
import { moveCriticalScores } from '../scores';
import { entriesOf } from '../selections';
import { SoundEvent } from '../sound/events';
import { FubagEvent, type LuckyBag, type StagedFeature } from './lucky-bag';

interface ShowRequest {
  readonly syncData: SCSyncProtocolData;
  /** Of the target, in the world. */
  readonly position: Place;
}

/** Asks for the shows that the tables have for such a target. */
export const showCommand = (name: CommandName, type: StagedFeature): CommandClass =>
  commandOf(name, ({ syncData, position }: ShowRequest) => {
    const { playerId } = syncData;
    const isShown = getSpecialFeatureResultByName(syncData, type)?.flag;
    if (!isShown || !SeatProxy.getInstance().getSeatDataByPlayerId(playerId)) return;
    const cell = tables().getPerformance3DSetTableData(getTargetId(syncData))?.[type];
    for (const config of entriesOf<{ readonly id: number }>(cell)) perform(syncData, config, position);
  });

/** The show takes the target's place, whose own end isn't to be seen. */
export function hideTarget(sn: number): void {
  const node = SymbolProxy.getInstance().getObjectBySN(sn);
  const body = node?.getChildByName(partsOf(node).symbol.getSymbolTableData().enumName);
  if (!body) return;
  Tween.stopAllByTarget(body);
  body.setScale(0, 0, 0);
}

type Handlers = Readonly<Record<string, (value: never) => void>>;
/** Seconds: how often it looks whether the lucky bag has gone, and how long scores fly. */
const [LOOK, FLIGHT] = [0.2, 0.5];

/** Pays in stages, has a lucky bag if it is critical, and ends with a medal for all of it. */
export abstract class StagedShow extends PresentationComponent<PerformanceData> {
  protected readonly events = Performance3DEvent;
  protected abstract readonly sfType: StagedFeature;
  protected prefabNode: Node | undefined;
  private readonly heard = new Map<Animation, string[]>();

  protected get syncData(): SCSyncProtocolData {
    return this.data.syncData;
  }

  protected get sf(): SpecialFeatureResults[StagedFeature] {
    return getSpecialFeatureResultByName(this.syncData, this.sfType)!;
  }

  protected get position(): Place {
    return (this.data.extra as ShowRequest).position;
  }

  protected override initFX(): void {
    const row = tables().getPerformance3DTableData(this.data.tableEntityID);
    this.prefabNode = row ? PrefabUtil.attachPrefabByID(row.resID, this.node) : undefined;
  }

  override play(): void {
    holdWin(this.syncData);
    this.node.setPosition(0, 0, 0);
    super.play();
  }

  /** The clips' events look for functions on the animation itself. Pages around the game put their own there. */
  protected hear(art: Node | undefined, handlers: Handlers): void {
    for (const animation of art?.getComponentsInChildren(Animation) ?? []) {
      Object.assign(animation, handlers);
      this.heard.set(animation, Object.keys(handlers));
    }
  }

  /** What the art doesn't have is over at once. */
  protected follow(art: Node | undefined, clip: string, next: () => void): void {
    this.scheduleOnce(next, art ? mirror7011PlayAnimation(art, clip) : 0);
  }

  protected playSound(id: number): void {
    if (this.syncData.isSelf && Number(id) > 0) notify(SoundEvent.PLAY, Number(id));
  }

  protected showFubag(point: Place): void {
    notify(FubagEvent.SHOW_FUBAG, { type: this.sfType, syncData: this.syncData, point } satisfies LuckyBag);
  }

  /** The bag takes the scores with it; without one they fly to the winner by themselves. */
  protected collect(): void {
    const isBagOpen = (CriticalProxy.getInstance().getLayer()?.getRootNode().children ?? []).some(
      (bag) => (bag.getComponent(PoolComponent)?.data as CriticalData | undefined)?.extra === this.syncData,
    );
    if (isBagOpen) return this.scheduleOnce(() => this.collect(), LOOK);
    const fort = FortProxy.getInstance().getViewObjByPlayerID(this.syncData.playerId)?.getRecycleNode();
    if (fort) moveCriticalScores(CanvasUtil.getVecPosition(fort), this.syncData);
    this.scheduleOnce(() => {
      const { sfType: type, syncData, position: point } = this;
      notify(FubagEvent.HIDE_FUBAG, { type, syncData, point } satisfies LuckyBag);
      this.onComplete();
    }, FLIGHT);
  }

  protected override onCompleteFX(): void {
    for (const [animation, names] of this.heard) {
      animation.stop();
      for (const name of names) Reflect.deleteProperty(animation, name);
    }
    this.heard.clear();
    releaseWin(this.syncData);
  }

  protected override stopMoves(): void {
    super.stopMoves();
    if (this.prefabNode) Tween.stopAllByTarget(this.prefabNode);
  }
}
