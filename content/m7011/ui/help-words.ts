import { MIRROR7011_TEXTS, OMBREL } from '../../../v2/src/mirror7011/art';
import { MIRROR7011_MULTIPLES, MIRROR7011_SPECIAL_MULTIPLES } from '../../../v2/src/mirror7011/world/multiples';
import { CAST, SPECIAL_NAMES } from '../models/cast';
import type { Texts } from './parts';

const CRATE = 200;

function specialPays(id: keyof typeof MIRROR7011_SPECIAL_MULTIPLES): Texts {
  const multiples = MIRROR7011_SPECIAL_MULTIPLES[id];
  const range = `${multiples[0]}～${multiples.at(-1)!}`;
  return id === CRATE
    ? { cn: `${range} 发免费炮弹`, en: `${range} free shots` }
    : { cn: `${range} 倍`, en: `× ${range}` };
}

const kinds: readonly (readonly [symbol: number, name: Texts, pays: Texts])[] = [
  ...CAST.map(({ name }, symbol) => {
    const multiple = MIRROR7011_MULTIPLES[symbol]!;
    return [symbol, name, { cn: `${multiple} 倍`, en: `× ${multiple}` }] as const;
  }),
  ...([OMBREL, 101, 102, 103, 104, CRATE] as const).map((id) => [id, SPECIAL_NAMES[id]!, specialPays(id)] as const),
];

const [NAMES, PAYS] = [601, 651];

/** Who swims here, with the numbers of his name and of what he pays. */
export const SWIMMERS = kinds.map(([symbol], i) => ({ symbol, name: NAMES + i, pays: PAYS + i }));

const ENGLISH: Readonly<Record<number, string>> = {
  500: 'How to play',
  501: 'Fish',
  502: 'Features',
  503: 'Controls',
  504: 'Rules',
  711: 'Ombrel, lord of the abyss',
  712: 'Treasure bowls',
  713: 'Lucky envelopes',
  714: 'Golden envelopes',
  715: 'Wheel of fortune',
  716: 'Golden wheel',
  717: 'Jackpots',
  718: 'Scratch card',
  719: 'Firecrackers',
  720: 'Hammer crab',
  721: 'Golden conch',
  722: 'Free shots',
  723: 'Range shot',
  724: 'Tiger cannon',
  725: 'Dragon cannon',
  751: 'From time to time the lord of the abyss tours the sea.\\nA hit may win the highest prize of all.',
  752: 'Each paid hit fills one of your two bowls.\\nTap a full one to take what it holds. If both are full, choose one.',
  753: 'Open one of five envelopes and take what is in it.',
  754: 'Open three golden envelopes: you get them all.',
  755: 'Tap the wheel. The number it stops at, times your bet, is yours.',
  756: 'The golden wheel turns twice, and both prizes are yours.',
  757: 'Paid hits of all players fill MINI, MAJOR and GRAND.\\nOne may come with a bowl’s last envelope or turn of the wheel.',
  758: 'A pearl shell brings a scratch card.\\nScratch it, or tap the button to see what you have won.',
  759: 'It leaps three times and throws gold wherever it lands.\\nA critical hit adds a leap and a lucky bag.',
  760: 'The crab calls a hammer that strikes fish after fish.\\nA critical hit brings ten strikes and a lucky bag.',
  761: 'It pays well, and may open golden envelopes or the golden wheel.',
  762: 'Catch the crate for free shots at your present bet.\\nYour own cannon comes back after the last one.',
  763: 'Free shots may bring one that hits all small fish in a circle.',
  764: 'Costs six bets and never misses the fish it is locked on.\\nFor flying fish and larger ones.',
  765: 'Costs twenty bets and never misses the fish it is locked on.\\nFor abyss eels and larger ones.',
  811: '+ / -',
  812: 'Change your bet, which is what each shot costs.',
  813: 'Lock',
  814: 'Tap a fish to fire at it, and then at others of its kind.',
  815: 'Auto',
  816: 'Choose fish and a number of shots, and it fires by itself.',
  817: 'Sound',
  818: 'Turns music and sounds on or off.',
  819: 'Effects',
  820: 'Turns the extra effects on or off.',
  821: 'Help',
  822: 'Shows what fish pay and how to play.',
  823: 'Lobby',
  824: 'Settles your game and leaves. Your balance stays yours.',
  825: 'Balance',
  826: 'Each player’s balance stands below his cannon.',
  827: 'Cannons',
  828: 'Tap an icon at the right to choose a cannon.',
  829: 'Ammunition',
  830: 'Shows how many free shots are left.',
  831: 'Bowls',
  832: 'They show how full they are. Tap one that is ready.',
  901: 'Each shot costs your bet. A fish that you catch pays its multiple times your bet.\\nThe server decides what a feature pays when it begins: nothing that you choose changes the total.\\nA feature that you leave, or that the line breaks off, is settled for you.',
};

/** All texts of the help by their numbers. */
export const HELP_WORDS: ReadonlyMap<number, Texts> = new Map([
  ...Object.entries(MIRROR7011_TEXTS).map(([id, cn]) => [Number(id), { cn, en: ENGLISH[Number(id)]! }] as const),
  ...kinds.flatMap(([, name, pays], i) => [[NAMES + i, name] as const, [PAYS + i, pays] as const]),
]);
