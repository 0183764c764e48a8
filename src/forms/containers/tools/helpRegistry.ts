import { holderOf, publish } from '#core/registries/publish';
import { createRegistry } from '#core/registries/registry';

declare global {
  var FCHR: typeof helpRegistry;
}

/** The key for the help page of a whole form has no action id. */
const files = createRegistry<[containerId: string, formId: string, actionId: string], string, null>(
  (containerId, formId, actionId) =>
    [containerId, formId, ...(actionId ? [actionId] : [])].join('_'),
  () => null,
);

/**
 * Business code registers the help pages of forms in containers here, and those of their actions.
 */
const helpRegistry = {
  /** With only three arguments, the third is the file, and the page is for the whole form. */
  registerHelpFile(containerId: string, formId: string, actionId: string, file?: string): void {
    if (file) files.registerHandler(containerId, formId, actionId, file);
    else files.registerHandler(containerId, formId, '', actionId);
  },

  getHelpFile: (containerId: string, formId: string, actionId?: string): string | null =>
    files.getHandler(containerId, formId, actionId ?? '') ??
    files.getHandler(containerId, formId, ''),
};

let helpFormId = '';

/** Returns the id of the form for which the help tool looks. It depends on the active container. */
export const getFmId = (): string => helpFormId;

export function setFmId(formId: string): void {
  helpFormId = formId;
}

export { helpRegistry as FCHR };

publish('vq.formcontainer.HelpRegistry', holderOf(helpRegistry));
globalThis.FCHR = helpRegistry;
