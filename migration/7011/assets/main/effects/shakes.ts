/*
 * Effects of the screen: they shake the sea's background, or the eyes that see the sea. A table's row says which, and how.
 */
import { prefersStillness } from '../../../../../client/src/platform/prefers-stillness';
import { Component, director, tween, Tween, type Node } from '../../../../../hosted/engine';
import type { Constructor } from '../../../../../hosted/engine/class-registry';
import { script } from '../../../../../hosted/engine/script';
import { JsUtil, notify, registerClasses } from '../framework/mvc';
import { getSpecialFeatureResultByName, getTargetId } from '../protocol/sync';
import type { ShakeFXTableData } from '../tables/records/effects';
import { tables } from '../tables/TableProxy';
import { NumberUtil } from '../util/numbers';
import { EffectEvent, type EffectData } from './events';
import { kindOf, ofHits } from './kinds';
import { opacityOf, PresentationComponent, PresentationProxy } from './presentation';
import { paidEntries, resultCommands } from './selections';

interface Shake {
  play(): void;
  stop(): void;
}

interface Owner {
  onShakeEnd(): void;
}

type ShakeClass = new (row: ShakeFXTableData, owner: Owner) => Shake;

/** Marks the node that the background hangs on. */
class BackgroundShakeComponent extends Component {}
/** Marks the node that the sea's cameras hang on. */
class CameraShakeComponent extends Component {}

const { getRandomValueByRangeAndPositiveAndNegative: eitherWay } = NumberUtil;

interface Step {
  /** From the resting place. */
  readonly to: { readonly x?: number; readonly y?: number };
  readonly seconds: number;
}
type Steps = (row: ShakeFXTableData) => readonly Step[];

/** To both sides, as often as the row says. */
const swings =
  (axis: 'x' | 'y'): Steps =>
  ({ repeat, range, onceTime }) =>
    Array.from({ length: repeat * 2 }, (_, i) => ({
      to: { [axis]: i % 2 ? -range : range },
      seconds: onceTime / repeat,
    }));

const jumps: Steps = ({ repeat, range, onceTime: seconds }) =>
  Array.from({ length: repeat }, () => ({ to: { x: eitherWay(0, range), y: eitherWay(0, range) }, seconds }));

/** What moves each node now: a new shake takes its place. */
const running = new Map<Node, Shake>();

/** Ends exactly once, also where nothing is to shake, or where a newer shake takes its place. */
const shakeOf = (mark: Constructor<Component>, steps: Steps): ShakeClass =>
  class implements Shake {
    private target: Node | undefined;
    private isOver = false;

    constructor(
      private readonly row: ShakeFXTableData,
      private readonly owner: Owner,
    ) {}

    play(): void {
      const target = director.getScene()?.getComponentInChildren(mark)?.node;
      if (!target || prefersStillness()) return this.stop();
      running.get(target)?.stop();
      this.target = target;
      running.set(target, this);
      const moves = tween(target);
      for (const { to, seconds } of steps(this.row)) moves.to(seconds, { position: to });
      moves.call(() => this.stop()).start();
    }

    stop(): void {
      if (this.isOver) return;
      this.isOver = true;
      const { target } = this;
      if (target) {
        running.delete(target);
        Tween.stopAllByTarget(target);
        if (target.isValid) target.setPosition(0, 0, 0);
      }
      this.owner.onShakeEnd();
    }
  };

/** By the names that the table has. */
registerClasses({
  BackgroundHorShakeFX: shakeOf(BackgroundShakeComponent, swings('x')),
  Camera3dHorShakeFX: shakeOf(CameraShakeComponent, swings('x')),
  Camera3dVertShakeFX: shakeOf(CameraShakeComponent, swings('y')),
  Camera3dRandomShakeFX: shakeOf(CameraShakeComponent, jumps),
});

export class EffectProxy extends PresentationProxy<EffectData> {
  static override readonly NAME = 'EffectProxy';
  protected readonly kind = kindOf('Effect', EffectEvent, 'UI_2D', ofHits('Effect'));

  override play(record: EffectData): Node | undefined {
    const row = tables().getEffectTableData(record.tableEntityID);
    if (!row || (!record.isSelf && !row.isShowByOther)) return undefined;
    return row.isOnlyOne && this.layer?.isOnlyOnePlay(row.id) ? undefined : super.play(record);
  }
}

/** Special awards may shake the screen. */
export const EFFECT_COMMANDS = resultCommands('Effect', ['SF_30', 'SF_40'], (sync, code) => {
  if (!getSpecialFeatureResultByName(sync, code)?.flag) return;
  const cell = tables().getWinEffectSetTableData(getTargetId(sync))?.[code];
  for (const { entry, point } of paidEntries(sync, cell))
    notify(EffectEvent.PLAY, { tableEntityID: entry.id, isSelf: sync.isSelf, point } satisfies EffectData);
});

/** The shake of an effect: the first that its row names, after its delay. */
class ShakeEffectComponent extends Component {
  private owner: EffectComponent | undefined;
  private shake: Shake | undefined;
  private delay = 0;

  init(data: EffectData, owner: EffectComponent): void {
    const { shakeFXIDArray = [], shakeFXElapsedTimeArray = [] } = tables().getEffectTableData(data.tableEntityID) ?? {};
    const [id] = shakeFXIDArray;
    const row = id === undefined ? null : tables().getShakeFXTableData(id);
    const Strategy = row && (JsUtil.getClassByName(row.className) as ShakeClass | undefined);
    this.owner = owner;
    this.delay = shakeFXElapsedTimeArray[0] ?? 0;
    this.shake = Strategy ? new Strategy(row, this) : undefined;
  }

  play(): void {
    if (!this.shake) return this.onShakeEnd();
    tween(this as object)
      .delay(this.delay)
      .call(() => this.shake?.play())
      .start();
  }

  stop(): void {
    Tween.stopAllByTarget(this);
    this.shake?.stop();
  }

  onShakeEnd(): void {
    this.owner?.onComplete();
  }
}

/** An effect on the screen. Its shake is all that it has. */
class EffectComponent extends PresentationComponent<EffectData> {
  protected readonly events = EffectEvent;
  private shake: ShakeEffectComponent | undefined;

  protected playFX(): void {
    const { node, data } = this;
    const { point, rotation = 0, isSelf, tableEntityID } = data;
    this.opacity = opacityOf(tables().getEffectTableData(tableEntityID)!, isSelf);
    node.setWorldPosition(point.x, point.y, point.z);
    node.angle = rotation;
    this.shake ??= node.addComponent(ShakeEffectComponent);
    this.shake.init(data, this);
    this.shake.play();
  }

  protected override onCompleteFX(): void {
    this.shake?.stop();
  }
}

script('Shakes', { BackgroundShakeComponent, CameraShakeComponent, ShakeEffectComponent, EffectComponent });
