/*
 * Turns a skeleton document into bytes by walking it once in the order the format lays down. Names
 * of bones, slots, skins and constraints become their places in lists, and repeated texts become
 * places in a string table that fills up during the walk. Because that table stands near the front
 * but is complete only at the end, the body is written first and the head is put before it. The
 * small methods at the bottom append to the shared `bytes`, so the order of the calls is the
 * format itself. A missing name or an unknown attachment type throws, and nothing is returned.
 */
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
import { CONSTRAINT_KINDS, USUAL_KEYS, USUAL_SETTINGS } from './constraints/constraint';
import { BLENDS, FOLLOWING } from './data';
import type { AttachmentDocument, AttachmentsDocument, KeyDocument, SkeletonDocument } from './document';

/** Writes the binary form. Floats keep the precision of 32 bits. */
export function writeSkeletonBinary(document: SkeletonDocument): Uint8Array<ArrayBuffer> {
  return new BinaryWriter(document).skeleton();
}

/**
 * A missing list gives an empty map. Of two equal names the later place wins.
 */
const placesOf = (named: readonly { readonly name: string }[] = []) =>
  new Map(named.map(({ name }, index) => [name, index]));

class BinaryWriter {
  private bytes: number[] = [];
  /**
   * Each text with its place. A map keeps the order of insertion, so its keys come out in the
   * order of these places.
   */
  private readonly strings = new Map<string, number>();
  private readonly bones: ReadonlyMap<string, number>;
  private readonly slots: ReadonlyMap<string, number>;
  private readonly events: readonly string[];

  constructor(private readonly document: SkeletonDocument) {
    this.bones = placesOf(document.bones);
    this.slots = placesOf(document.slots);
    this.events = Object.keys(document.events ?? {});
  }

  skeleton(): Uint8Array<ArrayBuffer> {
    const { skeleton, skins = [], animations = {} } = this.document;
    // The strings stand before all that names them.
    this.setup();
    // The default skin stands first, without a name of its own. If there is none, an empty list
    // takes its place.
    const worn = skins.find(({ name }) => name === 'default');
    this.attachments(worn?.attachments);
    const others = skins.filter((skin) => skin !== worn);
    this.list(others, (skin) => {
      this.shared(skin.name);
      this.list(skin.bones ?? [], (bone) => this.place(this.bones, bone));
      for (const kind of CONSTRAINT_KINDS)
        this.list(skin[kind] ?? [], (name) => this.place(placesOf(this.document[kind]), name));
      this.attachments(skin.attachments);
    });
    // Only the name of an event is taken over. The values after it are fixed, but have to be there
    // for the reader to stay in step.
    this.list(this.events, (name) => {
      this.shared(name);
      this.count(0);
      this.float(0);
      this.text('');
      this.text(undefined);
    });
    // Deform keys name skins by the order written here, not by that of the document: `red`,
    // `default` gives `default` 0 and `red` 1.
    const order = worn ? [worn, ...others] : others;
    this.list(Object.keys(animations), (name) => this.animation(name, placesOf(order)));
    // By now the texts shared in the body are known. The body is set aside and the head goes into
    // a new array; from here on `shared` must not be called, as new places would mix into the
    // table being written.
    const body = this.bytes;
    this.bytes = [];
    this.text('');
    this.text(skeleton?.spine ?? '3.8');
    for (const number of [0, 0, skeleton?.width ?? 0, skeleton?.height ?? 0]) this.float(number);
    this.flag(false);
    this.list([...this.strings.keys()], (text) => this.text(text));
    return Uint8Array.from([...this.bytes, ...body]);
  }

