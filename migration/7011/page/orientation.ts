import { MIRROR7011_ROOM_TEXTS } from '../../../v2/src/mirror7011/texts';
import { shell } from './document';

export interface Mirror7011OrientationState {
  /** The page is taller than wide. */
  readonly blocked: boolean;
  /** How often that has changed, the first look included. */
  readonly changes: number;
  dispose(): void;
}

/** Covers the game on an upright screen and asks the player to turn it. With `leave` he may go back to the hall instead. */
export function bindMirror7011Orientation(stopFire = () => {}, leave?: () => void): Mirror7011OrientationState {
  const home = shell();
  const cover = document.createElement('div');
  cover.className = 'mirror7011-orientation';
  const text = document.createElement('p');
  text.role = 'status';
  text.textContent = '请横屏继续游戏';
  cover.append(text);
  if (leave) {
    const button = document.createElement('button');
    button.type = 'button';
    button.textContent = MIRROR7011_ROOM_TEXTS.home;
    button.addEventListener('click', leave);
    cover.append(button);
  }
  home.append(cover);

  const listening = new AbortController();
  const state = {
    blocked: false,
    changes: 0,
    dispose() {
      listening.abort();
      cover.remove();
    },
  };
  const look = () => {
    const blocked = home.clientHeight > home.clientWidth;
    if (blocked !== state.blocked) state.changes++;
    state.blocked = blocked;
    cover.hidden = !blocked;
    if (blocked) stopFire();
  };
  look();
  for (const type of ['resize', 'orientationchange']) window.addEventListener(type, look, { signal: listening.signal });
  return state;
}
