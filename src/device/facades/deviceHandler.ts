import { Observable } from '#core/events/observable';
import { LOGGER } from '#core/log/logger';
import { apply } from '#core/values/copy';

/**
 * The base class of the handlers between a facade and the phone. A configuration may add members.
 */
export class DeviceHandler extends Observable {
  initialConfig?: object;

  override construct(config?: object): void {
    super.construct();
    apply(this, config);
    this.initialConfig = config;
  }
}

/** Logs that the service for a call is missing. `what` names the action that is skipped. */
export function logMissingPlugin(what: string): void {
  LOGGER.error(`${what} : is the native plugin registered?`);
}
