import { spriteMap } from '../build/sprites';
import type { RecoveredMotionLibrary } from '../records/motion';
import { WORLD } from './world/pictures';
import { tideClip } from './world/tides';

/** A picture stretched to a size; `type` 1 cuts it into nine. */
interface StretchedPicture {
  readonly width: number;
  readonly height: number;
  readonly frame: string;
  readonly type: 0 | 1;
}

/** How a boss arrives: a blinking frame around the screen, the boss's picture and a caption that pulse. */
export interface BossArrival {
  readonly box: StretchedPicture & { readonly x: number; readonly y: number };
  /** Gap between the boss and the caption. */
  readonly spacing: number;
  readonly coming: StretchedPicture;
  readonly blinkMs: number;
  readonly blinkTimes: number;
  /** 0 to 255. */
  readonly minOpacity: number;
  readonly scaleMs: number;
  readonly scaleHoldMs: number;
  readonly fadeStartMs: number;
  readonly fadeMs: number;
}

export interface WorldAnnouncementLibrary extends RecoveredMotionLibrary {
  /** Clip keys by the tide's name, as the room announces it. */
  readonly tides: Readonly<Record<string, string>>;
  /** Picture ids by the boss's name. */
  readonly bosses: Readonly<Record<string, string>>;
  readonly boss: BossArrival;
}

/** Tide warnings and boss arrivals. */
export const FISHING_WORLD_ANNOUNCEMENT_ART: WorldAnnouncementLibrary = {
  sprites: spriteMap(WORLD),
  effects: {
    'tide-bulaoji': tideClip('bulaoji', 'ziti'),
    'tide-yinqing': tideClip('yinqing', 'yinqing'),
    'tide-jiaoying': tideClip('jiaoying', 'jiaoying'),
    'tide-xiangqun': tideClip('xiangqun', 'xiangqun'),
    'tide-hudie': tideClip('hudie', 'hudie'),
    'tide-xianyu': tideClip('xianyu', 'xianyu'),
  },
  tides: {
    鱼潮: 'tide-bulaoji',
    银鲭鱼潮: 'tide-yinqing',
    鲛影鱼潮: 'tide-jiaoying',
    象鱼鱼潮: 'tide-xiangqun',
    彩蝶鱼潮: 'tide-hudie',
    仙鱼鱼潮: 'tide-xianyu',
  },
  bosses: {
    灯笼鱼Boss: WORLD.lantern.uuid,
    海马Boss: WORLD.seahorse.uuid,
    章鱼Boss: WORLD.octopus.uuid,
    龙龟Boss: WORLD.dragonTurtle.uuid,
    命运鱼: WORLD.fate.uuid,
  },
  boss: {
    box: { x: 0, y: 0, width: 1280, height: 720, frame: WORLD.hongkuang.uuid, type: 1 },
    spacing: 24,
    coming: { width: 385, height: 160, frame: WORLD.bosscome.uuid, type: 0 },
    blinkMs: 3000,
    blinkTimes: 3,
    minOpacity: 80,
    scaleMs: 250,
    scaleHoldMs: 150,
    fadeStartMs: 2500,
    fadeMs: 500,
  },
};
