/*
 * Writes a sky prefab in which one star stands twice with different changes, then reads it back
 * from a bundle and compares what the two copies became.
 */
import { expect, test } from 'vitest';
import { change, identified, named, nested } from '../../../v2/src/packages/model/testing/prefab-parts';
import { BundleWriter, component, node, vec3 } from '../../../v2/src/packages/write';
import { instantiate, Prefab, type Component } from '..';
import { registerEngineClasses } from '../classes';
import { openWritten } from '../testing/written-bundle';

test('a prefab stands in another one, as often as it is wanted and changed each time', async () => {
  registerEngineClasses();
  const bundle = new BundleWriter('stars');
  const light = identified('light', component('Light', { colours: ['red', 'blue'], power: 1 }));
  const ray = named('ray', node('Ray', { components: [light] }));
  const star = bundle.prefab('star', named('root', node('Star', { children: [ray] })));
  // Each change names an id given above, a path of written field names and a value. The path
  // `colours`, `0` replaces the first entry, so red and blue become green and blue.
  const places = [
    nested(star, [change('root', ['_name'], 'First'), change('light', ['colours', '0'], 'green')]),
    nested(star, [change('root', ['_lpos'], vec3(7, 8, 9)), change('ray', ['_active'], false)]),
  ];
  bundle.prefab('sky', node('Sky', { children: places }));

  const sky = instantiate(await (await openWritten(bundle)).read('sky', Prefab));
  type Light = Component & { readonly colours: readonly string[]; readonly power: number };
  const seen = sky.children.map((each) => {
    const { colours, power } = each.getComponentInChildren<Light>('Light')!;
    return [each.name, each.position.x, each.children[0]!.active, colours, power];
  });
  // The second star must still be red: a change written into the shared list, rather than into a
  // copy of it, would show here. Its x of 7 comes from the changed `_lpos`.
  expect(seen).toEqual([
    ['First', 0, true, ['green', 'blue'], 1],
    ['Nested', 7, false, ['red', 'blue'], 1],
  ]);
});
