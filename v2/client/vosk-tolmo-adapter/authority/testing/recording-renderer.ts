import type { TolmoRenderer } from '../../renderer/TolmoRenderer';

export type Call = readonly [name: keyof TolmoRenderer, ...values: unknown[]];

/** A renderer that shows nothing and notes what it is told, in place of the hosted game. `own` answers as the game would. */
export function recordingRenderer(own: Partial<TolmoRenderer> = {}) {
  const calls: Call[] = [];
  const answers: Partial<TolmoRenderer> = { transaction: (work) => work(), canFire: () => true, ...own };
  const renderer = new Proxy(answers, {
    get:
      (_, name: keyof TolmoRenderer) =>
      (...values: never[]) => {
        if (name !== 'transaction' && name !== 'canFire') calls.push([name, ...values]);
        return (answers[name] as ((...given: never[]) => unknown) | undefined)?.(...values);
      },
  }) as TolmoRenderer;
  return { renderer, calls };
}
