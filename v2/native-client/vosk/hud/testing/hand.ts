import { hitTest, Label, SceneNode } from '../../../../../engine/index';
import { bubble } from '../../../../../engine/node/events';
import type { VoskSourceArt } from '../../art';
import type { Spot } from '../../../kit/controls/pictures';
import type { FrameArt } from '../../../kit/picture/frame-art';

/** A picture that has its size but can't be seen. */
export const blankArt = (width = 100, height = 50): FrameArt => ({
  atlas: { destroyed: true } as FrameArt['atlas'],
  width,
  height,
  uv: [0, 0, 1, 0, 1, 1, 0, 1],
  offsetX: 0,
  offsetY: 0,
  originalWidth: width,
  originalHeight: height,
});

/** A package that has everything that is asked for. */
export const fullPackage = (sourceId: number, more: object = {}): VoskSourceArt => {
  const clip = { duration: 1, speed: 1, tracks: [], channels: new Map() };
  const given = {
    sourceId,
    frame: async () => blankArt(),
    frameUuid: async () => blankArt(),
    clip: async () => clip,
    clipUuid: async () => clip,
    optional: (_: string, reading: unknown) => reading,
    namedAsset: ({ path }: { path: string }) => path,
    assetName: (id: string) => id,
    ...more,
  };
  return given as unknown as VoskSourceArt;
};

/** A room whose pond notes the shots: presses that no control has taken. */
export class Hand {
  readonly room = new SceneNode('room').size(1920, 1080);
  shots = 0;

  constructor() {
    this.room.input = 'box';
    for (const type of ['down', 'click'] as const) this.room.on(type, () => this.shots++);
  }

  press(x: number, y: number): void {
    const target = hitTest(this.room, { x, y }) ?? this.room;
    for (const type of ['down', 'up', 'click'] as const) bubble(target, type, { x, y });
  }

  /** One place after the other. */
  pressAll(...places: readonly Spot[]): void {
    for (const [x, y] of places) this.press(x, y);
  }

  /** What can be read now, from the back to the front. */
  texts(within = this.room): string[] {
    if (!within.visible) return [];
    const own = within instanceof Label && within.text ? [within.text] : [];
    return [...own, ...within.children.flatMap((child) => this.texts(child))];
  }
}

/** Notes which actions are called, and with what. */
export function notedActions(...names: string[]) {
  const calls: string[] = [];
  const note = (name: string) => (value?: unknown) => void calls.push(value === undefined ? name : `${name} ${value}`);
  return { calls, actions: Object.fromEntries(names.map((name) => [name, note(name)])) as never };
}
