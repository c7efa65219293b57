/*
 * Builds the clips shown where a shot hits: an opening net, a burst of pictures, or both at once.
 * They share one length and one frame rate, and each clip's name is what the weapon bindings refer
 * to.
 */
import { effectNode, keysAt } from '../../build/motion';
import type { RecoveredEffectClip } from '../../records/motion';
import type { RecoveredSpriteFrame } from '../../records/sprite';
import { inTurn } from '../fish/swim';
import { BURSTS, NETS } from './motion-pictures';

const SAMPLE = 30;
const keys = keysAt(SAMPLE);
/**
 * Both fades reach 0 at frame 18, so this length and those keys must change together.
 */
const DURATION = 18 / SAMPLE;

/** A net flies open, holds and fades. */
const OPENS = { 0: 0.35, 4: 1.15, 7: 0.95, 10: 1, 18: 1.04 };
/**
 * Halfway to the first key, at frame 2, the net is at 0.35 + 0.8 / 2 = 0.75 of its size.
 */
const SPREAD = { scaleX: keys(OPENS), scaleY: keys(OPENS), opacity: keys({ 0: 255, 11: 255, 18: 0 }) };

const net = ({ uuid }: RecoveredSpriteFrame) => effectNode('net', -1, { initialFrame: uuid, props: SPREAD });

const burst = (pictures: readonly RecoveredSpriteFrame[]) =>
  effectNode('burst', -1, { ...inTurn(pictures, DURATION), props: { opacity: keys({ 0: 255, 14: 255, 18: 0 }) } });

const clip = (id: number, ...nodes: RecoveredEffectClip['nodes']): RecoveredEffectClip => {
  return { name: `net${id}`, duration: DURATION, speed: 1, sample: SAMPLE, wrapMode: 1, nodes };
};

/** Where a shot has hit. */
export const NET_CLIPS: readonly RecoveredEffectClip[] = [
  clip(1, net(NETS[1]), burst(BURSTS[1])),
  clip(2, net(NETS[2])),
  clip(4, net(NETS[4])),
  clip(5, net(NETS[5])),
  clip(6, burst(BURSTS[6])),
  clip(7, net(NETS[7])),
  clip(8, burst(BURSTS[8])),
];
