import { catalogue, eventNames } from '../../framework/mvc';

export const SoundEvent = catalogue('SoundEvent', {
  INIT_COMPLETE: 'Init_Complete',
  /** Switches all sound on or off. */
  SWITCH: 'Switch',
  /** Both with the number of a sound. */
  PLAY: 'Play',
  STOP_BY_ID: 'StopByID',
  STOP_ALL: 'StopAll',
  STOP_ALL_SE: 'StopAllSE',
  /** With the `PlayingSound` that has come to its end. */
  PLAY_COMPLETE: 'PlayComplete',
  SET_SOUND_ENABLE: 'setSoundEnable',
  /** [idle, used] */
  ON_UPDATE_MAP_DONE: 'onUpdateMapDone',
  /** Whether there is sound now. */
  MODIFY_SWITCH_COMPLETE: 'ModifySwitchComplete',
});

export const SpeakSoundEvent = eventNames({
  /** With the number of a group of voices: one of its lines is heard. */
  PLAY_SPEAK_SOUND: 'playSpeakSound',
});
