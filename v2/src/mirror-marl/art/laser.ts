/** Nodes of the battle's scene of game 5004. */
export const LASER_NODES = {
  button: 'LaserBtnNode',
  energy: 'energyBar',
  intro: 'LaserTips',
  word: 'LaserShootWord',
} as const;

export const LASER_BUTTON = {
  ready: 'f47yjujYxElrSvyIyEQj64',
  readyClip: '990TfjE6xEyIKjiMQDfyud',
  /** Keeps its borders. */
  tipGround: 'a2GJsZ++1Ov52rfteyqsNq',
  tipPrefab: '08XARwL4VAhpEDrZsYIszj',
  tipNode: 'FishDeadTipNode',
  tipClip: 'd1QMoMR4tBe4qMeRAN1qqU',
  spark: '35WK7QvC1BR6/G9pICDdTy',
} as const;

/** What a laser has won, at each seat; the clip "luckLight" shines behind it. */
export const LASER_PROFIT = {
  ring: 'd1eBre8jlBXqTm7z+y6nW8',
  failure: 'e9HiPSfTZDt4PagOFLo3a6',
  ownDigits: 'f0WG1b4z9Kcqdsr6JiVrWO',
  peerDigits: '6aWUHXHxVBAp9sajFHGatx',
  lightClip: 'luckLight',
} as const;

/** The cannon of game 5004 by its bet: barrel, flash and plate. */
export const CANNON_SKINS_5004 = [
  { upTo: 30_000, barrel: '9cEYYU4xxPAbUpiR6mu9yU', flash: '45qA6PTRFGg4GZOUaer6cZ', plate: 'e3FSvgwLNHeayRlSlgsE/K' },
  { upTo: 90_000, barrel: '6a0fb8SfFPXoymVsVxTOIp', flash: '12gvI5311GGocTzt8J3Ede', plate: '30wSjCJTFKVJTPDUHZr9Sh' },
  {
    upTo: Infinity,
    barrel: 'adLakWKtFE7J0rPZI+L55g',
    flash: '68wAQazsdOFaQ660svVyPY',
    plate: '08i6NTm+1LxZpIxe4d5btI',
  },
] as const;
