/*
 * Checks that a clip file without any binary curve data can be read by both readers. `flipbook`
 * builds the bytes by hand, and the test compares the frames and the track that come out.
 */
import { expect, test } from 'vitest';
import { CONTAINER_MAGIC, CONTAINER_VERSION, HEADER_SIZE } from './clip-container';
import { readM7011Timeline } from './model';
import { readWholeClip } from './whole-clip';

/** A flipbook as the games' editor stores it: nothing follows its text, since it has no curves. */
function flipbook(): Uint8Array {
  // Each `__id__` is a place in this list, so adding or moving an object means numbering the links
  // anew.
  const objects = [
    {
      __type__: 'cc.AnimationClip',
      _name: 'coin',
      speed: 1,
      _duration: 0.5,
      _tracks: [{ __id__: 1 }],
      _events: [],
      _embeddedPlayers: [],
    },
    { __type__: 'cc.animation.ObjectTrack', _binding: { path: { __id__: 2 } }, _channel: { __id__: 4 } },
    { __type__: 'cc.animation.TrackPath', _paths: [{ __id__: 3 }, 'spriteFrame'] },
    { __type__: 'cc.animation.HierarchyPath', path: '/' },
    { __type__: 'cc.animation.Channel', _curve: { __id__: 5 } },
    { __type__: 'cc.ObjectCurve', _times: [0], _values: [{ __uuid__: 'first' }] },
  ];
  const text = new TextEncoder().encode(JSON.stringify(objects));
  // Four 32-bit numbers. Both lengths count encoded bytes, and the whole ends where the text does.
  const header = Uint32Array.of(CONTAINER_MAGIC, CONTAINER_VERSION, HEADER_SIZE + text.length, text.length);
  return Uint8Array.from([...new Uint8Array(header.buffer), ...text]);
}

// The stored path "/" must come out as an empty one from both readers, and `bones` must stay
// undefined.
test('a clip without curves ends with its text, and calls the node that it is played on "/"', () => {
  const frames = [{ path: '', keys: [{ at: 0, frame: 'first' }] }];
  expect(readWholeClip(flipbook())).toMatchObject({ duration: 0.5, frames, bones: undefined });
  expect(readM7011Timeline(flipbook()).tracks).toMatchObject([{ path: '', property: 'spriteFrame' }]);
});
