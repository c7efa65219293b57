/** Pictures that several tables share, or that code outside the tables draws by id. */
export const SPRITE_IDS = {
  dialogPanel: '891cf56e-93e4-4b44-8975-1c32c856ef5a',
  dialogTitle: '0f06a009-c173-419d-9c42-102534a8730b',
  closeButton: '4f7ab80b-9b89-444c-9579-2cb61ac77ece',
  /** The background of every standard button. */
  buttonSkin: 'c1d5d5d4-aca0-4dd6-9386-4e70de0fc2ff',
  /** The small red dot on a button with news. */
  newsDot: 'fed4e0eb-b244-4d68-979b-142ee420109b',
  chest: '379ec259-55aa-4d5e-9dff-69d8e45ebdc5',
} as const;
