import { vq } from '../root';

declare global {
  interface VqUtil {
    stringToBoolean: typeof stringToBoolean;
  }
}

/** Metadata and preferences spell their flags in many ways. */
export const stringToBoolean = (flag: unknown): boolean =>
  /^(true|yes|y|1)$/i.test(String(flag ?? ''));

vq.util.stringToBoolean = stringToBoolean;
