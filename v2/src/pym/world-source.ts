import type { PymMovieClipRecord } from '../records/pym-art';
import type { SourcePackId } from '../records/source-pack';

/** What a game's tide needs: the backgrounds in their cycle, the sound, the title image and the wave. */
export interface PymWorldSource {
  /** Tides come, and change the room's sea. */
  readonly hasTides: boolean;
  readonly backgrounds: readonly { readonly id: number; readonly nextID: number }[];
  readonly billboard: { readonly soundID: number };
  /** "{0}" in the name stands for the language. */
  readonly title: { readonly textureName: string };
  readonly movie: Readonly<Omit<PymMovieClipRecord, 'enumNote'>>;
}

const cycle = (length: number) =>
  Array.from({ length }, (_, index) => ({ id: index + 1, nextID: ((index + 1) % length) + 1 }));

const wave = (fields: Pick<PymMovieClipRecord, 'id' | 'clipName' | 'offsetX' | 'blendType'>) => ({
  enumName: 'Wave',
  jsonName: 'BattleMC_mc',
  offsetY: 125,
  frameRate: 30,
  filterDataID: 0,
  scaleX: 1,
  scaleY: 1,
  ...fields,
});

const billboard = { soundID: 1701 };
const laterWorld = {
  hasTides: false,
  billboard,
  title: { textureName: 'Battle_Wave_TST_{0}' },
  movie: wave({ id: 6, clipName: 'SS_TST_Wave2', offsetX: 70, blendType: 'add' }),
};

export const PYM_WORLD_SOURCE: Readonly<Record<SourcePackId, PymWorldSource>> = {
  7001: {
    hasTides: true,
    backgrounds: cycle(5),
    billboard,
    title: { textureName: 'GP_TST_Msg_{0}' },
    movie: wave({ id: 1, clipName: 'SS_TST_Wave', offsetX: 110, blendType: 'normal' }),
  },
  7003: { backgrounds: cycle(3), ...laterWorld },
  7004: { backgrounds: cycle(5), ...laterWorld },
};
