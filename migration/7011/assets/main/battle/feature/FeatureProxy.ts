import { JuBaoPenEvent } from '../../effects/bowls/events';
import { PerformanceEvent, Performance3DEvent } from '../../effects/events';
import { catalogue, notify, RootMediator, type EventMap } from '../../framework/mvc';
import { proxyNamed } from '../../framework/proxies';
import { BulletTypeTableEnum } from '../../tables/records/bullets';
import type { LockLayer } from '../../effects/lock-layer';
import { BattleProxy, whileInBattle } from '../BattleProxy';
import { FortEvent, type FortChangeData } from '../forts/events';

export const FeatureEvent = catalogue('FeatureEvent', {
  /** The player's cannon rests between these two. */
  OPEN_ATTACK_RETRIGGER: 'openAttackRetrigger',
  CLOSE_ATTACK_RETRIGGER: 'closeAttackRetrigger',
  /** A cannon with free bullets comes or goes, and is in its place. */
  FREE_CANNON_SWITCH: 'freeCannonSwitch',
  FREE_CANNON_SWITCH_END: 'freeCannonSwitchEnd',
});

/** Says whether other players' great wins may be announced now. */
interface BroadcastGate {
  canPlay(): boolean;
  onPerformanceSizeChanged(sizes: readonly number[]): void;
  onLogoutDone(): void;
}

/** How special features change the way in which the player may shoot. */
export class FeatureProxy extends BattleProxy {
  static override readonly NAME = 'FeatureProxy';

  /** The cannon fires by itself, so touches don't. */
  enableAI = false;
  aimTarget: unknown;
  private lockLayer: LockLayer | undefined;
  private isLocked = false;
  private hasFreeCannon = false;
  private broadcast: BroadcastGate | undefined;

  lockAttackRetrigger(): boolean {
    return this.isLocked;
  }

  setLockAttackRetrigger(isLocked: boolean): void {
    this.isLocked = isLocked;
    this.lockLayer?.setLockButtonEnabled(isLocked);
  }

  /** The player's cannon is changed for one with free bullets, or back: until it is in its place, nothing is touched. */
  onChangeFort({ isSelf, fortTable }: FortChangeData): void {
    if (!isSelf) return;
    const had = this.hasFreeCannon;
    this.hasFreeCannon = fortTable.bulletType === BulletTypeTableEnum.Bazooka;
    if (had || this.hasFreeCannon) notify(FeatureEvent.FREE_CANNON_SWITCH);
  }

  setBroadcastHandler(gate: BroadcastGate): void {
    this.broadcast = gate;
  }

  canBroadcastPlay(): boolean {
    return this.broadcast?.canPlay() ?? true;
  }

  /** [idle, used] of the nodes that show performances. */
  onPerformanceSizeChanged(sizes: readonly number[]): void {
    this.broadcast?.onPerformanceSizeChanged(sizes);
  }

  setLockLayer(layer: LockLayer): void {
    this.lockLayer = layer;
  }

  onLockLayerDestroy(layer: LockLayer): void {
    if (this.lockLayer === layer) this.lockLayer = undefined;
  }

  protected override end(): void {
    this.enableAI = this.hasFreeCannon = false;
    this.setLockAttackRetrigger(false);
    this.aimTarget = undefined;
    this.broadcast?.onLogoutDone();
  }
}

export class FeatureMediator extends RootMediator {
  static override readonly NAME = 'FeatureMediator';

  override registerNotification(): EventMap {
    const features = () => FeatureProxy.getInstance();
    const lock = (isLocked: boolean) => () => features().setLockAttackRetrigger(isLocked);
    const switched = () => {
      if (features().lockAttackRetrigger()) notify(FeatureEvent.FREE_CANNON_SWITCH_END);
    };
    const sized = (sizes: readonly number[]) => features().onPerformanceSizeChanged(sizes);
    return {
      ...whileInBattle(features),
      [FeatureEvent.OPEN_ATTACK_RETRIGGER]: lock(true),
      [FeatureEvent.CLOSE_ATTACK_RETRIGGER]: lock(false),
      [FeatureEvent.FREE_CANNON_SWITCH]: lock(true),
      [FeatureEvent.FREE_CANNON_SWITCH_END]: lock(false),
      [FortEvent.CHANGE_FORT_START]: (change: FortChangeData) => features().onChangeFort(change),
      [FortEvent.CHANGE_FORT_COMPLETE]: ({ isSelf }: FortChangeData) => isSelf && switched(),
      // A cannon that is made anew ends no change of the last one.
      [FortEvent.SET_SELF_VIEW_OBJECT]: switched,
      [PerformanceEvent.ON_UPDATE_MAP_DONE]: sized,
      [Performance3DEvent.ON_UPDATE_MAP_DONE]: sized,
    };
  }
}

/** While both bowls are being emptied, a failure waits until the player has seen what he wins. */
export const featureErrors = {
  disableWebError(kind: number, value: number, text?: string): boolean {
    notify(JuBaoPenEvent.ON_SHOW_ERROR_MSG, [kind, value, text]);
    return proxyNamed('JuBaoPenProxy')?.isDoubleErrorState() ?? false;
  },
};
