import { requireValue } from '../../../src/primitives';
import { replaceMember, withMember } from '../../vosk-page/replace';
import type { Constructor, EngineNode } from '../../vosk-page/game-engine';
import type { LightManager } from '../hosted/lightning';

export interface LightningEffects {
  /** Runs the hosted end of a lightning. The chain that it shows is its own. */
  run<Result>(work: () => Result): Result;
  dispose(): void;
}

type LightManagerClass = Constructor<LightManager> & { getInstance(): LightManager };

/** Game 14003 shows one chain of lightning at a time. Here every chain gets a manager of its own, a copy of the game's. */
export function installTolmoQvLightningEffects(
  lightManager: LightManagerClass,
  cloneNode: (node: EngineNode) => EngineNode,
): LightningEffects {
  const open = new Set<Chain>();
  return {
    run(work) {
      const chain = new Chain(lightManager, cloneNode, () => open.delete(chain));
      open.add(chain);
      try {
        return withMember(lightManager, 'getInstance', () => chain.manager, work);
      } finally {
        if (!chain.isShown) chain.release();
      }
    },
    dispose() {
      for (const chain of open) chain.cancel();
    },
  };
}

class Chain {
  readonly manager: LightManager;
  private readonly node: EngineNode;
  private readonly hide: () => unknown;
  private isReleased = false;
  private isCancelled = false;

  constructor(
    type: LightManagerClass,
    cloneNode: (node: EngineNode) => EngineNode,
    private readonly onRelease: () => void,
  ) {
    const original = type.getInstance();
    const node = cloneNode(original.node);
    node.name = `${original.node.name}-vosk-chain`;
    node.active = false;
    const manager = node.getComponent(type);
    if (!manager) node.destroy();
    requireValue(manager, 'VOSK_LIGHTNING_EFFECT_FACTORY');
    original.node.parent?.addChild(node);
    const { bulletGroupsNode, lightingColumn, lightingPoint } = original;
    Object.assign(manager, { bulletGroupsNode, lightingColumn, lightingPoint });
    this.node = node;
    this.manager = manager;
    this.hide = manager.hideAllObj;
    const show = manager.showLightPositions;
    replaceMember(manager, 'hideAllObj', () => this.release());
    replaceMember(manager, 'showLightPositions', (own, points, done) =>
      show.call(manager, own, points, () => {
        if (!this.isCancelled) done?.();
      }),
    );
  }

  /** Pools are made when a chain is first shown. */
  get isShown(): boolean {
    return Boolean(this.manager.lightingPool);
  }

  /** The game hides a chain that is over. */
  release(): void {
    if (this.isReleased) return;
    this.isReleased = true;
    this.onRelease();
    try {
      if (this.isShown) this.clear();
    } finally {
      this.node.destroy();
    }
  }

  /** Whoever waits for the chain's end isn't told. */
  cancel(): void {
    this.isCancelled = true;
    this.release();
  }

  private clear(): void {
    this.hide.call(this.manager);
    this.manager.lightingPool?.clear();
    this.manager.pointPool?.clear();
  }
}
