/*
 * Bubbles rise in the sea: each background has groups of places, and each group lets them rise at one place after the other.
 * The names of the components' fields are known to the pages around the game, which show the same bubbles.
 */
import { Component, type Node, type Vec3 } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { RootMediator, type EventMap } from '../../framework/mvc';
import type { BattleBGTableData } from '../../tables/records';
import { tables } from '../../tables/TableProxy';
import { SafeExecutor } from '../../util/execution';
import { TolmoUtil } from '../../util/TolmoUtil';
import { ExCtrlProxy } from './extras';
import { SeaProxy, withTheSea, type SeaLayer } from './SeaProxy';

/**
 * In seconds, unlike RISEN below. The looper multiplies by 1000 when it sets its timers.
 */
const PAUSE = 0.5;
/** Milliseconds after which all of a bubble effect has gone. */
const RISEN = 12_000;

/** One group of places. */
export class BubblePosComponent extends Component {
  /** Its children are the places, in their order. */
  posRoot: Node | null = null;
  /** Seconds from one place to the next, and before the first one. */
  postPlayDelay = PAUSE;
  /** The first one comes at once. */
  immediateStart = false;
  private currentIndex = 0;
  private hasStartedOnce = false;

  /**
   * Takes turns through the places and wraps: with three of them the index goes 0, 1, 2, 0. An
   * empty group gives null, since an index modulo 0 is NaN and finds no place, and the index stays
   * as it was. The position is a copy, so a caller can change it without moving the place.
   */
  getNextPos(): Vec3 | null {
    const places = this.posRoot?.children ?? [];
    const place = places[this.currentIndex % places.length];
    if (!place) return null;
    this.currentIndex = (this.currentIndex + 1) % places.length;
    return place.position.clone();
  }

  /**
   * Asking changes the answer: with immediateStart the first call after a reset gives 0, and later
   * ones give postPlayDelay.
   */
  getInitialDelay(): number {
    const isAtOnce = this.immediateStart && !this.hasStartedOnce;
    if (isAtOnce) this.hasStartedOnce = true;
    return isAtOnce ? 0 : this.postPlayDelay;
  }

  getPostPlayDelay(): number {
    return this.postPlayDelay;
  }

  isImmediateStart(): boolean {
    return this.immediateStart;
  }

  resetStartFlag(): void {
    this.hasStartedOnce = false;
  }

  /**
   * Back to the first place as well, while resetStartFlag alone keeps the turn where it is.
   */
  resetIndex(): void {
    this.currentIndex = 0;
    this.resetStartFlag();
  }
}

type Group = Pick<BubblePosComponent, 'getNextPos' | 'getInitialDelay' | 'getPostPlayDelay' | 'resetStartFlag'>;

/** Lets bubbles rise from one group, in true time. */
export class BubbleEffectLooper {
  private first: ReturnType<typeof setTimeout> | undefined;
  private next: ReturnType<typeof setInterval> | undefined;

  constructor(
    private readonly group: Group,
    private readonly create: (place: Vec3) => void,
  ) {}

  /** Goes on after the place that was the last one. */
  start(): void {
    // Without this a second start would leave the earlier timers running beside the new ones.
    this.stop();
    this.group.resetStartFlag();
    // With a pause of 0.5 bubbles come at 500, 1000 and 1500 ms, or at 0, 500 and 1000 ms if the
    // group starts at once. The pause is read when the first one rises, so a later change of it
    // waits for the next start.
    this.first = setTimeout(() => {
      this.rise();
      this.next = setInterval(() => this.rise(), this.group.getPostPlayDelay() * 1000);
    }, this.group.getInitialDelay() * 1000);
  }

  private rise(): void {
    const place = this.group.getNextPos();
    // A group without places skips its turn, but the timer goes on and finds places added later.
    if (place) SafeExecutor.execute(() => this.create(place), '泡泡特效');
  }

  stop(): void {
    // Before the first bubble only this timer is pending. As its callback is what sets the
    // interval, clearing it keeps the interval from beginning too.
    clearTimeout(this.first);
    clearInterval(this.next);
  }
}

export const BubbleEffectEvent = {
  EFFECT_CREATED: 'effect_created',
  EFFECT_COMPLETED: 'effect_completed',
  LOOP_STARTED: 'loop_started',
  LOOP_STOPPED: 'loop_stopped',
  ERROR_OCCURRED: 'error_occurred',
} as const;

interface Told {
  readonly event: string;
  readonly data: unknown;
  /** Milliseconds since the page began. */
  readonly timestamp: number;
}
type Listener = (told: Told) => void;

