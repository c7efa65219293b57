/*
 * Plays a finished firecracker bonus as a chain of clips on one prop. The whole result is known at
 * the start, so play lays out the clips one after another and lets their events move the barrel,
 * sound, and pay the stages in order. The particle sets are shared by all plays; each prop gets
 * its own attachments, which end with it.
 */
import type { Mirror7011Special } from '../../../../src/mirror7011/records';
import type { Mirror7011SpecialChange } from '../../../../src/mirror7011/specials/Mirror7011SpecialModel';
import { MIRROR7011_BONES } from '../../../../src/mirror7011/art';
import { list } from '../../../../src/packages/model/records';
import { fail } from '../../../../src/primitives';
import { M7011BattleEmitters, M7011EmbeddedParticles } from '../../art';
import type { M7011Part } from '../M7011Part';
import type { M7011Table } from '../M7011Table';
import { placeOf } from './place-of';
import { playEvents, type Prop, type Props } from './Props';
import type { RewardMaker } from './rewards';

/** A barrel of firecrackers jumps through the sea, and each jump pays. */
export class Firecracker implements M7011Part {
  private readonly sparks: M7011BattleEmitters;
  private readonly lights: M7011EmbeddedParticles;

  constructor(
    private readonly table: M7011Table,
    private readonly props: Props,
    private readonly rewardOf: RewardMaker,
  ) {
    const { art, depth } = table;
    this.sparks = new M7011BattleEmitters(art.firecrackerSpark, { duration: 0 }, depth);
    this.lights = new M7011EmbeddedParticles(art.firecrackerEmbedded, depth);
  }

  special({ value }: Mirror7011SpecialChange): void {
    if (value.kind === 'firecracker' && value.phase === 'ended') this.play(value);
  }

  private play(special: Mirror7011Special): void {
    const { table, props } = this;
    const { art, job, sounds } = table;
    const { sourceResult, stages, ownerSeat, criticalMultiplier } = special;
    const reward = this.rewardOf(special);
    const isOwn = ownerSeat === table.ownSeat;
    // A critical result puts one more clip between the jump and the exit.
    const names = criticalMultiplier > 1 ? ['Jump', 'Jump4', 'Out'] : ['Jump', 'Out'];
    const clips = names.map((name) => art.features.get(name) ?? fail(`M7011_ART_FEATURE_CLIP:${name}`));
    const given = list(sourceResult.jumpPositions);
    // A jump without a readable place in the result falls back to the art's own place for that
    // jump.
    const jumps = art.firecrackerJumps.map((jump, i) => placeOf(given[i]) ?? jump);
    const prop = props.add(clips[0]!, placeOf(sourceResult.position) ?? art.firecrackerJumps[0]!);
    this.light(prop);
    let paid = 0;
    // The start of the next clip, counted from now. If the first clip lasts 3000 and the second
    // 1000, they start at 0 and 3000, and the prop is removed at 4000.
    let after = 0;
    for (const clip of clips) {
      job(after, () => prop.play(clip));
      after += playEvents(table, clip, after, (event, value) => {
        // The event counts jumps from 1, so value 1 moves the barrel to jumps[0]. A number without
        // a place is passed over.
        if (event === 'JumpEvent' && jumps[value - 1]) prop.move(jumps[value - 1]!, art.firecrackerJumpTime);
        else if (event === 'soundEvent' && isOwn) sounds.effect(value);
        else if (event === 'criticalEvent') reward.showBag(prop.place());
        else if (event === 'CoinEvent' && stages[paid] && jumps[paid]) {
          // Stage, odds and place share the index paid, which grows with each payment. Coin events
          // beyond the last stage or place pay nothing; missing odds count as 0.
          const odds = Number(list(sourceResult.fishOdds)[paid] ?? 0);
          reward.burst(art.firecrackerCoins, art.firecrackerScore, odds, jumps[paid]!, stages[paid]!.reward);
          paid += 1;
        }
      });
    }
    // The place is read before the prop is removed, since the reward is collected from where the
    // barrel ended.
    job(after, () => {
      const place = prop.place();
      props.remove(prop);
      reward.collect(place);
    });
  }

  /**
   * Fuse sparks and embedded lights are drawn along with the prop on the effect layer. They ask
   * its actor for bones at the current age, so they stay with the moving clip.
   */
  private light(prop: Prop): void {
    const { table } = this;
    const { art, layers } = table;
    const sparks = this.sparks.attach(layers.effect);
    const lights = this.lights.attach(layers.effect);
    prop.draws.push((frame, age, place) => {
      const bones = (path: string) => prop.actor.attachment(age, path);
      sparks.draw(art.camera, frame, place, prop.yaw, bones(MIRROR7011_BONES.firecrackerFuse));
      lights.draw(art.camera, frame, age, place, prop.yaw, prop.clip, bones, table.extras);
    });
    // These free only what belongs to this prop. The sets themselves last until dispose.
    prop.ends.push(
      () => sparks.node.destroy(),
      () => lights.dispose(),
    );
  }

  dispose(): void {
    this.sparks.dispose();
    this.lights.dispose();
  }
}
