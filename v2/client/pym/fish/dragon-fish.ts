/*
 * Builds the actor that draws one fish from the symbol its species has in the pack. The symbol's
 * art decides the body: a movie, a screen dragon's armature, or a figure moved by a manner. The
 * actor itself keeps the hit flash, the tint and whether the fish is dying, and passes the rest on
 * to the body. Death is final: afterwards draw and hit do nothing, and only tickDeath still
 * reaches the body.
 */
import { assets, type SceneNode } from '../../../../engine/index';
import { isTorvaneScreenFish } from '../../../src/combat/TorvaneScreenGeometry';
import { fail } from '../../../src/primitives';
import { speciesPack } from '../../../src/pym/capture/species';
import type { PymDisplayRecord } from '../../../src/records/pym-art';
import type { SourcePackSymbol } from '../../../src/records/source-pack';
import type { PymFishActor } from '../../battle-base/fish';
import { activePack } from '../art/active-pack';
import { dragonArmature } from '../art/armature';
import { dragonFigure, type PymFigure } from '../art/figure';
import { parseSkeleton } from '../art/load-pack';
import { dragonMovie } from '../art/movie';
import { packSymbol } from '../art/pack-symbols';
import { picturesToCome } from '../art/pictures-to-come';
import { pymGame } from '../games';
import { abyssManner } from './abyss-manner';
import { figureBody } from './figure-body';
import type { FishBody, FishManner } from './fish-body';
import { tintFish, type FishTint } from './fish-tint';
import { fadingWeaponManner, swimLabel, swimManner, weaponManner } from './manners';
import { movieBody } from './movie-body';
import { screenDragonBody } from './screen-dragon-body';

export const DRAGON_HIT_DURATION_MS = 300;
/** The one kind of hit filter that the fish show. */
const HIT_FLASH = 3;

const ABYSS = 'dragon7001_102';
/**
 * Used where the pack gives the boss no time scale, or 0.
 */
const ABYSS_PACE = 0.5;

/** Draws a fish of the second family with the active pack's art; nothing for a fish that no pack knows. */
export function createDragonFish(species: string, parent: SceneNode): PymFishActor | undefined {
  const symbol = packSymbol(species);
  return symbol && fishActor(symbol, parent);
}

function fishActor(symbol: SourcePackSymbol, parent: SceneNode): PymFishActor {
  const { sourceSymbol: row } = symbol;
  const body = bodyOf(symbol, parent);
  const missing = bringPictures(symbol);
  let flashEnds = 0;
  let dying = false;
  let tint: FishTint = 'none';

  function show(next: FishTint): void {
    // Draws come far more often than changes, so the filters are set only when the tint differs.
    if (next !== tint) tintFish(parent, next);
    tint = next;
  }

  return {
    get lacksPicture() {
      // Asks only about the pictures that were missing when the fish was made.
      return missing.some((url) => assets.awaits(url));
    },
    draw(seconds, pose, frost, now = 0, weapon = 0) {
      if (dying) return;
      const frozen = frost !== undefined && now < frost.until;
      // A hit shows over frost, and the frost returns by itself when the flash ends.
      show(now < flashEnds ? 'hit' : frozen ? 'frost' : 'none');
      body.draw({ seconds, pose, frost, now, weapon }, frozen);
    },
    hit(at) {
      if (dying || !Number.isFinite(at)) return;
      if (row.isHitFilter && row.hitFilterDataID === HIT_FLASH) {
        // The later end wins: hits at 1100 and then 1000 still flash until 1400.
        flashEnds = Math.max(flashEnds, at + DRAGON_HIT_DURATION_MS);
        show('hit');
      }
      // Independent of the flash, and without effect on a body that can't shake.
      if (row.isHitShake) body.shake?.();
    },
    die() {
      dying = true;
      // Draw no longer runs from here on, so a tint left now would stay until the fish is gone.
      show('none');
      const { exact, delayMs } = body.die(row.dieLabelName);
      // A fade time that is missing, not a number or negative counts as 0. A fade of 1000 after a
      // delay of 1500 makes 2500 in all.
      const durationMs = Math.max(0, row.fadeoutTime || 0) + (delayMs ?? 0);
      return { durationMs, label: row.dieLabelName, exact, ...(delayMs !== undefined && { fadeDelayMs: delayMs }) };
    },
    tickDeath(ms) {
      if (dying) body.tickDeath?.(ms);
    },
    dispose: () => body.dispose(),
  };
}

