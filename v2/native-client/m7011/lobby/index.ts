/*
 * Reads the lobby's prefab, clips, fonts and pictures, pairs each hall with a room, and gives back
 * a function that builds the scene. All loading is done before that function exists, so building
 * it waits for nothing. The scene is laid out around the screen's middle in the design's units and
 * scaled as a whole, while the slots it returns are already in screen units. Its tick plays the
 * opening clip and then repeats the idle one.
 */
import { text } from '../../../../client/src/ui/Theme';
import { SceneNode, type Rect } from '../../../../engine/index';
import { MIRROR7011_HALLS, MIRROR7011_PREVIEW_ASSETS } from '../../../src/mirror7011/art/lobby';
import { coins } from '../../../src/numeric/money';
import type { M7011Timeline } from '../../../src/packages/model';
import { fail, requireValue } from '../../../src/primitives';
import { tiersOf } from '../../../src/primitives/tiers';
import type { HallRoom } from '../../../src/records/hall';
import { coverFromMiddle } from '../../tiers/cover-from-middle';
import { inWords } from '../../tiers/in-words';
import type { CreateTierScene } from '../../tiers/tier-scenes';
import { LOBBY_CODES, LOBBY_TEXTS } from '../texts';
import { drawFitted, type Size } from '../../kit/controls/pictures';
import { M7011UiView } from '../art/boards/M7011UiView';
import { lengthOf, readM7011Ui, type M7011UiArt, type M7011UiNode } from '../art/boards/ui-art';
import { drawM7011Number, type M7011BitmapFont, type M7011Sprite } from '../art/package/letters';
import { M7011Loader } from '../art/package/M7011Loader';
import { M7011, M7011Source } from '../art/package/M7011Source';
import { nodeNamed } from '../art/package/prefab-nodes';

const SCREEN = { width: 1280, height: 720 };
/** The game's own, which is broader: its halls fill the screen's width. */
const DESIGN = { width: 1564, height: 640 };
/**
 * The width decides: 1280 / 1564 is about 0.818, against 720 / 640 = 1.125. The design is then
 * about 524 high and leaves some 98 above and below.
 */
const SCALE = Math.min(SCREEN.width / DESIGN.width, SCREEN.height / DESIGN.height);
const HALLS_Y = 22;
const LOGO = { y: -243, size: [500, 140] } as const;
const LEAST_STEP_MS = 24;
const ROOT = 'All';

/** A hall's card, and the room that it leads to. */
interface Hall {
  readonly name: string;
  readonly room: HallRoom | undefined;
}

interface LobbyArt {
  readonly art: M7011UiArt;
  readonly fonts: ReadonlyMap<string, M7011BitmapFont>;
  readonly come: M7011Timeline;
  readonly idle: M7011Timeline;
}

/** Reads the game's own screen with its three halls. A hall without a room is shown closed. */
export const prepareNative7011Lobby = (rooms: readonly HallRoom[]): Promise<CreateTierScene> =>
  inWords(LOBBY_CODES, readLobby(rooms));

async function readLobby(rooms: readonly HallRoom[]): Promise<CreateTierScene> {
  const loader = new M7011Loader(await M7011Source.open());
  const assets = MIRROR7011_PREVIEW_ASSETS;
  const plates = new Map(
    assets.hallNames.flatMap((ref) => {
      // A name's picture that is not found is left out. The keys lose the root's part, since nodes
      // are looked up by their paths below it.
      const id = loader.source.find(ref, 'cc.SpriteFrame');
      return id ? [[ref.node.slice(`${ROOT}/`.length), id] as const] : [];
    }),
  );
  const [prefab, come, idle, background, logo] = await Promise.all([
    loader.prefab(assets.lobby),
    loader.timeline(assets.inAnimation),
    loader.timeline(assets.idleAnimation),
    loader.spriteAt(assets.background),
    loader.source.optional('the logo', loader.spriteAt(assets.logo)),
  ]);
  requireValue(nodeNamed(prefab, ROOT), LOBBY_TEXTS.noHalls);
  const art = await readM7011Ui(loader, prefab, { root: ROOT, clips: [come, idle], pictures: plates });
  // Labels may share a font; the set has each one loaded once, and labels without a font add
  // nothing.
  const fontIds = new Set(art.nodes.flatMap(({ labelFont }) => labelFont ?? []));
  const fonts = await Promise.all([...fontIds].map(async (id) => [id, await loader.fontOf(id)] as const));
  const halls = MIRROR7011_HALLS.map((name, i): Hall => {
    // Halls and tiers are paired by position, so both lists must keep the same order. If several
    // rooms fit, the first is taken.
    const leadsHere = ({ keel }: HallRoom) => keel?.sourceId === M7011 && keel.tierId === tiersOf(M7011)[i];
    return { name, room: rooms.find(leadsHere) };
  });
  return (view) => {
    const middle = view
      .add(new SceneNode('halls'))
      .at(SCREEN.width / 2, SCREEN.height / 2)
      .scale(SCALE);
    const sea = middle.add(new SceneNode('sea'));
    drawWhole(sea, background, [DESIGN.width, DESIGN.height]);
    coverFromMiddle(sea, { width: DESIGN.width * SCALE, height: DESIGN.height * SCALE });
    const shown = showHalls(middle, { art, fonts: new Map(fonts), come, idle }, halls);
    if (logo) drawWhole(middle.add(new SceneNode('logo')).at(0, LOGO.y), logo, LOGO.size);
    return shown;
  };
}

