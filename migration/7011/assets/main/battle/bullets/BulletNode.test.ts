/*
 * Checks that dressBullet switches extra effects by owner and by setting, also on a node that it
 * has dressed before.
 */
import { expect, test, vi } from 'vitest';
import { Node } from '../../../../../../hosted/engine';
import { ExComponent, ExCtrlProxy } from '../../effects/sea/extras';
import type { BulletTableData } from '../../tables/records/bullets';
import { dressBullet } from './BulletNode';

test('bullets are decorated while the player wants extra effects, and those of others never are', () => {
  let isOn = true;
  // Reads isOn at each call, so changing the variable later acts like the player changing the
  // setting.
  vi.spyOn(ExCtrlProxy, 'getInstance').mockReturnValue({ canPerformEx: () => isOn } as ExCtrlProxy);
  const [bullet, looks, sparks] = ['bullet', 'looks', 'EX'].map((name) => new Node(name)) as [Node, Node, Node];
  bullet.addChild(looks);
  // Two levels below the bullet, so looking through its direct children would not find the effect.
  looks.addChild(sparks);
  sparks.addComponent(ExComponent);
  const isDecorated = (isSelf: boolean) => {
    dressBullet(bullet, isSelf, { scale: 1, otherScale: 1 } as BulletTableData);
    return sparks.active;
  };
  // The same node serves one player after the other.
  expect([isDecorated(true), isDecorated(false), isDecorated(true)]).toEqual([true, false, true]);
  isOn = false;
  expect(isDecorated(true)).toBe(false);
});
