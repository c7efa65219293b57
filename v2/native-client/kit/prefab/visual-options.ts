import type { ClipArt } from '../picture/clip-art';

/** Which part of a prefab to show, and how it moves. Paths begin below the root, whose own path is empty. */
export interface VisualOptions {
  /** Where to look the prefab up; the game's own bundle if not given. */
  readonly bundle?: string;
  /** It is a scene. */
  readonly scene?: boolean;
  /** The name of the node to begin with, or the path that leads there. */
  readonly root?: string;
  /** The main clip. Some node has to have it. */
  readonly motion?: string;
  /** Whether the main clip begins again: it does unless told otherwise. */
  readonly loop?: boolean;
  /** Puts the root into the middle, wherever its prefab has it. */
  readonly centerRoot?: boolean;
  /** Nodes that are shown although the prefab has them switched off. */
  readonly activate?: readonly string[];
  /** Further clips, played once and played again and again. */
  readonly attachedClips?: readonly string[];
  readonly loopingClips?: readonly string[];
  /** Paths of pictures for nodes whose own can't be read. */
  readonly sourceFrames?: Readonly<Record<string, string>>;
  /** Nodes that may go without their picture. */
  readonly optionalLayers?: readonly string[];
  /** The fish that swims in the prefab's "fish" and "shadow" nodes. */
  readonly fish?: ClipArt;
}
