/*
 * Keeps the dragon in his idle clip, and adds sound and gold to his other clips. It listens to the
 * animation itself, so the attack sound comes whoever starts the clip.
 */
import { Animation, ParticleSystem, type AnimationState, type Node } from '../../../hosted/engine';
import type { SequencePlayer } from '../../../v2/client/vosk-pelko-adapter/hosted/fish';
import { play } from '../room/sounds';

/** Chooses the dragon's clips. The page around the game takes his place, by the authority's clock. */
export class DragonPlayer implements SequencePlayer {
  _particleIsPlay = false;
  _status: SequencePlayer['_status'] = 'standby';
  readonly _sequenceData = { sequence: { index: -1 } };
  readonly _otherData;

  constructor(
    body: Node,
    private readonly animation: Animation,
  ) {
    // A model without this emitter gives undefined, and the roar then simply goes without that
    // gold.
    const emitter = (name: string) => body.findByName(name)?.getComponent(ParticleSystem) ?? undefined;
    animation.on(Animation.EventType.PLAY, (_type: string, { name }: AnimationState) => {
      if (name.startsWith('attack')) play('dragonAttack');
    });
    this._otherData = { particle: { particleCoin: emitter('particleCoin'), particleIngot: emitter('particleIngot') } };
  }

  play(): void {
    this.animation.play('idle');
  }

  stop(): void {
    this.animation.stop();
  }

  /**
   * A finished sequence falls back to idle, so the dragon does not stand still on its last frame.
   */
  onComplete(): void {
    this.play();
  }

  onLoopLast(): void {}

  /** He spits gold as he roars. */
  onAniTriggerEvt(_name: string): void {
    this._particleIsPlay = true;
    play('dragonFlame');
    const { particleCoin, particleIngot } = this._otherData.particle;
    particleCoin?.play();
    particleIngot?.play();
  }
}
