import { Component } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { notify } from '../../framework/mvc';
import { SoundEvent } from './events';

type Play = (id: number) => void;

/** Beside the clips of an animated node: they tell it which sounds belong to them. */
export class SoundEventComponent extends Component {
  private callback: Play = (id) => notify(SoundEvent.PLAY, id);

  setPlaySoundCallback(callback: Play): void {
    this.callback = callback;
  }

  /** Called by the clips. */
  soundEvent(id: number): void {
    if (Number(id) > 0) this.callback(Number(id));
  }
}

script('SoundEventComponent', { SoundEventComponent });
