/** Assets that are known by their ids instead of a path. */
export const PELKO_IDS = {
  /** The light around the buttons of automatic fire and the lock. */
  glowClip: 'b0SQY0pvlG2LXYqZC8nGb4',
  /** How the pictures of effects are laid over the sea. */
  plainEffect: 'a3zQCfCrBCDZJ4uf2rk5u8',
  /** What the lightning fish is covered with. */
  lightningSkin: '5aecd5f0-0136-48cd-a5d8-93f926b0150c',
  lightningWave: '377als4WxKNLxSCqvg+C2M',
  /** What moves the light behind two precious fish. */
  narwhalLight: '9eehDthppCsIn0gqDIuM2x',
  goldenSharkLight: '5adN+3Ww9Es7NyzWSgV140',
} as const;
