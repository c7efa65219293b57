/*
 * Turns the binary form of a skeleton into the same document that the text form gives. One cursor
 * runs forward through the bytes, and every read moves it, so the order of the calls is the layout
 * of the file: even values that nobody needs have to be read or skipped. Names, bones, slots,
 * constraints, skins and events are kept as they are read, because later parts refer to them by
 * index. Reading past the end raises a RangeError, which the entry function turns into the failure
 * for bad data.
 */
import { fail } from '../primitives';
import {
  ATTACHMENTS,
  BONE_TIMELINES,
  CONSTRAINT_KEYS,
  CONSTRAINTS,
  CURVES,
  PATH_TIMELINES,
  SLOT_TIMELINES,
  type SettingCode,
} from './binary-codes';
import { CONSTRAINT_KINDS, type ConstraintKind } from './constraints/constraint';
import { BLENDS, FOLLOWING } from './data';
import type {
  AnimationDocument,
  AttachmentDocument,
  BoneDocument,
  ConstraintDocument,
  KeyDocument,
  SkeletonDocument,
  SkinDocument,
  SlotDocument,
} from './document';

/** Reads the binary form. */
export function readSkeletonBinary(bytes: Uint8Array): SkeletonDocument {
  // A DataView raises RangeError for a read outside its bytes, and the reader's own size checks
  // raise the same, so a truncated file ends in one kind of failure. Other errors pass through
  // unchanged.
  try {
    return new BinaryReader(bytes).skeleton();
  } catch (error) {
    if (error instanceof RangeError) return fail('NATIVE_SPINE38_DATA');
    throw error;
  }
}

type Writable<Type> = { -readonly [Key in keyof Type]: Type[Key] };

class BinaryReader {
  private readonly view: DataView;
  /**
   * Offset of the next unread byte.
   */
  private at = 0;
  /**
   * Texts that `shared` looks up. They must be filled before the first bone or slot is read.
   */
  private strings: readonly string[] = [];
  /**
   * Grows bone by bone rather than being set at the end, since each bone looks up its parent among
   * those before it.
   */
  private readonly bones: BoneDocument[] = [];
  private slots: readonly SlotDocument[] = [];
  private constraints: { readonly [Kind in ConstraintKind]?: readonly ConstraintDocument<Kind>[] } = {};
  private skins: readonly SkinDocument[] = [];
  private eventNames: readonly string[] = [];
  /**
   * By event index. Keys of an event with a sound are eight bytes longer, so animations can't be
   * read without this.
   */
  private eventSounds: readonly boolean[] = [];
  /** Whether the file has what only editors need. */
  private isFull = false;

  constructor(private readonly bytes: Uint8Array) {
    // The bytes may be a window into a larger buffer. Without offset and length the view would
    // start at the buffer's beginning.
    this.view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  }

  skeleton(): SkeletonDocument {
    this.text();
    const spine = this.text();
    this.skip(8);
    const [width, height] = [this.float(), this.float()];
    this.isFull = this.flag();
    // These three values are there only in full files. Other parts check `isFull` too, and a
    // missed one would shift all that follows.
    if (this.isFull) {
      this.float();
      this.text();
      this.text();
    }
    this.strings = this.list(() => this.text() ?? '');
    this.list((index) => this.bones.push(this.bone(index)));
    this.slots = this.list(() => this.slot());
    // Properties are evaluated as written, so this order is also the order in the file.
    this.constraints = {
      ik: this.list(() => this.constraint('ik')),
      transform: this.list(() => this.constraint('transform')),
      path: this.list(() => this.constraint('path')),
    };
    // The default skin comes first and has attachments only, with neither a name nor lists of
    // bones and constraints.
    const worn = this.attachments();
    const others = this.list(() => {
      const name = this.shared() ?? '';
      const bones = this.list(() => this.nameIn(this.bones));
      const [ik, transform, path] = CONSTRAINT_KINDS.map((kind) =>
        this.list(() => this.nameIn(this.constraints[kind])),
      );
      return { name, bones, ik, transform, path, attachments: this.attachments() };
    });
    // An empty default skin gets no entry. Deform timelines count skins in this list, so index 0
    // is then the first of the others.
    this.skins = Object.keys(worn).length ? [{ name: 'default', attachments: worn }, ...others] : others;
    const events = this.events();
    const animations = Object.fromEntries(this.list(() => [this.text() ?? '', this.animation()]));
    const { bones, slots, constraints, skins } = this;
    return { skeleton: { spine, width, height }, bones, slots, ...constraints, skins, events, animations };
  }

