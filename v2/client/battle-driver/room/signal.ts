import { roomLifecycle, state } from '../../main';
import { originalKeelLatency } from '../../keel/OriginalKeelSocket';
import { findPymGame } from '../../pym/games';
import { driver, type Scene } from '../driver';

const EVERY_MS = 3000;

const signal = { probe: undefined as object | undefined, nextAt: 0 };

/** Measures the line now and then, when no shot waits for an answer, and shows it in the room's title. */
export function refreshOmbrelSignal({ view }: Scene, now: number): void {
  const { nativeBattleHost: host, ws, screen, route } = state;
  const shown = findPymGame(view.pymPack)?.title !== undefined;
  if (!shown || screen !== 'battle' || !route || driver.busy || signal.probe || now < signal.nextAt) return;
  if (!host && !ws) return;
  const probe = {};
  signal.probe = probe;
  signal.nextAt = now + EVERY_MS;
  const generation = roomLifecycle.capture();
  const isCurrent = () =>
    state.nativeBattleHost === host &&
    state.ws === ws &&
    state.screen === 'battle' &&
    roomLifecycle.current(generation);
  const latency = host ? host.gateway.connection.latency() : originalKeelLatency(ws);
  latency
    .then((rtt) => {
      if (isCurrent()) view.showOmbrelSignal(rtt, performance.now());
    })
    // A line that doesn't answer shows no signal.
    .catch(() => {})
    .finally(() => {
      if (signal.probe === probe) signal.probe = undefined;
    });
}

export function forgetSignal(): void {
  signal.probe = undefined;
  signal.nextAt = 0;
}
