/*
 * Chooses a spoken line for a group and has it played as an ordinary sound. The mediator passes a
 * request to the command, which calls speak; that takes the next line from the group's Voices and
 * notifies SoundEvent.PLAY with its number.
 */
import { AssetsEvent } from '../../assets/events';
import { BaseProxy, commandOf, notify, RootMediator, type EventMap } from '../../framework/mvc';
import { GameCoreDefine } from '../../framework/settings';
import { tables } from '../../tables/TableProxy';
import { SoundEvent, SpeakSoundEvent } from './events';

/**
 * Captures the language between the prefix and the number: 'soundIDCN2' gives 'CN', while 'id'
 * doesn't match.
 */
const COLUMN = /^soundID([A-Za-z]+?)\d+$/u;

/** What a group says in a language. Only a language that the table doesn't know at all has the lines that are meant for all. */
export function linesOf(group: object, language: string): number[] {
  const columns = Object.entries(group).flatMap(([name, id]) => {
    const spoken = COLUMN.exec(name)?.[1];
    return spoken === undefined ? [] : [{ spoken: spoken.toUpperCase(), id: id as number }];
  });
  const code = language.toUpperCase();
  // Columns count here even when their id is 0, so a language whose columns are all empty yields
  // no lines instead of the default ones.
  const known = columns.some(({ spoken }) => spoken === code) ? code : 'DEFAULT';
  return columns.filter(({ spoken, id }) => spoken === known && id > 0).map(({ id }) => id);
}

/** All lines once, in an order that is new each time. */
export class Voices {
  private index = 0;

  constructor(
    private readonly lines: number[],
    private readonly random = Math.random,
  ) {}

  next(): number | undefined {
    const { lines } = this;
    if (!lines.length) return undefined;
    // After the third of three lines the index is 3, which wraps to 0 and starts a newly shuffled
    // round. The empty list has to be handled before, as a remainder by 0 is NaN.
    this.index %= lines.length;
    if (this.index === 0) this.shuffle();
    return lines[this.index++];
  }

  private shuffle(): void {
    const { lines } = this;
    for (let last = lines.length - 1; last > 0; last--) {
      // The partner comes from 0 to last inclusive: with last 2, a random value of 0.5 gives 1.
      // The swap changes the array that was passed in.
      const other = Math.floor(this.random() * (last + 1));
      [lines[last], lines[other]] = [lines[other]!, lines[last]!];
    }
  }
}

/** Who speaks in the game. */
export class SpeakSoundProxy extends BaseProxy {
  static override readonly NAME = 'SpeakSoundProxy';

  language: string = GameCoreDefine.DEFAULT_LANGUAGE;
  private readonly groups = new Map<number, Voices>();

  speak(id: number): void {
    const group = tables().getSpeakSoundGroupTableData(id);
    if (!group) return;
    const voices = this.groups.get(id) ?? new Voices(linesOf(group, this.language));
    // Keeping the Voices under the group's id lets its round go on from one request to the next.
    this.groups.set(id, voices);
    const line = voices.next();
    if (line) notify(SoundEvent.PLAY, line);
  }
}

export const PlaySpeakSoundCommand = commandOf('PlaySpeakSoundCommand', (group: number) =>
  SpeakSoundProxy.getInstance().speak(group),
);

export class SpeakSoundMediator extends RootMediator {
  static override readonly NAME = 'SpeakSoundMediator';

  override registerNotification(): EventMap {
    return {
      [AssetsEvent.ON_SET_LANG_DONE]: (language: string) => void (SpeakSoundProxy.getInstance().language = language),
      [SpeakSoundEvent.PLAY_SPEAK_SOUND]: (group: number) => notify(PlaySpeakSoundCommand.NAME, group),
    };
  }
}
