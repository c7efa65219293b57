/*
 * Turns the name of a tide or a boss into a view in the middle of the field and runs it for a
 * fixed time. `play` looks the name up, builds the view and draws it at once; `tick` draws each
 * view at its own age and disposes of those that are over. After `dispose` both do nothing.
 */
import type { SceneNode } from '../../../../engine/index';
import { clipSeconds } from '../../shared/effects/fishingRecoveredPlayer';
import { FISHING_WORLD_ANNOUNCEMENT_ART } from '../../shared/effects/fishingWorldAnnouncementArt';
import { RecoveredEffect } from '../clips/RecoveredEffect';
import { BossArrivalView } from './BossArrivalView';

/** To be loaded before a battle; what is missing stays blank. */
export const FISHING_WORLD_ANNOUNCEMENT_ASSETS: readonly string[] = [
  ...new Set(Object.values(FISHING_WORLD_ANNOUNCEMENT_ART.sprites).map(({ url }) => url)),
];

type Kind = 'tide' | 'boss';

interface Announcement {
  readonly kind: Kind;
  readonly name: string;
  readonly at: number;
  readonly duration: number;
  readonly view: RecoveredEffect | BossArrivalView;
}

/**
 * Both kinds of view are laid out around their root's origin, so placing the root here centres
 * them.
 */
const CENTRE = { x: 640, y: 360 } as const;

/** Announces tides and bosses over the sea. They never wait for one another; each ends by itself. */
export class FishingWorldAnnouncement {
  /** In the order of their start. */
  private active: Announcement[] = [];
  private disposed = false;

  constructor(readonly parent: SceneNode) {}

  get size(): number {
    return this.active.length;
  }

  get diagnostics() {
    // A view's root may be destroyed from outside and stay listed until the next tick, so it is
    // checked before its visibility counts.
    const active = this.active.map(({ kind, name, at, duration, view }) => ({
      kind,
      name,
      startedAt: at,
      durationMs: duration,
      visible: !view.root.destroyed && view.root.visible,
      ...(view instanceof BossArrivalView && { iconId: view.iconId, paintedParts: view.paintedParts }),
    }));
    return { active, disposed: this.disposed };
  }

  evidence(): unknown {
    return this.diagnostics;
  }

  /** False for a name that has no announcement. */
  play(kind: Kind, name: string, now: number): boolean {
    // With a NaN start the age would be NaN too, never reach the duration, and the announcement
    // would never end.
    if (this.disposed || !Number.isFinite(now)) return false;
    const started = kind === 'tide' ? this.tide(name) : this.boss(name);
    if (!started) return false;
    const { root } = started.view;
    root.name = `fishing-announcement-${kind}-${name}`;
    root.at(CENTRE.x, CENTRE.y);
    this.active.push({ kind, name, at: now, ...started });
    this.tick(now);
    return true;
  }

  private tide(name: string): Pick<Announcement, 'view' | 'duration'> | undefined {
    const { tides, effects } = FISHING_WORLD_ANNOUNCEMENT_ART;
    // Only own keys count: a name such as `toString` would otherwise find a member that every
    // object inherits.
    const key = Object.hasOwn(tides, name) ? tides[name]! : undefined;
    if (key === undefined) return undefined;
    const view = new RecoveredEffect(key, this.parent, FISHING_WORLD_ANNOUNCEMENT_ART);
    return { view, duration: clipSeconds(effects[key]!) * 1000 };
  }

  private boss(name: string): Pick<Announcement, 'view' | 'duration'> | undefined {
    const { bosses, boss } = FISHING_WORLD_ANNOUNCEMENT_ART;
    if (!Object.hasOwn(bosses, name)) return undefined;
    // `bossBlink` fits `blinkTimes` full blinks into `blinkMs`, so the view ends as the last blink
    // is back at its faintest.
    return { view: new BossArrivalView(this.parent, bosses[name]!), duration: boss.blinkMs };
  }

  tick(now: number): void {
    if (this.disposed || !Number.isFinite(now)) return;
    this.active = this.active.filter(({ at, duration, view }) => {
      // Negative when the clock stands before the start; the view is then hidden but kept until
      // its time comes.
      const age = now - at;
      // A view whose root is already destroyed, for instance along with its parent, is dropped
      // early.
      const isOver = age >= duration || view.root.destroyed;
      if (isOver) view.dispose();
      else if (age < 0) view.root.visible = false;
      else view.draw(age / 1000);
      return !isOver;
    });
  }

  clear(): void {
    for (const { view } of this.active) view.dispose();
    this.active = [];
  }

  dispose(): void {
    this.clear();
    this.disposed = true;
  }
}
