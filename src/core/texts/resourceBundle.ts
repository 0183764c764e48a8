import { vq } from '../root';
import { apply } from '../values/copy';

type Texts = Record<string, string>;

declare global {
  interface VqRoot {
    resourcebundle: { getInstance(): typeof VRB };
  }
  var VRB: typeof resourceBundle;
}

/** The bundle under which the server's start-up script registers the framework's own texts. */
const frameworkBundle = 'framework';

const bundles: Record<string, Texts> = Object.create(null);

const textOf = (bundleKey: string | null | undefined, key: string): string =>
  bundles[bundleKey ?? '']?.[key] ?? '';

/**
 * Holds the texts of all screens. A missing text is returned as the empty text, so that callers can
 * use a fallback.
 */
const resourceBundle = {
  addBundle(bundleKey: string, texts: Texts): void {
    bundles[bundleKey] = apply(Object.create(null), texts);
  },
  appendBundle(bundleKey: string, texts: Texts): void {
    bundles[bundleKey] = apply(bundles[bundleKey] ?? Object.create(null), texts);
  },
  getBundle: (bundleKey: string): Texts | undefined => bundles[bundleKey],
  getBundleValue: (
    bundleKey: string | null | undefined,
    key: string,
    fallbackBundleKey?: string | null,
  ): string => textOf(bundleKey, key) || textOf(fallbackBundleKey, key),
  getFWBundleKey: (): string => frameworkBundle,
  getFWBundle: (): Texts | undefined => bundles[frameworkBundle],
  getFWBundleValue: (key: string): string => textOf(frameworkBundle, key),
};

export { resourceBundle as VRB };

vq.resourcebundle = { getInstance: () => resourceBundle };
globalThis.VRB = resourceBundle;
