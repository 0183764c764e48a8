import { Observable } from '#core/events/observable';
import { LOGGER } from '#core/log/logger';
import { apply } from '#core/values/copy';

/** The base of what stands between a facade and the phone; a configuration may bring members of its own. */
export class DeviceHandler extends Observable {
  declare initialConfig?: object;

  override construct(config?: object): void {
    super.construct();
    apply(this, config);
    this.initialConfig = config;
  }
}

/** Logs that a call found its service absent; `what` names the action that is skipped. */
export function logMissingPlugin(what: string): void {
  LOGGER.error(`${what} : is the native plugin registered?`);
}
