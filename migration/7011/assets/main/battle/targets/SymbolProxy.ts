/*
 * Keeps the targets in play under their numbers and reuses their nodes by kind. play takes a
 * resting node or builds one, resets its parts and sets the Init status; from then on
 * SymbolComponent.setStatus calls back into enableState and disableState, which pass the number to
 * the entity system of that phase. Table rows name the strategy class for each phase and kind.
 * update moves the targets and then lets those with a second size follow the field's edge, and
 * playDone takes a target out again and lays its node to rest. The helpers at the end test points
 * against the canvas or the background's boundary.
 */
import { Node, type Component, type Vec3 } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { JsUtil, notify } from '../../framework/mvc';
import { proxyNamed } from '../../framework/proxies';
import { SyncHandle } from '../../protocol/SyncHandle';
import { getTargetInfo, type SCSyncProtocolData } from '../../protocol/sync';
import { SymbolStateTableEnum as State, SymbolTableEnum, type SymbolState } from '../../tables/records';
import { tables } from '../../tables/TableProxy';
import { CanvasUtil } from '../../util/CanvasUtil';
import { Logger } from '../../util/Logger';
import { TolmoUtil } from '../../util/TolmoUtil';
import { EntitySystem } from '../entities/EntitySystem';
import { IdleNodes } from '../entities/IdleNodes';
import { layerOf, LayeredProxy } from '../LayeredProxy';
import { SeatProxy } from '../seats/SeatProxy';
import { SymbolEvent } from './events';
import { FeatureSymbolComponent } from './FeatureSymbolComponent';
import { formationInitIndex } from './formations';
import { MoveSymbolComponent, SymbolComponent, type ReusedPart } from './SymbolComponent';
import type { SymbolData } from './SymbolData';
import './hits';
import { SEVERAL_CLIPS } from './swimming';
import './touring';

/**
 * These names are also parts of table lookups: Move reads moveStrategyType from the kind's row and
 * then calls getSymbolMoveStrategyTypeTableData. A new phase needs a state, a column and a getter
 * that match.
 */
const PHASES = ['Init', 'Idle', 'Move', 'Hit', 'Die', 'Hurt'] as const;

/** Besides its own, a target has these parts, where the game has them. */
const PARTS = ['CollideSymbolComponent', 'LockPointSymbolComponent'];

/**
 * Parts are recognised by having both methods, so classes named in tables take part without being
 * known here.
 */
const isReused = (part: unknown): part is ReusedPart =>
  typeof part === 'object' && part !== null && 'reset' in part && 'beforeRecycle' in part;

export const checkSymbolID = (id: number): boolean => (Object.values(SymbolTableEnum) as number[]).includes(id);

/** Whether a target of that kind is here under its number. */
export function checkSymbolSN(sn: number, id: number): boolean {
  const node = SymbolProxy.getInstance().getObjectBySN(sn);
  // With no such node the left side is undefined, which equals no id, so the answer is false.
  return node?.getComponent(SymbolComponent)?.getData().tableEntityID === id;
}

/** All that swims. */
export class SymbolProxy extends LayeredProxy {
  static override readonly NAME = 'SymbolProxy';

  private readonly symbols = new Map<number, Node>();
  private readonly idle = new IdleNodes();
  private readonly sync = new SyncHandle('SCSyncSymbolCommand');

  private readonly systems = new Map(
    PHASES.map((phase) => [
      State[phase] as SymbolState,
      new EntitySystem<SymbolData>({
        keyOf: ({ sn }) => sn,
        classNameOf({ tableEntityID }) {
          const row = tables().getSymbolStrategyTableData(tableEntityID);
          const type = row?.[`${phase.toLowerCase() as Lowercase<typeof phase>}StrategyType`];
          // A missing row or a type of 0 yields no class name, so that kind has no strategy in
          // this phase.
          return type ? tables()[`getSymbol${phase}StrategyTypeTableData`](type)?.className : undefined;
        },
        // Looks in the map at the time of asking, so a target must be entered there before its
        // strategies need its node.
        getEntity: (sn) => this.symbols.get(sn),
      }),
    ]),
  );

