/*
 * Finds a battle scene's opening emitters and plays them once. Reading takes the named nodes that
 * show and start by themselves, adds up their positions through their parents and turns y
 * downwards. Once textures are added, the class makes a burst for each emitter; draw takes the
 * time since the start and drops a burst that has run out, and dispose destroys those still left.
 */
import type { ParticleParams } from '../../../../client/src/particles/samples';
import type { ParticleBurst } from '../../../../client/src/particles/ParticleBurst';
import type { SceneNode, Texture } from '../../../../engine/index';
import { fieldsOf, numberOr } from '../../../src/packages/model/records';
import { requireValue, type Fields } from '../../../src/primitives';
import { componentsOf, isNode, refOf, resolve, type AssetRef, type Rows } from '../package/rows';
import { drawCoins, MarlCoinParticles } from './coins';
import { componentParams } from './component-params';

export interface AmbientEmitter {
  readonly name: string;
  /** On the battle's layer, y downwards. */
  readonly x: number;
  readonly y: number;
  readonly textureRef: AssetRef;
  readonly params: ParticleParams;
}

const NAMES = ['Bubble02_1', 'Bubble02_2'];

/** The bubbles that rise when a battle begins. */
export function readMarlAmbientEmitters(scene: Rows, height: number): AmbientEmitter[] {
  return scene
    .filter(isNode)
    .filter(({ _name }) => NAMES.includes(String(_name)))
    .flatMap((node) => {
      const component = componentsOf(scene, node).find(({ __type__: type }) => type === 'cc.ParticleSystem');
      const at = placeOf(scene, node);
      // Called without a type, componentsOf also lists what is switched off, hence the test here.
      // An emitter that doesn't play is passed over, while one that plays with unsupported
      // settings makes readEmitter throw.
      if (!component || component._enabled === false || component.playOnLoad === false || !at) return [];
      return [readEmitter(component, String(node._name), at, height)];
    });
}

function readEmitter(component: Fields, name: string, at: { x: number; y: number }, height: number): AmbientEmitter {
  const { _custom, _emitterMode, _duration, _emissionRate, _totalParticles, _sourcePos } = component;
  const textureRef = refOf(component._texture);
  const [duration, emissionRate] = [numberOr(_duration, 0), numberOr(_emissionRate, 0)];
  const isPlain = _custom === true && numberOr(_emitterMode, 0) === 0 && duration > 0 && emissionRate > 0;
  requireValue(isPlain && textureRef !== undefined, `MARL_NATIVE_AMBIENT_EMITTER: ${name}`);
  // The source offset counts upwards like the node's position, so both are taken off the height:
  // 720 - 100 - 20 puts y at 600.
  const { x, y } = fieldsOf(_sourcePos);
  return {
    name,
    x: at.x + numberOr(x, 0),
    y: height - at.y - numberOr(y, 0),
    textureRef,
    params: {
      ...componentParams(component, true),
      maxParticles: numberOr(_totalParticles, 150),
      duration,
      emissionRate,
      blendFuncSource: numberOr(component._srcBlendFactor, 770),
      blendFuncDestination: numberOr(component._dstBlendFactor, 771),
    },
  };
}

/** Where a node stands in the scene; nothing where it, or a node above it, is hidden. */
function placeOf(scene: Rows, node: Fields): { x: number; y: number } | undefined {
  let [x, y] = [0, 0];
  // Adds plain offsets; a parent's scale or rotation isn't counted. The walk ends where a parent
  // link leads to no record.
  for (let above: Fields | undefined = node; above; above = resolve(scene, above._parent)) {
    if (above._active === false) return undefined;
    const at = fieldsOf(above._position);
    x += numberOr(at.x, 0);
    y += numberOr(at.y, 0);
  }
  return { x, y };
}

interface Rising {
  readonly burst: ParticleBurst;
  readonly delay: number;
}

/** Plays each emitter once, from the room's first frame on. */
export class MarlAmbientParticles {
  private rising: Rising[];

  constructor(parent: SceneNode, emitters: readonly (AmbientEmitter & { readonly texture: Texture })[]) {
    this.rising = emitters.map(({ name, x, y, params, texture }) => {
      const { emissionRate = 1, duration = 0, maxParticles = 1 } = params;
      // As many as the emitter releases in its duration, within its capacity: 2 s at 10 a second
      // gives 20 of 150.
      const count = Math.min(maxParticles, Math.floor(duration * emissionRate));
      const burst = new MarlCoinParticles({ params: { ...params, maxParticles: count }, texture }, name).burst();
      parent.add(burst.node).at(x, y);
      burst.node.name = name;
      return { burst, delay: 1000 / emissionRate };
    });
  }

  draw(elapsedMs: number): void {
    this.rising = this.rising.filter(({ burst, delay }) => {
      // The burst starts one interval late: at 10 a second, 1000 / 10 = 100 ms. Until then it is
      // kept but not drawn.
      const age = elapsedMs - delay;
      if (age >= burst.expiry) burst.node.destroy();
      else if (age >= 0) drawCoins(burst, age);
      return age < burst.expiry;
    });
  }

  dispose(): void {
    // The list is emptied first, so a second dispose or a late draw finds nothing to destroy
    // twice.
    for (const { burst } of this.rising.splice(0)) burst.node.destroy();
  }
}
