/** How often a sound may begin. Sounds of one group share the pause. */
export interface SoundPolicy {
  /** Path of the sound; its last part is the key in the sound table. */
  readonly value: string;
  readonly group: number;
  /** Milliseconds before the group sounds again; 0 for no pause. */
  readonly cd: number;
}

export interface AudioPolicy {
  readonly sounds: Readonly<Record<string, SoundPolicy>>;
  /** The voice of each captured fish that has one. */
  readonly fish: Readonly<Record<string, { readonly deathCue?: string }>>;
}

const policy = (name: string, group: number, cd: number): SoundPolicy => ({ value: `sound/${name}`, group, cd });

/** Coins of many fish at once sound as one burst, and a double press as one click. */
export const FISHING_AUDIO_POLICY: AudioPolicy = {
  sounds: {
    ui_click: policy('ui_click', 1, 40),
    ui_littlegold: policy('ui_littlegold', 2, 80),
    ui_moregold: policy('ui_moregold', 3, 120),
    GoldJump: policy('GoldJump', 9001, 100),
  },
  fish: {},
};
