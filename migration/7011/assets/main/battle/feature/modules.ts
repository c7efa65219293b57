/*
 * Ties the proxy and mediator of the features to their command, and gives their error handler to
 * the error messages.
 */
import { ErrorMessageProxy } from '../../errors/ErrorMessageProxy';
import type { Installations, Registrations } from '../../framework/modules';
import { featureErrors, FeatureMediator, FeatureProxy } from './FeatureProxy';

export const REGISTRATIONS: Registrations = {
  RegisterFeatureCommand: { proxy: FeatureProxy, mediator: FeatureMediator },
};

export const INSTALLATIONS: Installations = {
  // The proxy is asked for only when the command runs.
  SetErrorMessageModuleCommand: () => ErrorMessageProxy.getInstance().setFeatureHandle(featureErrors),
};
