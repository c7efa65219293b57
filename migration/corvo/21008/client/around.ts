import { replaceMember } from '../../../../v2/client/vosk-page/replace';
import { DomainError } from '../../../../v2/src/primitives';
import { noteFault, type Faults } from './steps';

type Method = (this: never, ...parameters: never[]) => unknown;
/** The names of an object's methods. */
export type Methods<Target> = { [Name in keyof Target]-?: Target[Name] extends Method ? Name : never }[keyof Target];
type Given<Target, Name extends keyof Target> = Target[Name] extends (...parameters: infer All) => unknown
  ? All
  : never;
type Result<Target, Name extends keyof Target> = Target[Name] extends (...parameters: never[]) => infer One
  ? One
  : never;

/** Does something in place of a method, which it is given to call: with parameters of its own, or with those of the call. */
export type Instead<Target, Name extends keyof Target> = (
  self: Target,
  original: (...others: Given<Target, Name> | []) => Result<Target, Name>,
  ...parameters: Given<Target, Name>
) => Result<Target, Name>;

/**
 * Puts ours around one of the game's methods, where it has that one. Returns what takes it away again. What fails in ours is
 * noted, and the game goes on as if it weren't there; only what we refuse the game, and its own errors, reach it.
 */
export function around<Target extends object, Name extends Methods<Target>>(
  target: Target,
  name: Name,
  instead: Instead<Target, Name>,
  faults: Faults,
): (() => void) | undefined {
  type Outcome = { result?: Result<Target, Name>; error?: unknown };
  const before = target[name] as ((this: Target, ...given: unknown[]) => Result<Target, Name>) | undefined;
  if (typeof before !== 'function') return undefined;
  function changed(this: Target, ...given: unknown[]): Result<Target, Name> {
    const outcomes: Outcome[] = [];
    const original = (...others: unknown[]) => {
      const outcome: Outcome = {};
      outcomes.push(outcome);
      try {
        return (outcome.result = before!.apply(this, others.length > 0 ? others : given));
      } catch (error) {
        outcome.error = error;
        throw error;
      }
    };
    try {
      return instead(this, original, ...(given as Given<Target, Name>));
    } catch (error) {
      const [own] = outcomes;
      if (error instanceof DomainError || (own && own.error === error)) throw error;
      noteFault(faults, error);
      return own ? own.result! : original();
    }
  }
  return replaceMember(target, name, changed as Target[Name]);
}
