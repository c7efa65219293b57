/*
 * Checks that layers can be hidden when the build flag is the boolean true, and not when it is
 * absent or the string 'true'.
 */
import { afterEach, expect, test, vi } from 'vitest';

afterEach(() => vi.unstubAllGlobals());

test.each([
  { flag: undefined, hides: false },
  { flag: 'true', hides: false },
  { flag: true, hides: true },
])('a build with the flag $flag hides layers: $hides', async ({ flag, hides }) => {
  // DIAGNOSTIC is worked out once, as the module loads, so each case needs a fresh import after
  // its flag is set.
  vi.resetModules();
  if (flag !== undefined) vi.stubGlobal('TIDEWYN_7011_LAYER_DIAGNOSTIC', flag);
  const { hideGroup, m7011DepthOutputShown, m7011LayerShown } = await import('./layers');
  hideGroup('coins');
  expect([m7011LayerShown('coins'), m7011LayerShown('flow'), m7011LayerShown(undefined)]).toEqual([!hides, true, true]);
  hideGroup('allscene');
  expect(m7011DepthOutputShown()).toBe(!hides);
});
