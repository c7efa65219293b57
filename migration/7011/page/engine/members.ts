import type { Constructor, PageEngine } from '../../../../v2/client/vosk-page/engine';
import type { Mirror7011Point } from '../../../../v2/src/mirror7011/records';
import type { Point } from '../../../../v2/src/records/geometry';

/*
 * All that this game's pages touch of their engine, be it ours or one that a package brings. Names are the engine's own. What
 * else the pages want they make of it (`tree.ts`, `places.ts`, `build.ts`), or each engine's side does (`EngineSide`).
 */

export type { Constructor };
export type Place = Readonly<Mirror7011Point>;

/** A quaternion. */
export interface Turn extends Place {
  readonly w: number;
}

export interface Size {
  readonly width: number;
  readonly height: number;
}

export interface Colour {
  readonly r: number;
  readonly g: number;
  readonly b: number;
  readonly a: number;
}

/** Y points upwards. */
export interface Node {
  name: string;
  active: boolean;
  /** It and all above it are active, in the running scene. */
  readonly activeInHierarchy: boolean;
  readonly isValid: boolean;
  /** The bit by which cameras know whether they see it. */
  layer: number;
  /** Degrees, anticlockwise. */
  angle: number;
  readonly parent: Node | null;
  readonly children: readonly Node[];
  readonly components: readonly Component[];
  readonly position: Place;
  readonly rotation: Turn;
  readonly scale: Place;
  readonly worldPosition: Place;
  readonly worldRotation: Turn;
  readonly worldScale: Place;
  setPosition(x: number, y: number, z?: number): void;
  setRotation(turn: Turn): void;
  setScale(x: number, y: number, z?: number): void;
  setWorldPosition(place: Place): void;
  /** The last child lies over the others. */
  addChild(node: Node): void;
  removeFromParent(): void;
  getChildByName(name: string): Node | null;
  /** By its class, or by the name under which the game has registered that. */
  getComponent<Type>(type: Constructor<Type> | string): Type | null;
  getComponents<Type>(type: Constructor<Type> | string): Type[];
  addComponent<Type extends object>(type: Constructor<Type>): Type;
  removeComponent(component: Component | null): void;
  destroy(): void;
}

export interface Component {
  readonly node: Node;
  readonly isValid: boolean;
  enabled: boolean;
  destroy(): void;
}

export interface Box extends Component {
  readonly contentSize: Size;
  /** The share of the box that lies left of and below its node. */
  readonly anchorPoint: Point;
  setContentSize(width: number, height: number): void;
}

export interface Camera extends Component {
  projection: number;
  /** Half the height of what is seen without perspective. */
  orthoHeight: number;
  /** Degrees from the lowest to the highest that is seen. */
  readonly fov: number;
  near: number;
  far: number;
  /** Pictures of a higher priority lie above the others. */
  priority: number;
  /** The layers that it sees. */
  visibility: number;
  clearFlags: number;
  /** Fills the picture first. */
  color?: Colour;
  /** Its picture's place, in shares of the whole from the lower left corner. */
  rect: Point & Size;
}

export interface Picture {
  /** Before its clear borders were cut off. */
  readonly originalSize: Size;
  readonly rect: Size;
}

export interface Sprite extends Component {
  spriteFrame: Picture | null;
  sizeMode: number;
}

export interface BitmapFont {
  readonly fntConfig?: {
    readonly fontSize?: number;
    /** By character code. */
    readonly fontDefDictionary?: Readonly<Record<number, { readonly xAdvance: number }>>;
  };
}

export interface Label extends Component {
  string: string;
  font: BitmapFont | null;
  /** Letters of the device, whatever the font is. */
  useSystemFont: boolean;
  fontSize: number;
  lineHeight: number;
  /** Pixels after each letter. */
  spacingX: number;
  isBold: boolean;
  color: Colour;
  overflow: number;
  enableOutline: boolean;
  outlineWidth: number;
  outlineColor: Colour;
}

export interface Clip {
  readonly name: string;
  /** Seconds. */
  readonly duration: number;
  /** Functions of the game's scripts that it calls. */
  readonly events?: readonly unknown[];
}

export interface AnimationState {
  readonly name: string;
  /** Seconds. */
  readonly duration: number;
  speed: number;
  wrapMode: number;
  setTime(seconds: number): void;
  /** Shows the present moment. */
  sample(): void;
}

/** What clips of the game's art call, by name, on the components beside them. */
export interface ClipCalls {
  JumpEvent?(step: unknown): void;
  CoinEvent?(): void;
  criticalEvent?(): void;
  soundEvent?(id: unknown): void;
  startMove?(): void;
  createHammer?(): void;
  playSound?(id: unknown): void;
}

export type ClipEnded = (type: string, state: AnimationState) => void;

export interface Animation extends Component, ClipCalls {
  readonly clips: readonly (Clip | null)[];
  play(name: string): void;
  stop(): void;
  getState(name: string): AnimationState | null;
  addClip(clip: Clip): unknown;
  on(event: string, ended: ClipEnded): void;
  off(event: string, ended: ClipEnded): void;
}

export interface AudioSource extends Component {
  clip: object | null;
  loop: boolean;
  volume: number;
  readonly playing: boolean;
  play(): void;
  stop(): void;
  playOneShot(clip: object, volumeScale: number): void;
}

export interface Particles extends Component {
  readonly loop: boolean;
  readonly isStopped: boolean;
  /** Nothing where particles begin with different ones. */
  startColor: Colour | null;
  play(): void;
  stop(): void;
  /** Takes away what is there now. */
  clear(): void;
}

export interface Button extends Component {
  interactable: boolean;
  /** How it shows that it is pressed. */
  transition: number;
}

