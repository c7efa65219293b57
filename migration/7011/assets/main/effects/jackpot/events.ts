import { catalogue } from '../../framework/mvc';

export const JackpotEvent = catalogue('JackpotEvent', {
  /** The boards of the jackpot's bonus game: it is over; it is to be hidden; it is to be shown. */
  ON_BONUS_END: 'onBonusEnd',
  ON_BONUS_HIDE: 'onBonusHide',
  ON_BONUS_SHOW: 'onBonusShow',
  /** With a `JackpotBonusData`. */
  NOTIFY_BONUS_JP_DATA: 'notifyBonusJPData',
  /** An open treasure bowl needs the place of the jackpots. */
  ON_JACKPOT_BOARD_HIDE: 'onJackpotBoardHide',
  ON_JACKPOT_BOARD_SHOW: 'onJackpotBoardShow',
});

export const JackpotRankEvent = catalogue('JackpotRankEvent', { SHOW_JACKPOT_RANK: 'ShowJackpotRank' });
