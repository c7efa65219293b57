/*
 * Builds the frame around the pages: backdrop, empty content node, close button and quick-start
 * button. The last rests at y -439, below the screen's lower edge at -360, until `quickIn` lifts
 * it to -294.
 */
import { node } from '../build/nodes';
import { CLIPS } from './clips';
import { DIALOG, HALL } from './pictures';

/**
 * Positions count from the middle, so the right edge is at 640: less the margin 29.5 and half the
 * width 32.5, the close button stands at 578.
 */
const SCREEN = [1280, 720] as const;

/** The corner buttons around every page. */
export const HOME = node(2, 'Canvas', SCREEN, { at: [640, 360], colour: [252, 252, 252] }, [
  node(3, 'bg', SCREEN, { edges: { left: 0, right: 0 } }, [
    node(4, 'layer0', SCREEN, { picture: HALL.layer0, edges: { left: 0, right: 0 } }),
  ]),
  node(10, 'content', SCREEN, { edges: { left: 0, right: 0, top: 0, bottom: 0 } }),
  node(12, 'close3', [65, 65], {
    at: [578, 298],
    picture: DIALOG.close,
    edges: { top: 29.5, right: 29.5 },
    press: ['onSwitchPage', '0'],
  }),
  node(17, 'quickBtn', [253, 131], { at: [488, -439], holds: [CLIPS.quickIn] }, [
    node(18, 'New Button', [245, 126], {
      at: [0, 1],
      picture: HALL.kuaisukaishi,
      untrimmed: true,
      press: 'go2quickGame',
    }),
  ]),
]);
