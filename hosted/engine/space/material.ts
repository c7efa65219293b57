import { Material as Surface, type Texture } from '../../../engine/index';
import { jointed, lookMaterial, PICTURE, PLACED, plainLook, surfaceShader, type Look } from '../../../models';
import type { M7011ParticleMaterialSpec } from '../../../v2/src/packages/model/material/particle-material';
import { Asset } from '../assets/asset';
import type { Color, XYZW } from '../math';

type Value = number | readonly number[] | Readonly<Color> | Readonly<XYZW>;

/** Properties that vertices need too, by the names that packages have for them. */
const SHARED: Readonly<Record<string, string>> = { tilingOffset: 'u_tiling' };

const BENT = jointed(PLACED);

/** How the surface of meshes looks. All renderers that name one share it. */
export class Material extends Asset {
  /** Of one that is made for particles. */
  particles: M7011ParticleMaterialSpec | undefined;
  particlePicture: Texture | undefined;
  #look = plainLook();
  /** The stage's side of it. */
  drawn: Surface = lookMaterial(this.#look, PLACED);
  #bent: Surface | undefined;

  /** The same for meshes that the graphics card bends. */
  get bent(): Surface {
    if (this.#bent) return this.#bent;
    const { name, fragment, state } = this.#look;
    const { numbers, textures } = this.drawn;
    return (this.#bent = Object.assign(new Surface(surfaceShader(name, fragment, BENT), numbers, textures), { state }));
  }

  take(look: Look): this {
    this.#look = look;
    this.#bent = undefined;
    this.drawn = lookMaterial(look, PLACED);
    return this;
  }

  /** One that looks the same and changes by itself. */
  copy(): Material {
    const copy = new Material().take(this.#look);
    copy.name = this.name;
    for (const [name, values] of this.#numbers) copy.#numbers.set(name, values.slice());
    return copy;
  }

  get picture(): Texture | undefined {
    return this.drawn.textures.get(PICTURE);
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

  get #numbers(): Map<string, Float32Array> {
    return this.drawn.numbers;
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
