/*
 * Lets a developer run a tool of the control panel with one key press, using an argument typed
 * beforehand into a field. Each row of the table becomes a registered class; the mediator's base
 * class finds those classes by the end of their names, builds them and lays them out in folders.
 * An edited field and a pressed key both end in the same execute, which hands the text to
 * playTool.
 */
import { Logger } from '../util/Logger';
import { playTool } from './ControlPanel';
import { actionField, BaseMockMediator, registerFeatures, type Area, type Feature } from './features';
import type { Folder, TextField } from './FloatingPanel';

interface Key {
  readonly area: Area;
  readonly label: string;
  /**
   * Either the first text itself or the name of a row of default texts; actionField begins with
   * 'text' where it is absent.
   */
  readonly begins?: string;
  /** The tool that it runs. */
  readonly tool: string;
  /** In place of the field's text. */
  readonly text?: string;
}

/** By the physical key: "KeyB", "Comma". */
const KEYS = {
  BHotKey: { area: 'C', label: '(B)播放錢幣(id)', begins: 'MockCoin', tool: 'PlayCoinControlPanel' },
  CHotKey: { area: 'C', label: '(C)播放分數(scoreID)', begins: 'MockScore', tool: 'PlayScoreControlPanel' },
  CommaHotKey: { area: 'B', label: '(,)播放Symbol(id-pathID)', begins: 'MockSymbol', tool: 'PlaySymbolControlPanel' },
  EHotKey: { area: 'A', label: '(E)開關碰撞框', tool: 'SwitchCollisionRectControlPanel' },
  HHotKey: { area: 'B', label: '(H)播放MockSync(id)', begins: 'MockSCSync', tool: 'SendSCSyncControlPanel' },
  JHotKey: { area: 'B', label: '(J)測試Maintenance', tool: 'SendSCMaintenanceControlPanel' },
  KHotKey: { area: 'B', label: '(K)測試Hint', tool: 'PlayHintControlPanel' },
  LHotKey: { area: 'B', label: '(L)測試InsufficientBalance', tool: 'SendSCErrorCodeControlPanel', text: '1' },
  MHotKey: { area: 'C', label: '(M)播放Bonus(id)', begins: 'MockBonus', tool: 'PlayBonusControlPanel' },
  NHotKey: { area: 'C', label: '(N)播放廣播(id)', begins: 'MockBroadcast', tool: 'PlayBroadcastControlPanel' },
  PeriodHotKey: { area: 'C', label: '(.)播放廣告(id)', begins: 'MockBillboard', tool: 'PlayBillboardControlPanel' },
  RHotKey: { area: 'A', label: '(R)開關標籤', tool: 'SwitchLabelControlPanel' },
  SemicolonHotKey: { area: 'B', label: '(;)測試換場', tool: 'TestChangeSceneControlPanel' },
  SlashHotKey: { area: 'C', label: '(/)播放Coin3D(id)', begins: 'MockSlash', tool: 'PlayCoin3DControlPanel' },
  UHotKey: { area: 'A', label: '(U)清空Symbol', tool: 'CleanSymbolControlPanel' },
  VHotKey: { area: 'C', label: '(V)播放獎牌(id)', begins: 'MockMedal', tool: 'PlayMedalControlPanel' },
  WHotKey: { area: 'A', label: '(W)開關Log(id)', begins: 'MockLog', tool: 'SwitchLogControlPanel' },
  XHotKey: { area: 'C', label: '(X)播放特效(id)', begins: 'MockEffect', tool: 'PlayEffectControlPanel' },
  ZHotKey: { area: 'C', label: '(Z)播放聲音(id)', begins: 'MockSound', tool: 'PlaySoundControlPanel' },
} satisfies Readonly<Record<string, Key>>;

/** Runs a tool with a text of its own. */
class HotKey implements Feature {
  /**
   * Set by setGUI; until then execute falls back to an empty text.
   */
  private field: TextField | undefined;

  constructor(
    readonly name: string,
    private readonly key: Key,
  ) {}

  get area(): Area {
    return this.key.area;
  }

  setGUI(folder: Folder): void {
    this.field = folder.add(actionField(this.name, this.key, () => this.execute()));
  }

  execute(): void {
    // The field counts only where the row has no text of its own: the L key sends '1' whatever its
    // field shows.
    const { tool, text = this.field?.text ?? '' } = this.key;
    playTool(tool, text);
  }
}

// Has to run before a HotKeyMediator is built, because its base looks the names up in the
// constructor.
registerFeatures(HotKey, KEYS);

export class HotKeyMediator extends BaseMockMediator {
  static override readonly NAME = 'HotKeyMediator';

  constructor() {
    super('HotKeyEvent', 'HotKey');
    // Nothing here removes this listener, so a second mediator would run each tool twice per
    // press.
    window.addEventListener('keydown', ({ code }) => this.onKeyDown(code));
  }

  onKeyDown(code: string): void {
    // 'KeyB' turns into 'BHotKey', while 'Slash' has no such prefix and turns into 'SlashHotKey'.
    const name = `${code.replace(/^Key/, '')}HotKey`;
    const key = (this.features as readonly HotKey[]).find((each) => each.name === name);
    if (!key) return;
    Logger.e(`onKeyDown, ${name}`, this);
    key.execute();
  }
}
