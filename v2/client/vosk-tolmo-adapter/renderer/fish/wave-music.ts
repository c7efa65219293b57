import type { HostedRoom } from '../room/HostedRoom';

const TUNES = ['FishComingBGM1', 'FishComingBGM2', 'FishComingBGM3'] as const;

/** Game 38002 has three tunes for its waves, and plays any of them. */
export function mixWaveMusic(room: HostedRoom): void {
  room.main.getRandomFishComingBGM = () => {
    const tune = TUNES[Math.floor(Math.random() * TUNES.length)]!;
    return room.script<Readonly<Record<string, unknown>>>('WDGameSetting', 'WDAudio')[tune];
  };
}
