import { catalogue } from '../../framework/mvc';

/** Both with frames a second, each second of a battle: of its slowest frame, and the average. */
export const FPSEvent = catalogue('FPSEvent', {
  MODIFY_FPS_COMPLETE: 'ModifyFPSComplete',
  MODIFY_AVERAGE_FPS_COMPLETE: 'ModifyAverageFPSComplete',
});

export const ExCtrlEvent = catalogue('ExCtrlEvent', {
  /** The player wants more or less decoration. */
  SWITCH_EX: 'switchEx',
  SET_OPTION_EX_ON: 'setOptionExOn',
  SET_OPTION_EX_OFF: 'setOptionExOff',
});
