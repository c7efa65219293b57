/** Pictures of the battle's controls. */
export const FISHING_UI_CATALOG = {
  hud: {
    /** On the leave button and on the close button of the cannon picker. */
    back: 'fishing/hud/back.png',
    /** Behind the room's title and the cannon's name. */
    plate: 'fishing/hud/plate.png',
  },
};
