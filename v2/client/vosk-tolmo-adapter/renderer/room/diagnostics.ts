import type { HostedRoom } from './HostedRoom';

/** Lets whoever looks into a running game read a value from its main component. */
export function showEvidence({ main, undos }: HostedRoom, name: string, read: () => unknown): void {
  Object.defineProperty(main, name, { configurable: true, get: read });
  undos.add(() => Reflect.deleteProperty(main, name));
}
