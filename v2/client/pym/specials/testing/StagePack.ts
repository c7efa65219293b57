import { sound, type SoundChannel } from '../../../../../engine/index';
import { createDragonDisplayFactory } from '../../art';
import { activate } from '../../art/active-pack';

/** A figure without pictures: its clips with their lengths in milliseconds, and what stands in its slots. */
export interface Figure {
  readonly clips: Readonly<Record<string, number>>;
  /** Slots by name, each with the figure of the same skeleton that stands in it, or nothing. */
  readonly slots?: Readonly<Record<string, string | undefined>>;
}

interface Contents {
  /** Figures by skeleton. */
  readonly figures?: Readonly<Record<string, Readonly<Record<string, Figure>>>>;
  readonly fonts?: readonly string[];
  /** Every sound of these numbers or names can be heard. */
  readonly sounds?: readonly (number | string)[];
  readonly tables?: Readonly<Record<string, readonly Readonly<Record<string, unknown>>[]>>;
}

const RATE = 100;
const DIGITS = Object.fromEntries([...'0123456789.+X'].map((digit) => [digit, { x: 0, y: 0, w: 10, h: 20 }]));

/** The active pack of a test in which only times, slots, tables and sounds matter. */
export class StagePack {
  /** What has been played, by number or name. */
  readonly heard: string[] = [];
  private readonly factory = createDragonDisplayFactory();

  constructor(id: number, { figures = {}, fonts = [], sounds = [], tables = {} }: Contents) {
    for (const [skeleton, members] of Object.entries(figures)) {
      this.factory.parseDragonBonesData(skeletonFile(skeleton, members), skeleton);
    }
    const rows = sounds.map((key) => ({ id: key, enumName: key, soundName: `${key}` }));
    const files = [...fonts.map((font) => `${font}_png`), ...sounds.map((key) => `${key}_mp3`)];
    const resources = Object.fromEntries([
      ...files.map((file) => [file, file]),
      ...Object.keys(figures).map((skeleton) => [`${skeleton}_ske_json`, skeleton]),
    ]);
    const meta = { resources, sheets: [], lang: 'cn', tables: { Sound: rows, ...tables } };
    activate(id, {
      meta: meta as never,
      factory: this.factory,
      fonts: new Map(fonts.map((font) => [font, { frames: DIGITS }])),
    });
    sound.port = { play: (url) => this.play(url) };
  }

  /** Moves all figures. */
  pass(ms: number): void {
    this.factory.dragonBones.advanceTime(ms / 1000);
  }

  private play(url: string): SoundChannel {
    this.heard.push(url.replace('_mp3', ''));
    const channel = { volume: 1, paused: false, stopped: false };
    return Object.assign(channel, {
      pause: () => void (channel.paused = true),
      resume: () => void (channel.paused = false),
      stop: () => void (channel.stopped = true),
    });
  }
}

const skeletonFile = (name: string, figures: Readonly<Record<string, Figure>>) => ({
  name,
  version: '5.5',
  compatibleVersion: '5.5',
  frameRate: RATE,
  armature: Object.entries(figures).map(([figure, { clips, slots = {} }]) => ({
    name: figure,
    type: 'Armature',
    frameRate: RATE,
    bone: [{ name: 'root' }],
    slot: Object.keys(slots).map((slot) => ({ name: slot, parent: 'root' })),
    skin: [
      {
        name: '',
        slot: Object.entries(slots).flatMap(([slot, child]) =>
          child ? [{ name: slot, display: [{ name: child, path: child, type: 'armature' }] }] : [],
        ),
      },
    ],
    animation: Object.entries(clips).map(([clip, ms]) => ({ name: clip, duration: (ms / 1000) * RATE })),
  })),
});
