/*
 * Keeps the lightning beams by seat and the numbers from which the meter is read. A beam is put in
 * the layer and turned with its cannon; without a layer or a player at the seat none is made. Its
 * ending runs in two steps: the closing animation first, and when that time has passed the node
 * goes, the seat is freed and the weapon is reported as spent.
 */
import type { Node } from '../../../../../hosted/engine';
import { addComponentWith, addNode } from '../../../../../hosted/kit/nodes';
import { GameProxy, notify, proxyOf } from '../../../../shared/mvc';
import { AudioCategory, AudioProxy, playSound } from '../data/AudioProxy';
import { FortState, FortType } from '../data/types';
import { PlayersProxy } from '../seats/PlayersProxy';
import { LightningBeam } from './LightningBeam';

/** A beam that nobody ends ends by itself. */
const LONGEST_BEAM = 8;
/**
 * Started with the user's beam. Closing and clearing must stop the same sounds, or they would go
 * on without a beam.
 */
const LOOPS = [54, 55];

/** The lightning cannon: a meter that fills, and a beam for whoever has filled it. */
export class LightningCannonProxy extends GameProxy {
  static override readonly NAME = 'LightningCannonProxy';

  /** Beams by seat. */
  readonly bullet = new Map<number, LightningBeam>();
  /** Under the cannons, while the room is open. */
  layer: Node | undefined;
  private rate = 0;
  private base = 1;

  updateRate(rate: number, base: number): void {
    this.rate = rate;
    this.base = base;
  }

  /** How full the meter is for a bet: 1 is full. */
  convertRateByBetPoint(bet: number): number {
    // With a rate of 50 and a base of 10, a bet of 10 gives 0.5 and a bet of 5 gives 1. A bet of 2
    // would give 2.5 and is held at 1.
    return Math.min(1, Math.max(0, this.rate / this.base / bet));
  }

  createBullet(seat: number, _: null, angle: number, _id: string): LightningBeam | undefined {
    const player = proxyOf(PlayersProxy).getPlyerComponentByLocation(seat);
    if (!player || !this.layer) return undefined;
    // A seat has one beam at a time, so an older one goes at once, without its closing animation.
    this.bullet.get(seat)?.node.destroy();
    const { isUser, fortComponent: fort } = player;
    fort.turn(angle);
    const { x, y } = player.fortPlace;
    const node = addNode(this.layer, 'LightningBeam', { x, y });
    // Seats from 2 on are mirrored: an angle of 30 becomes 150 there.
    node.angle = seat < 2 ? angle : 180 - angle;
    const beam = addComponentWith(node, LightningBeam, { isUser });
    this.bullet.set(seat, beam);
    fort.playStage('open');
    if (isUser) {
      const audio = proxyOf(AudioProxy);
      // `winLightning` has looped this sound for the user since the weapon was armed; the shot
      // ends it.
      audio.stop(AudioCategory.SE, 24);
      audio.play(25);
      for (const sound of LOOPS) audio.loop(sound);
    }
    beam.scheduleOnce(() => this.close(seat), LONGEST_BEAM);
    return beam;
  }

  /** Ends the beam, and the weapon with it. */
  close(seat: number): void {
    const beam = this.bullet.get(seat);
    const player = proxyOf(PlayersProxy).getPlyerComponentByLocation(seat);
    if (!beam || beam.isClosing) return;
    // Set before anything else happens, so that the timer and another caller can't end the same
    // beam twice.
    beam.isClosing = true;
    if (beam.isUser) {
      for (const sound of LOOPS) proxyOf(AudioProxy).stop(AudioCategory.SE, sound);
      playSound(56);
    }
    // The cannon may have changed its type by now, so this is asked here and again after the
    // animation.
    if (player?.fortComponent.type === FortType.LIGHTNING) player.fortComponent.playStage('close');
    beam.scheduleOnce(() => {
      beam.node.destroy();
      this.bullet.delete(seat);
      if (player?.isValid && player.fortComponent.type === FortType.LIGHTNING) notify('RunOutWeaponCommand', player);
    }, beam.setAnimation(FortState.CLOSE));
  }

  clear(): void {
    this.bullet.clear();
    this.layer = undefined;
    for (const sound of LOOPS) proxyOf(AudioProxy).stop(AudioCategory.SE, sound);
  }
}
