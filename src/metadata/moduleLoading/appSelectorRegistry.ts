/*
 * Creates the registry of view classes, keyed by the text that criteriaText makes of the criteria,
 * and publishes the same object on the core and as a global. A lookup without a match returns
 * undefined.
 */
import { type Criteria, criteriaText } from '#core/registries/criteriaText';
import { createRegistry } from '#core/registries/registry';
import { vq } from '#core/root';

declare global {
  interface VqCore {
    appSelectorRegistry: typeof appSelectorRegistry;
  }
  // Only var adds a property to the type of globalThis.
  var ASHR: typeof appSelectorRegistry;
}

const { registerHandler, getHandler } = createRegistry<[criteria: Criteria], unknown, undefined>(
  criteriaText,
  () => undefined,
  Boolean,
);

/** With this registry, screens select the class of a view by criteria. */
const appSelectorRegistry = { registerHandler, getViewHandler: getHandler };

vq.core.appSelectorRegistry = appSelectorRegistry;
globalThis.ASHR = appSelectorRegistry;
