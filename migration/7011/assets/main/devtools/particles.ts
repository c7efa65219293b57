/* What particles cost. */
import { director, ParticleSystem, type Node } from '../../../../../hosted/engine';
import { ParticleSystemManager } from '../effects/particles';

/** Frames between two looks. */
const EVERY = 10;

let isCounting = false;
let frame = 0;

const manager = () => ParticleSystemManager.getInstance();

export function countParticles(isOn: boolean): void {
  isCounting = isOn;
  manager().setMonitoring(isOn);
  manager().unregisterAllPS();
}

/** The systems that play now, and all their particles; nothing in most frames. */
export function particleLoad(): string | undefined {
  frame = (frame + 1) % EVERY;
  if (!isCounting || frame > 0) return undefined;
  const text = `s:${manager().getActivePSCount()}, p:${manager().getTotalParticleCount()}`;
  // Whatever has come and gone since.
  manager().unregisterAllPS();
  for (const system of director.getScene()?.getComponentsInChildren(ParticleSystem) ?? [])
    manager().registerParticleSystem(system);
  return text;
}

const MANY = 200;

/** What each particle system on and below a node may cost: `console.table(devtools.particlesOf(cc.find('Stage3D')))`. */
export function particlesOf(root: Node) {
  return root.getComponentsInChildren(ParticleSystem).flatMap(({ node, look }) => {
    if (!look) return [];
    const { cap, duration, loop, rate, life, births } = look.art;
    // Half-way through, with an average chance.
    const born =
      births.length > 0 ? cap : rate(0.5, 0.5) * (loop ? life(0.5, 0.5) : Math.min(duration, life(0.5, 0.5)));
    const estimated = Math.min(cap, Math.ceil(born));
    const hints = [
      estimated > MANY && 'many particles',
      estimated === cap && births.length === 0 && 'more are born than may live',
      estimated < cap / 10 && 'allows far more than it needs',
    ];
    return [{ name: node.name, estimated, cap, duration, loop, hints: hints.filter(Boolean).join(', ') }];
  });
}
