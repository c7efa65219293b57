import { SOURCE_SCALE } from '../../../src/records/source-pack';
import { SceneNode } from '../../../../engine/index';
import { RecentMap } from '../../../src/projection/recent';
import { packRow } from '../../../src/pym/capture/dispatch';
import type { ServerMs } from '../../../src/records/authority';
import type { PymDisplayRecord } from '../../../src/records/pym-art';
import { report } from '../../battle-base/attempt';
import type { WorldEvent } from '../../battle-base/records';
import {
  dragonData,
  dragonSlotDisplay,
  dragonSlotImage,
  dragonSoundChannel,
  dragonSourceArmature,
  imageName,
} from '../art';
import { keepInStep } from '../staging/keep-in-step';
import { labelLength } from '../staging/label-length';
import { Shows } from '../staging/Shows';

const ABYSS = 102;
const MONEY = 104;

/** The bosses whose coming is announced, with their rows of the `Billboard` table and their titles. */
const BOSSES: ReadonlyMap<number, { billboard: number; titles: readonly string[] }> = new Map([
  [ABYSS, { billboard: 2, titles: ['深渊巨兽', '深淵巨獸'] }],
  [MONEY, { billboard: 3, titles: ['招财金蟾', '招財金蟾'] }],
]);

/** An event that is older, or lies further ahead, has missed its moment. */
const FRESH_MS = 5000;
const AHEAD_MS = 100;
const REMEMBERED = 128;
const MOST = 4;

/** Announces bosses across the whole screen. */
export class BossEntrances {
  private readonly seen = new RecentMap<string, true>(REMEMBERED);
  private readonly shows = new Shows(MOST, report);

  constructor(private readonly layer: SceneNode) {}

  /** Answers how long the entrance takes, in milliseconds; nothing when none is shown. */
  show(event: WorldEvent, server: ServerMs, now: number): number | undefined {
    const { id, kind, at } = event;
    const age = server - at;
    const boss = symbolOf(event);
    if (kind !== 'boss-enter' || !id || this.seen.has(id) || !boss) return undefined;
    if (!(age >= -AHEAD_MS && age < FRESH_MS)) return undefined;
    const duration = this.play(boss, age, now);
    if (duration !== undefined) this.seen.set(id, true);
    return duration;
  }

  tick(now: number): void {
    this.shows.tick(now);
  }

  clear(): void {
    this.shows.clear();
    this.seen.clear();
  }

  private play(boss: number, age: number, now: number): number | undefined {
    const tables = dragonData();
    const row = packRow(tables, 'Billboard', BOSSES.get(boss)!.billboard);
    const display = packRow(tables, 'DragonBones', row?.resID);
    const title = imageName(row?.titleSpriteID);
    if (row?.componentName !== 'BossFXBillboardComponent' || !display || !title) return undefined;
    const figure = dragonSourceArmature(display as unknown as PymDisplayRecord);
    const { node, armature } = figure;
    const [clip = ''] = armature.animation.animationNames;
    const duration = labelLength(armature, clip);
    // A shown entrance plays from its start, so one that would be over by now stays away.
    if (duration <= age) {
      figure.dispose();
      return undefined;
    }
    this.layer.add(node).at(640, 360).scale(SOURCE_SCALE).input = 'off';
    dragonSlotImage(armature, String(row.titleSlotName), title);
    if (boss === ABYSS) dragonSlotDisplay(armature.getSlot('FNT'), new SceneNode());
    figure.play(clip, 1);
    const loops = packRow(tables, 'Sound', row.soundID)?.isLoop ? 0 : 1;
    const channel = dragonSoundChannel(Number(row.soundID), loops);
    this.shows.makeRoom();
    this.shows.add({
      tick(at) {
        keepInStep(figure, at - now);
        return at < now + duration;
      },
      dispose() {
        figure.dispose();
        channel?.stop();
      },
    });
    return duration;
  }
}

/** Events without a symbol only name their boss. */
function symbolOf({ symbolId, name = '' }: WorldEvent): number | undefined {
  if (symbolId !== undefined) return BOSSES.has(symbolId) ? symbolId : undefined;
  return [...BOSSES].find(([, { titles }]) => titles.some((title) => name.includes(title)))?.[0];
}
