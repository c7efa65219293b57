import type { AutoMenu } from './fire/AutoMenu';
import type { M7011Table } from './M7011Table';
import type { Guide } from './menu/Guide';
import type { Claims } from './owned/claims';
import type { Choices } from './specials/Choices';
import type { OwnPanels } from './specials/OwnPanels';
import type { ScratchCards } from './specials/ScratchCards';

/** The parts that may have the player's attention. */
export interface Fronts {
  readonly cards: ScratchCards;
  readonly panels: OwnPanels;
  readonly autoMenu: AutoMenu;
  readonly guide: Guide;
  readonly choices: Choices;
  readonly claims: Claims;
}

/** What the player may do. Whatever blocks one of them blocks those after it, too. */
const ACTS = ['menu', 'claim', 'fire'] as const;
export type Act = (typeof ACTS)[number];

/** Whoever stands higher goes first. A panel that can't be drawn has to let go, or the player is trapped. */
const BLOCKERS: readonly { readonly blocks: Act; isOn(table: M7011Table): boolean }[] = [
  // A bonus game of his waits for a choice.
  { blocks: 'menu', isOn: ({ specials }) => specials.ownsChoice() },
  { blocks: 'menu', isOn: ({ fronts }) => fronts.cards.isBusy },
  { blocks: 'menu', isOn: ({ fronts }) => fronts.panels.isOpen },
  { blocks: 'menu', isOn: ({ fronts }) => fronts.autoMenu.isOpen },
  { blocks: 'claim', isOn: ({ fronts }) => fronts.guide.isOpen },
  { blocks: 'claim', isOn: ({ fronts }) => fronts.choices.isUnderWay },
  { blocks: 'fire', isOn: ({ fronts }) => fronts.claims.mustChoose },
];

export const isBlocked = (table: M7011Table, act: Act): boolean =>
  BLOCKERS.some(({ blocks, isOn }) => ACTS.indexOf(blocks) <= ACTS.indexOf(act) && isOn(table));
