/*
 * Shows how caught fish die: with sounds, particle bursts, clips, or the fish's own picture
 * spinning away. A haul enters through caught, which plays one voice for the player's own catch,
 * lets showKing draw beams if a king leads the haul, and then treats each fish as the game's kind
 * of death demands. Pictures are handed to room.showFor with a start time and a length, so their
 * drawing depends on age alone. The two message handlers share showPaid, which shows amounts apart
 * from hauls.
 */
import { Label } from '../../../../../engine/index';
import { DEATH_CLIP_TYPES } from '../../../../src/mirror-marl/art/clips';
import { BOMB_BLAST_5009 } from '../../../../src/mirror-marl/art/fish';
import { TANABATA_SYMBOL } from '../../../../src/mirror-marl/owned-tanabata';
import { coins, isUnitText } from '../../../../src/numeric/money';
import type { ServerMs } from '../../../../src/records/authority';
import { prepareMarl5009CatchAll, type CatchAll } from '../../features/rewards/catch-all';
import { MarlAuthoredDeathParticles } from '../../particles/deaths';
import type { Caught, Haul, MarlPart, News } from '../MarlPart';
import type { MarlSea } from '../MarlSea';
import { fishRow, pairOf } from '../sea/fish-looks';
import type { ScreenPose } from '../sea/MarlVexaWorld';

/**
 * Milliseconds and full turns. Size falls from 1 to 0 between 500 and 800, while alpha falls from
 * 500 until the end. At age 650 the fish has turned 468 degrees, has half its size and an alpha of
 * 0.7.
 */
const SPIN = { lasts: 1000, turns: 2, shrinks: [500, 800] } as const;
/** These die by what they bring. */
const UNSEEN_DEATHS = [51, 52, 53, 1001, 1002];
const BOMB = { symbolId: 46, lasts: 2500 };
const KINGS = { first: 37, last: 45 };
/**
 * The lucky turtle borrows only the clip of the plain one; its offset and scale still come from
 * its own row.
 */
const GOLDEN_TURTLES = { lucky: 47, plain: 20 };
const PAID_POINT = { x: 640, y: 350 };

/** The kind whose pictures a dying fish of game 5009 takes. */
const deathType = (symbolId: number) => (symbolId === GOLDEN_TURTLES.lucky ? GOLDEN_TURTLES.plain : symbolId);
const hasDeathClip = (symbolId: number) => (DEATH_CLIP_TYPES as readonly number[]).includes(deathType(symbolId));

/** How fish die, in sight and sound. Works after all others that need them alive. */
export class Deaths implements MarlPart {
  /**
   * Removes the beams of the latest king. It starts as a function that does nothing, so showKing
   * can call it without a check.
   */
  private endKing = (): void => {};

  private constructor(
    private readonly room: MarlSea,
    private readonly particles: MarlAuthoredDeathParticles,
    private readonly catchAll: CatchAll | undefined,
  ) {}

  static async build(room: MarlSea): Promise<Deaths> {
    const { art, game } = room;
    const [emitters, catchAll] = await Promise.all([
      art.deathParticles(),
      game.fish.hasKings ? prepareMarl5009CatchAll(art) : undefined,
    ]);
    return new Deaths(room, new MarlAuthoredDeathParticles(emitters), catchAll);
  }

  readonly messages = {
    circlePaid: (news: News) => this.showPaid(news),
    pearlsPaid: (news: News) => this.showPaid(news),
  } satisfies MarlPart['messages'];

  /** An amount that no fish has brought. */
  private showPaid({ message, body, at }: News): void {
    // The text is tested before BigInt, which throws on malformed input. room.first is asked last,
    // so a message without a usable amount or clip never reaches it.
    const { room } = this;
    const { uid, bulletid, chips } = body;
    const units = String(chips);
    if (body._marlStage2Paid || !isUnitText(units) || BigInt(units) <= 0n) return;
    const name = ['coinAnimationJb', 'coinAni'].find((each) => room.art.hasClip(each));
    if (name === undefined || !room.first('paid', message.cmd, uid, bulletid, units)) return;
    room.play(name, { at, ...PAID_POINT });
    const style = { size: 22, color: '#ffda60', width: 200, align: 'center' } as const;
    const label = room.layers.effects.add(new Label(`+${coins(units)}`, style));
    // Half of the label's width of 200 is taken off, which centres the text on x 640.
    label.at(PAID_POINT.x - 100, PAID_POINT.y - 34);
    room.showFor(label, at, 650, () => {});
  }

  caught(haul: Haul): void {
    const { fish, captured, isOwn, at, state } = haul;
    const { room } = this;
    if (!captured) return;
    const voice = isOwn && fish.map(({ symbolId }) => fishRow(room.art, symbolId).DeathVoice).find(Boolean);
    if (voice) room.sounds.effect(String(voice));
    this.showKing(fish, at);
    for (const each of fish) {
      const { id, symbolId, pose } = each;
      if (room.game.deaths === 'fish') {
        // A fish still lives only if the haul's state has the same id with the same generation as
        // the room's state. An id that has been given to a new fish therefore counts as a death.
        const before = room.state?.fish.find((known) => known.id === id);
        const lives = state.fish.some((known) => known.id === id && known.generation === before?.generation);
        if (!lives) this.die5009(each, at);
      } else if (room.game.deaths === 'clip') {
        room.play(this.clipOf(symbolId), { at, ...pose });
        this.burst(symbolId, pose, at);
      }
    }
  }

