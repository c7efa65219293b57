/* All that developers get, on their pages alone. */
import { Facade } from '../../../../shared/mvc';
import { tables } from '../tables/TableProxy';
import { createDebugBubbleManager, quickStartBubbleEffect } from './bubbles';
import { placeButtonSigns } from './button-signs';
import { ControlPanelMediator } from './ControlPanel';
import { HotKeyMediator } from './hot-keys';
import './inject-tools';
import { MonitorMediator } from './monitors';
import { OverlayMediator } from './overlays';
import { particlesOf } from './particles';
import './play-tools';
import { DeveloperSettings } from './settings';
import './switch-tools';
import './test-tools';

export function startTools(): void {
  // First of all, so that the rows are there before a tool looks one up by its number.
  tables().add(DeveloperSettings.rows);
  // The imports have run by now, and the modules imported only for their effect have registered
  // their tools.
  for (const Part of [OverlayMediator, MonitorMediator, HotKeyMediator, ControlPanelMediator])
    Facade.getInstance().registerMediator(new Part());
  // Follows the mediators, which are all registered by then.
  placeButtonSigns();
  // What takes more than a text.
  Object.assign(window, { devtools: { createDebugBubbleManager, particlesOf, quickStartBubbleEffect } });
}