  override onLayerDestroy(layer: Node): void {
    // The end of a layer that is not the current one must not empty the maps.
    if (this.layer !== layer) return;
    super.onLayerDestroy(layer);
    // They went with it.
    this.symbols.clear();
    this.idle.clear();
  }

  protected override end(): void {
    this.cleanAll();
  }

  getObjectBySN(sn: number): Node | undefined {
    return this.symbols.get(sn);
  }

  getSymbolMap(): ReadonlyMap<number, Node> {
    return this.symbols;
  }

  getSymbolCount(id: number): number {
    const isOf = (node: Node) => node.getComponent(SymbolComponent)!.getData().tableEntityID === id;
    return Array.from(this.symbols.values()).filter(isOf).length;
  }

  getFormationInitIndex(kind: number, component: SymbolComponent): number {
    return formationInitIndex(kind, component);
  }

  // ── Coming and going ───────────────────────────────────────────────────────────────────────────────────────────────

  play(data: SymbolData): void {
    const { layer } = this;
    // A number already in play is ignored, so a repeated message makes no second target.
    if (!layer?.isValid || this.symbols.has(data.sn)) return;
    const node = this.idle.take(data.tableEntityID) ?? this.make(data.tableEntityID);
    if (!node) return;
    layer.addChild(node);
    // The order matters from here on. The map entry comes first because the systems find nodes
    // through it, and the strategies come before the status that enables one of them.
    this.symbols.set(data.sn, node);
    for (const system of this.systems.values()) system.setStrategy(data);
    const symbol = node.getComponent(SymbolComponent)!;
    // Comes before the other parts, since FeatureSymbolComponent reads the table row that is set
    // here.
    symbol.reset(data, this);
    for (const part of node.components) if (part !== symbol && isReused(part)) part.reset(data);
    this.updateMapDone();
    // Last, because setStatus runs the Init phase at once and may already lead on to another one;
    // by then the parts have to be ready.
    symbol.setStatus(State.Init);
  }

  private make(id: number): Node | undefined {
    const row = tables().getSymbolTableData(id);
    const prefab = row && tables().getPrefabTableData(row.symbolResID);
    const body = prefab && TolmoUtil.createPrefabNode(prefab.prefabName);
    if (!body) return undefined;
    const node = new Node(row.enumName);
    // Hidden at first and not shown here. The body itself is made active, so this outer node alone
    // decides whether the target is seen.
    node.active = false;
    // FeatureSymbolComponent finds the body by this name.
    body.name = row.enumName;
    node.addChild(body);
    // Done after the body is added, so that it gets the layer as well.
    node.spreadLayer(this.layer!.layer);
    body.active = true;
    const own = tables().getSymbolComponentTableData(id)?.componentNameArray ?? [];
    for (const type of [SymbolComponent, MoveSymbolComponent, FeatureSymbolComponent])
      node.addComponent<Component>(type);
    // A set, so a part named both here and in the tables is added once.
    const parts = new Set([...PARTS, ...own, ...(row.useMultiAnimation ? [SEVERAL_CLIPS] : [])]);
    for (const name of parts) {
      // A name without a registered class is passed over.
      const type = JsUtil.getClassByName<Component>(name);
      if (type) node.addComponent(type);
    }
    return node;
  }

  playDone(node: Node): void {
    const symbol = node.getComponent(SymbolComponent);
    const data = symbol?.getData();
    // Stops a second call for the same node, and a call for a node whose number now belongs to
    // another one. Either would put a node to rest wrongly.
    if (!data || this.symbols.get(data.sn) !== node) return;
    this.symbols.delete(data.sn);
    for (const system of this.systems.values()) system.deleteStrategy(data.sn);
    for (const part of node.components) if (isReused(part) && part !== (symbol as unknown)) part.beforeRecycle();
    // Rests under its kind, the same key by which play takes it back.
    this.idle.rest(data.tableEntityID, node, tables().getSymbolConfigTableData());
    this.updateMapDone();
  }

  cleanAll(): void {
    // playDone removes entries from the map, so the loop walks over a copy.
    for (const node of Array.from(this.symbols.values())) this.playDone(node);
  }

