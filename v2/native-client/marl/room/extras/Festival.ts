/*
 * Sends a heart from each marked fish that is caught to the festival display, and keeps that
 * display and the optional announcements up to date. Festival messages go straight to the display,
 * hauls start the flights, and each new room state tells the feedback whether the player's own
 * festival fish swims. Both displays are drawn from draw with the server's time, while the hearts
 * run through room.showFor.
 */
import { TANABATA_SYMBOL } from '../../../../src/mirror-marl/owned-tanabata';
import { fieldsOf, list } from '../../../../src/packages/model/records';
import type { AuthorityRoomState, ServerMs } from '../../../../src/records/authority';
import {
  prepareMarl5004TanabataFeedback,
  type Marl5004TanabataFeedback,
} from '../../features/festival/Marl5004TanabataFeedback';
import { prepareMarlTanabataHud, type MarlTanabataHud } from '../../features/festival/MarlTanabataHud';
import type { Haul, MarlPart, News } from '../MarlPart';
import type { MarlSea } from '../MarlSea';
import { wireFishId } from '../fire/Gun';
import type { ScreenPose } from '../sea/MarlVexaWorld';

const HEART = 'fishLoveRed';
/** Milliseconds: it swells, shrinks back, rises, and flies to the display. */
const FLIGHT = { swells: 200, settles: 350, risen: 550, leaves: 1000, arrives: 1500, rise: 50 };

const part = (age: number, from: number, until: number) => Math.min(1, Math.max(0, (age - from) / (until - from)));

/** Hearts that fill the player's bar in games 5004 and 5005, until his festival fish comes. */
export class Festival implements MarlPart {
  private constructor(
    private readonly room: MarlSea,
    private readonly hud: MarlTanabataHud,
    /** Tells of the festival fish before and while it swims. */
    private readonly feedback: Marl5004TanabataFeedback | undefined,
  ) {}

  static async build(room: MarlSea, announces: boolean): Promise<Festival> {
    const { art, layers } = room;
    const [hud, feedback] = await Promise.all([
      prepareMarlTanabataHud(art),
      announces ? prepareMarl5004TanabataFeedback(art) : undefined,
    ]);
    return new Festival(room, hud.mount(layers.hud), feedback?.mount(layers.hud));
  }

  readonly messages = {
    festival: ({ body, at, state }: News) => this.hud.update(body, at, this.isWarning(state)),
  } satisfies MarlPart['messages'];

  /**
   * Without feedback this is false, so a game that doesn't announce the fish shows no warning,
   * whatever its features say.
   */
  private isWarning({ features }: AuthorityRoomState): boolean {
    const { link } = this.room;
    const isOwn = (sessionId: unknown) => sessionId === link.scope?.sessionId;
    return (
      this.feedback !== undefined &&
      features.some(
        ({ type, sessionId, phase }) => type === 'marl-tanabata-owned' && isOwn(sessionId) && phase === 'warning',
      )
    );
  }

  caught({ fish, body, captured, at }: Haul): void {
    if (!captured) return;
    // The message can name fish whose hearts must not fly. Ids are compared as text in their wire
    // form.
    const kept = list(fieldsOf(body._marlTanabataOwned).suppressHeartFishIds).map(String);
    for (const { id, pose } of fish) {
      // The code is looked up in the room's state, not in the haul; a fish unknown there sends no
      // heart.
      const code = this.room.state?.fish.find((known) => known.id === id)?.valentineCode;
      if ((code === 1 || code === 2) && !kept.includes(wireFishId(id))) this.flyHeart(pose, at);
    }
  }

  private flyHeart({ x, y }: ScreenPose, at: ServerMs): void {
    const { room, hud } = this;
    if (!room.art.hasClip(HEART)) return;
    const { effects } = room.layers;
    const clip = room.art.clip(HEART);
    const node = effects.add(clip.node);
    const { swells, settles, risen, leaves, arrives, rise } = FLIGHT;
    room.showFor(node, at, arrives, (age) => {
      const { scale } = room.world;
      // The size runs from 0.1 to 1.3 at 200 ms and back to 1 at 350 ms. At 275 ms it is 1.15.
      const size = age < swells ? 0.1 + (1.2 * age) / swells : 1.3 - 0.3 * part(age, swells, settles);
      const from = { x, y: y - rise * part(age, settles, risen) * scale };
      // Asked at every step, so the heart follows a display that moves. Without a point it stays
      // where it rose and only shrinks.
      const goal = hud.collectPoint(effects) ?? from;
      const way = part(age, leaves, arrives);
      // At 1250 ms the heart is half way and has half its size; at 1500 ms it arrives with size 0.
      node.at(from.x + (goal.x - from.x) * way, from.y + (goal.y - from.y) * way).scale(size * (1 - way) * scale);
      clip.draw(age, true);
    });
  }

  follow({ fish, at }: AuthorityRoomState): void {
    const session = this.room.link.scope?.sessionId;
    const own = fish.find(
      ({ symbolId, marl }) => symbolId === TANABATA_SYMBOL && marl?.tanabataOwnerSessionId === session,
    );
    // Passes undefined too, which tells the feedback that no such fish swims now.
    this.feedback?.observe(own, at);
  }

  draw(at: ServerMs): void {
    this.hud.draw(at);
    this.feedback?.draw(at);
  }

  dispose(): void {
    this.hud.dispose();
    this.feedback?.dispose();
  }
}
