/*
 * Lets certain fish show that they were hit. For two kinds the hit swaps the body's model for a
 * reaction clip and gives the body an act that supplies age and particles until the clip is over,
 * then puts the usual model back. Launchers keep their model: their bursts are handed to Impacts,
 * which draws them to their end. Late news causes no reaction.
 */
import type { Mirror7011Hit } from '../../../../src/mirror7011/records';
import type { M7011Model } from '../../../../src/packages/model';
import { M7011BattleEmitters, M7011EmbeddedParticles } from '../../art';
import type { M7011News, M7011Part } from '../M7011Part';
import { clipMs, type M7011Table } from '../M7011Table';
import type { Impacts } from './Impacts';
import type { Sea } from './Sea';
import type { Body, BodyAct } from './Shoal';

const SHELL = 101;
const CRAB = 104;
const LAUNCHER = 200;
const LAUNCHER_BURST = { duration: 5000, stopWhenDrained: true };
/** How often a launcher shows that it was hit. */
const LAUNCHER_CHANCE = 0.9;

type Embedded = InstanceType<typeof M7011EmbeddedParticles>;

/** How fish answer hits that they outlive. */
export class Reactions implements M7011Part {
  private readonly shell: Embedded;
  private readonly crab: Embedded;
  private readonly launcherWin: M7011BattleEmitters | undefined;
  private readonly launcherHit: M7011BattleEmitters | undefined;

  constructor(
    private readonly table: M7011Table,
    private readonly sea: Sea,
    private readonly impacts: Impacts,
  ) {
    const { art, depth } = table;
    this.shell = new M7011EmbeddedParticles(art.symbol101Embedded, depth);
    this.crab = new M7011EmbeddedParticles(art.symbol104Embedded, depth);
    // A package without this art leaves the emitter undefined, and hitLauncher skips it.
    const launcher = (set: typeof art.symbol200Win) =>
      set.length ? new M7011BattleEmitters(set, LAUNCHER_BURST, depth) : undefined;
    this.launcherWin = launcher(art.symbol200Win);
    this.launcherHit = launcher(art.symbol200BazookaHit);
  }

  meet({ event: { at, hits = [], specials = [] }, isLate }: M7011News): void {
    if (isLate) return;
    const { art } = this.table;
    for (const hit of hits) {
      const body = this.sea.fish.bodies.get(hit.fishId);
      const pays = hit.reward !== '0';
      if (hit.symbolId === SHELL && !hit.captured && body) this.play(body, at, art.symbol101Hit, this.shell);
      // A crab that is already acting isn't interrupted, and hits that pay nothing don't move it.
      // A shell has no such condition: a further hit restarts its clip.
      if (hit.symbolId === CRAB && !hit.captured && pays && body && !body.act) {
        const special = specials.find(({ sourceFishId }) => sourceFishId === hit.fishId);
        // Without a special the multiplier counts as 1, which chooses the ordinary reaction.
        const isCritical = (special?.criticalMultiplier ?? 1) > 1;
        this.play(body, at, art.symbol104Reactions.get(isCritical), this.crab);
      }
      // The burst needs just the position of the hit, so it also plays for a captured launcher or
      // one without a body, then with a yaw of 0.
      if (hit.symbolId === LAUNCHER) this.hitLauncher(hit, body?.yaw ?? 0, pays);
    }
  }

  private hitLauncher({ position }: Mirror7011Hit, yaw: number, pays: boolean): void {
    if (pays && this.launcherWin) this.impacts.add(this.launcherWin.burst(position, yaw));
    // This is drawn by lot independently of the win, so a paying hit can show both bursts.
    if (this.launcherHit && Math.random() < LAUNCHER_CHANCE) this.impacts.add(this.launcherHit.burst(position, yaw));
  }

  private play(body: Body, at: number, model: M7011Model | undefined, particles: Embedded): void {
    if (!model?.clip) return;
    // An act that can restart keeps its model and lights. Another one is disposed first, since its
    // particles would otherwise be left without an owner.
    if (body.act?.restart) return body.act.restart(at);
    body.act?.dispose();
    body.actor.setModel(model);
    body.act = this.reaction(body, at, model, particles);
  }

  private reaction(body: Body, at: number, model: M7011Model, particles: Embedded): BodyAct {
    const { table } = this;
    const { art, layers } = table;
    const lights = particles.attach(layers.effect);
    // Restart moves this time forward, and age counts from it.
    let begun = at;
    return {
      // What is still in the air stays there.
      restart: (again) => {
        begun = again;
        lights.reset();
      },
      age: (now) => {
        const age = Math.max(0, now - begun);
        // At the end of the clip the reaction clears up after itself: lights, act and model.
        // Undefined tells the caller that there is no age of its own any more.
        if (age < clipMs(model)) return age;
        lights.dispose();
        body.act = undefined;
        body.actor.setModel(art.symbols.get(body.key)!);
        return undefined;
      },
      draw: (frame, _now, age, place) => {
        const bones = (path: string) => body.actor.attachment(age, path);
        lights.draw(art.camera, frame, age, place, body.yaw, model.clip, bones, table.extras);
      },
      dispose: () => lights.dispose(),
    };
  }

  dispose(): void {
    // Launcher emitters may be undefined, hence the optional call.
    for (const set of [this.shell, this.crab, this.launcherWin, this.launcherHit]) set?.dispose();
  }
}
