import { expect, onTestFinished, vi } from 'vitest';
import { type FormConfig, FormManager } from '#forms/manager/formManager';

/** The desktop's view of a form is a component of its toolkit, which draws itself into the page. */
interface Drawable {
  element: HTMLElement;
  render(parent: HTMLElement): void;
}

/** Returns the element in which a form stands. */
export function elementOf(form: FormManager): HTMLElement {
  const view = form.getFormView() as HTMLElement | Drawable;
  return view instanceof HTMLElement ? view : view.element;
}

function show(form: FormManager): void {
  const view = form.getFormView() as HTMLElement | Drawable;
  if (view instanceof HTMLElement) document.body.append(view);
  else view.render(document.body);
}

/** Makes a form and puts it on the page until the test ends. It is drawn once its definition has come. */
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

/** The registry keeps a definition for the life of the page, so a test's own form needs a new id. */
export const newFormId = () => `FORM_${++count}`;
