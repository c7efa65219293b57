import { SceneNode } from '../../../../../engine/index';
import { blankArt } from '../../../kit/testing/blank-art';
import type { MarlVexaArt } from '../../art/MarlVexaArt';

/** Every animation of a blank skeleton takes so many seconds. */
export const BLANK_SECONDS = 0.5;

const sprite = () => new SceneNode('sprite').size(100, 100);

function actor() {
  const node = new SceneNode('skeleton');
  return {
    node,
    duration: () => BLANK_SECONDS,
    play() {},
    queue() {},
    tick() {},
    boneTransform: () => undefined,
    attachmentPoint: () => undefined,
    destroy: () => node.destroy(),
  };
}

const clip = () => ({ node: new SceneNode('clip'), duration: 1, draw() {} });
const track = { duration: 600, event: () => undefined, create: clip };

/** A game's art that shows nothing. Amounts can be read from `written`, by the node that they stand on. */
export function blankMarlArt(sourceId: number, given: Partial<Record<keyof MarlVexaArt, unknown>> = {}) {
  // A label writer notes its latest text under its node, so a second write to that node replaces
  // the first.
  const written = new Map<SceneNode, string>();
  const art = {
    sourceId,
    fish: new Map(),
    hasClip: () => true,
    // The wrappers around a load just run it, so a failing `read` still rejects.
    whole: (read: () => Promise<unknown>) => read(),
    ahead: async (read: () => Promise<unknown>) => [await read(), { areHere: () => true, bring: async () => {} }],
    lossless: (read: () => Promise<unknown>) => read(),
    clip,
    clipIfAny: clip,
    prepareClips: async () => {},
    prepareSprite: async () => sprite,
    prepareAtlasSprite: async () => sprite,
    prepareAtlasSprites: async () => new Map(),
    prepareSlice: async () => () => {},
    prepareSpriteTrack: async () => track,
    prepareLabelAtlas: async () => (node: SceneNode, text: string) => written.set(node, text),
    prepareSpine: async () => actor,
    spine: async () => actor(),
    sprite: async () => sprite(),
    sourceTexture: async () => blankArt().atlas,
    ...given,
  };
  // Being partial, the object has to pass through `unknown`; a member that isn't listed above is
  // undefined at run time.
  return { art: art as unknown as MarlVexaArt, written };
}
