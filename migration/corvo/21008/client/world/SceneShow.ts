/*
 * Checks and keeps scenes from the authority and plays them on the hosted game's own components.
 * `install` stores the newest scene and shows nothing; `update` compares the sequence of each part
 * with `shown` and plays what differs. A warning is handled before the background, because the
 * background step uses the time that `warn` gives. `updateActs` reads the same stored scene, but
 * remembers by event id what it has played. When the game builds a new background group, both
 * records are reset, so the current scene is played again there.
 */
import {
  CORVO_ACTS,
  GAUSS_CONTRACT,
  type CorvoSceneEvent,
  type CorvoScenePresentation,
} from '../../../../../v2/src/mirror-corvo/room-state';
import { isCorvoBoss } from '../../../../../v2/src/mirror-corvo/source/symbols';
import { RecentMap } from '../../../../../v2/src/projection/recent';
import { isInteger, isRecord, requireValue, type Fields } from '../../../../../v2/src/primitives';
import type { ServerMs } from '../../../../../v2/src/records/authority';
import type { BackgroundGroup, EvolutionMedal, GameMediator } from '../modules';
import type { HostedGame } from '../page';
import { takeSteps } from '../steps';
import type { Pond } from './Pond';
import type { WorldReport } from './report';

/**
 * A scene with more events than this is refused as a whole.
 */
const MOST_EVENTS = 64;
const MOST_ACTS = 2048;
/**
 * How old an event may be, with the limit itself still fresh. A stale warning is skipped, while a
 * stale background is still set, but without a transition.
 */
const FRESH_MS = { warning: 5000, background: 4000 };
/**
 * Bosses with a warning of their own. For other symbols the warning counts as shown at once.
 */
const ANNOUNCED: readonly unknown[] = [102, 103, 104, 105];
const KINDS: readonly unknown[] = ['background', 'getaway', 'boss-coming', 'wormhole', 'animation'];
/**
 * What a background event may carry as `sourceControl`. Another value makes `install` fail, so a
 * new way to change the sea has to be added here and handled in `changeBackground`.
 */
const CONTROLS: readonly unknown[] = [undefined, 0, 10, 12];
const WITH_TRANSFER = 10;
const BEHIND_WARNING = 12;
const EXTRA_BETS = [1, 2, 3].map((level) => `Canvas/ControlGroup/ExtraBetLevel${level}Btn`);

/**
 * `at` is the time of the scene itself. It dates a warning only where the scene has no list of
 * events.
 */
type Presentation = CorvoScenePresentation & { readonly at?: ServerMs };

/**
 * Sets an upper limit alone: an empty text passes.
 */
const isText = (value: unknown, longest: number) => typeof value === 'string' && value.length <= longest;

/** Of each part of the scene: the number of its change that the game has shown last. */
const nothingShown = () => ({ background: -1, wormhole: -1, warning: -1, getaway: -1 });

/** Plays what the authority has decided about the scene: the sea, bosses on their way, wormholes, fish that flee. */
export class SceneShow {
  /** Medals that show how a boss evolves. The music waits for them. */
  readonly evolutions = new Set<EvolutionMedal>();
  private presentation: Presentation | undefined;
  /**
   * The group that `shown` and `acts` speak of. It is compared by identity, also by a transfer
   * that ends later.
   */
  private owner: BackgroundGroup | undefined;
  private shown = nothingShown();
  /**
   * Set before the load begins and kept when the room is built anew, so this class asks for the
   * load once.
   */
  private bossLoadRequested = false;
  private readonly acts = new RecentMap<string, true>(MOST_ACTS);
  /**
   * For the callback of a background transfer, which can still come after `dispose`.
   */
  private disposed = false;

  constructor(
    private readonly game: HostedGame,
    private readonly pond: Pond,
    private readonly report: WorldReport,
  ) {}

  get extraBetEnabled(): boolean {
    return this.presentation?.extraBetEnabled ?? false;
  }

  /**
   * Before the first scene, a missing version counts as the current contract, so this is true from
   * the start.
   */
  get ownsGaussBudget(): boolean {
    return (this.presentation?.gaussRulesVersion ?? GAUSS_CONTRACT) === GAUSS_CONTRACT;
  }

