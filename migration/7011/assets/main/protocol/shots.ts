/*
 * What the player's shots and hits tell the server. Tables name the class that does it: by the bullet for a shot, by bullet and
 * target for a hit.
 */
import type { SeatData } from '../battle/seats/SeatData';
import { PlayerUtil } from '../battle/seats/positions';
import { JsUtil, notify, registerClasses } from '../framework/mvc';
import { proxyNamed } from '../framework/proxies';
import { BulletTypeTableEnum, type BulletTypeTableData } from '../tables/records/bullets';
import { CSHitTypeTableEnum } from '../tables/records/requests';
import { tables } from '../tables/TableProxy';
import { Logger } from '../util/Logger';
import { ClientTypeProtocolEnum } from './commands';
import { ProtocolEvent } from './events';
import {
  CSFireProtocolData,
  CSHitProtocolData,
  ExtraDataProtocolData,
  NewExtraDataProtocolData,
  type FeatureBulletInfoProtocolData,
} from './requests';

/** A target, as far as the server is told of it. */
interface Target {
  readonly data: { readonly tableEntityID: number; readonly sn: number };
}

interface Bullet {
  readonly bulletID: number;
  readonly playerID: number;
  readonly bulletType: number;
  readonly betCent: number;
  readonly bulletInfo: FeatureBulletInfoProtocolData;
  readonly attackModeEnum: number;
  /** -1 for none. */
  readonly bundleID: number;
  readonly odds: readonly number[];
  readonly grand?: number;
  readonly major?: number;
  readonly mini?: number;
}

/** A bullet of the player's has touched targets. */
export interface HitCSProtocolData {
  readonly bulletComponent: { readonly data: Bullet };
  readonly masterSymbolComponent: Target;
  readonly slaveSymbolComponents?: readonly Target[];
}

// ── Shots ────────────────────────────────────────────────────────────────────────────────────────────────────────────

interface Shot {
  readonly rotation: number;
  readonly seat: SeatData;
  readonly row: BulletTypeTableData;
  readonly info: FeatureBulletInfoProtocolData | undefined;
}

/**
 * Builds the extra data of one shot. Subclasses call this createExtraData first and assign their
 * own fields on top, so what is set here stays unless they name the same key. Each strategy serves
 * a single shot, as sendFire makes a new one every time.
 */
class NormalFireCSProtocolStrategy {
  /**
   * Subclasses redeclare this field to have another class of object filled. Their initializer runs
   * after the base constructor, so the field should be read in methods and not in that
   * constructor.
   */
  protected readonly extraData: ExtraDataProtocolData = new ExtraDataProtocolData();

  constructor(protected readonly shot: Shot) {}

  createExtraData(): ExtraDataProtocolData {
    const { seat, row, info } = this.shot;
    // Fills and returns the same object, so a subclass that assigns to the result still writes
    // into `extraData`. Without bullet info, credit and rpt are undefined.
    return Object.assign(this.extraData, {
      bulletType: row.id,
      credit: info?.credit,
      rpt: info?.rtp,
      attackMode: seat.attackModeTableEnum,
      betRatio: row.betRatio,
      odds: proxyNamed('AttackModeProxy')!.getOdds(),
    });
  }
}

class OddsRangeFireCSProtocolStrategy extends NormalFireCSProtocolStrategy {
  protected override readonly extraData = new NewExtraDataProtocolData();

  override createExtraData(): ExtraDataProtocolData {
    // JSON.stringify gives undefined for an undefined info, so bulletInfo then holds no text at
    // all rather than the word "undefined".
    return Object.assign(super.createExtraData(), { bulletInfo: JSON.stringify(this.shot.info) });
  }
}

/** Tells the jackpots that the player has seen. */
class FeatureFireCSProtocolStrategy extends NormalFireCSProtocolStrategy {
  protected override readonly extraData = new NewExtraDataProtocolData();

