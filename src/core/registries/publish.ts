import '../root';
import { ns } from '../values/namespace';

/** Publishes a service under its long name, which only scripts from the server use. */
export function publish(name: string, service: unknown): void {
  const end = name.lastIndexOf('.');
  Object.assign(ns(name.slice(0, end)), { [name.slice(end + 1)]: service });
}

/**
 * Most services have a holder with `getInstance`. Some are published directly under their long
 * name.
 */
export const holderOf = <Service>(service: Service) => ({ getInstance: () => service });
