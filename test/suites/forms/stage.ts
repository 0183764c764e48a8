import { expect, onTestFinished, vi } from 'vitest';
import { type FormConfig, FormManager } from '#forms/manager/formManager';

/** On the desktop, the view of a form is a component of the toolkit, which adds itself to the page. */
interface Drawable {
  element: HTMLElement;
  render(parent: HTMLElement): void;
}

/** Returns the element that contains a form. */
export function elementOf(form: FormManager): HTMLElement {
  const view = form.getFormView() as HTMLElement | Drawable;
  return view instanceof HTMLElement ? view : view.element;
}

function show(form: FormManager): void {
  const view = form.getFormView() as HTMLElement | Drawable;
  if (view instanceof HTMLElement) document.body.append(view);
  else view.render(document.body);
}

/** Makes a form and keeps it on the page until the test ends. The form is drawn once its definition has loaded. */
export function startForm(config: FormConfig): FormManager {
  const form = new FormManager({ mode: 'edit', ...config });
  const { wrapper } = form;
  show(form);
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

/** The registry keeps a definition for the life of the page, so each test's form needs a new id. */
export const newFormId = () => `FORM_${++count}`;
