import { vq } from '../root';

declare global {
  interface VqUtil {
    stringToBoolean: typeof stringToBoolean;
  }
}

/**
 * The server's form for yes and no. What an empty or missing flag means differs from flag to flag.
 */
export type Flag = 'Y' | 'N' | '';

/** Metadata and preferences spell their flags in many ways. */
export const stringToBoolean = (flag: unknown): boolean =>
  /^(true|yes|y|1)$/i.test(String(flag ?? ''));

vq.util.stringToBoolean = stringToBoolean;
