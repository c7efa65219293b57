import { requireValue } from '../../../../src/primitives';
import { replaceMember } from '../../../vosk-page/replace';
import type { PelkoModel } from '../../hosted/game';

/** Closes the game's model to everything but the authority. What the game itself would write there comes to nothing. */
export class ModelGate {
  private isOpen = false;
  private readonly restores: readonly (() => void)[];

  constructor(model: PelkoModel) {
    const { serverResBack, setRoomCredit } = model;
    const areThere = typeof serverResBack === 'function' && typeof setRoomCredit === 'function';
    requireValue(areThere, 'PELKO_MODEL');
    this.restores = [
      replaceMember(model, 'serverResBack', (result) => (this.isOpen ? serverResBack.call(model, result) : undefined)),
      replaceMember(model, 'setRoomCredit', (...parameters) =>
        this.isOpen ? setRoomCredit.apply(model, parameters) : undefined,
      ),
    ];
  }

  /** What the work writes, or makes the game write, is the authority's. */
  pass(work: () => void): void {
    this.isOpen = true;
    try {
      work();
    } finally {
      this.isOpen = false;
    }
  }

  dispose(): void {
    this.isOpen = false;
    for (const restore of this.restores) restore();
  }
}
