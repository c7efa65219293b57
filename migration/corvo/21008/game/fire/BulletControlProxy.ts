/*
 * Turns an order to fire into a shot on the screen and a request to the server, and looks after
 * the shot until its node is back in the pool. onFire() checks and charges the own player's shot,
 * then passes it to launch(), which also shows the shots of others. A flying bullet is listed in
 * the bulletMap of its cannon. Its component ends it through the over callback: recycleBullet()
 * opens a net first, dropBullet() just takes it away. Without layers no bullet is launched.
 */
import type { Node } from '../../../../../hosted/engine';
import { addNode } from '../../../../../hosted/kit/nodes';
import { showTip } from '../../../../../hosted/kit/tip';
import { GameProxy, proxyOf } from '../../../../shared/mvc';
import { corvoFortLevel } from '../../../../../v2/src/mirror-corvo/cannon';
import { extraBetCode, extraBetMode } from '../../../../../v2/src/mirror-corvo/extra-bets';
import {
  GAUSS_BULLET,
  LIGHTNING_BULLET,
  type FireExtension,
  type FireRow,
} from '../../../../../v2/src/mirror-corvo/messages';
import { corvoShotLook } from '../../../../../v2/src/mirror-corvo/shot-look';
import { playOnce } from '../art/spine';
import { playSound } from '../data/AudioProxy';
import { ControlProxy } from '../data/ControlProxy';
import { GameDataProxy } from '../data/GameDataProxy';
import { NodePool, NodePoolProxy } from '../data/NodePoolProxy';
import { FortType } from '../data/types';
import type { FlyingBullet } from '../seats/FortComponent';
import { PlayersProxy } from '../seats/PlayersProxy';
import { GameServerProxy } from '../server/GameServerProxy';
import { LightningCannonProxy } from '../weapons/LightningCannonProxy';
import { NormalBulletComponent } from './bullets';
import { TEXTS } from '../../texts';

/** A shot as the server is asked for it. */
export type FireRequest = Omit<FireRow, 'location'>;

/** Fires, and keeps what flies. */
export class BulletControlProxy extends GameProxy {
  static override readonly NAME = 'BulletControlProxy';

  /** The last shot that the own player has fired. */
  _fireRequest: FireRequest | undefined;
  /** Hold shots and nets, while the room is open. */
  layers: { readonly bullets: Node; readonly effects: Node } | undefined;
  private lastBullet = 0;

  get _playersProxy(): PlayersProxy {
    return proxyOf(PlayersProxy);
  }

  /** Fires the own cannon where it points. The shot is seen at once; the server may take it back. */
  onFire(lockFishID: string): void {
    const { user } = this._playersProxy;
    if (!user) return;
    const { type, angle } = user.fortComponent;
    const { totalBetPoint: totalBet } = user.betGroupComponent;
    const mode = user.extraBetMode;
    const isGauss = type === FortType.GAUSS;
    const isLightning = type === FortType.LIGHTNING;
    // Won weapons cost nothing. Otherwise a bet of 200 at mode 1.5 costs 300.
    const cost = isGauss || isLightning ? 0 : totalBet * mode;
    if (isGauss && !user.hasFreeCount) return;
    if (cost > user.screenPoint) return this.refuse(user.screenPoint);
    const request: FireRequest = {
      bulletID: `n${++this.lastBullet}`,
      bulletType: isLightning ? LIGHTNING_BULLET : isGauss ? GAUSS_BULLET : extraBetCode(mode),
      totalBet,
      fortAngle: angle,
      lockFishID: isLightning ? '' : lockFishID,
      extension: JSON.stringify({
        isExtraBet: mode !== 1,
        extraBetBulletType: extraBetCode(mode),
      } satisfies FireExtension),
    };
    this._fireRequest = request;
    // Taken before the server answers, so that the next shot is measured against what is really
    // left.
    if (cost > 0) user.subScreenPoint(cost, 'onFire');
    if (isGauss) user.freeCount -= 1;
    // The request has no location, so the own one is added for the screen. Copies go out here and
    // to the server, which leaves _fireRequest an object of its own.
    this.launch({ ...request, location: user.location });
    proxyOf(GameServerProxy).request('EV_GS_FIRE', { ...request });
  }