  private bone(index: number): BoneDocument {
    const name = this.text() ?? '';
    // The first bone has no parent index in the file. Reading one anyway would eat the start of
    // its rotation.
    const parent = index > 0 ? this.bones[this.count()]?.name : undefined;
    const [rotation, x, y, scaleX, scaleY, shearX, shearY, length] = this.floats(8);
    const transform = FOLLOWING[this.count()];
    const skin = this.flag();
    if (this.isFull) this.skip(4);
    const place = { rotation, x, y, scaleX, scaleY, shearX, shearY };
    return { name, ...(parent !== undefined && { parent }), ...place, length, transform, skin };
  }

  private slot(): SlotDocument {
    const name = this.text() ?? '';
    const bone = this.nameIn(this.bones);
    const color = this.color();
    this.skip(4);
    const attachment = this.shared();
    // The blend is still unread here and follows the attachment's name.
    return { name, bone, color, ...(attachment !== undefined && { attachment }), blend: BLENDS[this.count()] };
  }

  private constraint<Kind extends ConstraintKind>(kind: Kind): ConstraintDocument<Kind> {
    const name = this.text() ?? '';
    const order = this.count();
    const skin = this.flag();
    const bones = this.list(() => this.nameIn(this.bones));
    const target = this.nameIn(kind === 'path' ? this.slots : this.bones);
    const constraint: unknown = { name, order, skin, bones, target, ...this.settings(CONSTRAINTS[kind]) };
    return constraint as ConstraintDocument<Kind>;
  }

  /**
   * The order of the layout's keys is the order of the bytes. A code that is itself a list stands
   * for an index into that list.
   */
  private settings(layout: Readonly<Record<string, SettingCode>>): object {
    const read = (code: SettingCode) => {
      if (code === 'float') return this.float();
      if (code === 'flag') return this.flag();
      // A side is one byte: 1 gives true, anything else false, including 255, which is a signed
      // -1.
      return code === 'side' ? this.byte() === 1 : code[this.count()];
    };
    return Object.fromEntries(Object.entries(layout).map(([name, code]) => [name, read(code)]));
  }

  private attachments(): Record<string, Record<string, AttachmentDocument>> {
    return Object.fromEntries(
      this.list(() => {
        const slot = this.nameIn(this.slots);
        const own = this.list(() => {
          const key = this.shared() ?? '';
          return [key, this.attachment(key)] as const;
        });
        return [slot, Object.fromEntries(own)];
      }),
    );
  }

  private attachment(key: string): AttachmentDocument {
    const name = this.shared() ?? key;
    const type = ATTACHMENTS[this.byte()] ?? fail('NATIVE_SPINE38_DATA');
    const head = { type, name };
    if (type === 'region') {
      const path = this.shared() ?? name;
      const [rotation, x, y, scaleX, scaleY, width, height] = this.floats(7);
      return { ...head, path, rotation, x, y, scaleX, scaleY, width, height, color: this.color() };
    }
    if (type === 'mesh') {
      const path = this.shared() ?? name;
      const color = this.color();
      // Corners, not numbers: 4 corners have 8 uvs. The triangles bring their own count.
      const count = this.count();
      const uvs = this.floats(count * 2);
      const triangles = this.shorts();
      const vertices = this.vertices(count);
      const hull = this.count();
      if (this.isFull) {
        this.shorts();
        this.skip(8);
      }
      return { ...head, path, color, uvs, triangles, vertices, hull };
    }
    if (type === 'linkedmesh') {
      const path = this.shared() ?? name;
      const color = this.color();
      const [skin, parent] = [this.shared(), this.shared()];
      const deform = this.flag();
      if (this.isFull) this.skip(8);
      return { ...head, path, color, skin, parent, deform };
    }
    if (type === 'point') this.skip(12);
    else {
      // The remaining kinds share one layout. Only a clipping has an end slot before its corners,
      // and only a path has two flags before them and lengths after.
      const end = type === 'clipping' ? this.slots[this.count()]?.name : undefined;
      const way = type === 'path' ? { closed: this.flag(), constantSpeed: this.flag() } : undefined;
      const vertexCount = this.count();
      const vertices = this.vertices(vertexCount);
      // One length for every three corners, so 12 corners bring 4. Without `way` nothing is read.
      const lengths = way && this.floats(Math.floor(vertexCount / 3));
      if (this.isFull) this.skip(4);
      return { ...head, end, vertexCount, vertices, ...way, lengths };
    }
    if (this.isFull) this.skip(4);
    return head;
  }

