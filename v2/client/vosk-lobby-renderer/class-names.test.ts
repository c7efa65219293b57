/*
 * Pins the three ways in which classNameOf arrives at a name, using a tiny engine whose registry
 * is a plain object.
 */
import { expect, test } from 'vitest';
import { classNameOf } from './class-names';
import type { LobbyEngine } from './engine';

test('scripts are known by the name that they are registered under, also where a build has shortened their own', () => {
  const [Look, Logic, Sprite] = [class t {}, class e {}, class n {}];
  // Logic is registered too, but its name isn't among those asked for, so the test expects its own
  // "e".
  const classes: Readonly<Record<string, unknown>> = { PlayAnimation: Look, FishGameLobby: Logic };
  const engine = { Sprite, js: { getClassByName: (name: string) => classes[name] } } as unknown as LobbyEngine;
  const names = [new Look(), new Logic(), new Sprite()].map((each) => classNameOf(engine, each, ['PlayAnimation']));
  expect(names).toEqual(['PlayAnimation', 'e', 'cc.Sprite']);
});
