/** Which cameras see a node: one bit each, as packages store them. Games have others of their own. */
export const LAYERS = {
  /** The interface: where nodes are until they are told otherwise. */
  UI_2D: 1 << 25,
  /** What 3D cameras show among the interface. */
  UI_3D: 1 << 23,
  /** The scene of a 3D game. */
  DEFAULT: 1 << 30,
} as const;