  /**
   * Without the flag each corner is just x and y. With it, each has its number of bones and then
   * index, x, y and share for each one: a corner on two bones gives 9 numbers.
   */
  private vertices(count: number): number[] {
    if (!this.flag()) return this.floats(count * 2);
    const vertices: number[] = [];
    for (let corner = 0; corner < count; corner++) {
      const bones = this.count();
      vertices.push(bones);
      for (let i = 0; i < bones; i++) vertices.push(this.count(), ...this.floats(3));
    }
    return vertices;
  }

  private events(): Record<string, object> {
    const events = this.list(() => {
      const name = this.shared() ?? '';
      this.count();
      this.float();
      this.text();
      const hasSound = !!this.text();
      if (hasSound) this.skip(8);
      return { name, hasSound };
    });
    // Lists keep one place for each event even if names repeat, as keys refer to events by index.
    this.eventNames = events.map(({ name }) => name);
    this.eventSounds = events.map(({ hasSound }) => hasSound);
    return Object.fromEntries(events.map(({ name }) => [name, {}]));
  }

  private animation(): AnimationDocument {
    const slots = this.moves(
      () => this.nameIn(this.slots),
      (): [string, unknown] => {
        const kind = this.byte();
        // Attachment keys have no curve bytes between them, hence `list` and not `keys`.
        if (kind === SLOT_TIMELINES.attachment)
          return ['attachment', this.list(() => ({ time: this.float(), name: this.shared() ?? null }))];
        if (kind === SLOT_TIMELINES.color) return ['color', this.keys(() => ({ color: this.color() }))];
        return ['twoColor', this.keys(() => ({ light: this.color(), dark: this.color() }))];
      },
    );
    const bones = this.moves(
      () => this.nameIn(this.bones),
      (): [string, unknown] => {
        const move = BONE_TIMELINES[this.byte()] ?? fail('NATIVE_SPINE38_DATA');
        if (move === 'rotate') return [move, this.keys(() => ({ angle: this.float() }))];
        return [move, this.keys(() => ({ x: this.float(), y: this.float() }))];
      },
    );
    // No byte for a kind of timeline here: each constraint has a single run of keys.
    const [ik, transform] = (['ik', 'transform'] as const).map((kind) => {
      const moved = () => [this.nameIn(this.constraints[kind]), this.settingKeys(kind)];
      return Object.fromEntries(this.list(moved));
    });
    const path = this.moves(
      () => this.nameIn(this.constraints.path),
      () => {
        const move = PATH_TIMELINES[this.byte()] ?? fail('NATIVE_SPINE38_DATA');
        return [move, this.settingKeys(move)];
      },
    );
    const deform = Object.fromEntries(
      this.list(() => [
        this.nameIn(this.skins),
        this.moves(
          () => this.nameIn(this.slots),
          () => [this.shared() ?? '', this.keys(() => this.deformed())],
        ),
      ]),
    );
    // Offsets can be negative, but `count` gives unsigned numbers: `| 0` turns 4294967295 back
    // into -1.
    const drawOrder = this.list(() => ({
      time: this.float(),
      offsets: this.list(() => ({ slot: this.nameIn(this.slots), offset: this.count() | 0 })),
    }));
    const events = this.list(() => {
      const time = this.float();
      const event = this.count();
      this.count();
      this.float();
      if (this.flag()) this.text();
      if (this.eventSounds[event]) this.skip(8);
      return { time, name: this.eventNames[event] ?? '' };
    });
    const order = drawOrder.length ? { drawOrder } : {};
    return { slots, bones, ik, transform, path, deform, ...order, events } as AnimationDocument;
  }

