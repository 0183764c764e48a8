import { holderOf, publish } from '#core/registries/publish';
import { createRegistry } from '#core/registries/registry';

declare global {
  var FCHR: typeof helpRegistry;
}

/** The key of a form's own page has no action id. */
const files = createRegistry<[containerId: string, formId: string, actionId: string], string, null>(
  (containerId, formId, actionId) =>
    [containerId, formId, ...(actionId ? [actionId] : [])].join('_'),
  () => null,
);

/** Business code names here the help page of a form in a container, or of one of its actions. */
const helpRegistry = {
  /** Without a fourth argument the third is the file, and it serves the whole form. */
  registerHelpFile(containerId: string, formId: string, actionId: string, file?: string): void {
    if (file) files.registerHandler(containerId, formId, actionId, file);
    else files.registerHandler(containerId, formId, '', actionId);
  },

  getHelpFile: (containerId: string, formId: string, actionId?: string): string | null =>
    files.getHandler(containerId, formId, actionId ?? '') ??
    files.getHandler(containerId, formId, ''),
};

let helpFormId = '';

/** Returns the form id that the help tool looks up. It follows the active container. */
export const getFmId = (): string => helpFormId;

export function setFmId(formId: string): void {
  helpFormId = formId;
}

export { helpRegistry as FCHR };

publish('vq.formcontainer.HelpRegistry', holderOf(helpRegistry));
globalThis.FCHR = helpRegistry;