  /**
   * Takes in a scene without showing it. Undefined means no news. The checks come before the
   * comparison of sequences, so a malformed scene fails even when it is an old one.
   */
  install(raw: unknown): void {
    if (raw === undefined) return;
    requireValue(isRecord(raw) && isScene(raw), 'MIRROR_CORVO_SCENE');
    const events = (raw.events ?? []) as CorvoSceneEvent[];
    const areControlled = events.every(
      ({ kind, sourceControl }) => kind !== 'background' || CONTROLS.includes(sourceControl),
    );
    requireValue(areControlled, 'MIRROR_CORVO_SCENE_CONTROL');
    const next = normalised(raw);
    const { presentation: current } = this;
    // Older scenes are dropped silently. An equal sequence has to bring equal content, compared as
    // JSON: `normalised` fixes the order of the outer keys, but the keys inside an event keep the
    // order in which they came.
    if (current && next.sequence < current.sequence) return;
    const isRepeated = next.sequence === current?.sequence;
    requireValue(!isRepeated || JSON.stringify(next) === JSON.stringify(current), 'MIRROR_CORVO_SCENE_REUSED');
    this.presentation = next;
  }

  /** Shows what the game hasn't shown yet. */
  update(at: ServerMs): void {
    const { game, presentation } = this;
    const background = this.mediator?._fishingComponent?.backgroundGroupCp;
    if (!presentation || !background?._currentImg || !background.forceChangeBackground) return;
    if (background !== this.owner) {
      // The game has built its room anew.
      this.owner = background;
      // With -1 everywhere, each part of the stored scene differs again and is played in the new
      // room.
      this.shown = nothingShown();
      this.acts.clear();
    }
    // Nothing is marked as shown while the page is hidden, so the first update after that catches
    // up.
    if (game.page.document.hidden || game.single('AudioProxy')?._pagehide) return;
    const bosses = this.bossLoadRequested ? undefined : game.proxy('LoadBossResourceProxy');
    if (bosses) {
      this.bossLoadRequested = true;
      takeSteps(this.report, () => bosses.loadBossResource());
    }
    // Without its own sequence, the background changes with every new scene. With `sequence` 7 and
    // `backgroundSequence` 5, the change is 5, and stays 5 in scene 8 if only other parts have
    // changed.
    const change = presentation.backgroundSequence ?? presentation.sequence;
    // Until the picture is there, the whole update waits, not just the background, so the warning
    // and the sea that belongs to it stay together.
    if (change !== this.shown.background && !this.hasPicture(background, presentation.backgroundId)) return;
    // The first step writes this and the second reads it when it runs. The steps have to stay
    // functions, in this order.
    let warnedAt: ServerMs | undefined;
    takeSteps(
      this.report,
      () => (warnedAt = this.warn(presentation, at)),
      () => this.changeBackground(presentation, background, change, at, warnedAt),
      () => this.openWormhole(presentation, background),
      () => this.flee(presentation),
      () => this.letMusicPlay(background),
    );
  }

  /** A game that can't tell has it. */
  private hasPicture({ _resDataProxy: pictures }: BackgroundGroup, id: number): boolean {
    // Background 3 is looked up as `scenes_img_003`.
    const kind = this.game.mod('ResourceType')?.IMG;
    if (!pictures || kind === undefined) return true;
    return Boolean(pictures.getRes(kind, `scenes_img_${String(id).padStart(3, '0')}`));
  }

  private get mediator(): GameMediator | undefined {
    return (this.game.facade?.retrieveMediator('GameMediator') ?? undefined) as GameMediator | undefined;
  }

