import type { Node } from '../../../../../../hosted/engine';
import { JsUtil } from '../../framework/mvc';
import { Logger } from '../../util/Logger';

/** What a target or a bullet does in one phase of its life. Each has one of its own for each phase. */
export interface Strategy {
  enable(node: Node): void;
  /** Seconds of the frame. */
  update?(seconds: number): void;
  /** The phase is over. */
  complete?(): void;
}

interface SystemOptions<Data> {
  readonly keyOf: (data: Data) => number;
  /** The class that the tables name for it. */
  readonly classNameOf: (data: Data) => string | undefined;
  readonly getEntity: (key: number) => Node | undefined;
}

/** Serves one phase of all targets, or of all bullets. */
export class EntitySystem<Data> {
  private readonly strategyMap = new Map<number, Strategy>();

  constructor(private readonly options: SystemOptions<Data>) {}

  setStrategy(data: Data): void {
    const { keyOf, classNameOf } = this.options;
    const key = keyOf(data);
    const name = classNameOf(data);
    if (this.strategyMap.has(key) || !name) return;
    const type = JsUtil.getClassByName<Strategy>(name);
    if (type) this.strategyMap.set(key, new type());
    else Logger.e(`${name} is no class of the game`);
  }

  deleteStrategy(key: number): void {
    this.strategyMap.delete(key);
  }

  enable(key: number): void {
    const node = this.options.getEntity(key);
    if (node) this.strategyMap.get(key)?.enable(node);
  }

  disable(key: number): void {
    this.strategyMap.get(key)?.complete?.();
  }

  updateObject(key: number, seconds: number): void {
    if (this.options.getEntity(key)) this.strategyMap.get(key)?.update?.(seconds);
  }
}
