/*
 * Plays the client around the bridge page, for development. It gives a frame one end of a message
 * channel and sends the init once the frame reports that it's connected. From then on the game's
 * intents go to a scripted table, and what the table tells goes back as numbered authority events.
 * Leaving ends the table and the frame's runtime, and reconnecting does the same before it builds
 * everything anew under the next epoch.
 */
import {
  MIRROR_7011_BULLETS,
  validateMirror7011Authority,
  validateMirror7011Init,
  type Mirror7011AuthorityEvent,
} from '../../../v2/src/mirror7011/bridge';
import type { Fields } from '../../../v2/src/primitives';
import { provideChineseFont } from '../../../engine/index';
import { pageFont } from '../../../hosted/engine';
import { WebErrorCodeErrorMessageEnum as CODES } from '../assets/main/errors/events';
import { showError } from './errors';
import { TableServer, type TableOptions, type Tell } from './server/TableServer';

const LOST: readonly number[] = [CODES.ConnectionFail, CODES.ConnectionLost];
/**
 * The table's channels in the bridge's terms. Joins and a lost connection both travel as transport
 * commands.
 */
const CHANNELS = { extension: 'extension', public: 'public', roomJoin: 'transport', lost: 'transport' } as const;

/**
 * Runs the game in the bridge page, as a client around it would: this page has the port's other end, and the scripted server
 * answers there.
 */
export function openBridge(options: TableOptions, epoch = 1): void {
  // Letters for errors: the game in the frame has its own.
  provideChineseFont();
  pageFont();
  const frame = document.createElement('iframe');
  frame.src = './authority.html';
  frame.style.cssText = 'position: fixed; inset: 0; width: 100%; height: 100%; border: 0';
  // Also takes away the frame of the epoch before, after a reconnect.
  document.body.replaceChildren(frame);
  const { playerId, name } = options;
  const init = {
    type: 'mirror7011.init',
    protocol: 1,
    mode: 'authority',
    authorityContract: 'mirror7011-authority-v1',
    roomId: 'develop',
    epoch,
    userId: String(playerId),
    playerId,
    displayName: name,
    commandSessionId: `develop${epoch}`,
    creditScale: 1000,
    enabledBullets: MIRROR_7011_BULLETS.map(({ id }) => id),
  };
  const { port1: port, port2 } = new MessageChannel();
  const told: Fields[] = [];
  let sequence = 0;

  const send = (channel: Mirror7011AuthorityEvent['channel'], command: string, fields: Fields) => {
    const { roomId } = init;
    // Only a number to try: "sequence" moves on once the event has passed the check. If number 5
    // is refused, the next event is 5 again, and the game's side never sees a gap, which it would
    // answer with an error.
    const number = sequence + 1;
    const event = {
      type: 'mirror7011.authority',
      protocol: 1,
      roomId,
      epoch,
      sequence: number,
      channel,
      command,
      fields,
    };
    try {
      // The same two checks that the bridge's controller makes, so an event that it would refuse
      // is logged here and not sent.
      validateMirror7011Authority(validateMirror7011Init(init), { ...event, eventId: `develop:${number}` });
    } catch (error) {
      return console.debug(`The bridge doesn't carry ${command}`, error);
    }
    sequence = number;
    port.postMessage({ ...event, eventId: `develop:${number}` });
  };
  const tell: Tell = (channel, command, fields) => {
    // Only matters on the table's "roomJoin" channel, which stands for joining the lobby as well
    // as a game's room.
    const joined = fields.isGame ? 'roomJoin' : 'lobbyJoin';
    send(
      CHANNELS[channel],
      { extension: command, public: command, roomJoin: joined, lost: 'disconnect' }[channel],
      fields,
    );
  };
  const table = new TableServer(options, tell);
  const end = () => {
    table.close();
    // Makes the page in the frame dispose its runtime, pause the game and close its end of the
    // port.
    port.postMessage({ type: 'mirror7011.dispose' });
  };

  const answers: Readonly<Record<string, (message: Fields) => void>> = {
    'mirror7011.connected': () => port.postMessage(init),
    'mirror7011.transport.login-intent': () => send('transport', 'login', { playerId }),
    'mirror7011.intent': ({ command, fields }) => table.handle(String(command), fields as Fields),
    // The line is for the client around the page to mend.
    'mirror7011.original.error': ({ code }) => showError(Number(code), !LOST.includes(Number(code))),
    'mirror7011.leave-intent'() {
      end();
      document.body.replaceChildren(document.createTextNode('已离开游戏，刷新页面可重新进入。'));
    },
    'mirror7011.reconnect-intent'() {
      end();
      // A new channel, table and sequence, so events count from 1 again under the higher epoch.
      openBridge(options, epoch + 1);
    },
  };
  // Setting "onmessage" also starts the port; a listener added by addEventListener would need a
  // call of start().
  port.onmessage = ({ data }: MessageEvent<Fields>) => {
    told.push(data);
    console.debug('The bridge tells', data);
    // A type without an entry, such as "mirror7011.bridge.ready", is only kept and logged.
    answers[String(data.type)]?.(data);
  };
  frame.addEventListener('load', () => {
    const connect = { type: 'mirror7011.connect', protocol: 1 };
    // Waits for the frame to load, because a window keeps no messages for listeners that come
    // later. The port is transferred, and from then on belongs to the frame.
    frame.contentWindow!.postMessage(connect, location.origin, [port2]);
  });
  // For scripts that drive the page.
  Object.assign(window, { gameServer: table, bridgeTold: told });
}
