/*
 * Finds the saved scene named Lobby and reads from it where the lobby's cards, buttons and bet
 * text stand. loadLobbyLayout picks the file by its path, readLobbyLayout goes through the records
 * in it until one is the lobby, and layoutOf looks up the nodes by name and turns each into a box
 * with placeOf. A missing file, scene or node ends in a failure, while a missing number in a node
 * counts as 0.
 */
import { CORVO_ASSETS, CORVO_LOBBY } from '../../../src/mirror-corvo/art';
import { readImport, type AssetRecord, type Instance } from '../../../src/packages';
import { list, numberOr } from '../../../src/packages/model/records';
import { fail } from '../../../src/primitives';
import type { CorvoSourceAssets } from '../package/CorvoSourceAssets';
import { TEXTS } from '../texts';

/** A place of the lobby's scene: y runs up from its middle, z towards the viewer. */
export interface CardPlace {
  readonly x: number;
  readonly y: number;
  readonly z: number;
  readonly opacity: number;
}

export interface LobbyBox extends CardPlace {
  readonly width: number;
  readonly height: number;
}

export interface CorvoLobbyLayout {
  /** Of the chosen card, and of the two behind it. */
  readonly optionPositions: readonly CardPlace[];
  readonly enter: LobbyBox;
  readonly lock: LobbyBox;
  /** Where a card tells its bets, seen from its middle. */
  readonly bet: LobbyBox;
}

const CARDS = 3;
/**
 * About 0.59, for the cards after the first.
 */
const BEHIND = 150 / 255;

const CODES = { format: TEXTS.incomplete.data, instances: TEXTS.incomplete.data, isPlain: true };
const incomplete = () => fail(TEXTS.incomplete.data);

/** The scene with the game's lobby lies in a file that holds others too. */
export async function loadLobbyLayout(source: CorvoSourceAssets): Promise<CorvoLobbyLayout> {
  const start = CORVO_ASSETS + CORVO_LOBBY.scene;
  // What follows the scene's name must be hexadecimal digits and .json alone, so a longer name
  // with the same beginning doesn't match.
  const file = source.files.paths.find(
    (path) => path.startsWith(start) && /^[0-9a-f]+\.json$/.test(path.slice(start.length)),
  );
  return readLobbyLayout(await source.files.json(file ?? fail(TEXTS.incomplete.file)));
}

function readLobbyLayout(document: unknown): CorvoLobbyLayout {
  for (let position = 0; position < list(list(document)[5]).length; position++) {
    const record = readImport(document, position, CODES);
    const scene = record.fields(0);
    // The name is looked for among all values of the scene, whatever field holds it.
    const isLobby = scene?.kind === 'cc.SceneAsset' && Object.values(scene.data).includes('Lobby');
    if (isLobby) return layoutOf(record);
  }
  return incomplete();
}

function layoutOf(record: AssetRecord): CorvoLobbyLayout {
  const nodes = record.instances.map((raw) => record.fields(raw)).filter((node) => node?.kind === 'cc.Node');
  const childrenOf = (node: Instance) => list(node.data._children).map((child) => record.fields(child));
  // The first match in the given order wins; a narrower list keeps a node of the same name
  // elsewhere from being taken.
  const named = (name: string, among = nodes) => among.find((node) => node?.data._name === name) ?? incomplete();

  const group = nodes.find((node) => node?.data._name === 'OptionGroup' && childrenOf(node).length === CARDS);
  const cards = group ? childrenOf(group).filter((node) => node?.data._name === 'Option') : [];
  // Catches both a group that wasn't found and one in which a child has another name.
  if (cards.length !== CARDS) return incomplete();
  return {
    optionPositions: cards.map((card, i) => ({ ...placeOf(card!), opacity: i === 0 ? 1 : BEHIND })),
    enter: placeOf(named('EnterBtn')),
    lock: placeOf(named('LockOptionImg')),
    bet: placeOf(named('BetRangeTxt', childrenOf(cards[0]!))),
  };
}

function placeOf({ data: { _trs, _contentSize } }: Instance): LobbyBox {
  const [x, y, z] = [0, 1, 2].map((i) => numberOr(list(_trs)[i], 0));
  // The size's numbers begin at index 1, those of the place at index 0.
  const [width, height] = [1, 2].map((i) => numberOr(list(_contentSize)[i], 0));
  return { x: x!, y: y!, z: z!, opacity: 1, width: width!, height: height! };
}