  private settingKeys(move: keyof typeof CONSTRAINT_KEYS): readonly KeyDocument[] {
    return this.keys(() => this.settings(CONSTRAINT_KEYS[move]));
  }

  /** The timelines of several things, by their names. */
  private moves(name: () => string, timeline: () => [string, unknown]): Record<string, Record<string, unknown>> {
    return Object.fromEntries(this.list(() => [name(), Object.fromEntries(this.list(timeline))]));
  }

  private deformed(): { offset?: number; vertices?: number[] } {
    // A count of 0 ends the key, with no offset after it. With count 4 and offset 6, the numbers
    // at 6 to 9 move.
    const count = this.count();
    if (!count) return {};
    const offset = this.count();
    return { offset, vertices: this.floats(count) };
  }

  /** Keys with a time before each value, and a curve behind all but the last. */
  private keys<Value extends object | void>(value: () => Value): (KeyDocument & Value)[] {
    const count = this.count();
    return Array.from({ length: count }, (_, i) => {
      const key: Writable<KeyDocument> = { time: this.float() };
      Object.assign(key, value());
      // Three keys have two curve bytes. A code that is neither stepped nor bezier leaves `curve`
      // out, which means an even course.
      if (i < count - 1) {
        const curve = this.byte();
        if (curve === CURVES.stepped) key.curve = 'stepped';
        else if (curve === CURVES.bezier) key.curve = this.floats(4);
      }
      return key as KeyDocument & Value;
    });
  }

  /**
   * The index is read even if the list is missing, so the cursor stays right. An unknown index
   * gives an empty name.
   */
  private nameIn(named: readonly { readonly name: string }[] = []): string {
    return named[this.count()]?.name ?? '';
  }

  private list<Type>(read: (index: number) => Type): Type[] {
    const count = this.count();
    // A broken count must not ask for more memory than the file could fill.
    if (count > this.bytes.length) throw new RangeError();
    return Array.from({ length: count }, (_, index) => read(index));
  }

  private skip(bytes: number): void {
    this.at += bytes;
  }
  private byte(): number {
    return this.view.getUint8(this.at++);
  }
  private flag(): boolean {
    return this.byte() !== 0;
  }
  private float(): number {
    this.at += 4;
    // Big-endian, the DataView's default, as for the other numbers of several bytes.
    return this.view.getFloat32(this.at - 4);
  }
  private floats(count: number): number[] {
    // Checked before the array is made, for the same reason as in `list`.
    if (count * 4 > this.bytes.length) throw new RangeError();
    return Array.from({ length: count }, () => this.float());
  }
  private shorts(): number[] {
    return this.list(() => {
      this.at += 2;
      return this.view.getUint16(this.at - 2);
    });
  }
  private color(): string {
    this.at += 4;
    // Big-endian keeps the bytes in file order as "rrggbbaa". Padding restores leading zeros:
    // 0x00ff00ff would otherwise become "ff00ff".
    return this.view
      .getUint32(this.at - 4)
      .toString(16)
      .padStart(8, '0');
  }
  /** Seven bits of each byte, the lowest first. The eighth says that more follow. */
  private count(): number {
    let value = 0;
    // At most five bytes. The bytes 172 and 2 give 44 + (2 << 7) = 300.
    for (let shift = 0; shift < 35; shift += 7) {
      const byte = this.byte();
      value |= (byte & 127) << shift;
      if (byte < 128) break;
    }
    // The fifth byte can reach the sign bit; the shift makes the result unsigned again.
    return value >>> 0;
  }
  /** One more than its length comes before it; 0 stands for none. */
  private text(): string | undefined {
    const size = this.count();
    if (size === 0) return undefined;
    const bytes = this.bytes.subarray(this.at, this.at + size - 1);
    // `subarray` cuts off silently at the end of the file, so a text that is too short has to be
    // noticed here.
    if (bytes.length < size - 1) throw new RangeError();
    this.at += size - 1;
    return new TextDecoder().decode(bytes);
  }
  private shared(): string | undefined {
    // Places count from 1, since 0 stands for no text.
    const place = this.count();
    return place === 0 ? undefined : this.strings[place - 1];
  }
}
