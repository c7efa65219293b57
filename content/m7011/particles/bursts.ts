/*
 * Describes one burst as a list of eleven particle systems, with lengths and speeds that are
 * multiples of a single size, so one recipe serves small and large bursts. `layers` only builds
 * the descriptions and keeps no state. Callers may cut the list short from the end, so the order
 * of the entries matters as much as their content.
 */
import type { SolidParticles } from '../../../v2/src/packages/write';
import type { Find } from '../../hosted/bundle/find';
import { lighter, type Colour } from '../../kit';
import { gone, looks } from './looks';

export interface BurstLook {
  /**
   * Tints the main ring, the smoke and the glow that lies flat; half lightened, it also gives the
   * first flash and the last stars.
   */
  readonly colour: Colour;
  /**
   * For the thrown stars, rays, sparks and second ring; bubbles and coins are white whatever is
   * chosen here.
   */
  readonly warm: Colour;
  /** How far it reaches, in sea units. */
  readonly size: number;
}

/**
 * Shared turn of the cones from which sparks, bubbles and coins fly.
 */
const UP = [90, 0, 0] as const;

/**
 * A burst in layers, the most important first: those who want a smaller one take fewer. All is over after little more than
 * a second.
 */
export function layers(find: Find, { colour, warm, size }: BurstLook): readonly SolidParticles[] {
  // Spread first into each layer, so a layer could override it. The last particles outlive this
  // one second: stars released at 0.25 with up to 0.8 of life are gone by 1.05, as are coins
  // released at 0.05 that live for 1. Where several are released at once, `most` equals their
  // number, so the two have to change together.
  const once = { loop: false, seconds: 1 } as const;
  const bright = lighter(colour, 0.5);
  return [
    {
      ...once,
      ...looks(find, 'dot', bright),
      bursts: { 0: 1 },
      life: 0.35,
      size: size * 1.5,
      grows: { 0: 0.3, 0.2: 1, 1: 0.7 },
      fades: gone,
    },
    {
      ...once,
      ...looks(find, 'ring', colour),
      look: 'lying',
      bursts: { 0: 1 },
      life: 0.6,
      size: size * 2.4,
      grows: { 0: 0.1, 0.5: 0.8, 1: 1 },
      fades: gone,
    },
    {
      ...once,
      ...looks(find, 'star', warm),
      bursts: { 0: 14 },
      most: 14,
      life: [0.4, 0.9],
      speed: [size * 0.7, size * 1.8],
      size: [size * 0.1, size * 0.26],
      from: { shape: 'sphere', radius: size * 0.1 },
      grows: { 0: 1, 1: 0 },
    },
    {
      ...once,
      ...looks(find, 'rays', warm),
      bursts: { 0: 1 },
      life: 0.5,
      size: size * 2.2,
      angle: 20,
      grows: { 0: 0.2, 0.3: 1, 1: 1.1 },
      fades: gone,
    },
    {
      ...once,
      ...looks(find, 'smoke', colour, 'cloth'),
      bursts: { 0: 6 },
      most: 6,
      life: [0.5, 0.9],
      speed: [size * 0.2, size * 0.6],
      size: [size * 0.4, size * 0.8],
      from: { shape: 'sphere', radius: size * 0.2 },
      grows: { 0: 0.5, 1: 1.4 },
      fades: { 0: '#ffffff90', 1: '#ffffff00' },
    },
    {
      ...once,
      ...looks(find, 'dot', warm),
      bursts: { 0.05: 18 },
      most: 18,
      life: [0.5, 1],
      speed: [size * 0.8, size * 2],
      size: [size * 0.05, size * 0.12],
      gravity: size * 0.12,
      from: { shape: 'cone', radius: size * 0.1, angle: 50, turn: UP },
    },
    {
      ...once,
      ...looks(find, 'ring', warm),
      bursts: { 0.12: 1 },
      life: 0.55,
      size: size * 1.7,
      grows: { 0: 0.1, 0.6: 0.9, 1: 1 },
      fades: gone,
    },
    {
      ...once,
      ...looks(find, 'bubble', '#ffffff', 'cloth'),
      bursts: { 0: 8 },
      most: 8,
      life: [0.6, 1],
      speed: [size * 0.4, size * 0.9],
      size: [size * 0.08, size * 0.2],
      from: { shape: 'cone', radius: size * 0.3, angle: 20, turn: UP },
      fades: gone,
    },
    {
      ...once,
      ...looks(find, 'coins', '#ffffff', 'cloth'),
      tiles: [3, 2],
      bursts: { 0.05: 9 },
      most: 9,
      life: [0.7, 1],
      speed: [size * 1.2, size * 2.2],
      size: [size * 0.14, size * 0.2],
      gravity: size * 0.2,
      from: { shape: 'cone', radius: size * 0.1, angle: 30, turn: UP },
    },
    {
      ...once,
      ...looks(find, 'dot', colour),
      look: 'lying',
      bursts: { 0: 1 },
      life: 0.8,
      size: size * 2.6,
      fades: { 0: '#ffffffb0', 1: '#ffffff00' },
    },
    {
      ...once,
      ...looks(find, 'star', bright),
      bursts: { 0.25: 10 },
      most: 10,
      life: [0.4, 0.8],
      size: [size * 0.1, size * 0.22],
      from: { shape: 'sphere', radius: size * 0.8 },
      grows: { 0: 0, 0.3: 1, 1: 0 },
    },
  ];
}
