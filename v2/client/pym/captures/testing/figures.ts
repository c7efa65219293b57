/*
 * Turns short descriptions of figures into a skeleton, table rows and fonts, and loads them as
 * pack 7003, so that tests can play animations without pictures. The number of a figure ties its
 * parts together: it is the id of the `DragonBones` row and the end of the armature's name. The
 * made-up pack is installed first and loaded after that, so callers have to await the result.
 */
import { loadSourcePack } from '../../art';
import { TinyPacks } from '../../art/testing/tiny-packs';

/** A figure without pictures: clips by their frames at 100 a second, and the events in them. */
export interface TestFigure {
  readonly slots?: readonly string[];
  readonly clips: Readonly<
    Record<string, number | { readonly frames: number; readonly events: Record<number, string> }>
  >;
}

/**
 * One frame lasts 10 ms, so a clip of 50 frames takes 500 ms.
 */
const FRAME_RATE = 100;
const DIGITS = Object.fromEntries([...'0123456789.'].map((digit) => [digit, { x: 0, y: 0, w: 10, h: 20 }]));

function armature(name: string, { slots = [], clips }: TestFigure): object {
  const animation = Object.entries(clips).map(([label, clip]) => {
    const { frames, events } = typeof clip === 'number' ? { frames: clip, events: {} } : clip;
    // Each mark becomes a key frame that lasts until the next one, the last until the clip ends.
    // With 50 frames and an event at 20 the marks are 0 and 20, and the durations 20 and 30.
    // Number keys come out in ascending order, so events may be listed in any order but have to
    // lie within the clip.
    const marks = [[0, ''], ...Object.entries(events)].map(([frame, event]) => [Number(frame), event] as const);
    const frame = marks.map(([at, event], i) => ({
      duration: (marks[i + 1]?.[0] ?? frames) - at,
      ...(event && { events: [{ name: event, event: 'sound' }] }),
    }));
    return { name: label, duration: frames, playTimes: 0, frame };
  });
  return {
    name,
    type: 'Armature',
    frameRate: FRAME_RATE,
    bone: [{ name: 'root' }],
    slot: slots.map((slot) => ({ name: slot, parent: 'root' })),
    skin: [{ name: '', slot: [] }],
    animation,
  };
}

/** Rows of the table `BitmapLabelData`; the second names a font that the pack lacks. */
export const FONT = 1;
export const BROKEN_FONT = 2;

const fontFiles = (font: string) => ({ [`${font}_fnt`]: { frames: DIGITS }, [`${font}_png`]: {} });

/** Makes a pack active that holds these figures, each as the row of `DragonBones` with its number. */
export async function loadFigures(
  figures: Readonly<Record<number, TestFigure>>,
  tables: Readonly<Record<string, readonly object[]>>,
  fonts: readonly string[] = [],
): Promise<void> {
  const skeleton = {
    name: 'Test',
    version: '5.5',
    compatibleVersion: '5.5',
    frameRate: FRAME_RATE,
    armature: Object.entries(figures).map(([id, figure]) => armature(`Figure${id}`, figure)),
  };
  const rows = Object.keys(figures).map((id) => ({
    id: Number(id),
    dragonBonesName: 'Test',
    armatureName: `Figure${id}`,
    scale: 1,
    timeScale: 1,
  }));
  const label = (id: number, name: string) => ({ id, name, width: 100, heigh: 20, scaleX: 1, scaleY: 1 });
  // The caller's tables come last: one with the name `DragonBones` or `BitmapLabelData` replaces
  // the rows made here as a whole.
  new TinyPacks({
    files: { Test_ske_json: skeleton, ...Object.assign({}, ...['Digits', ...fonts].map(fontFiles)) },
    tables: { DragonBones: rows, BitmapLabelData: [label(FONT, 'Digits'), label(BROKEN_FONT, 'Missing')], ...tables },
  }).install();
  await loadSourcePack(7003);
}
