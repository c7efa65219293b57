import { fail } from '../src/primitives';

export const MAX_FRAME_DEPTH = 32;

const INVALID = 'WIRE_PROTOCOL_INVALID';
const open = new Uint32Array(MAX_FRAME_DEPTH);

/**
 * Walks a message's heads before it is decoded. The decoder reserves room for every list as soon as it reads its
 * length, so a few bytes that promise nested lists of millions would use up the memory. Binary and extension values
 * are refused too: only plain data travels.
 */
export function checkFrameStructure(bytes: Uint8Array): void {
  const byte = (index: number) => bytes[index] ?? 0;
  const word = (index: number) => (byte(index) << 8) | byte(index + 1);
  const long = (index: number) => word(index) * 0x10000 + word(index + 2);

  let at = 0;
  let depth = 0;
  let left = 1;
  let promised = 1;
  for (;;) {
    while (left === 0) {
      if (depth === 0) {
        if (at !== bytes.length) fail(INVALID);
        return;
      }
      left = open[--depth]!;
    }
    left -= 1;
    if (at >= bytes.length) fail(INVALID);
    const head = bytes[at++]!;
    if (head <= 0x7f || head >= 0xe0) continue;
    if (head >= 0xa0 && head <= 0xbf) {
      at += head & 0x1f;
      continue;
    }

    let items: number;
    switch (head) {
      case 0xc0: // nil
      case 0xc2: // false
      case 0xc3: // true
        continue;
      case 0xcc: // integers of 1, 2, 4 and 8 bytes, floats of 4 and 8
      case 0xd0:
        at += 1;
        continue;
      case 0xcd:
      case 0xd1:
        at += 2;
        continue;
      case 0xca:
      case 0xce:
      case 0xd2:
        at += 4;
        continue;
      case 0xcb:
      case 0xcf:
      case 0xd3:
        at += 8;
        continue;
      case 0xd9: // texts
        at += 1 + byte(at);
        continue;
      case 0xda:
        at += 2 + word(at);
        continue;
      case 0xdb:
        at += 4 + long(at);
        continue;
      case 0xdc: // lists
        items = word(at);
        at += 2;
        break;
      case 0xdd:
        items = long(at);
        at += 4;
        break;
      case 0xde: // maps
        items = word(at) * 2;
        at += 2;
        break;
      case 0xdf:
        items = long(at) * 2;
        at += 4;
        break;
      default:
        if (head > 0x9f) fail(INVALID);
        items = head <= 0x8f ? (head & 0x0f) * 2 : head & 0x0f;
    }

    promised += items;
    if (depth === MAX_FRAME_DEPTH || promised > bytes.length) fail(INVALID);
    open[depth++] = left;
    left = items;
  }
}
