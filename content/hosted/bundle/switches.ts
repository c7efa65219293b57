/** When a node is there and when it isn't, by second. */
export type Switches = Readonly<Record<string, Readonly<Record<number, boolean>>>>;

type Linked = Record<string, unknown>;

const HEADER = 16;

/** Adds tracks to a clip's file that switch nodes on and off, by their paths from the animated node. */
export function withSwitches(clip: Uint8Array, switches: Switches): Uint8Array {
  const view = new DataView(clip.buffer, clip.byteOffset, clip.byteLength);
  const length = view.getUint32(12, true);
  const objects = JSON.parse(new TextDecoder().decode(clip.subarray(HEADER, HEADER + length))) as Linked[];
  const add = (object: Linked) => ({ __id__: objects.push(object) - 1 });
  const tracks = Object.entries(switches).map(([path, steps]) => {
    const keys = Object.entries(steps)
      .map(([at, is]) => [Number(at), is] as const)
      .toSorted(([one], [other]) => one - other);
    const way = add({ __type__: 'cc.animation.HierarchyPath', path });
    const _curve = add({
      __type__: 'cc.ObjectCurve',
      _times: keys.map(([at]) => at),
      _values: keys.map(([, is]) => is),
    });
    return add({
      __type__: 'cc.animation.ObjectTrack',
      _binding: add({ path: add({ __type__: 'cc.animation.TrackPath', _paths: [way, 'active'] }) }),
      _channel: add({ _curve }),
    });
  });
  const [top] = objects;
  top!._tracks = [...(top!._tracks as unknown[]), ...tracks];

  const json = new TextEncoder().encode(JSON.stringify(objects));
  // The packed numbers follow at the next multiple of eight.
  const chunk = clip.subarray(Math.ceil((HEADER + length) / 8) * 8);
  const start = Math.ceil((HEADER + json.length) / 8) * 8;
  const bytes = new Uint8Array(start + chunk.length);
  bytes.set(clip.subarray(0, HEADER));
  bytes.set(json, HEADER);
  bytes.set(chunk, start);
  const header = new DataView(bytes.buffer);
  header.setUint32(8, bytes.length, true);
  header.setUint32(12, json.length, true);
  return bytes;
}
