/*
 * Loads a prefab with two scripts that were not registered, copies it and checks that their names,
 * values and links are kept, though no new component can be made by such a name.
 */
import { expect, test } from 'vitest';
import { BundleWriter, component, node, vec3 } from '../../../v2/src/packages/write';
import { classNameOf, instantiate, Node, Prefab, registerClass, Scene, type Component } from '..';
import { registerEngineClasses } from '../classes';
import { openWritten } from '../testing/written-bundle';

test('a script that the page lacks stays as a record, whose links lead into each copy', async () => {
  registerEngineClasses();
  const anchor = node('BlueAnchor');
  const marks = component('BowlLayer', { blue: anchor, key: 711, size: vec3(1, 2, 3) });
  const other = component('Marked', { layer: marks });
  const bundle = new BundleWriter('marks');
  bundle.prefab('stage', node('stage', { components: [marks, other], children: [anchor] }));
  const { data } = await (await openWritten(bundle)).read('stage', Prefab);

  const copy = instantiate(data);
  new Scene().addChild(copy);
  const found = copy.getComponent<Component & { blue: Node; key: number; size: object }>('BowlLayer')!;
  // `toEqual` compares fields and not classes, so a vector passes for the plain record.
  expect([classNameOf(found), found.key, found.size]).toEqual(['BowlLayer', 711, { x: 1, y: 2, z: 3 }]);
  // The link has to lead to the anchor of this copy, not to that of the prefab's own tree.
  expect(found.blue).toBe(copy.findByName('BlueAnchor'));
  expect(copy.getComponent<{ layer: unknown }>('Marked')!.layer).toBe(found);
  found.destroy();
  expect(copy.components).toHaveLength(1);
  // It has no class to make more of.
  expect(() => copy.addComponent('BowlLayer')).toThrow('HOSTED_CLASS_MISSING: BowlLayer');
  // Now the name has a class, but one that is no component, so adding it must still fail.
  registerClass('Node', Node);
  expect(() => copy.addComponent('Node')).toThrow('HOSTED_CLASS_MISSING');
});