/** As large as the box holds it. */
function drawWhole(node: SceneNode, art: M7011Sprite, [width, height]: Size): void {
  // The smaller ratio keeps the picture's shape: one of 1000 by 200 in a box of 500 by 140 is
  // drawn at 500 by 100.
  const scale = Math.min(width / art.originalWidth, height / art.originalHeight);
  drawFitted(node, art, [art.originalWidth * scale, art.originalHeight * scale]);
}

function showHalls(middle: SceneNode, { art, fonts, come, idle }: LobbyArt, halls: readonly Hall[]) {
  const layer = middle.add(new SceneNode('cards')).at(0, HALLS_Y);
  const view = new M7011UiView(layer, art);
  const specs = new Map(art.nodes.map((spec) => [spec.path, spec]));
  const slots = halls.map(({ name, room }) => {
    // For a hall named A these are A, A/Area and A/AInfo/FNT.
    const [card, area, range] = [name, `${name}/Area`, `${name}/${name}Info/FNT`].map((path) => specs.get(path));
    const place = range && view.node(range.path);
    // An area with a width or height of 0 counts as missing, for its slot would have no surface.
    if (!card || !place || !area?.width || !area.height) return fail(LOBBY_TEXTS.noCard);
    if (room && range.labelFont) writeRange(place, range, fonts.get(range.labelFont), room);
    else closed(place);
    // A hall without a room still gets its slot, but the room key is left out altogether.
    return { box: boxOf(card, area), ...(room && { room }) };
  });
  const opening = lengthOf(come);
  let shownAt = -Infinity;
  const tick = (elapsedMs: number): void => {
    // Skips frames that follow the last one shown too closely: after one at 100 ms, one at 116 is
    // passed over and one at 133 is shown. The start at minus infinity lets the first through.
    if (elapsedMs < shownAt + LEAST_STEP_MS) return;
    shownAt = elapsedMs;
    view.tick(come, elapsedMs);
    // With an opening of 1000 ms and an idle clip of 3000, a time of 4500 shows the idle clip at
    // 500. The least divisor of 1 keeps an empty clip from giving NaN.
    if (elapsedMs >= opening) view.tick(idle, (elapsedMs - opening) % Math.max(1, lengthOf(idle)));
  };
  // Sets the opening's first pose at once, before the caller's first frame.
  tick(0);
  return { slots, tick };
}

/** What a shot costs there, from the least to the most. */
function writeRange(node: SceneNode, spec: M7011UiNode, font: M7011BitmapFont | undefined, { powers }: HallRoom): void {
  if (!font) return fail(LOBBY_TEXTS.noDigits);
  // The ends are the first and last entries, so the powers must be listed in rising order. A
  // single power is written twice.
  const range = [powers[0], powers.at(-1)].map((power = 0) => coins(String(power))).join('-');
  const { labelSize, labelSpacing, width } = spec;
  // A label width of 0 sets no limit.
  drawM7011Number(node.draw, font, range, 0, -labelSize / 2, labelSize, width || Infinity, labelSpacing);
}

function closed(node: SceneNode): void {
  text(node, LOBBY_TEXTS.closed, -125, -25, 38, '#e7edf5', 250).restyle({ align: 'center', valign: 'middle' }).height =
    60;
}

/** On the screen, where the card comes to rest. */
function boxOf(card: M7011UiNode, area: M7011UiNode): Rect {
  // Counted from the prefab's resting places, not from the running clip, so the box holds while
  // the card still moves. A card at x = -400 with a centred area 300 wide has its left edge at
  // -550, which is about 190 on the screen.
  const left = card.x + area.x - area.width * area.ax;
  // The prefab's y grows upward and the screen's downward, hence the minus signs and the share of
  // the height above the anchor.
  const top = HALLS_Y - card.y - area.y - area.height * (1 - area.ay);
  return {
    x: SCREEN.width / 2 + left * SCALE,
    y: SCREEN.height / 2 + top * SCALE,
    width: area.width * SCALE,
    height: area.height * SCALE,
  };
}
