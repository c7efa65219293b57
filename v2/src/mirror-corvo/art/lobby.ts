const image = (name: string) => `language/cn/lobby/image/${name}`;

/** The screen on which a player chooses a tier. */
export const CORVO_LOBBY = {
  skeletons: {
    backdrop: 'lobby/spine/game hell',
    /** Clips "hall_001" to "hall_003", one a tier. */
    cards: 'language/cn/lobby/spine/hall_all',
    hand: 'lobby/spine/hand',
    player: 'lobby/spine/player_info',
  },
  frames: { enter: image('hall_btn_001'), enterPressed: image('hall_btn_002'), lock: image('hall_img_003') },
  /** The scene's file is known by how its name begins. */
  scene: 'main/import/01/019e50685.',
} as const;

export const corvoCardClip = (tier: number): string => `hall_00${tier + 1}`;
