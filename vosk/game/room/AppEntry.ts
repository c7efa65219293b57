import { Component } from '../../../hosted/engine';

/** Begins the game from its launch scene. The page around the game does all of it, in the room that it was given. */
export class AppEntry extends Component {
  /** All texts are Chinese: there is nothing to fetch. */
  initI18n(): Promise<void> {
    return Promise.resolve();
  }
}
