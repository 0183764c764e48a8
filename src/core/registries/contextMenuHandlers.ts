import type { Listener } from '../events/observable';
import { holderOf, publish } from './publish';
import { createRegistry } from './registry';

declare global {
  var VMHR: typeof contextMenuHandlers;
}

const handlers = createRegistry<[id: string], unknown, null>(
  (id) => id,
  () => null,
);

/**
 * Holds the handlers of context menu entries by menu id, and the conditions for offering them by
 * view id.
 */
const contextMenuHandlers = {
  ...handlers,
  registerCondition: (viewId: string, condition: Listener | null): void =>
    handlers.registerHandler(viewId, condition),
  getCondition: (viewId: string) => handlers.getHandler(viewId) as Listener | null,
};

export { contextMenuHandlers as VMHR };

publish('vq.contextMenu.contextMenuHandlerReg', holderOf(contextMenuHandlers));
globalThis.VMHR = contextMenuHandlers;
