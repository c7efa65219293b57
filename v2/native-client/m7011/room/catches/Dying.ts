/*
 * Lets caught fish die on the screen. `meet` goes through the hits of an event, plays their sounds
 * and takes the swimming body over from the sea, while `strike` adds a fish that has no such body.
 * Both end in `add`, which poses the actor at once and notes its birth on the device's clock.
 * `tick` then plays the death clip, or shrinks a fish that has none, and disposes of the actor
 * when its time is over. From `release` on, the actor belongs to this part.
 */
import type { M7011Clip, M7011Model, Point3 } from '../../../../src/packages/model';
import { M7011BattleEmitters, M7011EmbeddedParticles, type AttachedParticles, type M7011Actor } from '../../art';
import type { M7011News, M7011Part } from '../M7011Part';
import { clipMs, type M7011Table } from '../M7011Table';
import type { Impacts } from '../sea/Impacts';
import type { Sea } from '../sea/Sea';

interface Death {
  readonly actor: M7011Actor;
  readonly place: Point3;
  readonly yaw: number;
  /** On the device's steady clock. */
  readonly born: number;
  readonly duration: number;
  /** Without a clip to die with, it stops at this age of its swimming and shrinks. */
  readonly stillAt?: number | undefined;
  readonly lights?: { readonly clip: M7011Clip; readonly particles: AttachedParticles } | undefined;
}

/**
 * The scale falls evenly from 1 to 0.65 within 280 ms: after 140 ms it is 0.825. The remaining 20
 * ms show the smallest size.
 */
const SHRINKING = { ms: 300, until: 280, by: 0.35 };
const BOSS = 100;
const SHELL = 101;
const LORD = 18;
const LORD_BURST = { duration: 5000, stopWhenDrained: true };
/** They show their catch themselves. */
const OWN_SHOWS: readonly unknown[] = ['firecracker', 'hammer'];

/** Fish that are caught die before the player's eyes. */
export class Dying implements M7011Part {
  private readonly deaths = new Set<Death>();
  private readonly lord: M7011BattleEmitters;
  private readonly shell: M7011EmbeddedParticles;

  constructor(
    private readonly table: M7011Table,
    private readonly sea: Sea,
    private readonly impacts: Impacts,
  ) {
    const { art, depth } = table;
    this.lord = new M7011BattleEmitters(art.symbol18Death, LORD_BURST, depth);
    this.shell = new M7011EmbeddedParticles(art.symbol101Embedded, depth);
  }

  meet({ event: { hits = [], specials = [] }, isOwn }: M7011News): void {
    const { table, sea } = this;
    for (const { captured, survives, fishId, symbolId, position } of hits) {
      // A fish that the room's model still holds doesn't die here, even if the hit says that it
      // was captured.
      if (!captured || survives || table.model.fish.has(fishId)) continue;
      const special = specials.find(({ sourceFishId }) => sourceFishId === fishId);
      // `special` is missing for an ordinary catch; undefined is not in the list, so such a fish
      // dies in the usual way.
      if (OWN_SHOWS.includes(special?.kind)) sea.fish.remove(fishId);
      else {
        this.cry(symbolId, isOwn);
        if (symbolId === LORD) this.impacts.add(this.lord.burst(position));
        this.die(fishId, symbolId, position);
      }
    }
  }

  private cry(symbolId: number, isOwn: boolean): void {
    const { art, sounds } = this.table;
    // The effects sound for the player's own catches only; the voice is asked for either way and
    // is told whose catch it was.
    if (isOwn) art.deathSounds.get(symbolId)?.forEach(sounds.effect);
    if (symbolId !== BOSS) sounds.voice(art.deathVoice.get(symbolId), isOwn);
  }

  private die(fishId: string, symbolId: number, hitAt: Point3): void {
    const { table, sea } = this;
    const { art } = table;
    const death = art.deaths.get(symbolId);
    const body = sea.fish.release(fishId);
    // `has` and not `death`, since a symbol may be listed without a model of its own. Such a fish
    // is shown with its swimming model, even if no body was found.
    if (!body && !art.deaths.has(symbolId)) return;
    const stillAt = death ? undefined : body ? sea.fish.age(body) : 0;
    // The place of the hit stands in only where the sea has no body for this fish.
    const place = body ? sea.fish.place(body) : hitAt;
    body?.act?.dispose();
    const model = death ?? art.symbols.get(symbolId);
    if (!model) return;
    // The body's own actor is kept, so the fish doesn't jump or flicker; with a death model it
    // merely changes its shape.
    const actor = body?.actor ?? table.actor(model);
    if (body && death) actor.setModel(death);
    const hasLights = symbolId === SHELL && death?.clip;
    const lights = hasLights && { clip: hasLights, particles: this.shell.attach(table.layers.effect) };
    // A death model without a clip lasts 0 ms, as `clipMs` says, and goes with the next tick. A
    // clip of 2 seconds at speed 2 lasts 1000 ms.
    this.add(actor, place, body?.yaw ?? 0, death ? clipMs(death) : SHRINKING.ms, stillAt, lights || undefined);
  }

  /** Shows a fish that a hammer strikes. */
  strike(symbolId: number, place: Point3, yaw: number, duration: number): void {
    const { art } = this.table;
    const death = art.deaths.get(symbolId);
    const model: M7011Model | undefined = death ?? art.symbols.get(symbolId);
    // The caller sets the duration here, also for a fish without a death model. That one has
    // shrunk after 280 ms and keeps this size until the duration ends.
    if (model) this.add(this.table.actor(model), place, yaw, duration, death ? undefined : 0);
  }

  private add(
    actor: M7011Actor,
    place: Point3,
    yaw: number,
    duration: number,
    stillAt: number | undefined,
    lights?: Death['lights'],
  ): void {
    // An actor from `table.actor` is hidden until it is posed, so both are done here and not left
    // to the next tick.
    actor.node.visible = true;
    actor.pose(place, yaw, stillAt ?? 0);
    this.deaths.add({ actor, place, yaw, born: this.table.host.time.now(), duration, stillAt, lights });
  }

  tick(frame: number): void {
    const { table } = this;
    for (const death of this.deaths) {
      const { actor, place, yaw, born, duration, stillAt, lights } = death;
      const age = frame - born;
      if (age >= duration) {
        lights?.particles.dispose();
        actor.dispose();
        this.deaths.delete(death);
        continue;
      }
      // `stillAt` tells the two kinds apart: 0 is a valid age and shrinks, only undefined keeps
      // the full size.
      const shrunk = stillAt === undefined ? 0 : SHRINKING.by * Math.min(1, age / SHRINKING.until);
      actor.node.z = table.depthOrder(place);
      actor.pose(place, yaw, age + (stillAt ?? 0), 1 - shrunk);
      const bones = (path: string) => actor.attachment(age, path);
      lights?.particles.draw(table.art.camera, frame, age, place, yaw, lights.clip, bones, table.extras);
    }
  }

  dispose(): void {
    for (const { actor } of this.deaths) actor.dispose();
    this.lord.dispose();
    this.shell.dispose();
  }
}
