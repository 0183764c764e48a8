import type { DOMPurify } from 'dompurify';
import { LOGGER } from '#core/log/logger';
import { noteTextParts } from './controls';
import type { dropLoadingParts as DropLoadingParts } from './messageParts';

let purify: DOMPurify | undefined;
let dropLoadingParts: typeof DropLoadingParts;

let loading: Promise<void> | undefined;

async function load(): Promise<void> {
  try {
    const parts = await import('./messageParts');
    dropLoadingParts = parts.dropLoadingParts;
    purify = (await import('dompurify')).default;
  } catch (error) {
    LOGGER.error('The cleaner of markup could not be loaded.', error);
    loading = undefined;
  }
}

/**
 * The library is large, and few texts are markup. So it is not loaded for the first screen. Those who wait for it go on in
 * the order of their calls.
 */
export function loadCleaner(): Promise<void> {
  loading ??= load();
  return loading;
}

/** Runs a step at once if the library is there, or else when it has arrived or has failed to load. */
export function afterCleaner(step: () => void): void {
  if (purify) step();
  else void loadCleaner().then(step);
}

/**
 * These could open another site's page in place of the app, in a view that has access to the phone.
 */
const leavingTags = ['form', 'map', 'area'];
const leavingAttributes = ['download', 'usemap', 'form', 'formaction'];

/**
 * The app recognises its own parts and controls by these attributes, and the record that a control acts on. It puts
 * forms and menus into some of the parts.
 */
const operationAttributes = [
  'data-widgetid',
  'data-frame-of',
  'data-layout-id',
  'data-block-id',
  'data-modal-id',
  'data-zav-do',
  'data-zav-arg',
  'data-item-id',
  'data-item-action',
  'data-context-id',
  'data-toggle',
  'data-row-index',
  'data-item-data',
];

/** These put an element into the browser's top layer, where no box can confine it. */
const liftingAttributes = ['popover', 'popovertarget', 'command', 'commandfor'];

/** Windows and menus open in the newest dialog of the page, so that it doesn't cover them. */
const windowTags = ['dialog'];

/** For a screen reader, this takes any part of the page away from its place. */
const claimingAttributes = ['aria-owns'];

/** Screens find the parts of a message by attributes of their own, such as "otp_reference". */
const isKept = (attribute: string): boolean => attribute === 'target' || /[-_]/.test(attribute);

function clean(cleaner: DOMPurify, markup: string): DocumentFragment {
  const nodes = cleaner.sanitize(markup, {
    USE_PROFILES: { html: true },
    FORBID_TAGS: ['style', ...leavingTags, ...windowTags],
    FORBID_ATTR: [
      ...leavingAttributes,
      ...operationAttributes,
      ...liftingAttributes,
      ...claimingAttributes,
    ],
    ADD_ATTR: isKept,
    RETURN_DOM_FRAGMENT: true,
  });
  if (!nodes) return new DocumentFragment();
  // The browser would make a member of the document of each name, and libraries look for some that are usually missing.
  for (const picture of nodes.querySelectorAll('img')) picture.removeAttribute('name');
  return nodes;
}

/**
 * Calls back with the harmless nodes of the markup: at once, or when the library has arrived. Does not
 * call back if the library fails to load.
 */
export function withCleanNodes(markup: string, callback: (nodes: DocumentFragment) => void): void {
  afterCleaner(() => {
    if (!purify) return;
    const nodes = clean(purify, markup);
    noteTextParts(nodes);
    callback(nodes);
  });
}

/** Does the same for a message, which loads only pictures. */
export const withMessageNodes: typeof withCleanNodes = (markup, callback) =>
  withCleanNodes(markup, (nodes) => {
    dropLoadingParts(nodes);
    callback(nodes);
  });
