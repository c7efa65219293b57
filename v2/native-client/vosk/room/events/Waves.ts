import type { VoskRoomEvent, VoskScene } from '../../../../src/vosk/records';
import type { VoskClip } from '../../art';
import { STAGE } from '../../art/stage';
import { animateWendWave } from '../effects/announcements';
import type { VoskPart } from '../joins';
import type { VoskPond } from '../VoskPond';

const MIDDLE = { x: STAGE.width / 2, y: STAGE.height / 2 };

/** Waves of fish in formation: their announcement, their music, and the sea that they leave behind. */
export class Waves implements VoskPart {
  /** The formation has been seen in the pond. */
  private phase: 'calm' | 'coming' | 'here' = 'calm';

  constructor(private readonly room: VoskPond) {}

  announce(event: VoskRoomEvent): void {
    const { art, game, play } = this.room;
    const isWave = event.kind === 'wave';
    if (isWave && event.phase === 'ended') return this.end();
    // Some bosses have a title of their own, which comes with the room's state.
    if (!isWave && game.guidesBoss) return;
    if (isWave) {
      this.phase = 'coming';
      this.room.shoal.awaitsFormation = true;
      this.room.sounds.startWave();
    }
    play(art.waveSound);
    const clip = art.effects.get(event.kind);
    if (clip) this.show(clip, isWave);
  }

  /** The authority tells when a wave comes, but not when it is over: then its fish are gone. */
  scene({ fish }: VoskScene): void {
    if (this.phase === 'calm') return;
    const isHere = fish.some(({ vosk }) => vosk.formationId !== undefined);
    if (isHere) this.phase = 'here';
    else if (this.phase === 'here') this.end();
  }

  private end(): void {
    if (this.phase === 'calm') return;
    this.phase = 'calm';
    this.room.shoal.awaitsFormation = false;
    const { game, sounds, backdrop } = this.room;
    sounds.endWave();
    if (game.changesSea) backdrop.advance();
  }

  private show(clip: VoskClip, isWave: boolean): void {
    const { art, effects } = this.room;
    const bubbles = isWave ? art.wendMissingParticles?.wave : undefined;
    if (bubbles?.length === 2) animateWendWave(effects, clip, bubbles);
    else effects.animate(effects.layer, clip, MIDDLE);
  }
}