  private clipOf(symbolId: number): string {
    const { art } = this.room;
    const isFestival = symbolId === TANABATA_SYMBOL && art.hasClip('fishTanabataDead');
    return isFestival ? 'fishTanabataDead' : `fishHit${String(fishRow(art, symbolId).DeathEffect ?? symbolId)}`;
  }

  private burst(symbolId: number, { x, y }: ScreenPose, at: ServerMs): void {
    const { room } = this;
    const burst = this.particles.burst(symbolId);
    if (!burst) return;
    room.layers.effects.add(burst.node).at(x, y).scale(room.world.scale);
    room.showFor(burst.node, at, burst.expiry, (age) => burst.draw(age));
  }

  /** Beams run from a fish king to all that are caught with him. */
  private showKing([king, ...others]: readonly Caught[], at: ServerMs): void {
    const { room, catchAll } = this;
    if (!king || king.index > 0 || king.symbolId < KINGS.first || king.symbolId > KINGS.last) return;
    // Older beams end as soon as another king is caught, even if he is caught alone and brings no
    // beams himself.
    this.endKing();
    if (!catchAll || others.length === 0) return;
    const targets = others.map(({ symbolId, pose }) => {
      // Fish without a death clip spin from the upright position in die5009, so their targets
      // start upright too. The others keep the rotation in which they were caught.
      const turn = !hasDeathClip(symbolId);
      const rotation = turn ? this.upright : pose.rotation;
      return { point: pose, rotation, turn, scaleX: pose.flipX, scaleY: pose.flipY, symbolId };
    });
    const { node, duration, draw } = catchAll.create(king.pose, targets, room.world.scale);
    room.layers.effects.add(node).z = 99;
    room.showFor(node, at, duration, draw);
    this.endKing = () => node.destroy();
  }

  private get upright(): number {
    return this.room.world.rotated ? 180 : 0;
  }

  private die5009({ id, symbolId, pose }: Caught, at: ServerMs): void {
    const { room } = this;
    const fish = UNSEEN_DEATHS.includes(symbolId) ? undefined : room.world.takeCaughtFish(id);
    if (!fish) return;
    const { node } = fish;
    // Read before the spin changes them: the size is multiplied into these scales, so a mirrored
    // fish with a negative scale stays mirrored.
    const { scaleX, scaleY, z } = node;
    if (hasDeathClip(symbolId) && room.art.hasClip(`fishDie${deathType(symbolId)}`)) {
      node.destroyChildren();
      node.draw.clear();
      const clip = room.art.clip(`fishDie${deathType(symbolId)}`);
      const { Offset, scale } = fishRow(room.art, symbolId);
      const [x, y] = pairOf(Offset);
      const size = Number(scale) > 0 ? Number(scale) : 2;
      // The picture is mirrored, so the x offset changes its sign as well. With an offset of 10, 4
      // and a scale of 1.5 it lies at -10, 4 with scaleX -1.5 and scaleY 1.5. A missing or zero
      // scale becomes 2.
      node.add(clip.node).at(-x, y).scale(size).scaleX = -size;
      node.rotation = pose.rotation;
      room.showFor(node, at, clip.duration * 1000, (age) => clip.draw(age));
      return;
    }
    const { lasts, turns, shrinks } = SPIN;
    const [from, until] = shrinks;
    room.showFor(
      node,
      at,
      lasts,
      (age) => {
        const size = 1 - Math.min(1, Math.max(0, (age - from) / (until - from)));
        node.rotation = this.upright + (age / lasts) * turns * 360;
        node.scaleX = scaleX * size;
        node.scaleY = scaleY * size;
        node.alpha = 1 - Math.max(0, (age - from) / (lasts - from));
        fish.draw(age);
      },
      () => {
        // What follows is timed from the planned end of the spin, not from the moment of this
        // call.
        if (symbolId === BOMB.symbolId) this.blast(pose, at + lasts);
        else this.burst(symbolId, pose, at + lasts);
      },
    );
    node.z = z;
  }

  private blast({ x, y }: ScreenPose, at: ServerMs): void {
    const { room } = this;
    void room.soon(room.art.spine(BOMB_BLAST_5009, true), (actor) => {
      actor.play('animation', false);
      room.layers.effects.add(actor.node).at(x, y).scale(room.world.scale);
      let shown = 0;
      room.showFor(actor.node, at, BOMB.lasts, (age) => {
        // The actor wants seconds since its last step, while age counts milliseconds from the
        // start. If the blast arrives 300 ms late, its first step is 0.3 and it catches up.
        actor.tick((age - shown) / 1000);
        shown = age;
      });
    });
  }
}
