/*
 * Loads the pictures that the cards of 38003 need and records, by slot, where and with what their
 * texts are written. The ratio step loads the digits, records the first two cards, then hands the
 * same digits on to build the third. Titles are a separate step with a bundle of their own. What
 * is recorded here is read later, when the cards are filled, so the ratio step must come first.
 */
import { requireValue } from '../../../../src/primitives';
import type { LobbyBundle, LobbyEngine, LobbyNode } from '../../engine';
import { loadAsset } from '../../../vosk-page/loading';
import { flatNode } from '../../stage';
import { nodeNamed, walkLobby } from '../../tree';
import { stakeMark } from '../glyphs';
import { ratioArt, thirdCardArt, type DigitFrames } from './records';

const DIGITS = 'prefab/textures/fishPelkoLobby/num_lobby_';
/**
 * Characters that can be written, each with the end of its picture's name: "7" comes from
 * num_lobby_7, ":" from num_lobby_colon.
 */
const SIGNS: readonly (readonly [character: string, name: string])[] = [
  ...Array.from('0123456789', (digit) => [digit, digit] as const),
  [':', 'colon'],
  ['.', 'point'],
];

/**
 * The third card has no picture here: its name is written as text.
 */
const TITLES = { roomBtn1: 'tx_shark', roomBtn2: 'tx_dragon' } as const;
const BLUE = [18, 60, 126, 255] as const;

/** Readies the cards of 38003 for their ratios and stakes, which are written in pictures of digits. */
export async function preparePelkoLobbyRatioArtwork(
  engine: LobbyEngine,
  lobby: LobbyNode,
  bundle: LobbyBundle,
): Promise<void> {
  const load = async ([character, name]: (typeof SIGNS)[number]) =>
    [character, await loadAsset(bundle, DIGITS + name, engine.SpriteFrame)] as const;
  // All pictures must load before a card is recorded: one that fails rejects the whole step.
  const digits: DigitFrames = new Map(await Promise.all(SIGNS.map(load)));
  for (const slot of walkLobby(lobby).filter(({ name }) => /^roomBtn[12]$/.test(name))) {
    const label = slot.getChildByName('button')?.getChildByName('label');
    requireValue(label, 'VOSK_LOBBY_PELKO_RATIO_LABEL');
    ratioArt.set(slot, { label, digits });
  }
  preparePelkoPublishedThirdArtwork(engine, lobby, digits);
}

/** Gives the third card all that an open one has. */
export function preparePelkoPublishedThirdArtwork(engine: LobbyEngine, lobby: LobbyNode, digits: DigitFrames): void {
  const slot = nodeNamed(lobby, 'roomBtn3');
  const button = slot?.getChildByName('button');
  const face = button?.getComponent(engine.Sprite);
  // The first card's face lends the picture that the third shows when open.
  const first = nodeNamed(lobby, 'roomBtn1')?.getChildByName('button');
  const open = first?.getComponent(engine.Sprite)?.spriteFrame;
  requireValue(slot && button && face && open, 'VOSK_LOBBY_PELKO_THIRD_ART');

  const stake = flatNode(engine, 'PublishedStakeRange');
  stake.addComponent(engine.UITransform).setContentSize(240, 60);
  // Stake and title stay hidden until a room opens the card.
  stake.active = false;
  button.addChild(stake);

  const white = new engine.Color(255, 255, 255);
  const title = stakeMark(engine, button, '高级场', { width: 300, height: 64, color: white, size: 42 });
  title.name = 'PublishedTierName';
  title.active = false;
  title.setPosition(0, 80);
  // The mark was made without a font and so got the system's default family, which this replaces.
  Object.assign(title.getComponent(engine.Label)!, {
    fontFamily: 'Microsoft YaHei',
    isBold: true,
    enableOutline: true,
    outlineWidth: 3,
    outlineColor: new engine.Color(...BLUE),
  });
  // The same stake node goes into both records: one has the digits written on it, the other shows
  // or hides it with the card.
  ratioArt.set(slot, { label: stake, digits });
  // The closed look is whatever the face shows now, so this has to run before the card is first
  // opened.
  thirdCardArt.set(slot, { face, open, closed: face.spriteFrame, title, stake });
}

/** Puts the names of the first two rooms on their cards. */
export async function preparePelkoLobbyTitleArtwork(
  engine: LobbyEngine,
  lobby: LobbyNode,
  language: LobbyBundle,
): Promise<void> {
  // Both titles are loaded before either card changes.
  const titles = await Promise.all(
    Object.entries(TITLES).map(
      async ([slot, name]) => [slot, await loadAsset(language, `fishPelko_cn/${name}`, engine.SpriteFrame)] as const,
    ),
  );
  for (const [slot, frame] of titles) {
    const node = nodeNamed(lobby, slot)?.getChildByName('button')?.getChildByName('tx');
    const sprite = node?.getComponent(engine.Sprite);
    requireValue(node && sprite && frame, 'VOSK_LOBBY_PELKO_TITLE_ART');
    sprite.spriteFrame = frame;
    node.active = true;
  }
}