  private setup(): void {
    this.list(this.document.bones ?? [], (bone, index) => {
      this.text(bone.name);
      // The first bone is the root and has no parent field. A later bone without a parent looks up
      // an empty name and normally throws.
      if (index > 0) this.place(this.bones, bone.parent ?? '');
      const { rotation = 0, x = 0, y = 0, scaleX = 1, scaleY = 1, shearX = 0, shearY = 0, length = 0 } = bone;
      for (const number of [rotation, x, y, scaleX, scaleY, shearX, shearY, length]) this.float(number);
      this.count(FOLLOWING.indexOf(bone.transform ?? 'normal'));
      this.flag(bone.skin ?? false);
    });
    this.list(this.document.slots ?? [], ({ name, bone, color, attachment, blend = 'normal' }) => {
      this.text(name);
      this.place(this.bones, bone);
      this.color(color);
      this.color('ffffffff'); // no second colour
      this.shared(attachment);
      this.count(BLENDS.indexOf(blend));
    });
    for (const kind of CONSTRAINT_KINDS) {
      this.list(this.document[kind] ?? [], (constraint) => {
        this.text(constraint.name);
        this.count(constraint.order ?? 0);
        this.flag(constraint.skin ?? false);
        this.list(constraint.bones, (bone) => this.place(this.bones, bone));
        // A path constraint follows a slot, the one that shows the path; the other kinds aim at a
        // bone.
        this.place(kind === 'path' ? this.slots : this.bones, constraint.target);
        this.settings(CONSTRAINTS[kind], USUAL_SETTINGS[kind], constraint);
      });
    }
  }

  private settings(layout: Readonly<Record<string, SettingCode>>, usual: object, own: object): void {
    // The document's own values win over the usual ones. The layout alone decides which are
    // written and in what order, so extra properties such as `name` or `time` do no harm.
    const values: Record<string, unknown> = { ...usual, ...own };
    for (const [name, code] of Object.entries(layout)) {
      const value = values[name];
      if (code === 'float') this.float(value as number);
      else if (code === 'flag') this.flag(value as boolean);
      else if (code === 'side') this.bytes.push(value ? 1 : 255);
      else this.count(code.indexOf(value as string));
    }
  }

  private attachments(attachments: AttachmentsDocument = {}): void {
    this.list(Object.entries(attachments), ([slot, own]) => {
      this.place(this.slots, slot);
      this.list(Object.entries(own), ([key, attachment]) => {
        this.shared(key);
        this.attachment(key, attachment);
      });
    });
  }

  private attachment(key: string, attachment: AttachmentDocument): void {
    // The name falls back to the key, and the path to the name. Under the key `other` with the
    // path `turned`, the name is `other` and the path stays `turned`.
    const { type = 'region', name = key, path = name, color, vertices = [], uvs = [] } = attachment;
    this.shared(name);
    this.bytes.push(ATTACHMENTS.indexOf(type as 'region'));
    if (type === 'region') {
      this.shared(path);
      const { rotation = 0, x = 0, y = 0, scaleX = 1, scaleY = 1, width = 0, height = 0 } = attachment;
      for (const number of [rotation, x, y, scaleX, scaleY, width, height]) this.float(number);
      this.color(color);
    } else if (type === 'mesh') {
      this.shared(path);
      this.color(color);
      this.count(uvs.length / 2);
      for (const number of uvs) this.float(number);
      // Two bytes for each corner, the high one first: 300 becomes 1 and 44.
      this.list(attachment.triangles ?? [], (corner) => this.bytes.push(corner >> 8, corner & 255));
      this.vertices(vertices, uvs.length / 2);
      this.count(attachment.hull ?? 0);
    } else if (type === 'linkedmesh') {
      this.shared(path);
      this.color(color);
      this.shared(attachment.skin);
      this.shared(attachment.parent);
      this.flag(attachment.deform ?? true);
    } else if (type === 'clipping' || type === 'path') {
      // Without an end the clipping lasts up to the last slot. Without a count the vertices are
      // taken as plain pairs, so corners held by bones need `vertexCount`.
      const { end = this.document.slots!.at(-1)!.name, vertexCount = vertices.length / 2 } = attachment;
      if (type === 'clipping') this.place(this.slots, end);
      else {
        this.flag(attachment.closed ?? false);
        this.flag(attachment.constantSpeed ?? true);
      }
      this.count(vertexCount);
      this.vertices(vertices, vertexCount);
      // One length for every three vertices; missing ones are filled with 0 to keep the number
      // right.
      if (type === 'path') for (let i = 0; i < vertexCount / 3; i++) this.float(attachment.lengths?.[i] ?? 0);
    } else throw new Error(`SKELETON_ATTACHMENT ${type}`);
  }

