/** The second family's bet and attack-mode controls in the art of their pack. The battle view says what they do. */
export { loadPymNativeCannonControls } from './control-art';
export { skinPymNativeBetButton } from './bet-button';
export { pymLockedAttackButtonFilters } from './locked-filter';
export { skinPymNativeModeButton, type PymModeSkin } from './mode-button';
export { PymNativeBetDisplay } from './PymNativeBetDisplay';
export { drawPymNativeSeat } from './seat-base';
