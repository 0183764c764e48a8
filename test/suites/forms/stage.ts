import { expect, onTestFinished, vi } from 'vitest';
import { type FormConfig, FormManager } from '#forms/manager/formManager';

/** Makes a form and puts it on the page until the test ends. It is drawn once its definition has come. */
export function startForm(config: FormConfig): FormManager {
  const form = new FormManager({ mode: 'edit', ...config });
  const { wrapper } = form;
  document.body.append(form.getFormView());
  onTestFinished(() => wrapper.destroy());
  return form;
}

export const untilAnnounced = (form: FormManager) =>
  vi.waitFor(() => expect(form.isInitialized).toBe(true));

export async function openForm(config: FormConfig): Promise<FormManager> {
  const form = startForm(config);
  await untilAnnounced(form);
  return form;
}

let count = 0;

/** The registry keeps a definition for the life of the page, so a test's own form needs a new id. */
export const newFormId = () => `FORM_${++count}`;