  private vertices(vertices: readonly number[], count: number): void {
    // Plain corners are two numbers each. Held ones are a bone count and four numbers for each
    // bone, so at least five with one bone. Three corners with 19 numbers are therefore held, as 6
    // would be plain.
    const isHeld = vertices.length !== count * 2;
    this.flag(isHeld);
    if (!isHeld) return vertices.forEach((number) => this.float(number));
    for (let at = 0; at < vertices.length;) {
      const bones = vertices[at++]!;
      this.count(bones);
      // `end` is fixed before `at` moves on. A corner on two bones whose count stood at 10 runs
      // from 11 up to 19, where the next count would stand.
      for (const end = at + bones * 4; at < end; at += 4) {
        // The bone is already an index in the document. After it come x, y and weight.
        this.count(vertices[at]!);
        for (const number of vertices.slice(at + 1, at + 4)) this.float(number);
      }
    }
  }

  private animation(name: string, skins: ReadonlyMap<string, number>): void {
    const animation = this.document.animations![name]!;
    const { slots = {}, bones = {}, deform = {}, drawOrder = [], events = [] } = animation;
    this.text(name);
    this.list(Object.entries(slots), ([slot, { attachment, color }]) => {
      this.place(this.slots, slot);
      // The number of timelines has to match the blocks below, or the reader loses its place.
      this.count((attachment ? 1 : 0) + (color ? 1 : 0));
      if (attachment) {
        this.bytes.push(SLOT_TIMELINES.attachment);
        this.list(attachment, ({ time = 0, name: shown }) => {
          this.float(time);
          // `null` hides the picture and is written as 0, the mark for no text.
          this.shared(shown ?? undefined);
        });
      }
      if (color) {
        this.bytes.push(SLOT_TIMELINES.color);
        this.keys(color, (key) => this.color(key.color));
      }
    });
    this.list(Object.entries(bones), ([bone, moves]) => {
      this.place(this.bones, bone);
      // The order follows the table and not the document, and the place in the table is the code
      // written before the keys.
      this.list(
        BONE_TIMELINES.filter((move) => moves[move]),
        (move) => {
          this.bytes.push(BONE_TIMELINES.indexOf(move));
          if (move === 'rotate') return this.keys(moves.rotate!, ({ angle = 0 }) => this.float(angle));
          const still = move === 'scale' ? 1 : 0;
          // A missing scale is 1 and a missing shift or shear 0, the same defaults that playing
          // uses.
          this.keys(moves[move]!, ({ x = still, y = still }) => (this.float(x), this.float(y)));
        },
      );
    });
    for (const kind of ['ik', 'transform'] as const) {
      this.list(Object.entries(animation[kind] ?? {}), ([moved, keys]) => {
        this.place(placesOf(this.document[kind]), moved);
        this.settingKeys(kind, keys);
      });
    }
    this.list(Object.entries(animation.path ?? {}), ([path, moves]) => {
      this.place(placesOf(this.document.path), path);
      this.list(
        PATH_TIMELINES.filter((move) => moves[move]),
        (move) => {
          this.bytes.push(PATH_TIMELINES.indexOf(move));
          this.settingKeys(move, moves[move]!);
        },
      );
    });
    this.list(Object.entries(deform), ([skin, moved]) => {
      // `skins` holds the order in which the skins were written, with the default one first.
      this.place(skins, skin);
      this.list(Object.entries(moved), ([slot, attachments]) => {
        this.place(this.slots, slot);
        this.list(Object.entries(attachments), ([attachment, keys]) => {
          this.shared(attachment);
          this.keys(keys, ({ offset = 0, vertices = [] }) => {
            this.count(vertices.length);
            // A key without vertices is just a count of 0; its offset must be left out too.
            if (!vertices.length) return;
            this.count(offset);
            for (const number of vertices) this.float(number);
          });
        });
      });
    });
    this.list(drawOrder, ({ time = 0, offsets = [] }) => {
      this.float(time);
      this.list(offsets, ({ slot, offset }) => {
        this.place(this.slots, slot);
        // Offsets may be negative, when a slot moves towards the back.
        this.count(offset);
      });
    });
    this.list(events, ({ time = 0, name: event }) => {
      this.float(time);
      this.count(this.events.indexOf(event));
      // A key tells only when and which event. The number, the float and the flag after it are
      // fixed.
      this.count(0);
      this.float(0);
      this.flag(false);
    });
  }