  override createExtraData(): ExtraDataProtocolData {
    const { row, info } = this.shot;
    // A Bazooka shot reports the grand, major and mini kept in its own bullet info, while other
    // bullets take the values from JackpotProxy. There is no fallback between the two: a Bazooka
    // without info leaves all three undefined.
    const isWon = row.id === BulletTypeTableEnum.Bazooka;
    const values = isWon ? info : proxyNamed('JackpotProxy')!.getJackpotValuesForProtocol();
    return Object.assign(super.createExtraData(), {
      grand: values?.grand,
      major: values?.major,
      mini: values?.mini,
    });
  }
}

/** The player's cannon has fired at this angle, in whole degrees. Without a row for its bullet nothing is sent. */
export function sendFire(rotation: number, seat: SeatData): void {
  // Two lookups lead to the class: the bullet's row gives a fire type, and the fire type's row
  // gives the class name.
  const row = tables().getBulletTypeTableData(seat.bulletType);
  const fireType = row && tables().getCSFireTypeTableData(row.csFireType);
  const Strategy = fireType && JsUtil.getClassByName<NormalFireCSProtocolStrategy>(fireType.className);
  // Returns before the proxies are asked, so a shot that isn't sent requests no bullet ID.
  if (!row || !Strategy) return;
  const bullets = proxyNamed('BulletProxy')!;
  const info = bullets.getBulletInfo(seat.bulletType);
  const shot: Shot = { rotation, seat, row, info };
  // A target's node, or a point.
  const aim = proxyNamed('AttackModeProxy')!.getStrategyTarget() as
    | { readonly components?: readonly Partial<Target>[] }
    | undefined;
  // A point has no components, so nothing is found and the request carries 0 as its target. On a
  // node, the first component whose data has an sn counts.
  const aimedAt = aim?.components?.find(({ data }) => data?.sn !== undefined);
  // The credit in the bullet info wins over the seat's bet, even when it is 0, because ?? gives
  // way only to null and undefined.
  const request = new CSFireProtocolData({
    iBet: info?.credit ?? seat.bet,
    iBulletID: bullets.getBulletId(),
    iBulletType: row.id,
    iPlayerID: seat.playerId,
    iRotation: PlayerUtil.getWeaponInfoByRotation(rotation),
    iTargetSN: aimedAt?.data?.sn ?? 0,
    sExtraData: new (Strategy as new (shot: Shot) => NormalFireCSProtocolStrategy)(shot).createExtraData(),
  });
  notify(ProtocolEvent.NEW_PROTOCOL, [ClientTypeProtocolEnum.CSFire, request]);
}

// ── Hits ─────────────────────────────────────────────────────────────────────────────────────────────────────────────

/** Tells of the target alone. */
class TI01HitCSProtocolStrategy {
  protected readonly bullet: Bullet;

  constructor(protected readonly hit: HitCSProtocolData) {
    this.bullet = hit.bulletComponent.data;
  }

  /** What is told of the targets besides the one that was hit. */
  targetInfo(): object {
    return {};
  }

  createExtraData(): ExtraDataProtocolData {
    const { attackModeEnum: attackMode, bundleID } = this.bullet;
    // Spreading false adds nothing, so -1 is never written as a bundle. A bullet with attack mode
    // 2 and bundle -1 sets attackMode alone; with bundle 7 it sets both.
    return Object.assign(new NewExtraDataProtocolData(), { attackMode, ...(bundleID !== -1 && { bundleID }) });
  }
}

class TI02HitCSProtocolStrategy extends TI01HitCSProtocolStrategy {
  override targetInfo(): object {
    // Both lists keep the order of the slaves, so equal positions mean the same target. Slaves
    // with entity 12 and sn 501 and 502 give otherFishId [12, 12] and otherFishSN [501, 502].
    // Without slaves both lists are empty.
    const others = (this.hit.slaveSymbolComponents ?? []).map(({ data }) => data);
    return { otherFishId: others.map((other) => other.tableEntityID), otherFishSN: others.map(({ sn }) => sn) };
  }
}

class TI03HitCSProtocolStrategy extends TI02HitCSProtocolStrategy {
  override targetInfo(): object {
    return { ...super.targetInfo(), odds: this.bullet.odds };
  }

  override createExtraData(): ExtraDataProtocolData {
    // Odds of [5, 2] put xer 5 here, while the target info carries the whole list. An empty list
    // leaves xer undefined.
    return Object.assign(super.createExtraData(), { xer: this.bullet.odds[0] });
  }
}

