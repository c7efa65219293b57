import { Component, Node, type NodeTouch } from '../../../../../hosted/engine';
import { setBox } from '../../../../../hosted/kit/nodes';
import { proxyOf } from '../../../../shared/mvc';
import { CORVO_BOUNDS, corvoAngle, corvoShotIntervalMs } from '../../../../../v2/src/mirror-corvo/geometry';
import type { Point } from '../../../../../v2/src/records/geometry';
import { ControlProxy } from '../data/ControlProxy';
import { GameDataProxy } from '../data/GameDataProxy';
import { FortType } from '../data/types';
import { PlayersProxy } from '../seats/PlayersProxy';
import { SymbolCenterProxy } from '../sea/SymbolCenterProxy';
import { LightningCannonProxy } from '../weapons/LightningCannonProxy';
import type { AimPointComponent } from './AimPointComponent';
import { BulletControlProxy } from './BulletControlProxy';

/** A finger needn't hit a fish to lock it. */
const REACH = 30;
/** Cannons turn no further to either side. */
const WIDEST = 90;
/** A little more than the server asks for: its clock and ours differ from shot to shot. */
const INTERVAL = corvoShotIntervalMs / 1000 + 0.012;
const FREE_INTERVAL = 0.2;

/** The pond under the player's finger: it aims and fires. */
export class ShootComponent extends Component {
  aimPoint!: AimPointComponent;
  private finger: number | undefined;
  private aim: Point | undefined;
  private rest = 0;

  get _gameDataProxy(): GameDataProxy {
    return proxyOf(GameDataProxy);
  }

  override onLoad(): void {
    const { minX, maxX, minY, maxY } = CORVO_BOUNDS;
    setBox(this.node, [maxX - minX, maxY - minY]);
    const { TOUCH_START, TOUCH_MOVE, TOUCH_END, TOUCH_CANCEL } = Node.EventType;
    this.node.on(TOUCH_START, (touch) => this.press(touch));
    this.node.on(TOUCH_MOVE, (touch) => this.move(touch));
    for (const type of [TOUCH_END, TOUCH_CANCEL] as const) this.node.on(type, (touch) => this.release(touch));
    proxyOf(ControlProxy).letGo = () => (this.finger = undefined);
  }

  private press({ pointerId, point: { x, y } }: NodeTouch): void {
    if (this.finger !== undefined) return;
    this.finger = pointerId;
    this.aim = { x, y };
    if (!this._gameDataProxy.lockMode) return;
    const symbol = proxyOf(SymbolCenterProxy).near(this.aim, REACH);
    if (symbol) this.aimPoint.lock(symbol);
  }

  private move({ pointerId, point: { x, y } }: NodeTouch): void {
    if (pointerId === this.finger) this.aim = { x, y };
  }

  private release({ pointerId }: NodeTouch): void {
    if (pointerId === this.finger) this.finger = undefined;
  }

  /** Nothing is fired until the player asks for it again. */
  stopShooting(): void {
    this.finger = undefined;
    this.aimPoint.stop();
    this.aimPoint.mark(undefined);
    proxyOf(ControlProxy).updateBtnState();
  }

  override update(seconds: number): void {
    this.rest -= seconds;
    const { autoMode, lockMode } = this._gameDataProxy;
    const { user } = proxyOf(PlayersProxy);
    const { target } = this.aimPoint;
    if (!user) return;
    if (autoMode && !this.aim) this.aim = { x: 480, y: 270 };
    this.aimPoint.mark(autoMode && !target ? this.aim : undefined);
    const at = lockMode && target ? target.place : this.aim;
    const wants = this.finger !== undefined || autoMode || (lockMode && target !== undefined);
    if (!at || !wants) return;
    const { fortPlace, location, fortComponent } = user;
    const angle = corvoAngle(location, { x: at.x - fortPlace.x, y: at.y - fortPlace.y });
    if (!proxyOf(LightningCannonProxy).bullet.has(location))
      fortComponent.turn(Math.min(WIDEST, Math.max(-WIDEST, angle)));
    if (this.rest <= 0) this.onFortFire();
  }

  onFortFire(): void {
    const { user } = proxyOf(PlayersProxy);
    if (!user || user.nodeFlyingTowardsHere || user.accMedalComponent?._callBack) return;
    const { type } = user.fortComponent;
    if (type === FortType.LIGHTNING && proxyOf(LightningCannonProxy).bullet.has(user.location)) return;
    this.rest = type > FortType.LEVEL_3 ? FREE_INTERVAL : INTERVAL;
    const { lockMode } = this._gameDataProxy;
    proxyOf(BulletControlProxy).onFire(lockMode ? (this.aimPoint.target?.id ?? '') : '');
  }
}
