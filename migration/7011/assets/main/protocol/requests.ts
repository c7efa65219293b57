import { GSXObject } from '../../../../shared/game-server';
import { registerClasses } from '../framework/mvc';
import type { CSRoomLogout } from './events';
import { JsonProxy } from './JsonProxy';

/** What the client asks of the server. */
export interface CSProtocolData {
  getRequest(): GSXObject;
}

type Wire = 'int' | 'text' | 'extraData';

/** A kind of request. `sent` names what of it goes to the server, in this order: the rest is for the client alone. */
const request = <Fields extends object>(sent: { readonly [Key in keyof Fields]?: Wire }) =>
  class {
    constructor(fields: Fields) {
      Object.assign(this, fields);
    }

    getRequest(): GSXObject {
      const object = new GSXObject();
      for (const [key, wire] of Object.entries(sent)) {
        const value = this[key as keyof this] as unknown;
        if (value === undefined) continue;
        if (wire === 'int') object.putInt(key, value as number);
        else
          object.putUtfString(key, wire === 'text' ? String(value) : JsonProxy.getInstance().toAbbrJsonString(value));
      }
      return object;
    }
  } as unknown as new (fields: Fields) => Fields & CSProtocolData;

/** What a shot is made of. */
export interface BulletInfoProtocolData {
  /** The name of the bullet's type. */
  readonly bulletType: string;
  readonly credit: number;
  readonly rtp?: number;
}

export interface JackpotValues {
  readonly grand: number;
  readonly major: number;
  readonly mini: number;
}

export interface FeatureBulletInfoProtocolData extends BulletInfoProtocolData, Partial<JackpotValues> {}

/** Travels with shots and hits under numbers for names: the order of the fields is part of the protocol. */
export class ExtraDataProtocolData {
  /** The number of the bullet's type. */
  bulletType: number | undefined = undefined;
  credit: number | undefined = undefined;
  rpt: number | undefined = undefined;
  attackMode: number | undefined = undefined;
  betRatio: number | undefined = undefined;
  odds: number | undefined = undefined;
  bundleID: number | undefined = undefined;
  /** Hits are counted as they are sent. */
  sort: number | undefined = undefined;
}

export class NewExtraDataProtocolData extends ExtraDataProtocolData {
  /** The bullet's info as JSON. */
  bulletInfo: string | undefined = undefined;
  xer: number | undefined = undefined;
  grand: number | undefined = undefined;
  major: number | undefined = undefined;
  mini: number | undefined = undefined;
}

registerClasses({ NewExtraDataProtocolData });

interface Shot {
  readonly iBet: number;
  readonly iBulletID: number;
  readonly iBulletType: number;
  readonly iPlayerID: number;
}

interface Fire extends Shot {
  /** Hundredths of a degree. */
  readonly iRotation: number;
  /** 0 for none. */
  readonly iTargetSN: number;
  readonly sExtraData: ExtraDataProtocolData;
}

interface Hit extends Shot {
  /** Both as JSON. */
  readonly sBulletInfo: string;
  readonly sTargetInfo: string;
  readonly sExtraData?: ExtraDataProtocolData;
}

const SHOT = { iBet: 'int', iBulletID: 'int', iBulletType: 'int', iPlayerID: 'int' } as const;

export const CSGameLoginProtocolData = request<object>({});
export const CSQuickRoomLoginProtocolData = request<{ readonly iRoomType: number }>({ iRoomType: 'int' });
export const CSRoomLogoutProtocolData = request<{ readonly iPlayerID: number; readonly type: CSRoomLogout }>({
  iPlayerID: 'int',
});
export const CSFireProtocolData = request<Fire>({
  ...SHOT,
  iRotation: 'int',
  iTargetSN: 'int',
  sExtraData: 'extraData',
});
export const CSHitProtocolData = request<Hit>({
  ...SHOT,
  sBulletInfo: 'text',
  sTargetInfo: 'text',
  sExtraData: 'extraData',
});
export const CSAchievementDrawProtocolData = request<{ readonly coin: number }>({ coin: 'int' });
export const CSTransferAmountProtocolData = request<{ readonly amount: string }>({ amount: 'text' });
export const CSGetJackpotRankListProtocolData = request<{ readonly type: string }>({ type: 'text' });
export const CSAnimationCompleteProtocolData = request<{ readonly historyId: string; readonly winCent: number }>({
  historyId: 'text',
});

export type CSQuickRoomLoginProtocolData = InstanceType<typeof CSQuickRoomLoginProtocolData>;
export type CSRoomLogoutProtocolData = InstanceType<typeof CSRoomLogoutProtocolData>;
export type CSFireProtocolData = InstanceType<typeof CSFireProtocolData>;
export type CSHitProtocolData = InstanceType<typeof CSHitProtocolData>;
