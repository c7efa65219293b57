/*
 * Ties command names to what they bring in: one registers the wave proxy with its mediator, the
 * other switches paths to 3D.
 */
import type { Installations, Registrations } from '../../framework/modules';
import { PathSetting } from '../geometry/curves';
import { FlowControlMediator, FlowControlProxy } from './FlowControlProxy';

export const REGISTRATIONS: Registrations = {
  RegisterFlowControlCommand: { proxy: FlowControlProxy, mediator: FlowControlMediator },
};

export const INSTALLATIONS: Installations = {
  SetPathSettingCommand: () => void (PathSetting.is3D = true),
};
