/*
 * Turns the authority's scene states into what is seen and heard over the pond. follow() remembers
 * the last number of each kind of news, so a repeated state doesn't show the same thing twice. A
 * warning or sea transition that is too old, or that comes while the app is hidden, isn't played,
 * though the sea itself still changes. Both go through announce(), where the newer one cancels the
 * older. follow() merely sets whether the wormhole is open; tick() has to run each frame to bring
 * it there.
 */
import { isHidden } from '../../../../../client/src/platform/RuntimeHost';
import { SceneNode } from '../../../../../engine/index';
import { CORVO_EBB } from '../../../../src/mirror-corvo/art';
import { CORVO_ACTS, type CorvoSceneEvent, type CorvoScenePresentation } from '../../../../src/mirror-corvo/room-state';
import { isInteger } from '../../../../src/primitives';
import type { ServerMs } from '../../../../src/records/authority';
import type { VexaSpine38 } from '../../../kit/skeleton';
import { playClip, queueClip, type CorvoPond } from '../CorvoPond';
import type { Shoal } from '../fish/Shoal';
import type { Backdrop } from './Backdrop';
import type { SpineShow } from './Shows';

/** Older news are history. */
const WARNING_MS = 5000;
const BACKGROUND_MS = 4000;
const GETAWAY_MS = 3500;
/**
 * Both are compared with the sourceControl of background news: 10 plays the transition, 12 lets
 * the sea fade if a boss is announced with it.
 */
const TRANSITION = 10;
const BEHIND_WARNING = 12;
const TRANSITION_SOUND_SECONDS = 1.4;
const WORMHOLE_SECONDS = 0.3;
const MOST_REMEMBERED = 384;

const WARNINGS = {
  102: { art: 'warningB', clip: 'boss102' },
  103: { art: 'warningB', clip: 'boss103' },
  104: { art: 'warningA', clip: 'boss104l' },
  105: { art: 'warningA', clip: 'boss105l' },
} as const;

/** What all players see happen to the pond: bosses that come, another sea, a wormhole, fish that flee. */
export class Scene {
  private readonly wormhole: VexaSpine38;
  private readonly shade: SceneNode;
  private warning: SpineShow | undefined;
  private isOpen = false;
  private readonly taken = new Set<string>();
  /** The last number that each kind of news had. */
  private readonly last = { scene: -1, warning: -1, background: -1, wormhole: -1, getaway: -1 };

  constructor(
    private readonly pond: CorvoPond,
    private readonly shoal: Shoal,
    private readonly backdrop: Backdrop,
    private readonly lose: () => void,
  ) {
    const { layers } = pond;
    this.wormhole = pond.actor('wormhole', layers.world);
    layers.world.add(this.wormhole.node, 0);
    this.wormhole.node.alpha = 0;
    playClip(this.wormhole, ['play'], true);
    this.shade = layers.notices.add(new SceneNode('shade'));
    this.shade.visible = false;
  }

  /**
   * A transition is announced with the shade off, so it doesn't count as a warning.
   */
  get isWarning(): boolean {
    return this.shade.visible;
  }

  layout(): void {
    const { offsetX, offsetY, planeWidth, planeHeight } = this.pond.fit;
    this.shade.draw.clear().rect(-offsetX, -offsetY, planeWidth, planeHeight, { fill: '#00000082' });
  }

