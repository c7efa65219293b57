/*
 * Writes a card's stake or ratio in pictures of digits, and opens or closes the third card. It
 * relies on the two records that the preparation fills by slot: without them a card among the
 * first two is refused, and a later one is left as it is. A text is measured character by
 * character, then laid out around the label's middle.
 */
import { fail, requireValue } from '../../../../src/primitives';
import type { VoskLobbyCard } from '../../../vosk/lobby/model';
import type { LobbyEngine, LobbyNode, SpriteFrame } from '../../engine';
import { flatNode } from '../../stage';
import { inLine, stakeMark } from '../glyphs';
import { keelLobbyStake } from '../stake';
import { ratioArt, thirdCardArt, type RatioArt } from './records';

/** The hyphen, which the game's digits lack, in shares of their height. */
const HYPHEN_WIDTH = 0.55;

export function showPelkoLabels(engine: LobbyEngine, slot: LobbyNode, card: VoskLobbyCard): void {
  const third = thirdCardArt.get(slot);
  if (third) {
    // An available room of another tier leaves the third card closed, with its title and stake
    // hidden and nothing written.
    const isOpen = card.status === 'available' && card.room?.keel?.tierId === 'advanced';
    third.face.spriteFrame = isOpen ? third.open : third.closed;
    third.title.active = third.stake.active = isOpen;
    if (!isOpen) return;
  }
  const art = ratioArt.get(slot);
  // Of the game's own cards, two can hold a room.
  requireValue(art || card.visualSlot > 1, 'VOSK_LOBBY_PELKO_RATIO_ART');
  if (!art) return;
  const stake = keelLobbyStake(card);
  // A stake goes before a ratio. With neither, the label is hidden and its old digits stay unseen
  // until the next text replaces them.
  const text = stake ?? card.room?.vosk?.wdExchange?.ratio;
  art.label.active = text !== undefined;
  if (text !== undefined) writeDigits(engine, art, text, stake !== undefined);
}

function writeDigits(engine: LobbyEngine, { label, digits }: RatioArt, text: string, isStake: boolean): void {
  // Goes over a copy, so that destroying children can't disturb the loop.
  for (const child of label.children.slice()) child.destroy();
  const height = digits.get('0')!.originalSize.height;
  const characters = Array.from(text, (character) => {
    const frame = digits.get(character);
    // The hyphen joins the two ends of a stake and has no picture. In a ratio it is refused like
    // any other unknown character.
    if (!frame && !(isStake && character === '-')) fail('VOSK_LOBBY_PELKO_RATIO_GLYPH');
    // With a zero 40 high, a hyphen takes 40 × 0.55 = 22.
    return { character, frame, width: frame?.originalSize.width ?? height * HYPHEN_WIDTH };
  });
  const color = new engine.Color(255, 255, 255);
  for (const [{ character, frame, width }, x] of inLine(characters)) {
    const node = frame ? digit(engine, label, frame) : stakeMark(engine, label, character, { width, height, color });
    node.setPosition(x, 0);
  }
}

function digit(engine: LobbyEngine, label: LobbyNode, frame: SpriteFrame): LobbyNode {
  const node = flatNode(engine, 'OriginalRatioDigit');
  node.addComponent(engine.UITransform).setContentSize(frame.originalSize.width, frame.originalSize.height);
  const sprite = node.addComponent(engine.Sprite);
  sprite.sizeMode = engine.Sprite.SizeMode.RAW;
  // Keeps the clear borders, so that the picture fills the original size by which the line was
  // measured.
  sprite.trim = false;
  sprite.spriteFrame = frame;
  label.addChild(node);
  return node;
}
