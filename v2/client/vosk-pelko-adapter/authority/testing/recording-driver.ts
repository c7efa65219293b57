import type { PelkoDriver } from '../../renderer/PelkoDriver';

export type Call = readonly [name: keyof PelkoDriver, ...values: unknown[]];

/** What the driver may lack. */
const OPTIONAL: readonly unknown[] = ['toMouse', 'toPath', 'toLockPath', 'isAutomatic'];

/** A driver that shows nothing and notes what it is told, in place of the hosted game. `own` answers as the game would. */
export function recordingDriver(own: Partial<PelkoDriver> = {}) {
  const calls: Call[] = [];
  const answers: Partial<PelkoDriver> = { canFire: () => true, ...own };
  const driver = new Proxy(answers, {
    get(_, name: keyof PelkoDriver) {
      const answer = answers[name] as ((...given: unknown[]) => unknown) | undefined;
      if (OPTIONAL.includes(name) || name === 'canFire') return answer;
      return (...values: unknown[]) => {
        calls.push([name, ...values]);
        return answer?.(...values);
      };
    },
  }) as PelkoDriver;
  return { driver, calls };
}
