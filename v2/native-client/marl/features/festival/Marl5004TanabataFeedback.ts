/*
 * Slides in a banner when the player's own festival fish arrives, and another when its last minute
 * begins. Reports go to observe, which keeps the fish last told of; draw compares its birth and
 * expiry with the frame's time, starts the banner that is due and moves or hides the one on show.
 * Both banners share one root and one start time, so a later one replaces an earlier one.
 */
import { SceneNode } from '../../../../../engine/index';
import { isHidden } from '../../../../../client/src/platform/RuntimeHost';
import { FESTIVAL_PROMPT_5004 } from '../../../../src/mirror-marl/art/festival';
import type { AuthorityFish, ServerMs } from '../../../../src/records/authority';
import type { MarlVexaArt } from '../../art/MarlVexaArt';
import { ramp } from '../motion';
import type { Mounts } from '../Mounts';

const SHOWS_MS = 2000;
const SLIDES_MS = 250;
/** A fish that is older has come without a word. */
const NEWS_MS = 3000;
const LAST_MINUTE = 60_000;

interface Banners {
  readonly arrival: SceneNode;
  readonly subtitle: SceneNode;
  readonly departure: SceneNode;
}

export async function prepareMarl5004TanabataFeedback(art: MarlVexaArt): Promise<Mounts<Marl5004TanabataFeedback>> {
  const { arrival, subtitle, departure } = FESTIVAL_PROMPT_5004;
  const makers = await Promise.all([arrival, subtitle, departure].map((ref) => art.prepareSprite(ref)));
  return {
    mount(hud) {
      const [comes, below, leaves] = makers.map((make) => make()) as [SceneNode, SceneNode, SceneNode];
      return new Marl5004TanabataFeedback(hud, { arrival: comes, subtitle: below, departure: leaves });
    },
  };
}

/** Tells the player that his own festival fish has come, and that it will soon leave. */
export class Marl5004TanabataFeedback {
  private readonly root = new SceneNode('FishPromptNode').at(640, 360);
  private readonly slide = this.root.add(new SceneNode('slide'));
  private fish: Pick<AuthorityFish, 'id' | 'bornAt' | 'expiresAt'> | undefined;
  private hasCome = false;
  private hasWarned = false;
  private isPresent = false;
  private observedAt: ServerMs = -Infinity;
  private startedAt: ServerMs | undefined;

  constructor(
    hud: SceneNode,
    private readonly banners: Banners,
  ) {
    this.root.visible = false;
    this.root.input = 'off';
    this.slide.add(banners.arrival).at(0, -22);
    this.slide.add(banners.departure).at(0, -22);
    this.slide.add(banners.subtitle).at(0, 43);
    hud.add(this.root);
  }

  /** The player's own festival fish, if there is one. */
  observe(fish: AuthorityFish | undefined, at: ServerMs): void {
    // A report older than the last is dropped, so a late one can't bring back a fish that has
    // gone. The initial -Infinity lets the first finite time through.
    if (!Number.isFinite(at) || at < this.observedAt) return;
    this.observedAt = at;
    this.isPresent = !!fish;
    // The fish is kept after it goes. If the same id is reported again, its flags still stand and
    // what was told is not repeated.
    if (!fish || fish.id === this.fish?.id) return;
    this.fish = { id: fish.id, bornAt: fish.bornAt, expiresAt: fish.expiresAt };
    this.hasCome = this.hasWarned = false;
  }

  draw(at: ServerMs): void {
    const { fish, root, slide } = this;
    // The state may be ahead of the frame.
    const now = Math.max(at, this.observedAt);
    if (this.isPresent && fish && now >= fish.bornAt && now < fish.expiresAt) {
      if (!this.hasCome && now - fish.bornAt <= NEWS_MS) this.begin(true, at);
      // Set even if no banner was shown because the app was hidden. Otherwise a player who came
      // back within NEWS_MS would get the news late.
      this.hasCome = true;
      if (!this.hasWarned && fish.expiresAt - now <= LAST_MINUTE) {
        this.hasWarned = true;
        // This takes `at`, not `now`: with a start ahead of the frame, elapsed would stay at 0
        // until the frames caught up.
        this.begin(false, at);
      }
    }
    // A banner that has begun runs out its time even if the fish vanishes meanwhile.
    if (this.startedAt === undefined) return;
    const elapsed = Math.max(0, at - this.startedAt);
    if (elapsed >= SHOWS_MS) {
      root.visible = false;
      this.startedAt = undefined;
    } else slide.x = ramp(-903, -2, elapsed, SLIDES_MS);
  }

  /** What comes while nobody looks is never told. */
  private begin(isArrival: boolean, at: ServerMs): void {
    if (isHidden()) return;
    const { arrival, subtitle, departure } = this.banners;
    this.startedAt = at;
    this.root.visible = true;
    arrival.visible = subtitle.visible = isArrival;
    departure.visible = !isArrival;
  }

  dispose(): void {
    this.root.destroy();
  }
}
