/*
 * Builds four miniature lobbies, each as a list of asset bundles with named frames, clips and node
 * trees. An exported function starts a `LobbyArt`, registers frames and animations through it,
 * nests nodes from the leaves upwards, and at last stores the root as a scene or a prefab. Frames
 * of one `LobbyArt` share a single one-byte image, so only paths, sizes and structure tell them
 * apart. Node lists come from small helper functions, so that repeated parts are built anew for
 * each parent.
 */
import {
  animation,
  BundleWriter,
  component,
  curve,
  node,
  sprite,
  type AssetLink,
  type AssetObject,
} from '../../../v2/src/packages/write';

const PICTURE = new Uint8Array(1);

/** As little as a lobby may be made of. */
export class LobbyArt extends BundleWriter {
  /**
   * Made once as the bundle is constructed, then shared by whatever frames `art` makes.
   */
  private readonly picture = this.image('picture', PICTURE);

  /** A picture of that size. */
  art(path: string, width = 100, height = width): AssetLink {
    // With the height left out the frame is square: `art(path)` gives 100 by 100, while `art(path,
    // 20, 40)` keeps both numbers.
    return this.frame(path, this.picture, { rect: { x: 0, y: 0, width, height } });
  }

  /**
   * Each pair becomes a clip under `animation/` with its own length. The single curve has one
   * entry, angle 0, so a clip has a name and a duration but turns nothing.
   */
  moving(...clips: readonly (readonly [name: string, seconds: number])[]): AssetObject {
    return animation(
      clips.map(([name, duration]) =>
        this.clip(`animation/${name}`, { duration, curves: { '': [curve('angle', { 0: 0 })] } }),
      ),
    );
  }
}

const button = () => component('cc.Button');
/**
 * `more` is called once for each name, so that no two cards share child nodes.
 */
const cards = (names: readonly string[], more: (name: string) => readonly AssetObject[] = () => []) =>
  names.map((name) => node(name, { size: [300, 500], components: [button()], children: more(name) }));

export function quillvane(): BundleWriter[] {
  const art = new LobbyArt('Quillvane');
  art.art('texture/bg/bg_lobby_land/spriteFrame');
  const exit = node('Exit', { size: [300, 100], components: [button()] });
  const setting = node('SettingUI', { children: [node('Button', { children: [exit] })] });
  const fish = node('fish', { components: [art.moving(['fish', 1], ['GameLobbyFishHide', 0.8])] });
  const lobby = node('GameLobby', {
    active: false,
    components: [component('FishGameLobby')],
    children: [node('Room', { children: cards(['one', 'two', 'three', 'four']) }), fish, node('UserBar')],
  });
  const background = node('BG', { components: [sprite(null)] });
  art.scene('scene/Quillvane', [
    node('Canvas', { children: [background, lobby, node('GameUI', { children: [setting] })] }),
  ]);
  // The three bundles in front have a name and nothing else; the one with the scene comes last.
  return [...['common', 'gameCommon', 'fishCommon'].map((name) => new BundleWriter(name)), art];
}

export function brannock(): BundleWriter[] {
  const art = new LobbyArt('Brannock');
  // The numbers are out of order on purpose of the list: the first child is `RoomBtn_5` and
  // `RoomBtn_0` is the fourth, so a child's place doesn't tell its number.
  const names = [5, 3, 1, 0, 2, 4].map((number) => `RoomBtn_${number}`);
  // A function, because the tree holds two close buttons of the same name, and each must be a node
  // of its own.
  const close = () => node('CloseBtn', { components: [button()] });
  const children = [...cards(names), close(), close(), node('star', { components: [art.moving(['room', 1])] })];
  art.prefab('prefab/Brannock', node('Brannock', { children: [node('GameLobby', { children })] }));
  return [new BundleWriter('Brannock_Lang_cn'), art];
}

export function wendlow(): BundleWriter[] {
  const art = new LobbyArt('Wendlow');
  const glyph = { rect: { x: 0, y: 0, width: 1, height: 1 }, xOffset: 0, yOffset: 0, xAdvance: 20 };
  // All ten digits point to the same glyph record, so each advances by 20.
  const glyphs = Object.fromEntries(Array.from('0123456789', (digit) => [digit, glyph]));
  const font = art.font('font', art.art('letters'), { fontSize: 20, lineHeight: 20, glyphs });
  const plate = () => [
    node('RoomInfo', {
      size: [100, 50],
      active: false,
      children: [node('Label', { components: [component('cc.Label', { font, fontSize: 40, lineHeight: 40 })] })],
    }),
  ];
  const children = [
    ...cards(['RoomBtn_01', 'RoomBtn_02', 'RoomBtn_03'], plate),
    node('Close_BTN', { components: [art.moving(['room', 1])] }),
  ];
  art.prefab('prefab/Wendlow', node('Wendlow', { children: [node('GameLobby', { children })] }));
  return [new BundleWriter('Wendlow_Lang_cn'), art];
}

export function pelko(): BundleWriter[] {
  const art = new LobbyArt('GameResources');
  const words = new LobbyArt('Language_cn');
  for (const name of ['tx_shark', 'tx_dragon']) words.art(`fishPelko_cn/${name}`);
  for (const name of [...'0123456789', 'colon', 'point'])
    art.art(`prefab/textures/fishPelkoLobby/num_lobby_${name}`, 20, 40);
  for (const state of ['up', 'down', 'over', 'no']) art.art(`prefab/textures/fishPelkoPopup/btn_close_${state}`);
  // Reads `faces`, which is declared further down. That works because `face` first runs while
  // `children` is built; a call above the declaration would throw. The two open cards get `face0`
  // and `face1`, the third gets `closed` and leaves the counter alone.
  const face = (open: boolean) => [
    node('button', {
      components: [sprite(art.art(open ? `face${faces++}` : 'closed'))],
      children: [node('label'), node('tx', { active: false, components: [sprite(null)] })],
    }),
  ];
  let faces = 0;
  const children = [
    ...cards(['roomBtn1', 'roomBtn2'], () => face(true)),
    ...cards(['roomBtn3'], () => face(false)),
    node('star', { components: [art.moving(['room', 1])] }),
  ];
  art.prefab('prefab/gui/lobby', node('lobby', { children }));
  return [art, words];
}