  private settingKeys(move: keyof typeof CONSTRAINT_KEYS, keys: readonly KeyDocument[]): void {
    this.keys(keys, (key) => this.settings(CONSTRAINT_KEYS[move], USUAL_KEYS[move], key));
  }

  private keys<Key extends KeyDocument>(keys: readonly Key[], write: (key: Key) => void): void {
    this.list(keys, (key, i) => {
      this.float(key.time ?? 0);
      write(key);
      // The last key has nothing to ease towards, so no curve follows it.
      if (i === keys.length - 1) return;
      // The defaults are those used when the curve is worked out for playing, so both forms ease
      // alike.
      const { curve, c2 = 0, c3 = 1, c4 = 1 } = key;
      if (curve === undefined) this.bytes.push(CURVES.even);
      else if (curve === 'stepped') this.bytes.push(CURVES.stepped);
      else {
        this.bytes.push(CURVES.bezier);
        for (const number of typeof curve === 'number' ? [curve, c2, c3, c4] : curve) this.float(number);
      }
    });
  }

  private list<Type>(values: readonly Type[], write: (value: Type, index: number) => void): void {
    // The length comes first, so an empty list is a single 0.
    this.count(values.length);
    values.forEach(write);
  }
  private place(places: ReadonlyMap<string, number>, name: string): void {
    const place = places.get(name);
    // Fails here, since a wrong place would only show up when the data are read.
    if (place === undefined) throw new Error(`SKELETON_NAME_MISSING ${name}`);
    this.count(place);
  }
  private flag(value: boolean): void {
    this.bytes.push(value ? 1 : 0);
  }
  private float(value: number): void {
    const view = new DataView(new ArrayBuffer(4));
    // High byte first, the default of `DataView`: 1 becomes 63, 128, 0, 0.
    view.setFloat32(0, value);
    for (let i = 0; i < 4; i++) this.bytes.push(view.getUint8(i));
  }
  private color(color = 'ffffffff'): void {
    // Missing digits count as f, so `ff0000` is opaque red: 255, 0, 0, 255.
    for (const byte of color.padEnd(8, 'f').match(/../g)!) this.bytes.push(parseInt(byte, 16));
  }
  /** Negative numbers take all their bits. */
  private count(value: number): void {
    // Seven bits to a byte, the low ones first, and 128 marks that more follow: 300 becomes 172,
    // 2. As an unsigned number -2 ends after five bytes: 254, 255, 255, 255, 15.
    let left = value >>> 0;
    for (; left > 127; left >>>= 7) this.bytes.push((left & 127) | 128);
    this.bytes.push(left);
  }
  private text(text: string | undefined): void {
    if (text === undefined) return this.count(0);
    const bytes = new TextEncoder().encode(text);
    // The length is that of the UTF-8 bytes plus one, because 0 means no text. `box` becomes 4,
    // 98, 111, 120, and `é` starts with 3.
    this.count(bytes.length + 1);
    this.bytes.push(...bytes);
  }
  private shared(text: string | undefined): void {
    if (text === undefined) return this.count(0);
    // The first use decides the place. One is added when writing, as 0 means no text here too.
    if (!this.strings.has(text)) this.strings.set(text, this.strings.size);
    this.count(this.strings.get(text)! + 1);
  }
}
