import { runSafely } from '#core/log/runSafely';
import { VFLR } from '#core/registries/handlerRegistries';
import type { ItemConfig } from '../contract/itemConfig';
import type { FormManager } from './formManager';
import { noteListener } from './scriptListeners';

export interface FormListener {
  registerHandlers?(): void;
}

const listenersByForm = new WeakMap<FormManager, Map<string, FormListener | undefined>>();

/**
 * Creates the listener of a plain sub-form, which shares the manager's handlers. If a sub-form is
 * drawn again, as in a tab, it keeps its listener. One that throws does not keep the sub-form from being drawn. The
 * manager creates the listener of its own form itself.
 */
export function startSubFormListener(
  manager: FormManager,
  { formId, itemType }: Pick<ItemConfig, 'formId' | 'itemType'>,
): FormListener | undefined {
  const Listener = VFLR.getListener(formId);
  if (!Listener || itemType?.toUpperCase() !== 'FORM' || formId === manager.formId)
    return undefined;
  const listeners = listenersByForm.get(manager) ?? new Map<string, FormListener | undefined>();
  listenersByForm.set(manager, listeners);
  if (!listeners.has(formId)) {
    noteListener(manager, Listener);
    const listener: FormListener | undefined = runSafely(() => new Listener({ fm: manager }));
    listeners.set(formId, listener);
    runSafely(() => listener?.registerHandlers?.());
  }
  return listeners.get(formId);
}