  follow(state: CorvoScenePresentation | undefined, at: ServerMs): void {
    // An equal sequence passes, an older one doesn't: after 7, a 6 is dropped while 7 and 8 are
    // read. What a repeated 7 holds is sorted out by isNew() and `taken`.
    if (!state || !isInteger(state.sequence, Math.max(0, this.last.scene))) return;
    const { sequence, events = [], warningSequence, backgroundSequence, wormholeSequence, getawaySequence } = state;
    this.last.scene = sequence;
    const newsOf = (kind: CorvoSceneEvent['kind'], number: number) =>
      events.find((event) => event.kind === kind && event.sequence === number);
    // Asking also records the number. That is why it is asked before the checks on age and
    // visibility: news that was missed counts as spent and isn't played later.
    const isNew = (kind: keyof Scene['last'], number: number) => {
      const before = this.last[kind];
      this.last[kind] = number;
      return number !== before;
    };

    // What is shown rests while the app is hidden: it would speak of bosses that have long gone.
    const isSeen = !isHidden();
    const warned = newsOf('boss-coming', warningSequence ?? sequence);
    if (isNew('warning', warningSequence ?? sequence) && isSeen && warned && at - warned.at <= WARNING_MS) {
      this.warn(state.warningSymbol as keyof typeof WARNINGS);
    }
    // Has to be read before isNew() below overwrites the number. The first background after
    // entering is shown without a transition.
    const hadBackground = this.last.background !== -1;
    const changed = newsOf('background', backgroundSequence ?? sequence);
    if (isNew('background', backgroundSequence ?? sequence) && isInteger(state.backgroundId, 1, 4)) {
      const isLive =
        isSeen && hadBackground && changed?.background === state.backgroundId && at - changed.at <= BACKGROUND_MS;
      const hasBoss = (state.warningSymbol ?? 0) >= 103 && warned?.at === changed?.at;
      this.changeBackground(state.backgroundId, isLive ? changed.sourceControl : undefined, hasBoss);
    }
    if (isNew('wormhole', wormholeSequence ?? sequence)) {
      this.isOpen = state.wormhole === true;
      const { x, y } = this.pond.view.point(state.wormholeCenter ? { x: 480, y: 270 } : { x: 402, y: 390 });
      // Moved only when it opens, so that a closing wormhole shrinks where it stood.
      if (this.isOpen) this.wormhole.node.at(x, y);
    }
    const fled = getawaySequence === undefined ? undefined : newsOf('getaway', getawaySequence);
    if (getawaySequence !== undefined && isNew('getaway', getawaySequence) && fled && at - fled.at < GETAWAY_MS) {
      this.lose();
      this.shoal.flee(fled.at);
    }
    for (const event of events) if (event.kind === 'animation') this.perform(event);
  }

  private perform({ eventId, controllerId, name, at }: CorvoSceneEvent): void {
    if (!eventId || !controllerId || this.taken.has(eventId) || !CORVO_ACTS.includes(name)) return;
    this.taken.add(eventId);
    // A Set keeps the order of insertion, so its first value is the oldest id.
    if (this.taken.size > MOST_REMEMBERED) this.taken.delete(this.taken.values().next().value!);
    this.shoal.perform(controllerId, { name: name!, at });
  }

  private warn(symbol: keyof typeof WARNINGS): void {
    const warning = WARNINGS[symbol];
    // The cast in follow() checks nothing: a symbol without an entry, or none at all, ends here.
    if (!warning) return;
    this.announce(warning.art, warning.clip, true);
    this.pond.sounds.play(warning.art === 'warningA' ? 46 : 47);
  }

  /** Shows something over the whole pond, which may lie in the dark meanwhile. */
  private announce(art: 'warningA' | 'warningB' | 'transition', clip: string, isDark: boolean): SpineShow {
    // A cancelled show doesn't call `ended`, so the old one can't switch off the shade that is set
    // for the new one.
    this.warning?.cancel();
    this.shade.visible = isDark;
    const show = this.pond.effect(art, {
      at: { x: 480, y: 270 },
      clip,
      scale: 1.01,
      layer: this.pond.layers.notices,
      ended: () => {
        this.warning = undefined;
        this.shade.visible = false;
      },
    });
    return (this.warning = show);
  }

  private changeBackground(id: number, control: number | undefined, hasBoss: boolean): void {
    const { backdrop, pond } = this;
    if (control !== TRANSITION) return backdrop.show(id, { fades: control === BEHIND_WARNING && hasBoss });
    // follow() has already stored this change's own number, so a different one later means that a
    // newer background came and the delayed steps must do nothing.
    const number = this.last.background;
    const isCurrent = () => this.last.background === number;
    pond.sounds.fadeMusic(0);
    const { visual, endAt } = this.announce('transition', 'play_b', false);
    const seconds = visual.duration(visual.current);
    queueClip(visual, CORVO_EBB, false);
    // With clips of 2 and 1 seconds the show ends at age 3, and the sea changes at 2, between
    // them.
    endAt(seconds + visual.duration(CORVO_EBB));
    pond.shows.after(TRANSITION_SOUND_SECONDS, () => {
      if (isCurrent()) pond.sounds.play(48);
    });
    // Timed apart from the show: a warning that cancels the transition doesn't keep the new sea
    // from coming.
    pond.shows.after(seconds, () => {
      if (isCurrent()) backdrop.show(id, { carriesMusic: true });
    });
  }

  tick(seconds: number): void {
    const { node } = this.wormhole;
    const step = seconds / WORMHOLE_SECONDS;
    // Alpha is the size too. A frame of 0.03 seconds moves it by 0.1, so it opens or closes fully
    // in 0.3 seconds.
    node.alpha = Math.min(1, Math.max(0, node.alpha + (this.isOpen ? step : -step)));
    node.visible = node.alpha > 0;
    node.scale(node.alpha);
    if (node.visible) this.wormhole.tick(seconds);
  }
}
