/*
 * Plays recorded keyframe clips on scene nodes. Starting a clip adds a run to a list; a tick then
 * turns the clock into clip time, samples the run's tracks and writes the values to the nodes they
 * name. Finished runs stay in the list and write their last pose again on each tick, and where two
 * runs drive the same property the later one wins. Picture keys and widget margins go through
 * RecordedNodes, which knows the records of the nodes.
 */
import type { SceneNode } from '../../../../engine/index';
import { FISHING_ORIGINAL_HALL } from '../../shared/hall/fishingOriginalHall';
import type { OriginalNodeClip, OriginalNodeTrack, OriginalTrackValue } from '../../shared/records/look';
import { atMargin, type Margin } from './node-layout';
import type { RecordedNodes } from './RecordedNodes';

interface ClipRun {
  readonly node: SceneNode;
  readonly clip: OriginalNodeClip;
  readonly startedAt: number;
  readonly loops: boolean;
}

const MARGINS: ReadonlySet<string> = new Set<Margin>(['left', 'right', 'top', 'bottom']);
const isMargin = (property: string): property is Margin => MARGINS.has(property);

/** The recorded motions of the hall's nodes. */
export class HallClips {
  private runs: ClipRun[] = [];

  constructor(private readonly nodes: RecordedNodes) {}

  /** Starts a clip of the hall's table. Without `loops` it holds its last pose. */
  start(node: SceneNode, id: string, now: number, loops = false): void {
    // An id that the table lacks is passed over. A second start of the same clip adds a second
    // run, so callers that want one only ask `has` first.
    const clip = FISHING_ORIGINAL_HALL.animations[id];
    if (clip) this.runs.push({ node, clip, startedAt: now, loops });
  }

  has(node: SceneNode, id: string): boolean {
    const clip = FISHING_ORIGINAL_HALL.animations[id];
    return this.runs.some((run) => run.node === node && run.clip === clip);
  }

  tick(now: number): void {
    for (const { node, clip, startedAt, loops } of this.runs) {
      // Runs of destroyed nodes are skipped here but stay in the list until `clear`.
      if (node.destroyed) continue;
      const elapsed = ((now - startedAt) / 1000) * clip.speed;
      // With speed 1 and a duration of 2 s, a moment 5 s after the start gives 1 for a loop and 2
      // for a clip that plays once.
      const time = loops ? elapsed % clip.duration : Math.min(elapsed, clip.duration);
      for (const track of clip.tracks) {
        const target = follow(node, track.target);
        const value = sampleTrack(track, time);
        if (target && value !== undefined) this.apply(target, track, value);
      }
    }
  }

  clear(): void {
    this.runs = [];
  }

  private apply(node: SceneNode, { component, property }: OriginalNodeTrack, value: OriginalTrackValue): void {
    if (component === 'cc.Widget') {
      if (typeof value === 'number' && isMargin(property)) this.setMargin(node, property, value);
    } else if (typeof value === 'number') {
      // Opacity is recorded from 0 to 255. Numbers have to be dealt with before the `in` test
      // below, which throws on a primitive.
      if (property === 'opacity') node.alpha = value / 255;
      else if (property === 'scaleX' || property === 'scaleY' || property === 'rotation') node[property] = value;
    } else if ('__uuid__' in value) {
      const spec = this.nodes.specOf(node);
      if (spec && property === 'spriteFrame') this.nodes.draw(node, spec, value.__uuid__);
    } else if (property === 'position') {
      // Records count y upwards, nodes count it downwards.
      node.at(value[0], -value[1]);
    }
  }

  private setMargin(node: SceneNode, edge: Margin, margin: number): void {
    if (!node.parent || !this.nodes.specOf(node)) return;
    // Takes the sizes that both nodes have now, since alignment may have stretched them.
    const place = atMargin(edge, margin, this.nodes.boxOf(node), this.nodes.boxOf(node.parent));
    if (edge === 'left' || edge === 'right') node.x = place;
    else node.y = -place;
  }
}

/** The node that child names parted by "/" lead to. */
function follow(node: SceneNode, path: string): SceneNode | undefined {
  // Empty names are skipped, so an empty path gives the node itself; a missing child makes the
  // whole result undefined.
  let at: SceneNode | undefined = node;
  for (const name of path.split('/')) if (name) at = at?.child(name);
  return at;
}

/** The track's value at a moment of the clip; nothing before its first key. */
export function sampleTrack({ keys }: OriginalNodeTrack, time: number): OriginalTrackValue | undefined {
  // Of several keys on one frame the last counts. With no key reached the index is -1, and
  // `keys[-1]` is undefined.
  const index = keys.findLastIndex(({ frame }) => frame <= time);
  const low = keys[index];
  if (!low) return undefined;
  const high = keys[index + 1] ?? low;
  // On the last key `high` is `low`, and the zero avoids dividing 0 by 0. Between 100 at 0 s and
  // 200 at 0.5 s, a time of 0.25 s gives a share of 0.5 and the value 150.
  const share = high.frame === low.frame ? 0 : (time - low.frame) / (high.frame - low.frame);
  const between = (from: number, to: unknown) => (typeof to === 'number' ? from + (to - from) * share : from);
  const [from, to] = [low.value, high.value];
  if (typeof from === 'number') return between(from, to);
  if ('__uuid__' in from) return from;
  // If the next key is no pair, both ends are undefined and `between` holds the earlier position.
  const [toX, toY] = Array.isArray(to) ? (to as readonly unknown[]) : [];
  return [between(from[0], toX), between(from[1], toY)];
}