/** What is late of a fish that is there already comes at once, beside whatever else is on its way. */
function bringPictures(symbol: SourcePackSymbol): readonly string[] {
  const { type, config } = symbol.art;
  const missing = picturesToCome([type === 'movieclip' ? config.id : seasonSkeleton(symbol, config)]);
  // Not awaited: the fish is drawn meanwhile, and lacksPicture tells whether something is still to
  // come.
  if (missing.length > 0) void assets.load(missing);
  return missing;
}

function bodyOf(symbol: SourcePackSymbol, parent: SceneNode): FishBody {
  const { art, key, sourceSymbol: row } = symbol;
  const { doublesOffsets, weapons } = pymGame(speciesPack(key)).fish;
  const isScreen = isTorvaneScreenFish(key);
  if (art.type === 'movieclip') {
    const movie = dragonMovie(art.config);
    parent.add(movie.node);
    if (doublesOffsets) movie.node.at(-art.config.offsetX, -art.config.offsetY);
    return movieBody(movie, symbol);
  }
  const { armatureName, offsetX = 0, offsetY = 0, scale = 1, timeScale = 1 }: Partial<PymDisplayRecord> = art.config;
  const swim = swimLabel(row, weapons?.growing);
  const skeleton = seasonSkeleton(symbol, art.config);
  // The offset is subtracted and not scaled: an offsetX of 10 puts the node at -10 at any scale.
  const place = (node: SceneNode) => parent.add(node.at(-offsetX, -offsetY).scale(scale));
  if (isScreen) {
    const actor = dragonArmature(skeleton, armatureName!, swim);
    place(actor.node);
    actor.armature.animation.timeScale = timeScale;
    return screenDragonBody(actor, swim, parent);
  }
  const figure = dragonFigure(skeleton, armatureName!, swim);
  place(figure.node);
  // A function, since the boss needs this second armature only while it breathes.
  const bones = () => dragonArmature(skeleton, armatureName!, swim);
  const manner =
    key === ABYSS
      ? abyssManner(figure, bones, art.config.timeScale || ABYSS_PACE, row.frzPlaySpeed)
      : mannerOf(figure, symbol, swim, parent);
  return figureBody(figure, symbol, manner);
}

function mannerOf(
  figure: PymFigure,
  { key, kind, sourceSymbol: row }: SourcePackSymbol,
  swim: string,
  parent: SceneNode,
): FishManner {
  const pack = speciesPack(key);
  const { weapons } = pymGame(pack).fish;
  // Weapon fish of a game without weapon rules swim like the others.
  if (!weapons || kind !== 'weapon') return swimManner(figure, swim);
  return weapons.fade
    ? fadingWeaponManner(figure, pack, row, parent)
    : weaponManner(figure, pack, row, weapons.growing);
}

/** A season's fish wears the first look that the pack has for it, whatever the pack's own season. */
function seasonSkeleton({ key }: SourcePackSymbol, { dragonBonesName: name }: PymDisplayRecord): string {
  // "{1}" stands where a season's part of the name goes. For "Fish_{1}" a resource
  // "Fish_3_ske_json" matches and gives "Fish_3"; whatever follows the mark isn't compared.
  const at = name.indexOf('{1}');
  if (at < 0) return name;
  const pack = activePack();
  const ending = '_ske_json';
  const file = Object.keys(pack.meta.resources).find(
    (each) => each.startsWith(name.slice(0, at)) && each.endsWith(ending),
  );
  const skeleton = file?.slice(0, -ending.length) ?? fail(`SOURCE_SEASON_ART_MISSING ${key}`);
  // The body is built from this skeleton next, so it is parsed first. A fish comes through here
  // twice, for its body and for its pictures, so parsing has to bear repetition.
  parseSkeleton(pack, skeleton);
  return skeleton;
}
