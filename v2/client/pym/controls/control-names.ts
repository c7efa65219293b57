import type { Point, Rect } from '../../../src/records/geometry';
import { pymGame } from '../games';

/** What a pack calls the art of its bet and attack-mode controls, and where that differs in shape. */
export interface PymControlNames {
  readonly plus: string;
  readonly minus: string;
  /** How the bet buttons look while they are held, where they change. */
  readonly pressed?: { readonly plus: string; readonly minus: string };
  readonly ownBoard: string;
  readonly peerBoard: string;
  readonly ownFont: string;
  readonly peerFont: string;
  readonly modeSkeleton: string;
  /** What of a mode's figure fills its button; the figure's own box where none is given. */
  readonly modeBox?: Rect;
  /** The modes' words hang in the figures. Else they lie in the pack's main art, and are written over them. */
  readonly hangsWords: boolean;
  /** Of the seat's base, from the cannon's pivot, in the pack's units. Without it the base is centred. */
  readonly seatCorner?: Point;
}

export const controlNames = (pack: number): PymControlNames => pymGame(pack).controls;

export const SEAT_BASE = 'Battle_UI_GunSeat_png';

/** What each attack mode's button is called in armatures, slots and images. */
export const MODE_PREFIX = { lock: 'Aim', auto: 'Auto' } as const;
export type ModePrefix = (typeof MODE_PREFIX)[keyof typeof MODE_PREFIX];
export type ModeState = 'On' | 'Off';

/** A button's two words hang in slots of their own, which its animations show and hide. */
export const modeWordStates = [
  ['01', 'Off'],
  ['02', 'On'],
] as const satisfies readonly (readonly [slotSuffix: string, state: ModeState])[];

export const modeWordImage = (prefix: ModePrefix, state: ModeState): string => `Battle_${prefix}_${state}_cn_png`;

/** Every image that the controls of a pack are drawn with. */
export function controlImages(pack: number): string[] {
  const { plus, minus, pressed, ownBoard, peerBoard, hangsWords } = controlNames(pack);
  const words = (['Aim', 'Auto'] as const).flatMap((prefix) => [
    modeWordImage(prefix, 'Off'),
    modeWordImage(prefix, 'On'),
  ]);
  const held = pressed ? [pressed.plus, pressed.minus] : [];
  return [plus, minus, ownBoard, peerBoard, SEAT_BASE, ...held, ...(hangsWords ? words : [])];
}
