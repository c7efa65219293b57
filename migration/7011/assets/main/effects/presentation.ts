/*
 * All that the battle shows of a hit is a presentation: coins, scores, medals and a dozen more kinds. They differ by a table,
 * a layer and the components that their rows name; everything else of them is here.
 */
import { Component, Layers, Tween, tween, UIOpacity, type Node } from '../../../../../hosted/engine';
import type { Constructor } from '../../../../../hosted/engine/class-registry';
import { proxyOf } from '../../../../shared/mvc';
import { BattleProxy, whileInBattle } from '../battle/BattleProxy';
import { ObjectPool, PoolComponent } from '../battle/entities/ObjectPool';
import { SeatEvent } from '../battle/seats/events';
import type { SeatData } from '../battle/seats/SeatData';
import { SeatProxy } from '../battle/seats/SeatProxy';
import { checkSymbolID, checkSymbolSN } from '../battle/targets/SymbolProxy';
import { notify, RootMediator, type CommandName, type EventMap } from '../framework/mvc';
import { ProtocolEvent } from '../protocol/events';
import { SyncHandle } from '../protocol/SyncHandle';
import { getTargetInfo, type SCSyncProtocolData } from '../protocol/sync';
import { tables } from '../tables/TableProxy';
import type { PlayRecord, PresentationEvents } from './events';

export { presentationEvents, type PlayRecord } from './events';

export interface PresentationKind {
  readonly events: PresentationEvents;
  readonly row: (id: number) => { readonly id: number; readonly componentName: string } | null;
  /** With the limit on, at most `moduleLimit` nodes rest. */
  readonly config: () => { readonly moduleLimit: number; readonly enableRecycleLimit: boolean };
  readonly layer: 'UI_2D' | 'UI_3D' | 'BONUS_3D';
  /** Hits are told to the kind's commands under names that end so: "SCSyncCoinCommand". */
  readonly syncs?: CommandName;
  /** Whether a hit is shown only while its target is there. All kinds ask the coins' settings, unless they have their own. */
  readonly checksTarget?: () => boolean;
}

const coinsCheckTarget = () => tables().getCoinConfigTableData().checkSyncSymbolExist;

function isTargetThere(sync: SCSyncProtocolData): boolean {
  const { targetId, targetSN } = getTargetInfo(sync);
  return checkSymbolID(targetId) && checkSymbolSN(targetSN, targetId);
}

/** Keeps the nodes of one kind. */
export abstract class PresentationProxy<Data extends PlayRecord = PlayRecord> extends BattleProxy {
  protected abstract readonly kind: PresentationKind;
  protected readonly pool = new ObjectPool();
  protected layer: PresentationLayer | undefined;
  private sync: SyncHandle | undefined;
  private isOff = false;

  protected override get isReady(): boolean {
    return this.layer !== undefined;
  }

  get events(): PresentationEvents {
    return this.kind.events;
  }

  getPool(): ObjectPool {
    return this.pool;
  }

  getLayer(): PresentationLayer | undefined {
    return this.layer;
  }

  setLayer(layer: PresentationLayer): void {
    this.layer = layer;
    this.check();
  }

  /** The next battle's layer may be there already when the last one's goes. */
  onLayerDestroy(layer: PresentationLayer): void {
    if (this.layer === layer) this.layer = undefined;
  }

  protected override end(): void {
    this.isOff = false;
    this.stopAll();
  }

  /** Some kinds can be switched off for a while. */
  switchOff(isOff: boolean): void {
    this.isOff = isOff;
    if (isOff) this.stopAll();
  }

  onSCSyncDone(sync: SCSyncProtocolData): void {
    const { syncs, checksTarget = coinsCheckTarget } = this.kind;
    if (!syncs || !this.isPlayerExist(sync) || (checksTarget() && !isTargetThere(sync))) return;
    this.sync ??= new SyncHandle(syncs);
    this.sync.handleSyncData(sync);
  }

  /** Whoever has shot sits in this room. */
  protected isPlayerExist({ playerId }: SCSyncProtocolData): boolean {
    return SeatProxy.getInstance().checkPlayerID(playerId);
  }

  play(record: Data): Node | undefined {
    const row = this.activity && this.layer && !this.isOff ? this.kind.row(record.tableEntityID) : null;
    if (!row) return undefined;
    const layer = Layers[this.kind.layer]!;
    const node = this.pool.reuseObject(row.id, row.componentName, record, this.layer!.getRootNode(), layer);
    this.updateMapDone();
    return node;
  }

  playDone(node: Node): void {
    const { enableRecycleLimit, moduleLimit } = this.kind.config();
    if (enableRecycleLimit && this.pool.getIdlePoolMapLength() >= moduleLimit) {
      this.pool.deleteUsedNode(node.getComponent(PoolComponent)!.poolKey, node);
      node.destroy();
    } else this.pool.unusedObject(node);
    this.updateMapDone();
  }

  stopAll(): void {
    this.layer?.cleanAllUiObjs();
  }

  updateMapDone(): void {
    notify(this.events.ON_UPDATE_MAP_DONE, this.pool.counts);
  }
}

type AnyProxy = PresentationProxy<never>;

/** Tells a kind of hits, and of what is to be shown and has been. Its `NAME` is the kind's own. */
export abstract class PresentationMediator<Proxy extends AnyProxy = AnyProxy> extends RootMediator {
  protected abstract readonly proxy: Proxy;

