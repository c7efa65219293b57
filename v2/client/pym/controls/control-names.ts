import { fail } from '../../../src/primitives';
import type { SourcePackId } from '../../../src/records/source-pack';

/** What a pack calls the art of its bet and attack-mode controls. */
export interface PymControlNames {
  readonly plus: string;
  readonly minus: string;
  readonly ownBoard: string;
  readonly peerBoard: string;
  readonly ownFont: string;
  readonly peerFont: string;
  readonly modeSkeleton: string;
}

export const PYM_NATIVE_CONTROL_SOURCE: ReadonlyMap<number, PymControlNames> = new Map<SourcePackId, PymControlNames>([
  [
    7001,
    {
      plus: 'Battle_UI_BetPlus_png',
      minus: 'Battle_UI_BetMinis_png',
      ownBoard: 'Battle_UI_Bet_Board02_png',
      peerBoard: 'UI_Bet_Board1_png',
      ownFont: 'Battle_UI_BetBoard_Big_FNT',
      peerFont: 'Battle_UI_BetBoard_Small_FNT',
      modeSkeleton: 'AimAutoBTN',
    },
  ],
  [
    7003,
    {
      plus: 'Battle_UI_BetPlus_01_png',
      minus: 'Battle_UI_BetMinis_01_png',
      ownBoard: 'Battle_UI_Bet_Board02_png',
      peerBoard: 'Battle_UI_Bet_Board01_png',
      ownFont: 'Battle_UI_BetBoard_02_FNT',
      peerFont: 'Battle_UI_BetBoard_01_FNT',
      modeSkeleton: 'Battle_AimAuto_BTN',
    },
  ],
  [
    7004,
    {
      plus: 'Battle_UI_BetPlus_png',
      minus: 'Battle_UI_BetMinis_png',
      ownBoard: 'Battle_UI_Bet_Board02_png',
      peerBoard: 'Battle_UI_Bet_Board01_png',
      ownFont: 'Battle_UI_BetBoard02_FNT',
      peerFont: 'Battle_UI_BetBoard01_FNT',
      modeSkeleton: 'Battle_AimAuto_BTN',
    },
  ],
]);

export const controlNames = (pack: number): PymControlNames =>
  PYM_NATIVE_CONTROL_SOURCE.get(pack) ?? fail('PYM_NATIVE_PACK_INVALID');

export const SEAT_BASE = 'Battle_UI_GunSeat_png';

/** Only the bet buttons of 7003 look pressed while they are. */
export const pym7003PressedBetArt = {
  plus: 'Battle_UI_BetPlus_02_png',
  minus: 'Battle_UI_BetMinis_02_png',
} as const;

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

/** The words of 7003 lie in the pack's main art instead. */
export const hasWordSlots = (pack: number): boolean => pack !== 7003;

/** Every image that the controls of a pack are drawn with. */
export function controlImages(pack: number): string[] {
  const { plus, minus, ownBoard, peerBoard } = controlNames(pack);
  const pressed = pack === 7003 ? [pym7003PressedBetArt.plus, pym7003PressedBetArt.minus] : [];
  const words = (['Aim', 'Auto'] as const).flatMap((prefix) => [
    modeWordImage(prefix, 'Off'),
    modeWordImage(prefix, 'On'),
  ]);
  return [plus, minus, ownBoard, peerBoard, SEAT_BASE, ...pressed, ...(hasWordSlots(pack) ? words : [])];
}
