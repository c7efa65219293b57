import type { Point, SceneNode } from '../../../../../engine/index';
import { isPoint } from '../../../../src/vosk/numbers';
import type { VoskSceneProjectile } from '../../../../src/vosk/records';
import { drawVoskArt } from '../../art';
import { effectNode } from '../../art/effects/room-effect';
import type { VoskWeaponArt } from '../../art/room/weapon-art';
import { clamp, STAGE } from '../../art/stage';
import { place, PondView } from '../stage/PondView';

export interface VoskProjectile {
  readonly node: SceneNode;
  shot: VoskSceneProjectile;
  /** When it was at `position`, on the device's steady clock. */
  born: number;
  position: Point;
  /** Its launch has been seen and heard. */
  confirmed: boolean;
}

/** A shot flies on alone for no longer than this; one that follows its fish for less. */
const LONGEST_GUESS_MS = { none: 350, 'pelko-homing': 100 } as const;

export const shotKey = ({ sessionId, bulletId }: Pick<VoskSceneProjectile, 'sessionId' | 'bulletId'>): string =>
  `${sessionId}:${bulletId}`;

/** The shots in flight. */
export class Shots {
  private readonly flying = new Map<string, VoskProjectile>();

  constructor(
    private readonly layer: SceneNode,
    private readonly weapons: ReadonlyMap<number, VoskWeaponArt>,
  ) {}

  /** Follows a state of the room. Shots whose launch nobody saw are just there. */
  install(rows: readonly VoskSceneProjectile[], now: number): void {
    const present = new Set<string>();
    for (const row of rows) {
      if (!isPoint(row.position) || !isPoint(row.direction)) continue;
      const key = shotKey(row);
      present.add(key);
      const known = this.flying.get(key);
      if (!known) {
        this.add(row, now);
        continue;
      }
      Object.assign(known, { shot: row, position: row.position, born: now });
      turn(known);
    }
    for (const [key, { node }] of this.flying) {
      if (present.has(key)) continue;
      node.destroy();
      this.flying.delete(key);
    }
  }

  /** Nothing for a shot that can't be drawn. */
  add(shot: VoskSceneProjectile, now: number): VoskProjectile | undefined {
    const key = shotKey(shot);
    const known = this.flying.get(key);
    const art = this.weapons.get(shot.weaponLevel);
    if (known || !art) return known;
    const picture = (shot.attackMode && art.net) || art.bullet;
    const node = place(
      effectNode(this.layer, '', (each) => drawVoskArt(each, picture)),
      shot.position,
    );
    const projectile = { node, shot, born: now, position: shot.position, confirmed: false };
    turn(projectile);
    this.flying.set(key, projectile);
    return projectile;
  }

  remove(shot: Pick<VoskSceneProjectile, 'sessionId' | 'bulletId'>): void {
    const key = shotKey(shot);
    this.flying.get(key)?.node.destroy();
    this.flying.delete(key);
  }

  tick(now: number): void {
    for (const { node, shot, born, position } of this.flying.values()) {
      const { direction, speed, lockMode } = shot;
      const way = (speed * clamp(now - born, 0, LONGEST_GUESS_MS[lockMode])) / 1000;
      node.at(position.x + direction.x * way, STAGE.height - position.y - direction.y * way);
    }
  }
}

/** A shot looks where it flies; a net that marks a place lies still. */
function turn({ node, shot }: VoskProjectile): void {
  if (!shot.attackMode) node.rotation = PondView.heading(shot.direction);
}
