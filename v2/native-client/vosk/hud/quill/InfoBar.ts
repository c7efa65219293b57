/*
 * Lays out the bottom bar from a table of places and fills it with the account, room, lowest bet,
 * round and latency. The constructor makes one label for each entry of the table and keeps it
 * under the entry's key; entries with a text are fixed titles, the rest are values that `show`
 * writes. `show` replaces all values at once, so a field left out is cleared, not kept.
 */
import { Label, SceneNode, type Color } from '../../../../../engine/index';
import { picture } from '../../../kit/controls/pictures';
import { STAGE_MARGIN } from '../../art/stage';
import type { FrameArt } from '../../../kit/picture/frame-art';
import { TEXTS } from './texts';

export interface VoskQuillInfo {
  readonly account: string;
  readonly roomName: string;
  /** The cost of the cheapest weapon. */
  readonly minBet: string;
  /** The number of the game. */
  readonly roundNumber?: string;
  /**
   * Left out or not finite, it leaves the latency empty.
   */
  readonly pingMs?: number;
}

const TITLE: Color = '#8bd4d9';

/** What stands on the bar, from left to right. Texts in the middle are centred on their x, the others begin there. */
const PLACES = {
  roundTitle: { x: -880, width: 55, text: TEXTS.round },
  round: { x: -825.33, width: 300 },
  accountTitle: { x: -496.834, width: 103, text: TEXTS.account },
  account: { x: -394.164, width: 410 },
  room: { x: 310, width: 320, centred: true },
  limitTitle: { x: 497.28, width: 103, text: TEXTS.lowestBet },
  limit: { x: 600, width: 180 },
  latency: { x: 917.275, width: 84, centred: true },
} satisfies Record<string, { x: number; width: number; text?: string; centred?: boolean }>;

/** The bar along the bottom: who plays, and where. */
export class InfoBar {
  /**
   * Has the same keys as `PLACES`, so a new entry there gets its label here without more code.
   */
  private readonly texts: Readonly<Record<keyof typeof PLACES, Label>>;

  constructor(parent: SceneNode, art: FrameArt) {
    // The upper edge stays at 1020 whatever the margin is; the margin only adds to the sides and
    // below.
    picture(parent, art, [1920 + 2 * STAGE_MARGIN, 60 + STAGE_MARGIN], 960, 1050 + STAGE_MARGIN / 2);
    const bar = parent.add(new SceneNode('info')).at(960, 1050);
    // The wide type is spelled out because many entries have no `text` or `centred`, and both are
    // read from every one.
    const rows = Object.entries<{ x: number; width: number; text?: string; centred?: boolean }>(PLACES);
    const labels = rows.map(([key, { x, width, text, centred }]) => {
      const label = new Label(text, {
        width,
        height: 40,
        size: 24,
        color: text ? TITLE : '#ffffff',
        align: centred ? 'center' : 'left',
        valign: 'middle',
        overflow: 'shrink',
      });
      // Labels are placed by their left edge. The room name, centred on 310 and 320 wide,
      // therefore begins at 150. A y of -20 puts the 40 high label around the bar's middle.
      return [key, bar.add(label).at(centred ? x - width / 2 : x, -20)];
    });
    this.texts = Object.fromEntries(labels) as typeof this.texts;
    this.texts.roundTitle.visible = false;
  }

  show({ account, roomName, minBet, roundNumber = '', pingMs }: VoskQuillInfo): void {
    const { texts } = this;
    texts.account.text = account;
    texts.room.text = roomName;
    texts.limit.text = minBet;
    // The title goes with its number, so it doesn't stand alone when there is no round.
    texts.roundTitle.visible = roundNumber !== '';
    texts.round.text = roundNumber;
    // 41.6 becomes "42ms".
    texts.latency.text = Number.isFinite(pingMs) ? `${Math.round(pingMs!)}ms` : '';
  }
}
