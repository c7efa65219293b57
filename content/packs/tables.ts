import { SOURCE_CAPTURE, messageCode } from '../../v2/src/numeric/pym-captures';
import { sourcePack } from '../../v2/src/numeric/source-packs';
import {
  PLAIN_DISPLAY,
  type PymDisplayRecord,
  type PymLabelRecord,
  type PymMovieClipRecord,
} from '../../v2/src/records/pym-art';
import type { SourcePackId } from '../../v2/src/records/source-pack';
import type { Row } from './pack';

/** A row by which the client builds an armature. */
export const armatureRow = (
  id: number,
  note: string,
  skeleton: string,
  armature: string,
  more: Partial<PymDisplayRecord> = {},
): PymDisplayRecord & Row => ({
  id,
  enumName: armature,
  enumNote: note,
  dragonBonesName: skeleton,
  armatureName: armature,
  ...PLAIN_DISPLAY,
  ...more,
});

export const movieRow = (
  id: number,
  note: string,
  movie: string,
  clip: string,
  more: Partial<PymMovieClipRecord> = {},
): PymMovieClipRecord & Row => ({
  id,
  enumName: clip,
  enumNote: note,
  jsonName: movie,
  clipName: clip,
  offsetX: 0,
  offsetY: 0,
  blendType: 'normal',
  frameRate: 30,
  filterDataID: 0,
  scaleX: 1,
  scaleY: 1,
  ...more,
});

export const labelRow = (
  id: number,
  name: string,
  width: number,
  heigh: number,
  letterSpacing = 0,
  scale = 1,
): PymLabelRecord & Row => ({
  id,
  enumName: name,
  name,
  width,
  heigh,
  scaleX: scale,
  scaleY: scale,
  letterSpacing,
});

/** `enumName` lets code ask for the sound by a word. */
export const soundRow = (
  id: number,
  soundName: string,
  { volume = 1, music = false, enumName = soundName } = {},
): Row => ({
  id,
  enumName,
  soundName,
  type: music ? 1 : 2,
  volume,
  isLoop: music,
});

/** Rows for backgrounds: what a room shows by its background number. */
export function backgroundRows(names: readonly string[]): { BattleBG: Row[]; ImageData: Row[] } {
  return {
    BattleBG: names.map((_, i) => ({ id: i + 1, imageID: 101 + i })),
    ImageData: names.map((textureName, i) => ({ id: 101 + i, enumName: textureName, textureName })),
  };
}

interface ScorePlan {
  id: number;
  strategy: string;
  elapsedTime: number;
  odds?: string;
}

/** The columns of a game's capture tables: a message for each kind of capture. */
const messagesOf = (pack: SourcePackId): string[] =>
  [...new Set(SOURCE_CAPTURE.get(pack)!.flatMap(({ messages }) => Object.values(messages)))]
    .toSorted((a, b) => a - b)
    .map(messageCode);

/** A row for each symbol whose cells hold plans: what its captures bring, by the kind of capture. */
export const planRows = (
  pack: SourcePackId,
  plansFor: (symbol: number, code: string) => readonly object[],
  /** Columns beside the messages. */
  features: readonly string[] = [],
): Row[] =>
  sourcePack(pack).symbols.map(({ id }) => ({
    id,
    ...Object.fromEntries(
      [...messagesOf(pack), ...features].map((code) => {
        const plans = plansFor(id, code);
        return [code, plans.length > 0 ? JSON.stringify(plans) : 'NULL'];
      }),
    ),
  }));

/** For each symbol and kind of capture the number that springs up. */
export const scoreRows = (
  pack: SourcePackId,
  plansFor: (symbol: number, code: string) => readonly ScorePlan[],
): Row[] => planRows(pack, plansFor);

export interface ScoreRow {
  id: number;
  own: number;
  other: number;
  scatter?: number;
  skeletons?: readonly number[];
  slot?: string;
}

export const scoreRow = ({ id, own, other, scatter = 12, skeletons = [], slot = 'NULL' }: ScoreRow): Row => ({
  id,
  bitmapDataIDBySelf: own,
  bitmapDataIDByOther: other,
  pointRandomOffsetRange: scatter,
  isAlphaByOther: true,
  dragonBonesIDArray: skeletons,
  slotName: slot,
});
