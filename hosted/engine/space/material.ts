import {
  Material as Surface,
  surfaceState,
  type RenderState,
  type SurfaceCodes,
  type Texture,
} from '../../../engine/index';
import type { M7011ParticleMaterialSpec } from '../../../v2/src/packages/model/material/particle-material';
import { Asset } from '../assets/asset';
import type { Color, XYZW } from '../math';
import { PLAIN, solidShader } from './shaders';

/** What a material is before any of its properties change. */
export interface Look {
  /** The fragment stage, and a name that no other one has. */
  readonly name: string;
  readonly fragment: string;
  readonly state: RenderState;
  readonly numbers: Readonly<Record<string, readonly number[]>>;
  readonly textures?: Readonly<Record<string, Texture | undefined>>;
}

const OPAQUE: SurfaceCodes = { test: true, write: true, compare: 1, cull: 2 };

/** A white surface without light. */
export const plainLook = (state: SurfaceCodes = OPAQUE, numbers: Look['numbers'] = {}): Look => ({
  name: 'plain',
  fragment: PLAIN,
  state: surfaceState(state),
  numbers: {
    mainColor: [1, 1, 1, 1],
    alphaThreshold: [-1],
    u_tiling: [1, 1, 0, 0],
    u_scroll: [0, 0],
    u_opaque: [state.blend ? 0 : 1],
    u_vertexColors: [0],
    ...numbers,
  },
});

type Value = number | readonly number[] | Readonly<Color> | Readonly<XYZW>;

/** Properties that vertices need too, by the names that packages have for them. */
const SHARED: Readonly<Record<string, string>> = { tilingOffset: 'u_tiling' };

/** How the surface of meshes looks. All renderers that name one share it. */
export class Material extends Asset {
  /** Of one that is made for particles. */
  particles: M7011ParticleMaterialSpec | undefined;
  particlePicture: Texture | undefined;
  #look = plainLook();
  #numbers = new Map<string, Float32Array>();
  #textures = new Map<string, Texture>();
  /** By the number of joints that bend the mesh. */
  readonly #drawn = new Map<number, Surface>();

  constructor() {
    super();
    this.take(this.#look);
  }

  take(look: Look): this {
    this.#look = look;
    this.#drawn.clear();
    this.#numbers = new Map(Object.entries(look.numbers).map(([name, values]) => [name, Float32Array.from(values)]));
    this.#textures.clear();
    for (const [name, texture] of Object.entries(look.textures ?? {})) if (texture) this.#textures.set(name, texture);
    return this;
  }

  /** One that looks the same and changes by itself. */
  copy(): Material {
    const copy = new Material().take(this.#look);
    copy.name = this.name;
    for (const [name, values] of this.#numbers) copy.#numbers.set(name, values.slice());
    for (const [name, texture] of this.#textures) copy.#textures.set(name, texture);
    return copy;
  }

  /** Whether what lies behind is seen through it. */
  get isClear(): boolean {
    return this.#look.state.blending !== undefined;
  }

  /** Numbers, vectors and colours, by the names that the material's effect has for them. */
  setProperty(name: string, value: Value): void {
    const numbers = numbersOf(value);
    for (const each of [name, SHARED[name]]) {
      const known = each === undefined ? undefined : this.#numbers.get(each);
      if (known) known.set(numbers.slice(0, known.length));
      else if (each !== undefined) this.#numbers.set(each, Float32Array.from(numbers));
    }
  }

  /** The numbers of a property as they are now, colours from 0 to 1. */
  getProperty(name: string): readonly number[] | null {
    const numbers = this.#numbers.get(SHARED[name] ?? name);
    return numbers ? Array.from(numbers) : null;
  }

  /** Changes one number of a property, as clips do. */
  setNumber(name: string, place: number, value: number): void {
    const numbers = this.#numbers.get(SHARED[name] ?? name);
    if (numbers && place < numbers.length) numbers[place] = value;
  }

  /** The stage's side of it. */
  drawn(joints: number): Surface {
    let surface = this.#drawn.get(joints);
    if (!surface) {
      const { name, fragment, state } = this.#look;
      surface = new Surface(solidShader(name, fragment, joints), this.#numbers, this.#textures);
      surface.state = state;
      this.#drawn.set(joints, surface);
    }
    return surface;
  }
}

function numbersOf(value: Value): readonly number[] {
  if (typeof value === 'number') return [value];
  if ('r' in value) return [value.r / 255, value.g / 255, value.b / 255, value.a / 255];
  if ('x' in value) return [value.x, value.y, value.z, value.w];
  return value;
}

/** Of renderers that name none. */
export const PLAIN_MATERIAL = new Material();
