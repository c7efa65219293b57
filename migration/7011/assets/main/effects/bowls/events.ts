import { catalogue } from '../../framework/mvc';

export const JuBaoPenEvent = catalogue('JuBaoPenEvent', {
  /** [kind, value, text] of a failure that may have to wait. */
  ON_SHOW_ERROR_MSG: 'onShowErrorMsg',
  /** The clip of a bowl that opens has come to its prize. */
  SHOW_BONUS: 'showBonus',
  /** All bowls that a hit opens are open. */
  OPEN_COMPLETED: 'openCompleted',
  /** An opened bowl is back, and empty. */
  IN_LV1_COMPLETED: 'inLv1Completed',
  SCRATCH_COMPLETED: 'scratchCompleted',
});
