/*
 * Throws bombs by recursion: each call moves one bomb along the first flight, then removes it,
 * sets off the blast, tells the caller and goes on with the remaining flights. So landed is called
 * once for each flight, in the order of the list. explode can also be called by itself.
 */
import { tween } from '../../../hosted/engine';
import type { Point } from '../../../v2/src/records/geometry';
import type { VoskBombFlight } from '../../../v2/src/vosk/records';
import { addNode, playMotion } from '../../../hosted/kit/nodes';
import { nodeOf } from '../room/art-store';
import { playEffect } from '../room/AudioController';
import { Layers } from '../room/Layers';
import { after } from '../room/TimerManager';
import { shake } from './shake';

/**
 * Tween and timer share this, so a bomb goes when it arrives; three flights take 3 seconds.
 */
const HOP_SECONDS = 1;
const BLAST_SECONDS = 0.8;

/** Bombs hop through the pond one after the other. Tells when each has landed. */
export function throwBombs(flights: readonly VoskBombFlight[], landed: (end: Point) => void): void {
  const [flight, ...others] = flights;
  if (!flight) return;
  const { start, end } = flight;
  const bomb = nodeOf('bomb') ?? addNode(Layers.getInstance().strikes, 'bomb');
  Layers.getInstance().strikes.addChild(bomb);
  bomb.setPosition(start.x, start.y);
  bomb.angle = 20;
  playMotion(bomb, 'BombJump');
  tween(bomb).to(HOP_SECONDS, { position: end }).start();
  after(HOP_SECONDS, () => {
    bomb.destroy();
    explode(end);
    landed(end);
    throwBombs(others, landed);
  });
}

export function explode(at: Point): void {
  const blast = nodeOf('blast');
  playEffect('bombBlast');
  shake();
  // Sound and shake come even without art for the blast.
  if (!blast) return;
  Layers.getInstance().strikes.addChild(blast);
  blast.setPosition(at.x, at.y);
  playMotion(blast, 'BombExplosion');
  after(BLAST_SECONDS, () => blast.destroy());
}