  private updateMapDone(): void {
    notify(SymbolEvent.ON_UPDATE_MAP_DONE, [this.idle.count, this.symbols.size]);
  }

  // ── Life ───────────────────────────────────────────────────────────────────────────────────────────────────────────

  enableState(sn: number, state: SymbolState): void {
    // Null and None have no system, so entering them enables nothing here.
    this.systems.get(state)?.enable(sn);
  }

  disableState(sn: number, state: SymbolState): void {
    // Leaving any phase but Move leaves its system untouched.
    if (state === State.Move) this.systems.get(state)?.disable(sn);
  }

  /** Seconds of a frame. */
  update(seconds: number): void {
    const moves = this.systems.get(State.Move)!;
    // Walks a copy, so targets that come or go during a move cannot disturb the loop. The next
    // loop reads the map afresh and meets just those still in play.
    for (const sn of Array.from(this.symbols.keys())) moves.updateObject(sn, seconds);
    for (const node of this.symbols.values()) {
      const symbol = node.getComponent(SymbolComponent)!;
      // An outScale of 0 or less means that the kind has no second size, which spares it the
      // position test below.
      const { scale, outScale } = symbol.getSymbolTableData();
      // Most keep their size.
      if (outScale > 0 && outScale !== scale && symbol.canAttack)
        node.getComponent(FeatureSymbolComponent)!.follow(GameSymbolUtil.inCanvasScreen(node, 0, 0));
    }
  }

  /** They swim on meanwhile. */
  setHidden(isHidden: boolean): void {
    // Hides the layer node alone; update does not look at it.
    if (this.layer?.isValid) this.layer.active = !isHidden;
  }

  onSCSyncDone(sync: SCSyncProtocolData): void {
    const { targetId, targetSN } = getTargetInfo(sync);
    // The number must be in play and of the very kind the message names, so a late hit on a number
    // since reused for another kind is dropped.
    const isHere = checkSymbolID(targetId) && checkSymbolSN(targetSN, targetId);
    if (isHere && SeatProxy.getInstance().checkPlayerID(sync.playerId)) this.sync.handleSyncData(sync);
  }
}

/** The sea's node for all that swims. */
export class SymbolLayerComponent extends layerOf(() => SymbolProxy.getInstance()) {}

/** Whether something is to be seen on the screen. */
export const SymbolUtil = {
  /** By the design's edges, from its lower left corner. */
  isInScreen(x: number, y: number, marginX: number, marginY: number): boolean {
    // With a width of 1000 and a marginX of 50, x has to be above 50 and below 950; the limits
    // themselves count as outside.
    const { width, height } = CanvasUtil.getCanvasUITransform();
    return x > marginX && x < width - marginX && y > marginY && y < height - marginY;
  },
};

/** The sea that is shown now has edges of its own. */
function boundaryNow(asker: string) {
  // Without a background proxy or an id, the boundary of background 1 is used.
  const id = proxyNamed('BattleBackgroundProxy')?.backgroundID ?? 1;
  const edges = tables().boundaryTableDataArray.find((row) => row.id === id);
  if (!edges) Logger.w(`GameSymbolUtil.${asker}: Boundary missing for bg:${id}`);
  return edges;
}

export const GameSymbolUtil = {
  inCanvasScreen(node: Node, marginX: number, marginY: number): boolean {
    const edges = boundaryNow('inCanvasScreen');
    // Without a boundary no position is worked out, and the answer is false.
    const at: Vec3 | undefined = edges && CanvasUtil.getVecPosition(node);
    return !!at && GameSymbolUtil.isInScreen(at.x, at.y, marginX, marginY);
  },

  /** From the screen's middle, upwards. */
  isInScreen(x: number, y: number, marginX: number, marginY: number): boolean {
    const edges = boundaryNow('isInScreen');
    if (!edges) return false;
    const { left, right, top, down } = edges;
    // A margin narrows the field from both sides: from -500 to 500 with a marginX of 50, x must
    // lie between -450 and 450. A negative margin widens it.
    return x > left + marginX && x < right - marginX && y > down + marginY && y < top - marginY;
  },
};

script('SymbolProxy', { SymbolLayerComponent });
