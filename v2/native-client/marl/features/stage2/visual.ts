/** A feature as it is shown. Its queue draws it until it is over, and then takes it away. */
export interface MarlStage2Visual {
  /** True once it is over. It keeps its last pose until it is destroyed. */
  draw(seconds: number): boolean;
  /** Another player has started his wheel. */
  startPeer?(): void;
  destroy(): void;
}
