import { catalogue } from '../../framework/mvc';

/** A lucky bag, and the weapons that cost more than the bet, come and go. */
export const FubagEvent = catalogue('FubagEvent', {
  TIGER_ON: 'tigerOn',
  TIGER_OFF: 'tigerOff',
  DRAGON_ON: 'dragonOn',
  DRAGON_OFF: 'dragonOff',
  OTHER_EXTRA_BET_ON: 'otherExtraBetOn',
  OTHER_EXTRA_BET_OFF: 'otherExtraBetOff',
  SHOW_FUBAG: 'showFubag',
  HIDE_FUBAG: 'hideFubag',
});