export class BubbleEffectEventEmitter {
  private readonly listeners = new Map<string, Set<Listener>>();

  on(event: string, listener: Listener): void {
    // A set, so a listener added twice to the same event is told once, and one off removes it.
    this.listeners.set(event, (this.listeners.get(event) ?? new Set()).add(listener));
  }

  off(event: string, listener: Listener): void {
    const known = this.listeners.get(event);
    known?.delete(listener);
    if (known?.size === 0) this.listeners.delete(event);
  }

  /** One that fails costs the others nothing. */
  emit(event: string, data?: unknown): void {
    const told = { event, data, timestamp: performance.now() };
    // Goes through a copy: listeners may add or remove others while being told, and that counts
    // from the next event on.
    for (const listener of Array.from(this.listeners.get(event) ?? [])) {
      try {
        listener(told);
      } catch (error) {
        console.warn('[BubbleEffectEventEmitter] 事件監聽器執行錯誤:', error);
      }
    }
  }

  clear(): void {
    this.listeners.clear();
  }

  getListenerCount(event: string): number {
    return this.listeners.get(event)?.size ?? 0;
  }
}

export const DEFAULT_BUBBLE_EFFECT_CONFIG = {
  /** Milliseconds between two looks for effects that have ended. */
  watcherCheckInterval: 100,
  /** Seconds, for groups that have no pause of their own. */
  defaultLoopDelay: PAUSE,
  debugMode: false,
  maxConcurrentEffects: 50,
  /** Without it nothing rises. With it bubbles follow the switch of the extra effects. */
  canPlayEx: true,
};
export type BubbleEffectConfig = typeof DEFAULT_BUBBLE_EFFECT_CONFIG;

/** All bubbles of one layer. */
export class BubbleEffectManager {
  isInitialized = false;
  private readonly config: BubbleEffectConfig;
  private readonly emitter = new BubbleEffectEventEmitter();
  private posRoot: Node | undefined;
  private effectRoot: Node | undefined;
  private table: BattleBGTableData | null = null;
  private places: Node | undefined;
  private loopers: BubbleEffectLooper[] = [];
  /** When each effect is over. */
  private readonly shown = new Map<Node, number>();
  /**
   * Effects that have ended, hidden and ready to rise again. A new node is made only when this is
   * empty, so shown and idle together stay within maxConcurrentEffects.
   */
  private readonly idle: Node[] = [];
  private watcher: ReturnType<typeof setInterval> | undefined;

  constructor(config: Partial<BubbleEffectConfig> = {}) {
    this.config = { ...DEFAULT_BUBBLE_EFFECT_CONFIG, ...config };
  }

  init(parent: Node): void {
    // Keeps a root that was set before. The setters ignore null, so the parent stays the root
    // wherever no other node is given.
    this.posRoot ??= parent;
    this.effectRoot ??= parent;
    this.isInitialized = true;
  }

  setPosRoot(node: Node | null): void {
    if (node) this.posRoot = node;
  }

  setEffectRoot(node: Node | null): void {
    if (node) this.effectRoot = node;
  }

  getConfig(): BubbleEffectConfig {
    return { ...this.config };
  }

  getEventEmitter(): BubbleEffectEventEmitter {
    return this.emitter;
  }

  /** Chooses the background whose bubbles rise. */
  setTableID(id: number): void {
    if (!this.ensureInitialized()) return;
    // Before the table changes, so that LOOP_STOPPED still carries the id of the sea that goes.
    this.stopBubbleLoops();
    this.places?.destroy();
    this.table = tables().getBattleBGTableData(id);
    this.places = TolmoUtil.createPrefabNode(`Bubble_Pos_${id}`);
    if (this.places) this.posRoot!.addChild(this.places);
  }

  startBubbleLoops(): void {
    if (!this.ensureInitialized() || !this.table) return;
    this.stopBubbleLoops();
    const groups = this.places?.getComponentsInChildren(BubblePosComponent) ?? [];
    this.loopers = groups.map((group) => new BubbleEffectLooper(group, (place) => this.createEffectAtPosition(place)));
    if (this.config.debugMode) console.debug(`建立了 ${this.loopers.length} 個泡泡特效循環器`);
    for (const looper of this.loopers) looper.start();
    // Stopping the loops leaves the watcher running for bubbles still on their way, so the old one
    // has to end here before another begins.
    clearInterval(this.watcher);
    this.watcher = setInterval(() => this.takeBack(performance.now()), this.config.watcherCheckInterval);
    this.emitter.emit(BubbleEffectEvent.LOOP_STARTED, this.table.id);
  }

