import { type FormParts, form, type Item } from '../../builders/forms';

/** Builds one of the framework's own forms. Few users need these, so they are not part of the sync. */
export const frameworkForm = (id: string, items: Item[], parts: FormParts = {}) =>
  form(id, items, { bundleKey: 'forms', sync: 'never', ...parts });
