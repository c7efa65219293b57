import type { Node } from '../../../../../hosted/engine';
import { addNode } from '../../../../../hosted/kit/nodes';
import { showTip } from '../../../../../hosted/kit/tip';
import { GameProxy, proxyOf } from '../../../../shared/mvc';
import { corvoFortLevel } from '../../../../../v2/src/mirror-corvo/cannon';
import { extraBetCode, extraBetMode } from '../../../../../v2/src/mirror-corvo/extra-bets';
import type { Fields } from '../../../../../v2/src/primitives';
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

const GAUSS = '3';
const LIGHTNING = '4';
const GAUSS_LEVEL = 4;
/** The first of three sounds, one for each cannon, by the extra bet. */
const SOUNDS: ReadonlyMap<number, number> = new Map([
  [1, 12],
  [1.5, 78],
  [3, 81],
  [6, 84],
]);

/** A shot as the server is asked for it, and tells others of it. */
export interface FireRequest {
  readonly bulletID: string;
  readonly bulletType: string;
  readonly totalBet: number;
  readonly fortAngle: number;
  readonly lockFishID: string;
  /** JSON. */
  readonly extension: string;
}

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
    const cost = isGauss || isLightning ? 0 : totalBet * mode;
    if (isGauss && !user.hasFreeCount) return;
    if (cost > user.screenPoint) return this.refuse(user.screenPoint);
    const request: FireRequest = {
      bulletID: `n${++this.lastBullet}`,
      bulletType: isLightning ? LIGHTNING : isGauss ? GAUSS : extraBetCode(mode),
      totalBet,
      fortAngle: angle,
      lockFishID: isLightning ? '' : lockFishID,
      extension: JSON.stringify({ isExtraBet: mode !== 1, extraBetBulletType: extraBetCode(mode) }),
    };
    this._fireRequest = request;
    if (cost > 0) user.subScreenPoint(cost, 'onFire');
    if (isGauss) user.freeCount -= 1;
    this.launch(user.location, request);
    proxyOf(GameServerProxy).request('EV_GS_FIRE', { ...request });
  }

  private refuse(owned: number): void {
    const data = proxyOf(GameDataProxy);
    Object.assign(data, { autoMode: false, lockMode: false });
    proxyOf(ControlProxy).updateBtnState();
    const tip = owned < data.betRange[0]! ? '金币不足' : '金币不足，请降低炮倍';
    if (this.layers) showTip(this.layers.effects, tip, { x: 480, y: 200 });
  }

  /** Shows a shot that somebody has fired. */
  launch(location: number, { bulletID, bulletType, totalBet, fortAngle, lockFishID, extension }: FireRequest): void {
    const player = this._playersProxy.getPlyerComponentByLocation(location);
    if (!player || !this.layers) return;
    const { fortComponent: fort, isUser } = player;
    fort.turn(fortAngle);
    if (bulletType === LIGHTNING) {
      proxyOf(LightningCannonProxy).createBullet(location, null, fortAngle, bulletID);
      return;
    }
    const isGauss = bulletType === GAUSS;
    const said = JSON.parse(extension) as Fields;
    const mode = extraBetMode(isGauss ? said.extraBetBulletType : bulletType) ?? 1;
    if (!isUser) {
      if (isGauss) player.freeCount = Number(said.freeCount ?? 0);
      else player.setBet(totalBet);
      player.setExtraBetMode(mode);
    }
    // Without frames it would hang at its cannon until the player comes back.
    if (document.hidden) return;
    const level = isGauss ? GAUSS_LEVEL : corvoFortLevel(proxyOf(GameDataProxy).betRange, totalBet);
    fort.recoil();
    if (isUser) playSound(isGauss ? 28 : (SOUNDS.get(mode) ?? 12) + level - 1);

    const node = proxyOf(NodePoolProxy).getNode(NodePool.BULLET_NORMAL_FIRE) ?? addNode(this.layers.bullets, '');
    this.layers.bullets.addChild(node);
    node.name = bulletID;
    const { x, y } = player.fortPlace;
    node.setPosition(x, y);
    const bullet = node.getComponent(NormalBulletComponent) ?? node.addComponent(NormalBulletComponent);
    const flying = { id: bulletID, node };
    const over = (hasHit: boolean) => (hasHit ? this.recycleBullet(flying) : this.dropBullet(location, bulletID));
    bullet.begin({ id: bulletID, location, bulletType, mode, level, direction: fort.direction, lockFishID, over });
    fort.bulletMap.set(node.name, flying);
  }

  /** Its flight is over: a net opens where it is. */
  recycleBullet({ id, node }: FlyingBullet): void {
    const { mode, level, location } = node.getComponent(NormalBulletComponent)!.plan;
    const { x, y } = node.position;
    if (this.layers) {
      if (level === GAUSS_LEVEL || mode < 3)
        playOnce(this.layers.effects, 'net', { x, y }, `type_${mode === 1 || level === GAUSS_LEVEL ? level : 5}`);
      else playOnce(this.layers.effects, mode === 3 ? 'net1' : 'net2', { x, y }, 'play');
    }
    this.dropBullet(location, id);
  }

  /** Takes it away without a net. */
  dropBullet(location: number, id: string): void {
    const flying = this._playersProxy.getPlyerComponentByLocation(location)?.fortComponent.bulletMap;
    const bullet = flying?.get(id);
    if (!bullet) return;
    flying!.delete(id);
    proxyOf(NodePoolProxy).putNode(NodePool.BULLET_NORMAL_FIRE, bullet.node);
  }
}
