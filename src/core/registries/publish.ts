import '../root';
import { ns } from '../values/namespace';

/** Puts a service under its long name, by which only scripts from the server call it. */
export function publish(name: string, service: unknown): void {
  const end = name.lastIndexOf('.');
  Object.assign(ns(name.slice(0, end)), { [name.slice(end + 1)]: service });
}

/** Most services are handed out by `getInstance`, some stand under their long name themselves. */
export const holderOf = <Service>(service: Service) => ({ getInstance: () => service });
