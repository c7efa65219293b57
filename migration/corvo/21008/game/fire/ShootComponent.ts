import { Component, Node, type NodeTouch } from '../../../../../hosted/engine';
import { setBox } from '../../../../../hosted/kit/nodes';
import { proxyOf } from '../../../../shared/mvc';
import * as hands from '../../../../../v2/src/hand/hand';
import { CORVO_BOUNDS, corvoAngle, corvoShotIntervalMs } from '../../../../../v2/src/mirror-corvo/geometry';
import { ControlProxy } from '../data/ControlProxy';
import { GameDataProxy } from '../data/GameDataProxy';
import { FortType } from '../data/types';
import { PlayersProxy } from '../seats/PlayersProxy';
import { SymbolCenterProxy } from '../sea/SymbolCenterProxy';
import { LightningCannonProxy } from '../weapons/LightningCannonProxy';
import { quarryOf, type AimPointComponent } from './AimPointComponent';
import { BulletControlProxy } from './BulletControlProxy';

/** A finger needn't hit a fish to lock it. */
const REACH = 30;
/** Cannons turn no further to either side. */
const WIDEST = 90;
/** A little more than the server asks for: its clock and ours differ from shot to shot. */
const INTERVAL_MS = corvoShotIntervalMs + 12;
const FREE_INTERVAL_MS = 200;

/** The pond under the player's finger, and the shots of his cannon. */
export class ShootComponent extends Component {
  aimPoint!: AimPointComponent;

  get _gameDataProxy(): GameDataProxy {
    return proxyOf(GameDataProxy);
  }

  private get hand(): hands.Hand {
    return proxyOf(ControlProxy).hand;
  }

  override onLoad(): void {
    const { minX, maxX, minY, maxY } = CORVO_BOUNDS;
    setBox(this.node, [maxX - minX, maxY - minY]);
    const { TOUCH_START, TOUCH_MOVE, TOUCH_END, TOUCH_CANCEL } = Node.EventType;
    this.node.on(TOUCH_START, (touch) => this.press(touch));
    this.node.on(TOUCH_MOVE, ({ pointerId, point }) => hands.move(this.hand, pointerId, point.clone()));
    for (const type of [TOUCH_END, TOUCH_CANCEL]) {
      this.node.on(type, ({ pointerId }) => hands.lift(this.hand, pointerId));
    }
  }

  private press({ pointerId, point }: NodeTouch): void {
    const { hand } = this;
    if (!hands.press(hand, pointerId, point.clone(), performance.now()) || !hand.isLocking) return;
    // What a won beam is fired at isn't locked: the cannon would go on there with paid shots.
    if (proxyOf(PlayersProxy).user?.fortComponent.type === FortType.LIGHTNING) return;
    const symbol = proxyOf(SymbolCenterProxy).near(hand.point, REACH);
    hands.choose(hand, symbol && quarryOf(symbol));
  }

  /** Nothing is fired until the player asks for it again. */
  stopShooting(): void {
    proxyOf(ControlProxy).stopFiring();
  }

  /** The aim is known by now. */
  override lateUpdate(): void {
    const { user } = proxyOf(PlayersProxy);
    const { wanted } = this.aimPoint;
    if (!user || !wanted) return;
    const { fortPlace, location, fortComponent } = user;
    const angle = corvoAngle(location, { x: wanted.at.x - fortPlace.x, y: wanted.at.y - fortPlace.y });
    if (!proxyOf(LightningCannonProxy).bullet.has(location))
      fortComponent.turn(Math.min(WIDEST, Math.max(-WIDEST, angle)));
    if (hands.isDue(this.hand, performance.now())) this.onFortFire();
  }

  onFortFire(): void {
    const { user } = proxyOf(PlayersProxy);
    if (!user || user.nodeFlyingTowardsHere || user.accMedalComponent?._callBack) return;
    const { type } = user.fortComponent;
    if (type === FortType.LIGHTNING && proxyOf(LightningCannonProxy).bullet.has(user.location)) return;
    hands.fired(this.hand, performance.now(), type > FortType.LEVEL_3 ? FREE_INTERVAL_MS : INTERVAL_MS);
    proxyOf(BulletControlProxy).onFire(String(this.aimPoint.wanted?.fish?.id ?? ''));
  }
}
