import { replaceMember } from '../../../../v2/client/vosk-page/replace';
import { CORVO_SOURCE_UI_ANCHORS } from '../../../../v2/src/mirror-corvo/plane';
import type { Point } from '../../../../v2/src/records/geometry';
import type { Bone, Skeleton } from '../../../../v2/src/skeleton';
import type { Node } from '../../../../hosted/engine';
import type { GuideGroupComponent } from '../game/hud/help';
import type { HostedGame } from './page';

type ButtonName = keyof typeof CORVO_SOURCE_UI_ANCHORS;

/** The bones of the guide's figure that point at a button, with what they say of it. */
const POINTERS: readonly (readonly [button: ButtonName, bones: readonly string[]])[] = [
  ['SwitchSystemGroupBtn', ['guide001', 'text004']],
  ['AutoPlayBtn', ['guide', 'text002']],
  ['LockFishBtn', ['guide - copy', 'text003']],
  ['ExtraBetLevel2Btn', ['guide003', 'text005']],
];
const FORT_BONES = ['arrow', 'text001', 'arrow - copy', 'text001 - copy'];
/** Where the figure takes the own cannon to be, by the seat's place on the screen. */
const SOURCE_FORTS: readonly Point[] = [
  { x: 284.611, y: 62 },
  { x: 675.37, y: 62 },
  { x: 285.548, y: 478 },
  { x: 674.975, y: 478 },
];
const FLAT = 1e-8;

/** Bends the guide's figure so that its arrows still point at buttons that have moved. */
export class GuideBones {
  private readonly bound = new Map<Skeleton, () => void>();

  constructor(private readonly game: HostedGame) {}

  get count(): number {
    return this.bound.size;
  }

  bind({ _guideNode: node }: GuideGroupComponent, buttonOf: (name: ButtonName) => Node | undefined): void {
    const skeleton = node.getComponent(this.game.engine!.sp.Skeleton)?.skeleton;
    if (!skeleton || this.bound.has(skeleton)) return;
    const { updateWorldTransform } = skeleton;
    const bent = () => {
      const moved = this.moves(node, buttonOf).flatMap(([names, by]) =>
        names.map((name) => shiftBone(skeleton, name, by)),
      );
      try {
        updateWorldTransform.call(skeleton);
      } finally {
        // The clip's own values stay as they are.
        for (const restore of moved) restore();
      }
    };
    this.bound.set(skeleton, replaceMember(skeleton, 'updateWorldTransform', bent));
  }

  /** By how much bones have to move, in the figure's own space. */
  private moves(guide: Node, buttonOf: (name: ButtonName) => Node | undefined) {
    const moves: (readonly [bones: readonly string[], by: Point])[] = [];
    const add = (bones: readonly string[], from: Point | undefined, to: Node | undefined) => {
      if (!guide.isValid || !from || !to) return;
      const { x, y } = to.getWorldPosition();
      const [source, target] = [guide.fromWorld({ ...from }), guide.fromWorld({ x, y })];
      moves.push([bones, { x: target.x - source.x, y: target.y - source.y }]);
    };
    for (const [button, bones] of POINTERS) add(bones, CORVO_SOURCE_UI_ANCHORS[button], buttonOf(button));
    const players = this.game.proxy('PlayersProxy');
    const { user } = players ?? {};
    if (user) add(FORT_BONES, SOURCE_FORTS[players!._nodeChildren.indexOf(user.node)], user.fortComponent.node);
    return moves;
  }

  dispose(): void {
    for (const restore of this.bound.values()) restore();
    this.bound.clear();
  }
}

/** Moves a bone for one pose. Gives what puts it back. */
function shiftBone(skeleton: Skeleton, name: string, { x, y }: Point): () => void {
  const bone = skeleton.findBone(name);
  const parent: Bone | null | undefined = bone?.parent;
  if (!bone || !parent) return () => {};
  const { a, b, c, d } = parent;
  const size = a * d - b * c;
  if (!(Math.abs(size) >= FLAT)) return () => {};
  const before = { x: bone.x, y: bone.y };
  bone.x += (d * x - b * y) / size;
  bone.y += (a * y - c * x) / size;
  return () => Object.assign(bone, before);
}
