/*
 * Shows at a seat which bonus game is going on there. Codes in the table have art and motions of
 * their own, some of it kept from the player whose game it is; other codes get a pulsing sign,
 * with a countdown if the shot is the player's own to aim. Everything hangs from one node at the
 * cannon, so hiding just empties it, and each new show begins by hiding the last.
 */
import { director, tween, type Node } from '../../../hosted/engine';
import type { ArtKey } from '../art';
import { AIM_SECONDS, AIMED, AUTOMATIC_AIM_SECONDS, BONUS } from '../bonus/codes';
import { AutoShootManager } from '../hand/AutoShootManager';
import { ShootManager } from '../hand/ShootManager';
import { addNode, addText, playMotion } from '../../../hosted/kit/nodes';
import { addArt, nodeOf } from '../room/art-store';
import { model } from '../room/GameModel';
import { HEIGHT, turned } from '../room/Layers';
import { cannonAt } from '../shots/shot';

interface Show {
  readonly art: ArtKey;
  readonly motion: string;
  /** Only for other players: one sees his own game in full. */
  readonly isForPeers?: boolean;
  /** Lies around the cannon instead of before it. */
  readonly isAround?: boolean;
}

const SHOWS: Readonly<Record<number, readonly Show[]>> = {
  [BONUS.SECRET]: [{ art: 'secretPeer', motion: 'UnCustomSecretPack', isForPeers: true }],
  [BONUS.ROULETTE]: [{ art: 'roulette', motion: 'unCustomRouleteBonus', isForPeers: true }],
  [BONUS.RED_ENVELOPE]: [{ art: 'envelopePeer', motion: 'RedEnvelope_Playing', isForPeers: true }],
  [BONUS.FREE_SPIN]: [
    { art: 'freeRing', motion: 'crazyShootFireBase', isAround: true },
    { art: 'freeLabel', motion: 'seatCrazyShootAnimationOn', isAround: true },
  ],
};
const AHEAD = 220;

/** What shows at a seat while a bonus game is played there. */
export class SeatBonus {
  private readonly node: Node;
  private readonly ahead: number;

  constructor(
    parent: Node,
    private readonly seat: number,
  ) {
    const at = turned(cannonAt(seat));
    // Towards the middle of the screen: up from the lower seats, down from the upper ones.
    this.ahead = at.y > HEIGHT / 2 ? -AHEAD : AHEAD;
    this.node = addNode(parent, `bonus ${seat}`, at);
  }

  show(code: number): void {
    this.hide();
    const isOwn = model.isOwn(this.seat);
    for (const show of SHOWS[code] ?? []) if (!show.isForPeers || !isOwn) this.add(show);
    // Asks for the code, not for what was added: a player in his own roulette has nothing added
    // above, and gets no sign either.
    if (SHOWS[code]) return;
    const sign = addArt(this.node, 'bonusSign', { x: 0, y: this.ahead }, code);
    tween(sign)
      .to(0.4, { scale: { x: 1.15, y: 1.15 } }, { easing: 'sineInOut' })
      .to(0.4, { scale: { x: 1, y: 1 } }, { easing: 'sineInOut' })
      .repeatForever()
      .start();
    if (isOwn && AIMED.includes(code)) this.countDown(sign);
  }

  hide(): void {
    this.node.destroyAllChildren();
  }

  private add({ art, motion, isAround }: Show): void {
    // Without a node for the art, this one is left out and the others still show.
    const node = nodeOf(art);
    if (!node) return;
    this.node.addChild(node);
    node.setPosition(0, isAround ? 0 : this.ahead);
    playMotion(node, motion);
  }

  /** Tells when the shot goes off by itself, as long as the player hasn't aimed it. */
  private countDown(sign: Node): void {
    const label = addText(sign, 'time', '', { x: 0, y: -84 }, { size: 40, color: '#ffe278', outline: 3 });
    let passed = 0;
    // The limit is chosen anew at each call, so switching automatic shooting on or off changes the
    // time left. Once the shorter time has passed, the longer one counts in either mode. Rounding
    // up makes the last part of a second still read 1. The text is empty while no shot is waited
    // for, but the time runs on.
    const count = () => {
      passed += director.deltaTime;
      const isSoon = AutoShootManager.getInstance().isAutoMode && passed < AUTOMATIC_AIM_SECONDS;
      const left = Math.ceil((isSoon ? AUTOMATIC_AIM_SECONDS : AIM_SECONDS) - passed);
      label.string = ShootManager.getInstance().isWaitingForShoot ? String(left) : '';
    };
    // Runs on the label, which goes with the sign when the seat is emptied.
    label.schedule(count);
  }
}