  override registerNotification(): EventMap {
    const { PLAY, STOP_ALL, ON_PLAY_DONE, ENABLE, DISABLE } = this.proxy.events;
    return {
      ...(ENABLE && { [ENABLE]: () => this.proxy.switchOff(false) }),
      ...(DISABLE && { [DISABLE]: () => this.proxy.switchOff(true) }),
      ...whileInBattle(() => this.proxy),
      [ProtocolEvent.ON_SET_SC_SYNC_DONE]: (sync: SCSyncProtocolData) => this.proxy.onSCSyncDone(sync),
      // What somebody has won goes with him.
      [SeatEvent.DELETE_OTHER_SEAT_DATA_DONE]: ({ playerId }: SeatData) =>
        this.proxy.getLayer()?.cleanPlayerObjs(playerId),
      [PLAY]: (record: never) => void this.proxy.play(record),
      [STOP_ALL]: () => this.proxy.stopAll(),
      [ON_PLAY_DONE]: (node: Node) => this.proxy.playDone(node),
    };
  }
}

/** The node of the battle under which a kind shows itself. */
export abstract class PresentationLayer extends Component {
  protected abstract readonly proxy: AnyProxy;

  override onLoad(): void {
    this.proxy.setLayer(this);
  }

  override onDestroy(): void {
    this.proxy.onLayerDestroy(this);
  }

  getRootNode(): Node {
    return this.node;
  }

  get count(): number {
    return this.node.children.length;
  }

  protected get shown(): PoolComponent<PlayRecord>[] {
    return this.node.getComponentsInChildren<PoolComponent<PlayRecord>>(PoolComponent);
  }

  cleanAllUiObjs(): void {
    for (const shown of this.shown) shown.stop();
  }

  cleanPlayerObjs(playerId: number): void {
    for (const shown of this.shown) if (shown.data.playerId === playerId) shown.stop();
  }

  /** One of that row is shown already. */
  isOnlyOnePlay(id: number): boolean {
    return this.shown.some(({ data }) => data.tableEntityID === id);
  }
}

interface ProxyClass<Proxy extends AnyProxy> {
  readonly NAME: string;
  readonly prototype: Proxy;
}

/** "CoinMediator" for "CoinProxy": a kind that hears nothing but what all hear needs no mediator of its own. */
export const mediatorOf = <Proxy extends AnyProxy>(type: ProxyClass<Proxy>) =>
  class extends PresentationMediator<Proxy> {
    static override readonly NAME = type.NAME.replace(/Proxy$/u, 'Mediator');
    protected get proxy(): Proxy {
      return proxyOf(type);
    }
  };

/** The component by which a node of the view becomes a kind's layer. */
export const layerOf = (type: ProxyClass<AnyProxy>): Constructor<PresentationLayer> =>
  class extends PresentationLayer {
    protected get proxy(): AnyProxy {
      return proxyOf(type);
    }
  };

/** What others have won is fainter, where its row says so. */
export const opacityOf = (
  { isAlphaByOther, otherOpacity = 127 }: { readonly isAlphaByOther: boolean; readonly otherOpacity?: number },
  isSelf: boolean,
): number => (isAlphaByOther && !isSelf ? otherOpacity : 255);

/** Shows one record after the other. A concrete one calls `onComplete` when its show is over. */
export abstract class PresentationComponent<Data extends PlayRecord = PlayRecord> extends PoolComponent<Data> {
  protected abstract readonly events: PresentationEvents;
  private state: 'rests' | 'begins' | 'plays' | 'over' = 'rests';

  /** Once for a node. */
  protected initFX(): void {}
  protected abstract playFX(): void;
  protected onCompleteFX(): void {}

  override onLoad(): void {
    this.initFX();
  }

  override play(): void {
    notify(this.events.ON_PLAY_START, this.node);
    this.state = 'begins';
    try {
      this.playFX();
    } catch (error) {
      console.error(error);
      this.state = 'over';
    }
    const isOver = (this.state as string) === 'over';
    this.state = 'plays';
    // Whoever has it played expects it to be there when `play` returns.
    if (isOver) this.scheduleOnce(() => this.onComplete());
  }

  /** It ends once, however often it is told to, and nothing that it has begun goes on. */
  override onComplete(): void {
    if (this.state === 'begins') this.state = 'over';
    if (this.state !== 'plays') return;
    this.state = 'rests';
    this.halt();
    this.onCompleteFX();
    notify(this.events.ON_PLAY_DONE, this.node);
  }

  override onDestroy(): void {
    this.halt();
  }

  private halt(): void {
    this.unscheduleAllCallbacks();
    this.stopMoves();
  }

  protected stopMoves(): void {
    for (const target of [this, this.node, this.node.getComponent(UIOpacity)])
      if (target) Tween.stopAllByTarget(target);
  }

  private get flat(): UIOpacity {
    return this.node.getComponent(UIOpacity) ?? this.node.addComponent(UIOpacity);
  }

  /** 0 to 255, of all that is flat. */
  protected set opacity(value: number) {
    this.flat.opacity = value;
  }

  protected fade(seconds: number): void {
    tween(this.flat).to(seconds, { opacity: 0 }).start();
  }
}
