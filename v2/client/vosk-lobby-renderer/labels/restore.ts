/*
 * Writes on a card what its room costs or which ratio it has, in the way each game's art allows.
 * The source decides the path: 38002 has a plate that must be there, 38003 has digits in pictures,
 * and the others get a stake only where their art has a label for it. Stakes on plates go through
 * the bitmap writer, while other plate texts are set on the label itself.
 */
import { requireValue } from '../../../src/primitives';
import type { VoskSourceId } from '../../../src/vosk/products';
import type { VoskLobbyCard } from '../../vosk/lobby/model';
import type { LobbyEngine, LobbyNode, TextComponent } from '../engine';
import { nodeNamed, walkLobby } from '../tree';
import { originalBitmapStake } from './bitmap-stake';
import { useSystemFont } from './glyphs';
import { keelLobbyStake } from './stake';
import { showPelkoLabels } from './pelko/labels';

/** What a text may take of its plate, and how wide a plate without a size is. */
const SHARE = 0.8;
/**
 * Such a plate leaves 416 × 0.8 = 332.8 for the text; a longer line in the label's own glyphs is
 * shrunk to that.
 */
const PLATE_WIDTH = 416;

/** Writes on a card what its room is about. */
export function restorePublishedLobbyArtwork(
  engine: LobbyEngine,
  slot: LobbyNode,
  card: VoskLobbyCard,
  sourceId: VoskSourceId,
): void {
  if (sourceId === 38002) showPlate(engine, slot, card);
  else if (sourceId === 38003) showPelkoLabels(engine, slot, card);
  else showStakes(engine, slot, card);
}

/** These games' art may say enough by itself: it has no plate then. */
function showStakes(engine: LobbyEngine, slot: LobbyNode, card: VoskLobbyCard): void {
  const plate = nodeNamed(slot, 'RoomInfo');
  const node = plate && walkLobby(plate).find((each) => each.getComponent(engine.Label));
  const stake = keelLobbyStake(card);
  // Without a label or a stake, the card keeps the art it came with.
  if (!node || stake === undefined) return;
  const width = plate.getComponent(engine.UITransform)?.width ?? PLATE_WIDTH;
  originalBitmapStake(engine, node, node.getComponent(engine.Label)!, stake, width * SHARE);
}

function showPlate(engine: LobbyEngine, slot: LobbyNode, card: VoskLobbyCard): void {
  // The plate and the name may come switched off, and more than one node may bear either name, so
  // all of them are turned on.
  for (const node of walkLobby(slot)) if (node.name === 'RoomInfo' || node.name === 'RoomName') node.active = true;
  const plate = nodeNamed(slot, 'RoomInfo');
  const node = plate && nodeNamed(plate, 'Label');
  const label = node?.getComponent(engine.Label);
  requireValue(plate && node && label, 'VOSK_LOBBY_WD_RATIO_LABEL');
  const stake = keelLobbyStake(card);
  if (stake !== undefined) {
    const width = plate.getComponent(engine.UITransform)?.width ?? PLATE_WIDTH;
    originalBitmapStake(engine, node, label, stake, width * SHARE);
  } else {
    const isSingle = card.room?.roomTypeId === 'normal';
    // A room without a stake shows its own ratio, else the source's, else a text that says none is
    // set.
    const text = isSingle ? '金币场' : (card.room?.vosk?.wdExchange?.ratio ?? card.sourceRatio?.text ?? '未配置');
    // One missing character moves the whole text to the system's font, so that a line doesn't mix
    // two.
    if (isSingle || !canWrite(label, text)) useSystemFont(label);
    label.string = text;
  }
}

/** Letters that are drawn by hand are few. */
function canWrite({ font }: TextComponent, text: string): boolean {
  const glyphs = font?.fntConfig?.fontDefDictionary;
  // A font without a glyph table isn't limited to certain characters, so it passes.
  return !glyphs || Array.from(text).every((character) => glyphs[character.charCodeAt(0)]);
}