  /** Gives the time of a warning that can be shown now. */
  private warn(
    { sequence, warningSequence = sequence, warningSymbol = 0, events, at: changedAt }: Presentation,
    at: ServerMs,
  ) {
    // Where there is a list of events, the warning has to be in it under its own sequence, or it
    // isn't told. Without a list the scene's own time is used, and a warning with no time at all
    // counts as fresh. An event at 10000 is live up to 15000.
    const event = events?.find((each) => each.kind === 'boss-coming' && each.sequence === warningSequence);
    const time = event ? event.at : events ? undefined : changedAt;
    const isTold = event !== undefined || !events;
    const isLive = ANNOUNCED.includes(warningSymbol) && isTold && (time === undefined || at - time <= FRESH_MS.warning);
    // Only a plain false means that the boss is still loading. A game without this method counts
    // as ready.
    const isLoaded = isLive && this.game.proxy('GameDataProxy')?.isSymbolLoaded?.(warningSymbol) !== false;
    if (warningSequence !== this.shown.warning) {
      // A live warning whose boss isn't loaded stays open and is tried at the next update, until
      // it is too old. One that isn't live is ticked off without being played.
      if (isLoaded || !isLive) this.shown.warning = warningSequence;
      if (isLoaded) this.mediator?._playWarning?.(warningSymbol);
    }
    // Given also when the warning was played in an earlier update, as long as it is live, so a
    // background that comes a little later can still be matched with it.
    return isLoaded ? time : undefined;
  }

  private changeBackground(
    { backgroundId, warningSymbol = 0, events }: Presentation,
    background: BackgroundGroup,
    change: number,
    at: ServerMs,
    warnedAt: ServerMs | undefined,
  ): void {
    if (change === this.shown.background) return;
    const event = events?.find((each) => each.kind === 'background' && each.sequence === change);
    // The first background of a room is set outright, since there is none to change from.
    const wasShown = this.shown.background >= 0;
    const isFresh = wasShown && event?.background === backgroundId && at - event.at <= FRESH_MS.background;
    // Marked before the transfer starts. Otherwise the next update would start it again, and the
    // callback couldn't tell whether a newer change has come.
    this.shown.background = change;
    const warning = this.mediator?._fishingComponent?.warningCp;
    if (isFresh && event.sourceControl === WITH_TRANSFER && warning?.transferBackground) {
      background.fadeOutBackgroundMusic?.();
      warning.transferBackground(() => {
        // By now the show may be over, the room built anew or the sea changed again. The old
        // picture must not be put over the newer one.
        if (this.disposed || this.owner !== background || this.shown.background !== change) return;
        background.forceChangeBackground?.(backgroundId);
        background.playBackgroundMusic?.(this.game.mod('FishingEvent')?.TRANSFER_BACKGROUND ?? null);
      });
      return;
    }
    // The fade needs a live warning from the very same moment: with both at 8000 and symbol 104
    // the sea fades, with symbol 102 it is set outright.
    const isBehind = event?.sourceControl === BEHIND_WARNING && warnedAt === event.at && warningSymbol >= 103;
    if (isFresh && isBehind && background.fadeOutBackground) background.fadeOutBackground(backgroundId);
    else background.forceChangeBackground?.(backgroundId);
  }

  private openWormhole(
    { sequence, wormhole, wormholeCenter, wormholeSequence = sequence }: Presentation,
    background: BackgroundGroup,
  ): void {
    // The sequence decides, not the flag. A first scene without a wormhole therefore also calls
    // the fade-out.
    if (wormholeSequence === this.shown.wormhole) return;
    this.shown.wormhole = wormholeSequence;
    if (wormhole) background.fadeInWormhole?.(wormholeCenter ? 'Center-Wormhole-On' : 'Path-Wormhole-On');
    else background.fadeOutWormhole?.();
  }

  private flee({ getawaySequence, events }: Presentation): void {
    // Unlike the other parts, this one doesn't fall back to the scene's sequence: a scene without
    // it makes no fish flee.
    if (getawaySequence === undefined || getawaySequence === this.shown.getaway) return;
    this.shown.getaway = getawaySequence;
    const event = events?.find((each) => each.kind === 'getaway' && each.sequence === getawaySequence);
    if (!event) return;
    // Fish born after the event belong to what follows and stay. For an event at 1000, one born at
    // 1000 flees and one born at 1001 doesn't. The list is a copy, as the steps delete from the
    // map.
    const fleeing = [...this.pond.fish.values()].filter(({ bornAt }) => bornAt <= event.at);
    takeSteps(
      this.report,
      () => this.game.proxy('LockModeProxy')?.aimPointCp?.stop(),
      ...fleeing.map(({ id }) => () => {
        this.pond.fish.delete(id);
        this.pond.controllerOf(id)?.getaway();
      }),
    );
  }

