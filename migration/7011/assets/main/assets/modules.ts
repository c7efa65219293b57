/*
 * Lists the proxy, the mediator and the commands that are registered for assets under
 * `RegisterAssetsCommand`; there is nothing to install.
 */
import type { Installations, Registrations } from '../framework/modules';
import {
  AssetsMediator,
  AssetsProxy,
  LoadResourceCommand,
  OnLoadDirDoneCommand,
  OnLoadDirProgressCommand,
  OnLoadDirStartCommand,
} from './AssetsProxy';

export const REGISTRATIONS: Registrations = {
  RegisterAssetsCommand: {
    proxy: AssetsProxy,
    mediator: AssetsMediator,
    commands: [LoadResourceCommand, OnLoadDirStartCommand, OnLoadDirProgressCommand, OnLoadDirDoneCommand],
  },
};

export const INSTALLATIONS: Installations = {};
