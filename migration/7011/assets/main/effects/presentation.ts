/*
 * All that the battle shows of a hit is a presentation: coins, scores, medals and a dozen more kinds. They differ by a table,
 * a layer and the components that their rows name; everything else of them is here.
 */
import { Component, Layers, type Node } from '../../../../../hosted/engine';
import { ObjectPool, PoolComponent } from '../battle/entities/ObjectPool';
import { BattleProxy, whileInBattle } from '../battle/BattleProxy';
import { catalogue, notify, RootMediator, type EventMap } from '../framework/mvc';
import { ProtocolEvent } from '../protocol/events';
import { SyncHandle } from '../protocol/SyncHandle';
import type { SCSyncProtocolData } from '../protocol/sync';

/** What one presentation shows. */
export interface PlayRecord {
  /** The row of the kind's table. */
  readonly tableEntityID: number;
  readonly playerId?: number;
}

const COMMON = {
  PLAY: 'Play',
  STOP_ALL: 'StopAll',
  ON_PLAY_START: 'onPlayStart',
  ON_PLAY_DONE: 'onPlayDone',
  ON_UPDATE_MAP_DONE: 'onUpdateMapDone',
} as const;

/** The names that all kinds have, and what one has besides. */
export const presentationEvents = <
  const Name extends string,
  const More extends Readonly<Record<string, string>> = Record<never, never>,
>(
  name: Name,
  more = {} as More,
) => catalogue(name, { ...COMMON, ...more });

type PresentationEvents = Readonly<Record<keyof typeof COMMON, string>>;

export interface PresentationKind {
  readonly events: PresentationEvents;
  readonly row: (id: number) => { readonly id: number; readonly componentName: string } | null;
  /** With the limit on, at most `moduleLimit` nodes rest. */
  readonly config: () => { readonly moduleLimit: number; readonly enableRecycleLimit: boolean };
  readonly layer: 'UI_2D' | 'UI_3D' | 'BONUS_3D';
  /** Hits are told to the kind's commands under names that end so: "SCSyncCoinCommand". */
  readonly syncs?: string;
  /** Whether a hit on this target is shown. */
  readonly canHandleSymbol?: (sync: SCSyncProtocolData) => boolean;
}

/** Keeps the nodes of one kind. */
export abstract class PresentationProxy<Data extends PlayRecord = PlayRecord> extends BattleProxy {
  protected abstract readonly kind: PresentationKind;
  protected readonly pool = new ObjectPool();
  protected layer: PresentationLayer | undefined;
  private sync: SyncHandle | undefined;

  protected override get isReady(): boolean {
    return this.layer !== undefined;
  }

  get events(): PresentationEvents {
    return this.kind.events;
  }

  getPool(): ObjectPool {
    return this.pool;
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
    this.layer?.cleanAllUiObjs();
  }

  onSCSyncDone(sync: SCSyncProtocolData): void {
    const { syncs, canHandleSymbol } = this.kind;
    if (!syncs || !this.isPlayerExist(sync) || canHandleSymbol?.(sync) === false) return;
    this.sync ??= new SyncHandle(syncs);
    this.sync.handleSyncData(sync);
  }

  /** Whoever has shot sits in this room. */
  protected abstract isPlayerExist(sync: SCSyncProtocolData): boolean;

  play(record: Data): Node | undefined {
    const row = this.activity && this.layer ? this.kind.row(record.tableEntityID) : null;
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

/** Tells a kind of hits, and of what is to be shown and has been. Its `NAME` is the kind's own. */
export abstract class PresentationMediator<Proxy extends PresentationProxy<never>> extends RootMediator {
  protected abstract readonly proxy: Proxy;

  override registerNotification(): EventMap {
    const { PLAY, STOP_ALL, ON_PLAY_DONE } = this.proxy.events;
    return {
      ...whileInBattle(() => this.proxy),
      [ProtocolEvent.ON_SET_SC_SYNC_DONE]: (sync: SCSyncProtocolData) => this.proxy.onSCSyncDone(sync),
      [PLAY]: (record: never) => void this.proxy.play(record),
      [STOP_ALL]: () => this.proxy.stopAll(),
      [ON_PLAY_DONE]: (node: Node) => this.proxy.playDone(node),
    };
  }
}

/** The node of the battle under which a kind shows itself. */
export abstract class PresentationLayer extends Component {
  protected abstract readonly proxy: PresentationProxy<never>;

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

  cleanAllUiObjs(): void {
    for (const shown of this.node.getComponentsInChildren(PoolComponent)) shown.stop();
  }

  cleanPlayerObjs(playerId: number): void {
    for (const shown of this.node.getComponentsInChildren<PoolComponent<PlayRecord>>(PoolComponent))
      if (shown.data.playerId === playerId) shown.stop();
  }
}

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
    this.playFX();
    const isOver = (this.state as string) === 'over';
    this.state = 'plays';
    // Whoever has it played expects it to be there when `play` returns.
    if (isOver) this.scheduleOnce(() => this.onComplete());
  }

  /** It ends once, however often it is told to. */
  override onComplete(): void {
    if (this.state === 'begins') this.state = 'over';
    if (this.state !== 'plays') return;
    this.state = 'rests';
    this.onCompleteFX();
    notify(this.events.ON_PLAY_DONE, this.node);
  }
}
