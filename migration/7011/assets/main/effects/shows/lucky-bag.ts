import { catalogue, RootMediator, type EventMap } from '../../framework/mvc';
import type { SCSyncProtocolData } from '../../protocol/sync';
import { getSpecialFeatureResultByName } from '../../protocol/sync';
import type { Place } from '../events';
import { playFubag, playFubagMedal } from '../steps';

export const FubagEvent = catalogue('FubagEvent', {
  /** Weapons that cost more than the bet come and go. No bag depends on them yet: nobody sends or hears these. */
  TIGER_ON: 'tigerOn',
  TIGER_OFF: 'tigerOff',
  DRAGON_ON: 'dragonOn',
  DRAGON_OFF: 'dragonOff',
  OTHER_EXTRA_BET_ON: 'otherExtraBetOn',
  OTHER_EXTRA_BET_OFF: 'otherExtraBetOff',
  /** Both with a `LuckyBag`: a critical show has come to its bag, and to its end. */
  SHOW_FUBAG: 'showFubag',
  HIDE_FUBAG: 'hideFubag',
});

/** Results that pay in stages, and may end with such a bag. */
export type StagedFeature = 'SF_51' | 'SF_52';

export interface LuckyBag {
  readonly type: StagedFeature;
  readonly syncData: SCSyncProtocolData;
  readonly point: Place;
}

export class FubagMediator extends RootMediator {
  static override readonly NAME = 'FubagMediator';

  override registerNotification(): EventMap {
    return {
      [FubagEvent.SHOW_FUBAG]: ({ type, syncData, point }: LuckyBag) => {
        const feature = getSpecialFeatureResultByName(syncData, type);
        if (feature?.multiplierFlag) playFubag(syncData, point, feature, type);
      },
      [FubagEvent.HIDE_FUBAG]: ({ type, syncData }: LuckyBag) => playFubagMedal(syncData, type),
    };
  }
}
