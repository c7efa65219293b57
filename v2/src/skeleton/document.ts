import { fail, isRecord } from '../primitives';
import type { ConstraintKind, SettingsOf } from './constraints/constraint';
import type { Following, SlotBlend } from './data';

/*
 * A skeleton as its files hold it, whichever form they have: y upwards, angles in degrees anticlockwise, times in seconds,
 * colours as "rrggbbaa". What is left out has its usual value.
 */

/** How a value goes from one key to the next: not at all until then, or along a curve with two handles. Even otherwise. */
export interface KeyDocument {
  readonly time?: number;
  readonly curve?: 'stepped' | number | readonly number[];
  readonly c2?: number;
  readonly c3?: number;
  readonly c4?: number;
}

export interface BoneDocument {
  readonly name: string;
  /** It stands before its children. */
  readonly parent?: string;
  readonly length?: number;
  readonly x?: number;
  readonly y?: number;
  readonly rotation?: number;
  readonly scaleX?: number;
  readonly scaleY?: number;
  readonly shearX?: number;
  readonly shearY?: number;
  readonly transform?: Following;
  /** It is there only with skins that list it. */
  readonly skin?: boolean;
}

export interface SlotDocument {
  readonly name: string;
  readonly bone: string;
  readonly color?: string;
  readonly attachment?: string;
  readonly blend?: SlotBlend;
}

export interface AttachmentDocument {
  /** "region" where none is given. Kinds that show nothing are passed over. */
  readonly type?: string;
  /** Of the picture in the atlas, where it isn't the attachment's own. `path` comes before `name`. */
  readonly path?: string;
  readonly name?: string;
  readonly color?: string;
  readonly x?: number;
  readonly y?: number;
  readonly rotation?: number;
  readonly scaleX?: number;
  readonly scaleY?: number;
  readonly width?: number;
  readonly height?: number;
  /** Of a mesh: places in the picture from its top left corner, 0 to 1; three corners for each triangle. */
  readonly uvs?: readonly number[];
  readonly triangles?: readonly number[];
  readonly hull?: number;
  /** x and y of each corner. Where bones share it: their number, and for each its index, x and y seen from it, and share. */
  readonly vertices?: readonly number[];
  /** Of a clipping: how many corners it has, and the last slot that it cuts. */
  readonly vertexCount?: number;
  readonly end?: string;
  /** Of a linked mesh: the one whose shape it has, that one's skin, and whether it bends when that one does. */
  readonly parent?: string;
  readonly skin?: string;
  readonly deform?: boolean;
  /** Of a path. */
  readonly closed?: boolean;
  readonly constantSpeed?: boolean;
  readonly lengths?: readonly number[];
}

/** By slot, and then by the name that slots ask for. */
export type AttachmentsDocument = Readonly<Record<string, Readonly<Record<string, AttachmentDocument>>>>;

export interface SkinDocument {
  readonly name: string;
  readonly attachments?: AttachmentsDocument;
  /** Names of what is there only while it is worn. */
  readonly bones?: readonly string[];
  readonly ik?: readonly string[];
  readonly transform?: readonly string[];
  readonly path?: readonly string[];
}

export type ConstraintDocument<Kind extends ConstraintKind> = Readonly<Partial<SettingsOf[Kind]>> & {
  readonly name: string;
  /** Among the constraints of all kinds. */
  readonly order?: number;
  readonly skin?: boolean;
  readonly bones: readonly string[];
  /** A bone; for a path the slot that shows it. */
  readonly target: string;
};

type Keys<Value> = readonly (KeyDocument & Value)[];
type SettingKeys<Kind extends ConstraintKind> = Keys<Readonly<Partial<SettingsOf[Kind]>>>;
type PointKeys = Keys<{ readonly x?: number; readonly y?: number }>;

type PathKeys = Readonly<Record<string, { readonly [moved in PathMove]?: SettingKeys<'path'> }>>;
export type PathMove = 'position' | 'spacing' | 'mix';

/** All values but colours and names are added to those at rest; scales are factors of them. */
export interface AnimationDocument {
  readonly slots?: Readonly<
    Record<
      string,
      {
        readonly attachment?: readonly { readonly time?: number; readonly name: string | null }[];
        readonly color?: Keys<{ readonly color: string }>;
        readonly twoColor?: Keys<{ readonly light: string }>;
      }
    >
  >;
  readonly bones?: Readonly<
    Record<
      string,
      {
        readonly rotate?: Keys<{ readonly angle?: number }>;
        readonly translate?: PointKeys;
        readonly scale?: PointKeys;
        readonly shear?: PointKeys;
      }
    >
  >;
  readonly ik?: Readonly<Record<string, SettingKeys<'ik'>>>;
  readonly transform?: Readonly<Record<string, SettingKeys<'transform'>>>;
  readonly path?: PathKeys;
  /** What older files call `path`. */
  readonly paths?: PathKeys;
  /** By skin, slot and attachment. `offset`: how many numbers before the listed ones don't move. */
  readonly deform?: Readonly<
    Record<
      string,
      Readonly<
        Record<
          string,
          Readonly<Record<string, Keys<{ readonly offset?: number; readonly vertices?: readonly number[] }>>>
        >
      >
    >
  >;
  readonly drawOrder?: readonly {
    readonly time?: number;
    readonly offsets?: readonly { readonly slot: string; readonly offset: number }[];
  }[];
  readonly events?: readonly { readonly time?: number; readonly name: string }[];
}

export interface SkeletonDocument {
  readonly skeleton?: { readonly spine?: string; readonly width?: number; readonly height?: number };
  readonly bones?: readonly BoneDocument[];
  readonly slots?: readonly SlotDocument[];
  readonly ik?: readonly ConstraintDocument<'ik'>[];
  readonly transform?: readonly ConstraintDocument<'transform'>[];
  readonly path?: readonly ConstraintDocument<'path'>[];
  readonly skins?: readonly SkinDocument[];
  readonly events?: Readonly<Record<string, object>>;
  readonly animations?: Readonly<Record<string, AnimationDocument>>;
}

/** Takes the text form, or what it was parsed into. */
export function readSkeletonJson(json: unknown): SkeletonDocument {
  const document: unknown = typeof json === 'string' ? JSON.parse(json) : json;
  if (!isRecord(document)) return fail('NATIVE_SPINE38_DATA');
  const { skins } = document;
  // Older files list the skins by name.
  const listed = isRecord(skins)
    ? Object.entries(skins).map(([name, attachments]) => ({ name, attachments }))
    : (skins ?? []);
  return { ...document, skins: listed } as SkeletonDocument;
}