export interface PageView extends Component {
  scrollToPage(page: number, seconds: number): void;
}

export interface PickBox extends Component {
  readonly center: Place;
  readonly size: Place;
}

export interface Lines extends Component {
  lineWidth: number;
  strokeColor: Colour;
  clear(): void;
  moveTo(x: number, y: number): void;
  lineTo(x: number, y: number): void;
  close(): void;
  stroke(): void;
}

/** Its places are those of the figure's own node. */
export interface Bone {
  readonly a: number;
  readonly b: number;
  readonly c: number;
  readonly d: number;
  readonly worldX: number;
  readonly worldY: number;
}

export interface Slot {
  readonly bone: Bone;
  readonly color: { a: number };
}

export interface Figure extends Component {
  skeletonData: object | null;
  setAnimation(track: number, name: string, loops: boolean): void;
  addAnimation(track: number, name: string, loops: boolean): void;
  clearTracks(): void;
  setCompleteListener(ended: (() => void) | null): void;
  findBone(name: string): Bone | null | undefined;
  findSlot(name: string): Slot | null | undefined;
  setAttachment(slot: string, picture: string): void;
}

export interface TweenLook {
  readonly easing?: string;
  /** After each frame's change. */
  readonly onUpdate?: () => unknown;
}

export interface Tween {
  to(seconds: number, targets: object, look?: TweenLook): Tween;
  delay(seconds: number): Tween;
  call(run: () => unknown): Tween;
  start(): Tween;
  stop(): Tween;
}

/** What `instantiate` makes nodes of. */
export interface Prefab {
  readonly data: Node;
}

type Loaded<Type> = (error: Error | null, asset: Type) => void;

export interface Bundle {
  load<Type>(path: string, type: Constructor<Type>, done: Loaded<Type>): void;
}

/** The engine's module, "cc". */
export interface Engine extends PageEngine {
  readonly director: PageEngine['director'] & {
    runScene(scene: Node): void;
    on(event: string, run: () => void): void;
    off(event: string, run: () => void): void;
  };
  readonly assetManager: { loadBundle(name: string, done: Loaded<Bundle>): void };
  /** By their names, those of the game included. */
  readonly Layers?: Readonly<Record<string, number>>;
  readonly Node: new (name?: string) => Node;
  readonly Scene: new (name?: string) => Node;
  readonly Prefab: Constructor<Prefab>;
  instantiate(prefab: Prefab): Node;
  readonly Color: new (r: number, g: number, b: number, a?: number) => Colour;
  readonly JsonAsset: Constructor<{ readonly json: unknown }>;
  readonly UITransform: Constructor<Box>;
  readonly UIOpacity: Constructor<Component & { opacity: number }>;
  readonly Canvas: Constructor<Component & { camera?: Camera | null }>;
  readonly Mask: Constructor<Component>;
  readonly Camera: Constructor<Camera> & {
    readonly ProjectionType: { readonly ORTHO: number };
    readonly ClearFlag: { readonly SOLID_COLOR: number; readonly DEPTH_ONLY: number };
  };
  readonly SpriteFrame: Constructor<Picture>;
  readonly Sprite: Constructor<Sprite> & { readonly SizeMode: { readonly CUSTOM: number } };
  readonly BitmapFont: Constructor<BitmapFont>;
  readonly Label: Constructor<Label> & { readonly Overflow: { readonly SHRINK: number } };
  readonly RichText: Constructor<Component & { string: string }>;
  readonly Graphics: Constructor<Lines>;
  readonly Button: Constructor<Button> & { readonly Transition: { readonly SCALE: number } };
  readonly Toggle: Constructor<Button>;
  readonly PageView: Constructor<PageView>;
  readonly AnimationClip: Constructor<Clip> & {
    readonly WrapMode: { readonly Normal: number; readonly Loop: number };
  };
  readonly Animation: Constructor<Animation> & { readonly EventType: { readonly FINISHED: string } };
  readonly AudioClip: Constructor<object>;
  readonly AudioSource: Constructor<AudioSource>;
  readonly ParticleSystem: Constructor<Particles>;
  /** An engine may know no flat ones. */
  readonly ParticleSystem2D?: Constructor<Component & { stopSystem(): void; clear(): void }>;
  readonly MeshRenderer: Constructor<Component>;
  readonly BoxCollider: Constructor<PickBox>;
  readonly Tween: { stopAllByTarget(target: object): void };
  tween(target: object): Tween;
  /** An engine may know no skeletons. */
  readonly sp?: { readonly Skeleton: Constructor<Figure>; readonly SkeletonData: Constructor<object> };
}

/** A finger that has pressed a node. "cancel": it was lifted elsewhere. */
export interface Touch {
  readonly type: 'start' | 'move' | 'end' | 'cancel';
  readonly pointerId: number;
  /** On the flat screen, from its middle. */
  readonly point: Point;
}

/** What isn't alike in all engines. */
export interface EngineSide {
  readonly cc: Engine;
  /** Starts the engine. */
  start(options: Parameters<Engine['game']['init']>[0]): Promise<void>;
  /** Tells a node of the fingers that press it. Nothing below it hears of them. Gives what ends that. */
  onTouch(node: Node, hear: (touch: Touch) => void): () => void;
  /** Lets a plain shape with these words be seen where a node is pressed, for as long as `art` lacks a picture. */
  showPlain(pressed: Node, words?: string, art?: Node): void;
  /** Milliseconds of all frames so far: they rest, with all that moves, while the game is halted. */
  presentationNow(): number;
  /** Lets the picture of the sea go on beside the screen, where the engine can. */
  surround(sea: Picture | Node): void;
}
