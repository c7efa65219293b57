/*
 * Ties the room's sound, tides, drifting particles and background shakes to the driver's hooks.
 * Sound, tides and particles tick by the server's time from the frame, while the shakes run on the
 * local `now`. A change of sea reaches sound and particles through `seaChanged`; the transition is
 * told by `syncBackground` or by an event.
 */
import type { PymTideWarning } from '../../../src/records/pym';
import { dragonData, dragonMovie, dragonParticleSource } from '../../pym/art';
import { PymBackgroundParticles } from '../../pym/scene/ambience/PymBackgroundParticles';
import { PymSceneAudio } from '../../pym/scene/audio/PymSceneAudio';
import { PymBackgroundShake } from '../../pym/scene/shake/PymBackgroundShake';
import { createPymWorldTransitionRenderer } from '../../pym/scene/tide/world-transition-renderer';
import type { Scene } from '../driver';
import { applyBackground } from '../sea';
import type { Roles } from './roles';

// How the battle's driver calls the scene of a second-family room.

export function makeBackgroundShakes({ view }: Scene): Roles['backgroundShakes'] {
  // The shake only works out a pose; the view applies it to the background.
  const shakes = new PymBackgroundShake(dragonData, (pose) => view.setBackgroundMotion(pose));
  return {
    cue: shakes.cue,
    // Takes the boss's id and `dragonFrost` out of its record, and passes both the server's time
    // and the local time on.
    observeAbyss: ({ data }, seconds, at, server, now) =>
      shakes.observeAbyss(data.id, seconds, at, data.dragonFrost, server, now),
    tick: (now) => shakes.tick(now),
    clear: () => shakes.clear(),
    evidence: () => {
      // Copies the counters into a new object, so evidence taken earlier doesn't change as the
      // shakes go on.
      const { queued, played, duplicates, suppressed } = shakes;
      return { queued, played, duplicates, suppressed };
    },
  };
}

export function makeSceneAudio(): Roles['pymAudio'] {
  const audio = new PymSceneAudio();
  return {
    // Sound is configured by the session, whereas the transition below is configured by the room.
    configure: ({ pack, scope }) => audio.configure(pack, scope.sessionId),
    members: ({ room }) => audio.members(room),
    seaChanged: ({ id }) => audio.background(id),
    launch: (launch) => audio.launch(launch),
    impact: (impact) => audio.impact(impact),
    pauseBackground: (ms, server) => audio.pauseBackground(ms, server),
    world: (event, server) => audio.world(event, server),
    // The overlay state and the fish go in before `audio.tick`, so the tick works with this
    // frame's values. The local time is ignored in favour of the server's.
    tick(_, { presenting, fish, server }) {
      audio.setOverlayActive(presenting);
      audio.symbols(fish.values(), server);
      audio.tick(server);
    },
    clear: () => audio.clear(),
    evidence: () => ({ ...audio.evidence }),
  };
}

export function makeWorldTransition({ view, actors }: Scene): Roles['pymTransition'] {
  // The transition is given the root with the camera as `before` and the readable layer as
  // `front`, along with the actors as its fish.
  const { root, camera, readable } = view;
  const transition = createPymWorldTransitionRenderer({
    root,
    before: camera,
    front: readable,
    fish: actors,
    applyBackground,
  });
  return {
    // A snapshot that names no background counts as background 1. The snapshot's own time goes
    // along with it, not the time of this call.
    configure: ({ pack, scope, snapshot }) =>
      transition.configure(pack, scope.roomId, snapshot.world.background ?? 1, snapshot.at),
    syncBackground: (id) => transition.syncBackground(id),
    // The projection has checked it. Whoever hears of it knows that its time has come, whatever his clock says.
    event: (event, server) => transition.event(event as unknown as PymTideWarning, Math.max(server, event.at)),
    tick: (_, { server }) => transition.tick(server),
    clear: () => transition.clear(),
    // Read through to the renderer on each access, since a transition comes and goes after this
    // object is made.
    get activeTransition() {
      return transition.activeTransition;
    },
    evidence: () => {
      const { started, finished, stale, duplicate } = transition;
      return { started, finished, stale, duplicate };
    },
  };
}

export function makeBackgroundParticles({ sea }: Scene): Roles['pymBackgroundParticles'] {
  const art = { tables: dragonData, particleSource: dragonParticleSource, movie: dragonMovie };
  const particles = new PymBackgroundParticles(sea, art);
  return {
    // Particles are configured anew for each change of sea, with the server's time of that change.
    seaChanged: ({ id, pack, server }) => particles.configure(pack, id, server),
    tick: (_, { server }) => particles.tick(server),
    clear: () => particles.clear(),
    evidence: () => {
      const { active, emitted, disposed, unsupported, overflow, skippedPeriods, configurations } = particles;
      return { active, emitted, disposed, unsupported, overflow, skippedPeriods, configurations };
    },
  };
}