  private letMusicPlay(background: BackgroundGroup): void {
    // Medals aren't taken out by an event, but here, once their node is gone or hidden or their
    // evolution is over. Deleting from a set while walking it is allowed.
    for (const medal of this.evolutions)
      if (!medal.node?.isValid || !medal.node.activeInHierarchy || !medal._isEvolution) this.evolutions.delete(medal);
    if (!background._warningNode?.active && this.evolutions.size === 0) background.playBackgroundMusic?.(null);
  }

  /** Bosses do what they are told last, once they are in the pond. */
  updateActs(): void {
    // The order in the list decides: of two animations for one controller, the later entry
    // replaces the earlier, which isn't played.
    const last = new Map<string, CorvoSceneEvent>();
    for (const event of this.presentation?.events ?? [])
      if (event.kind === 'animation') last.set(event.controllerId!, event);
    for (const [controllerId, { eventId, name }] of last) {
      // Controller `b7` is looked up as `b7-1`. While it isn't in the pond, the event stays
      // unmarked and is tried at the next call.
      const controller = this.acts.has(eventId!) ? undefined : this.pond.controllerOf(`${controllerId}-1`);
      if (!controller) continue;
      this.acts.set(eventId!, true);
      takeSteps(this.report, () => controller.changeAnimation(name!));
    }
  }

  showExtraBets(): void {
    for (const path of EXTRA_BETS) {
      const node = this.game.find(path);
      if (node) node.active = this.extraBetEnabled;
    }
  }

  dispose(): void {
    this.disposed = true;
    this.acts.clear();
    this.evolutions.clear();
  }
}

function isScene(raw: Fields): boolean {
  const {
    backgroundId,
    sequence,
    wormhole = false,
    warningSymbol,
    extraBetEnabled = false,
    gaussRulesVersion,
    at,
    events,
  } = raw;
  // Comes first, since it is the upper limit for the sequences of all parts and events below.
  if (!isInteger(sequence)) return false;
  const parts = [raw.backgroundSequence, raw.wormholeSequence, raw.warningSequence, raw.getawaySequence];
  const isEvent = (event: unknown) => {
    if (!isRecord(event) || !isInteger(event.sequence, 0, sequence) || !Number.isFinite(event.at)) return false;
    // Needed by animations alone. `updateActs` relies on it where it takes the id, controller and
    // name as given.
    const isAct = isText(event.eventId, 256) && isText(event.controllerId, 128) && CORVO_ACTS.includes(event.name);
    return KINDS.includes(event.kind) && (event.kind !== 'animation' || isAct);
  };
  return (
    isInteger(backgroundId, 1, 4) &&
    typeof wormhole === 'boolean' &&
    typeof extraBetEnabled === 'boolean' &&
    (!warningSymbol || isCorvoBoss(warningSymbol)) &&
    (gaussRulesVersion ?? GAUSS_CONTRACT) === GAUSS_CONTRACT &&
    parts.every((part) => part === undefined || isInteger(part, 0, sequence)) &&
    (at === undefined || Number.isFinite(at)) &&
    (events === undefined || (Array.isArray(events) && events.length <= MOST_EVENTS && events.every(isEvent)))
  );
}

/**
 * Copied only where present. A field that is neither here nor named in `normalised` is dropped and
 * never reaches the show.
 */
const OPTIONAL = [
  'backgroundSequence',
  'wormholeSequence',
  'warningSequence',
  'getawaySequence',
  'wormholeCenter',
  'at',
  'events',
] as const;

/** The same scene always reads the same. */
function normalised(raw: Fields): Presentation {
  const { backgroundId, sequence, wormhole, warningSymbol, extraBetEnabled, gaussRulesVersion } = raw;
  return {
    backgroundId,
    sequence,
    wormhole: wormhole ?? false,
    warningSymbol: warningSymbol ?? 0,
    extraBetEnabled: extraBetEnabled ?? false,
    gaussRulesVersion: gaussRulesVersion ?? GAUSS_CONTRACT,
    ...Object.fromEntries(OPTIONAL.filter((name) => raw[name] !== undefined).map((name) => [name, raw[name]])),
  } as Presentation;
}
