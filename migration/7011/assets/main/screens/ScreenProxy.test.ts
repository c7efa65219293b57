/*
 * Runs a small part through several orders of scene and layer steps and compares what its begin
 * and end were told. Rows name the steps by their keys.
 */
import { expect, test } from 'vitest';
import { ScreenProxy } from './ScreenProxy';

const steps = {
  enable: (part: Part) => part.enable(),
  disable: (part: Part) => part.disable(),
  old: (part: Part) => part.setLayer('old'),
  new: (part: Part) => part.setLayer('new'),
  oldGone: (part: Part) => part.onLayerDestroy('old'),
};

class Part extends ScreenProxy<string> {
  static override readonly NAME = 'Part';
  readonly told: string[] = [];
  protected begin(layer: string): void {
    this.told.push(layer);
  }
  protected override end(): void {
    this.told.push('end');
  }
}

// The second disable adds no 'end', because the part is no longer active by then. In the last row
// oldGone leaves 'new' in place, as it is a different layer.
test.each([
  { why: 'the scene comes first', order: ['enable', 'old'], told: ['old'] },
  { why: 'the layer comes first', order: ['old', 'enable'], told: ['old'] },
  { why: 'the scene begins anew', order: ['old', 'enable', 'enable'], told: ['old', 'old'] },
  { why: 'the scene is left', order: ['old', 'enable', 'disable', 'disable'], told: ['old', 'end'] },
  { why: 'its layer has gone', order: ['old', 'oldGone', 'enable'], told: [] },
  { why: 'the last layer goes after the next has come', order: ['old', 'new', 'oldGone', 'enable'], told: ['new'] },
] as const)('a part works as soon as scene and layer are there: $why', ({ order, told }) => {
  // A new part for each row keeps flags and told from carrying over.
  const part = new Part();
  for (const step of order) steps[step](part);
  expect(part.told).toEqual(told);
});
