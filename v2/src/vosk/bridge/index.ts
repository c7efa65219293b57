export { displayBalance, pelkoDisplayBalance } from './balance';
export { assertNoSecrets, finite, identity, integer } from './checks';
export {
  validateWdBank,
  validateWdExchangeView,
  wdBankText,
  wdPoints,
  wdRatioNumber,
  type WdBank,
  type WdExchangeView,
} from './exchange';
export { validateInit, VOSK_SUPPORTED } from './init';
export { rejectedLockTarget, VOSK_LOCK_HINT, VOSK_LOCK_UNAVAILABLE } from './lock-hint';
export { member } from './member';
export { PELKO_GAME, validatePelkoExchange, validatePelkoInit } from './pelko-init';
export { validatePelkoSource } from './pelko-source';
export { bombPresentation, freeBulletDisplayId, rangeAim } from './shown';
