/*
 * Plays the pearls of all players, which may overlap. A pearl is registered before its art loads,
 * and its entry in the map is what keeps it wanted: draw, retain or a failure removes it, and a
 * load that finishes later then gives up. It starts where the player's pearl fish died, if that
 * was noted shortly before. When its bubbles fly, the visual calls back to show the badge and, for
 * the player's own heart, to queue the receipt.
 */
import type { Point } from '../../../../../engine/index';
import { PEARL_FISH } from '../../../../src/mirror-marl/specials';
import { fieldsOf, list } from '../../../../src/packages/model/records';
import type { ServerMs } from '../../../../src/records/authority';
import { marl5009SettlementType } from '../rewards/Marl5009Settlement';
import { prepareMarl5009Pearl } from './pearl';
import { Playing } from './Playing';
import type { Stage2Desk } from './Stage2Desk';
import type { FeatureNews } from './Stage2Scope';

/** A pearl comes out of a fish that has died no longer ago. */
const FRESH_MS = 1000;
const TOPMOST = 2000;

interface ShownPearl extends FeatureNews {
  readonly isOwn: boolean;
  readonly isSpecial: boolean;
  /**
   * Missing while the art loads; until then the pearl is neither drawn nor counted as presenting.
   */
  playing?: Playing;
}

/** Pearls of all players, as they come. */
export class Pearls {
  private readonly pearls = new Map<string, ShownPearl>();
  /** Where each player's last pearl fish has died. */
  private readonly origins = new Map<string, { readonly origin: Point; readonly at: ServerMs }>();

  constructor(private readonly desk: Stage2Desk) {}

  /** A heart of the player's own fills the screen. */
  get isPresenting(): boolean {
    return Array.from(this.pearls.values()).some(({ isOwn, isSpecial, playing }) => isOwn && isSpecial && !!playing);
  }

  has(id: string): boolean {
    return this.pearls.has(id);
  }

  noteCapture(uid: string, origin: Point, at: ServerMs): void {
    this.origins.set(uid, { origin, at });
  }

  async show(news: FeatureNews, isOwn: boolean, at: ServerMs): Promise<void> {
    const { scene, scope, receipts } = this.desk;
    const { notice, body } = news;
    const { id, uid } = notice;
    const isSpecial = notice.orderId !== undefined;
    const pearl: ShownPearl = { ...news, isOwn, isSpecial };
    // Compares the object and not just the id, so an old load can't take over a newer pearl with
    // the same id.
    const isShown = () => this.pearls.get(id) === pearl;
    this.pearls.set(id, pearl);
    scope.seen.set(id, true);
    // Taken before the first await, so that a capture noted during the load is left for the next
    // pearl.
    const origin = this.takeOrigin(uid, at);
    try {
      const make = await prepareMarl5009Pearl(scene.art, body, isSpecial);
      if (!isShown()) return;
      // An ordinary pearl picks slot 0, 1 or 2. The flight's target and the badge share it, so
      // both mean the same place.
      const slot = isSpecial ? 0 : Math.floor(Math.random() * 3);
      const visual = make(isOwn && isSpecial ? scene.wheelLayer : scene.root, {
        own: isOwn,
        origin,
        walletAt: () => scene.pearlTarget(uid, slot) ?? scene.walletAt(uid),
        sound: (name) => scene.sound(name),
        onFly: () => {
          // The time of the last draw, or that of the message if the bubbles leave before any
          // draw.
          this.settle(pearl, slot, pearl.playing?.lastAt ?? at);
          if (isOwn && isSpecial) receipts.finish(notice);
        },
      });
      pearl.playing = new Playing(visual);
    } catch (error) {
      if (!isShown()) return;
      // With the entry gone, a later payment message may show the badge, which it leaves alone
      // while the pearl is registered.
      this.remove(id);
      scene.status(error);
      // The player gets his prize even where it can't be shown.
      if (isOwn && isSpecial) receipts.finish(notice);
    }
  }

  private takeOrigin(uid: string, at: ServerMs): Point | undefined {
    const capture = this.origins.get(uid);
    // Used up even when it proves too old, so one death never serves two pearls.
    this.origins.delete(uid);
    // With a death at 5000, a pearl at 5900 starts there; one at 6001, or one before 5000, gets no
    // origin.
    return capture && at >= capture.at && at - capture.at <= FRESH_MS ? capture.origin : undefined;
  }

  private settle({ notice, body, isSpecial }: ShownPearl, slot: number, at: ServerMs): void {
    // Summed as bigints, so large amounts stay exact: chips of 10 and 25 give "35", an empty box
    // "0". Chips that aren't whole numbers make BigInt throw.
    const units = list(body.box).reduce((sum: bigint, box) => sum + BigInt(String(fieldsOf(box).chips)), 0n);
    const type = isSpecial ? marl5009SettlementType.pearl : PEARL_FISH;
    this.desk.settle(notice, { type, units: String(units), at, slot, zOrder: isSpecial ? TOPMOST : undefined });
  }

  private remove(id: string): void {
    this.pearls.get(id)?.playing?.visual.destroy();
    this.pearls.delete(id);
  }

  draw(at: ServerMs): void {
    for (const [id, { playing }] of this.pearls) if (playing?.draw(at)) this.remove(id);
  }

  retain(uids: ReadonlySet<string>): void {
    for (const [id, { notice }] of this.pearls) if (!uids.has(notice.uid)) this.remove(id);
    for (const uid of this.origins.keys()) if (!uids.has(uid)) this.origins.delete(uid);
  }

  clear(): void {
    this.retain(new Set());
  }
}