  /** What has risen already is seen to its end. */
  stopBubbleLoops(): void {
    if (!this.loopers.length) return;
    for (const looper of this.loopers) looper.stop();
    this.loopers = [];
    this.emitter.emit(BubbleEffectEvent.LOOP_STOPPED, this.table?.id);
  }

  createEffectAtPosition(place: Readonly<Vec3>): void {
    const { canPlayEx, maxConcurrentEffects } = this.config;
    // Asked for each bubble while the loops keep ticking, so bubbles come back by themselves once
    // the extra effects are allowed again. A turn refused here, or by the limit, is lost: the
    // group has already moved on to its next place.
    const mayRise = canPlayEx && ExCtrlProxy.getInstance().canPerformEx();
    // A group with a pause of 0.5 seconds has about 24 bubbles up at once, as each counts for 12
    // seconds. Two groups fit into the default limit of 50, a third would reach it.
    if (!this.effectRoot?.isValid || !mayRise || this.shown.size >= maxConcurrentEffects) return;
    const effect = this.idle.pop() ?? TolmoUtil.createPrefabNode('Bubble', this.effectRoot.layer);
    if (!effect) return this.emitter.emit(BubbleEffectEvent.ERROR_OCCURRED, 'Bubble');
    effect.setPosition(place);
    this.effectRoot.addChild(effect);
    effect.active = true;
    this.shown.set(effect, performance.now() + RISEN);
    this.emitter.emit(BubbleEffectEvent.EFFECT_CREATED, effect);
  }

  private takeBack(now: number): void {
    for (const [effect, end] of Array.from(this.shown)) {
      if (now < end) continue;
      this.shown.delete(effect);
      effect.active = false;
      this.idle.push(effect);
      this.emitter.emit(BubbleEffectEvent.EFFECT_COMPLETED, effect);
    }
    // The watcher ends itself only when no loop can add a bubble and none is left to take back.
    if (this.shown.size || this.loopers.length) return;
    clearInterval(this.watcher);
  }

  destroy(): void {
    // First, while the emitter still has its listeners, so that they hear LOOP_STOPPED.
    this.stopBubbleLoops();
    clearInterval(this.watcher);
    const nodes = [...this.shown.keys(), ...this.idle.splice(0), ...(this.places ? [this.places] : [])];
    SafeExecutor.cleanupResources(nodes, (node) => node.destroy(), '節點陣列清理');
    this.shown.clear();
    this.emitter.clear();
    this.places = undefined;
    this.isInitialized = false;
  }

  private ensureInitialized(): boolean {
    if (!this.isInitialized) console.error('[BubbleEffectManager] 管理器尚未初始化');
    return this.isInitialized;
  }
}

/**
 * Adds nothing to SeaProxy. A proxy holds a single layer, so the bubbles need one apart from the
 * background's.
 */
export class BattleBackgroundEffectProxy extends SeaProxy {
  static override readonly NAME = 'BattleBackgroundEffectProxy';
}

export class BattleBackgroundEffectMediator extends RootMediator {
  static override readonly NAME = 'BattleBackgroundEffectMediator';

  override registerNotification(): EventMap {
    return withTheSea(() => BattleBackgroundEffectProxy.getInstance());
  }
}

export class BattleBackgroundEffectLayerComponent extends Component implements SeaLayer {
  posNode: Node | null = null;
  effectNode: Node | null = null;
  private readonly bubbles = new BubbleEffectManager();
  private id = 0;

  override onLoad(): void {
    this.bubbles.init(this.node);
    this.bubbles.setPosRoot(this.posNode);
    this.bubbles.setEffectRoot(this.effectNode);
    // Must come last: if the sea is known already, the proxy calls setTableID at once, and the
    // bubbles need to be initialized with their roots by then.
    BattleBackgroundEffectProxy.getInstance().setLayer(this);
  }

  override onDestroy(): void {
    BattleBackgroundEffectProxy.getInstance().onLayerDestroy(this);
    this.bubbles.destroy();
  }

  /** The room may name its sea more than once. */
  setTableID(id: number): void {
    // Entering the battle, logging in and each sync of the background can all lead here with the
    // same id. Going on would build the places anew and restart every group's pause.
    if (id === this.id) return;
    this.id = id;
    this.bubbles.setTableID(id);
    this.bubbles.startBubbleLoops();
  }

  /**
   * Disabling the proxy leaves the bubbles alone. They end with this layer, in onDestroy.
   */
  cleanAllUiObjs(): void {}
}

script('Bubbles', { BubblePosComponent, BattleBackgroundEffectLayerComponent });
