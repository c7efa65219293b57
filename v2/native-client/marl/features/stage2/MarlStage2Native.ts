import type { Point, SceneNode } from '../../../../../engine/index';
import type { MirrorMarlMessage } from '../../../../src/mirror-marl/records';
import { PEARL_FISH, WHEEL_FISH } from '../../../../src/mirror-marl/specials';
import type { Fields } from '../../../../src/primitives';
import type { ServerMs } from '../../../../src/records/authority';
import type { MarlVexaArt } from '../../art/MarlVexaArt';
import { marl5009SettlementType, type Marl5009SettlementEntry } from '../rewards/Marl5009Settlement';
import type { Stage2Notice } from '../rewards/Marl5009Stage2Notices';
import { OwnWheels } from './OwnWheels';
import { Pearls } from './Pearls';
import { PeerWheels } from './PeerWheels';
import { Stage2Desk } from './Stage2Desk';

/** What the queue of wheels and pearls needs of the room. Points are those of the effects' layer. */
export interface Stage2Scene {
  readonly art: MarlVexaArt;
  /** The effects' layer: wheels of others, and pearls. */
  readonly root: SceneNode;
  /** Above the controls: the player's own wheels. */
  readonly wheelLayer: SceneNode;
  /** Of the seat that the player has now. */
  currentEpoch(): number | undefined;
  /** Sends a receipt: 21/45, 21/52 or 21/57. Fails if the authority doesn't take it; then it has to be sent again. */
  action(command: number, body: Fields): Promise<unknown>;
  status(error: unknown): void;
  /** True while a wheel or pearl of the player's own is shown: he neither fires nor opens panels. */
  pause(presenting: boolean): void;
  notify(kind: Stage2Notice, at: ServerMs): void;
  walletAt(uid: string): Point | undefined;
  peerWheelAt(uid: string): Point | undefined;
  peerTipAt(uid: string): Point | undefined;
  pearlTarget(uid: string, slot: number): Point | undefined;
  settle(entry: Marl5009SettlementEntry): boolean;
  sound(name: string): void;
}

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
export class MarlStage2Native {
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

  /** Every message, before the room shows anything of it. */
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

  /** A pearl fish has died there. */
  notePearlCapture(uid: string, origin: Point, at: ServerMs): void {
    this.pearls.noteCapture(uid, origin, at);
  }

  /** Who is in the room, with every new state of it. */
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