  private refuse(owned: number): void {
    // Comes first, or automatic fire would be back here with the next shot and show the tip again.
    proxyOf(ControlProxy).stopFiring();
    // With bets from 100, a player who owns 50 can't pay for any, while one with 150 only has too
    // few for a bet of 200. An empty betRange leads to the second text.
    const tip = owned < proxyOf(GameDataProxy).betRange[0]! ? TEXTS.fewCoins : TEXTS.fewCoinsForBet;
    if (this.layers) showTip(this.layers.effects, tip, { x: 480, y: 200 });
  }

  /** Shows a shot that somebody has fired. */
  launch({ location, bulletID, bulletType, totalBet, fortAngle, lockFishID, extension }: FireRow): void {
    const player = this._playersProxy.getPlyerComponentByLocation(location);
    if (!player || !this.layers) return;
    const { fortComponent: fort, isUser } = player;
    // Must come before fort.direction is read below: the bullet flies where the cannon points, not
    // by the angle in the row.
    fort.turn(fortAngle);
    if (bulletType === LIGHTNING_BULLET) {
      proxyOf(LightningCannonProxy).createBullet(location, null, fortAngle, bulletID);
      return;
    }
    const isGauss = bulletType === GAUSS_BULLET;
    // Throws on text that isn't JSON. Beams have returned by now, so their extension isn't read.
    const said = JSON.parse(extension) as FireExtension;
    // The type of a gauss shot says nothing about the extra bet, so its code is taken from the
    // extension. An unknown code counts as mode 1.
    const mode = extraBetMode(isGauss ? said.extraBetBulletType : bulletType) ?? 1;
    // For the own player onFire() has seen to this already. What others bet is learned from their
    // shots, even while the page is hidden, so this stands before that check.
    if (!isUser) {
      if (isGauss) player.freeCount = said.freeCount ?? 0;
      else player.setBet(totalBet);
      player.setExtraBetMode(mode);
    }
    // Without frames it would hang at its cannon until the player comes back.
    if (document.hidden) return;
    const level = isGauss ? 4 : corvoFortLevel(proxyOf(GameDataProxy).betRange, totalBet);
    fort.recoil();
    if (isUser) playSound(corvoShotLook(mode, level).sound);

    const node = proxyOf(NodePoolProxy).getNode(NodePool.BULLET_NORMAL_FIRE) ?? addNode(this.layers.bullets, '');
    this.layers.bullets.addChild(node);
    node.name = bulletID;
    const { x, y } = player.fortPlace;
    node.setPosition(x, y);
    // A node from the pool brings its component along. A second one would move the same node twice
    // in each frame.
    const bullet = node.getComponent(NormalBulletComponent) ?? node.addComponent(NormalBulletComponent);
    const flying = { id: bulletID, node };
    const over = (hasHit: boolean) => (hasHit ? this.recycleBullet(flying) : this.dropBullet(location, bulletID));
    bullet.begin({ id: bulletID, location, bulletType, mode, level, direction: fort.direction, lockFishID, over });
    // The name is the bulletID set above, and dropBullet() looks the shot up by it.
    fort.bulletMap.set(node.name, flying);
  }

  /** Its flight is over: a net opens where it is. */
  recycleBullet({ id, node }: FlyingBullet): void {
    // Plan and position are read before dropBullet() gives the node away, as the next shot
    // overwrites both.
    const { mode, level, location } = node.getComponent(NormalBulletComponent)!.plan;
    const { x, y } = node.position;
    const { net } = corvoShotLook(mode, level);
    if (this.layers) playOnce(this.layers.effects, net.skeleton, { x, y }, net.clip);
    this.dropBullet(location, id);
  }

  /** Takes it away without a net. */
  dropBullet(location: number, id: string): void {
    const flying = this._playersProxy.getPlyerComponentByLocation(location)?.fortComponent.bulletMap;
    const bullet = flying?.get(id);
    // A shot may be ended twice, by its flight and from elsewhere. The second call finds nothing,
    // so a node can't enter the pool twice and serve two shots.
    if (!bullet) return;
    flying!.delete(id);
    proxyOf(NodePoolProxy).putNode(NodePool.BULLET_NORMAL_FIRE, bullet.node);
  }
}
