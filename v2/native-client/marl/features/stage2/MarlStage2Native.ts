import type { Point } from '../../../../../engine/index';
import type { MirrorMarlMessage } from '../../../../src/mirror-marl/records';
import { PEARL_FISH, WHEEL_FISH } from '../../../../src/mirror-marl/specials';
import type { ServerMs } from '../../../../src/records/authority';
import type { MarlStage2Native as Stage2, Stage2Scene } from '../../room/joins';
import { marl5009SettlementType } from '../rewards/Marl5009Settlement';
import { OwnWheels } from './OwnWheels';
import { Pearls } from './Pearls';
import { PeerWheels } from './PeerWheels';
import { Stage2Desk } from './Stage2Desk';

/** What a badge shows: an older wheel's and a single pearl's the fish that brought them. */
const BADGES = { old: WHEEL_FISH, variant: marl5009SettlementType.wheel, pearl: PEARL_FISH } as const;

/** Messages of the second stage, among those of service 21. */
const SHOT_REFUSED = 25;
const WHEEL_STARTED = 53;
const PEARLS = 54;
const MODES = 65;

/**
 * The wheels and pearls that players of game 5009 win. They are shown as the authority tells of them, and it pays them once
 * it hears that they have been played out.
 */
export class MarlStage2Native implements Stage2 {
  private readonly desk: Stage2Desk;
  private readonly wheels: OwnWheels;
  private readonly peers: PeerWheels;
  private readonly pearls: Pearls;
  private isPaused = false;

  constructor(private readonly scene: Stage2Scene) {
    this.desk = new Stage2Desk(scene);
    this.wheels = new OwnWheels(this.desk);
    this.peers = new PeerWheels(this.desk);
    this.pearls = new Pearls(this.desk);
  }

  receive({ service, cmd, body }: MirrorMarlMessage, ownUid: string, at: ServerMs): void {
    if (service !== 21) return;
    const { scope } = this.desk;
    const sync = body._marlStage2Sync;
    if (scope.adopt(sync)) this.clear();
    scope.readOrder(sync);
    // Restored and refunded features come with a list of modes that is empty.
    const isRestored = cmd === MODES && Array.isArray(body.split_status) && body.split_status.length === 0;
    if (isRestored && scope.isNewRefund(body._marlStage2FreeRefund, ownUid)) this.scene.notify('freeRefund', at);
    const isOwnTip = cmd === SHOT_REFUSED && scope.isCurrent(body._marlStage2ShootTip) && String(body.uid) === ownUid;
    if (isOwnTip) this.scene.notify('shootTip', at);
    this.readPayment(body, at);
    if (cmd === WHEEL_STARTED && String(body.role_id) !== ownUid) this.peers.start(String(body.role_id));
    this.readFeature(cmd, body, ownUid, at);
    this.tellPause();
  }

  private readPayment(body: MirrorMarlMessage['body'], at: ServerMs): void {
    const { desk, pearls } = this;
    const paid = desk.scope.noticeOf(body._marlStage2Paid);
    if (!paid) return;
    const { id, kind } = paid;
    // A pearl shows its badge when its bubbles leave.
    if (!pearls.has(id)) desk.settle(paid, { type: BADGES[kind], units: String(body.chips), at });
    desk.scope.seen.set(id, true);
    desk.receipts.forget(id);
    this.peers.drop(id);
    this.wheels.drop(id);
  }

  private readFeature(cmd: number, body: MirrorMarlMessage['body'], ownUid: string, at: ServerMs): void {
    const { scope } = this.desk;
    const notice = scope.noticeOf(body._marlStage2Circle ?? body._marlStage2Restore ?? body._marlStage2Pearl);
    if (!notice || scope.seen.has(notice.id)) return;
    const news = { notice, body };
    const isOwn = notice.uid === ownUid;
    if (notice.kind !== 'pearl') (isOwn ? this.wheels : this.peers).add(news);
    else if (cmd === PEARLS) void this.pearls.show(news, isOwn, at);
  }

  notePearlCapture(uid: string, origin: Point, at: ServerMs): void {
    this.pearls.noteCapture(uid, origin, at);
  }

  updatePlayers(uids: ReadonlySet<string>): void {
    this.peers.retain(uids);
    this.pearls.retain(uids);
    this.tellPause();
  }

  draw(at: ServerMs): void {
    this.peers.draw(at);
    this.pearls.draw(at);
    this.wheels.draw(at);
    this.desk.receipts.draw(at);
    this.tellPause();
  }

  /** The player neither fires nor opens panels while a feature of his own is shown. */
  private tellPause(): void {
    const isPresenting = this.wheels.isPresenting || this.pearls.isPresenting;
    if (isPresenting === this.isPaused) return;
    this.isPaused = isPresenting;
    this.scene.pause(isPresenting);
  }

  private clear(): void {
    for (const part of [this.wheels, this.peers, this.pearls, this.desk.receipts]) part.clear();
  }

  dispose(): void {
    this.clear();
    this.tellPause();
  }
}
