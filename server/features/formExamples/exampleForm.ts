import { type FormParts, form, type Item } from '../../builders/forms';

export const bundle = 'formExamples';

/** Builds a form of the workspace "Forms". Few users open these, so they stay out of the sync. */
export const exampleForm = (id: string, items: Item[], parts: FormParts = {}) =>
  form(id, items, { bundleKey: bundle, sync: 'never', ...parts });