class TI05HitCSProtocolStrategy extends TI02HitCSProtocolStrategy {
  override targetInfo(): object {
    return { ...super.targetInfo(), useQuota: true };
  }

  /**
   * Starts from a plain ExtraDataProtocolData and doesn't call super, so a bundle ID is left out
   * here even where the bullet has one. TI06 inherits this.
   */
  override createExtraData(): ExtraDataProtocolData {
    return Object.assign(new ExtraDataProtocolData(), { attackMode: this.bullet.attackModeEnum });
  }
}

class TI06HitCSProtocolStrategy extends TI05HitCSProtocolStrategy {
  /**
   * Replaces the inherited target info instead of extending it, so the ID and sn lists of the
   * slaves aren't sent.
   */
  override targetInfo(): object {
    return { otherFishNumber: 0, useQuota: true };
  }
}

class TI07HitCSProtocolStrategy extends TI01HitCSProtocolStrategy {
  override targetInfo(): object {
    const { grand, major, mini } = this.bullet;
    const levels = proxyNamed('JuBaoPenProxy')?.getJuBaoPenLevelsForProtocol();
    // Green comes first and blue second. Both count as 1 when the proxy isn't there or gives no
    // levels.
    const [greenTreasureBowlState, blueTreasureBowlState] = levels ?? [1, 1];
    return { grand, major, mini, greenTreasureBowlState, blueTreasureBowlState };
  }

  override createExtraData(): ExtraDataProtocolData {
    return Object.assign(super.createExtraData(), { xer: this.bullet.odds[0] });
  }
}

/** A bullet of the player's has touched a target. Without a row for the two nothing is sent. */
export function sendHit(hit: HitCSProtocolData): void {
  const { bulletID, playerID, bulletType, betCent, bulletInfo } = hit.bulletComponent.data;
  const { tableEntityID: targetId, sn: targetSN } = hit.masterSymbolComponent.data;
  const kinds = tables().getSymbolBulletTiMappingTableData(targetId, bulletType) as readonly string[] | null;
  if (!kinds?.length) return Logger.e('NewHitCSProtocolCommand parse tiArray.length === 0');
  // Only the first kind is used, and it also goes into the target info as targetType. A name that
  // the enum lacks gives no ID, and the hit is dropped without a log.
  const [targetType] = kinds;
  const id = CSHitTypeTableEnum[targetType as keyof typeof CSHitTypeTableEnum];
  const hitType = id && tables().getCSHitTypeTableData(id);
  const Strategy = hitType && JsUtil.getClassByName<TI01HitCSProtocolStrategy>(hitType.className);
  if (!Strategy) return;
  const strategy = new (Strategy as new (hit: HitCSProtocolData) => TI01HitCSProtocolStrategy)(hit);
  // Bet, player and type come from the bullet and not from the seat, unlike in sendFire. In
  // sTargetInfo the names targetType, targetId and targetSN matter: getTargetInfo in sync.ts reads
  // them back from the server's answer. The strategy's fields are spread last, so they must not
  // reuse those names.
  const request = new CSHitProtocolData({
    iBet: betCent,
    iBulletID: bulletID,
    iBulletType: bulletType,
    iPlayerID: playerID,
    sBulletInfo: JSON.stringify(bulletInfo),
    sTargetInfo: JSON.stringify({ targetType, targetId, targetSN, ...strategy.targetInfo() }),
    sExtraData: strategy.createExtraData(),
  });
  notify(ProtocolEvent.NEW_PROTOCOL, [ClientTypeProtocolEnum.CSHit, request]);
}

// sendFire and sendHit find their classes by these names, which must match the className in the
// table rows. The shorthand keys follow the class names, so renaming a class changes its key too.
registerClasses({
  NormalFireCSProtocolStrategy,
  OddsRangeFireCSProtocolStrategy,
  FeatureFireCSProtocolStrategy,
  TI01HitCSProtocolStrategy,
  TI02HitCSProtocolStrategy,
  TI03HitCSProtocolStrategy,
  TI05HitCSProtocolStrategy,
  TI06HitCSProtocolStrategy,
  TI07HitCSProtocolStrategy,
});
