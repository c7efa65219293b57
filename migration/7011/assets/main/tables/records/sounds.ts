import { rows, single, type Row, type PoolRow } from './table';

export const TypeSoundEnum = { BGM: 1, SE: 2 } as const;
/** Sounds that code plays by itself; all others are named by tables. */
export const SoundTableEnum = {
  ButtonPressOn: 201,
  ButtonPressOff: 202,
  AutoFireOff: 1204,
  Feature_Background_5: 2202,
  GourdIn: 2401,
  GourdDead: 3005,
  ShellMaster_Die: 3006,
  BonusMedalRoulette: 22006,
  CrabHeavyStrike: 2303,
  CrabHeavyStrikeEnd: 2304,
} as const;
/** Who speaks: see the targets' and medals' rows. */
export const SpeakSoundGroupTableEnum = {
  symbol100: 1,
  symbol11_14_Male: 2,
  symbol15_18_Female: 3,
  symbol0_10: 4,
} as const;

type VoiceNumber = 1 | 2 | 3 | 4 | 5 | 6 | 7 | 8 | 9 | 10 | 11 | 12 | 13 | 14 | 15 | 16 | 17 | 18 | 19 | 20;
/** Up to twenty lines for all languages, and as many for Chinese: 0 where there is none. */
export type SpeakSoundGroupTableData = Row & { readonly isShowByOther: boolean; readonly random: boolean } & {
  readonly [Column in `soundIDDefault${VoiceNumber}` | `soundIDCN${VoiceNumber}`]: number;
};

export interface SoundConfigTableData extends PoolRow {
  readonly muteLowOrderSE: boolean;
}

export interface SoundTableData extends Row {
  readonly soundName: string;
  readonly assetGroupIndex: number;
  readonly volume: number;
  readonly type: number;
  /** Of songs: the highest that plays is heard. */
  readonly order: number;
  readonly isPreload: boolean;
  readonly isLoop: boolean;
  readonly isOnlyOne: boolean;
  readonly fadeInTime: number;
  readonly fadeOutTime: number;
}

export const SOUND_TABLES = {
  SoundConfig: single<SoundConfigTableData>(),
  Sound: rows<SoundTableData>(),
  SpeakSoundGroup: rows<SpeakSoundGroupTableData>(),
};
