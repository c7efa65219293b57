import { CORVO_SOURCE_UI_ANCHORS } from '../../../../../v2/src/mirror-corvo/plane';
import type { Point } from '../../../../../v2/src/records/geometry';
import { around, type Instead } from '../around';
import type { Bone, EngineNode, Figure, SkeletonComponent } from '../engine';
import type { GuideGroup } from '../modules';
import { placeOf } from '../nodes';
import type { HostedGame } from '../page';
import type { Faults } from '../steps';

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

type FindButton = (name: ButtonName) => EngineNode | undefined;

/** Bends the guide's figure so that its arrows still point at buttons that have moved. */
export class GuideBones {
  private readonly bound = new Map<Figure, () => void>();
  /** Figures that were recorded beforehand, with how. */
  private readonly recorded = new Map<SkeletonComponent, number>();

  constructor(
    private readonly game: HostedGame,
    private readonly faults: Faults,
  ) {}

  get count(): number {
    return this.bound.size;
  }

  bind({ _guideNode: node }: GuideGroup, buttonOf: FindButton): void {
    const type = this.game.engine?.sp?.Skeleton;
    const component = type && node?.isValid ? node.getComponent(type) : undefined;
    if (!node || !component) return;
    this.playLive(component);
    const { skeleton } = component;
    if (!skeleton || this.bound.has(skeleton)) return;
    const bend: Instead<Figure, 'updateWorldTransform'> = (_, original) => {
      const moved = this.moves(node, buttonOf).flatMap(([names, by]) =>
        names.map((name) => shiftBone(skeleton, name, by)),
      );
      try {
        original();
      } finally {
        // The clip's own values stay as they are.
        for (const restore of moved) restore();
      }
    };
    const restore = around(skeleton, 'updateWorldTransform', bend, this.faults);
    if (restore) this.bound.set(skeleton, restore);
  }

  /** Poses that were recorded beforehand can't be bent. */
  private playLive(component: SkeletonComponent): void {
    const { animationCacheMode: mode } = component;
    const live = this.game.engine!.sp!.Skeleton.AnimationCacheMode?.REALTIME ?? 0;
    if (mode === undefined || mode === live) return;
    if (!this.recorded.has(component)) this.recorded.set(component, mode);
    component.animationCacheMode = live;
  }

  /** By how much bones have to move, in the figure's own space. */
  private moves(guide: EngineNode, buttonOf: FindButton) {
    const moves: (readonly [bones: readonly string[], by: Point])[] = [];
    const add = (bones: readonly string[], from: Point | undefined, to: EngineNode | undefined) => {
      const at = guide.isValid && from && to && placeOf(to);
      if (!at) return;
      const [source, target] = [from, at].map(({ x, y }) => {
        const own = guide.convertToNodeSpaceAR({ x, y, z: 0 });
        return { x: own.x, y: own.y };
      }) as [Point, Point];
      moves.push([bones, { x: target.x - source.x, y: target.y - source.y }]);
    };
    for (const [button, bones] of POINTERS) add(bones, CORVO_SOURCE_UI_ANCHORS[button], buttonOf(button));
    const user = this.game.proxy('PlayersProxy')?.user;
    if (user) add(FORT_BONES, SOURCE_FORTS[this.placeOfUser()], user.fortComponent.node);
    return moves;
  }

  /** The own seat's place on the screen. */
  private placeOfUser(): number {
    const { user, _nodeChildren: seats = [] } = this.game.proxy('PlayersProxy')!;
    const place = seats.indexOf(user!.node);
    if (place >= 0) return place;
    return this.game.proxy('GameDataProxy')?.mirror ? (user!.location + 2) % SOURCE_FORTS.length : user!.location;
  }

  dispose(): void {
    for (const restore of this.bound.values()) restore();
    this.bound.clear();
    for (const [component, mode] of this.recorded) if (component.isValid) component.animationCacheMode = mode;
    this.recorded.clear();
  }
}

/** Moves a bone for one pose. Gives what puts it back. */
function shiftBone(skeleton: Figure, name: string, { x, y }: Point): () => void {
  const bone = skeleton.findBone(name);
  const parent: Bone | null | undefined = bone?.parent;
  if (!bone || !parent) return () => {};
  parent.updateWorldTransform?.();
  const { a, b, c, d } = parent;
  const size = a * d - b * c;
  if (!(Math.abs(size) >= FLAT)) return () => {};
  const before = { x: bone.x, y: bone.y };
  bone.x += (d * x - b * y) / size;
  bone.y += (a * y - c * x) / size;
  return () => Object.assign(bone, before);
}
