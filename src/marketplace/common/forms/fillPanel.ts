import type { FormManager } from '#forms/manager/formManager';
import { $ } from '#kit/document/jquery';
import { loadCleaner } from '#kit/document/markup/cleaner';
import { drawTemplate } from '#kit/views/drawTemplate';
import { templateFolder } from '../templateFolder';

/** Holds what each panel waits for. Templates may arrive in any order. */
const awaited = new WeakMap<HTMLElement, object>();

const panelOf = (form: FormManager, itemId: string) =>
  form.findField(itemId)?.getComponentDOM?.() as HTMLElement | undefined;

/**
 * Shows one of our templates in a panel of a form. As the panel's value it would be cleaned, which
 * takes the controls out of it. Resolves when the panel is filled.
 */
export async function fillPanel(
  form: FormManager,
  itemId: string,
  file: string,
  data: object,
): Promise<void> {
  const panel = panelOf(form, itemId);
  if (!panel) return;
  awaited.set(panel, data);
  // Without it, markup from the server would be shown as plain text.
  await loadCleaner();
  const markup = await new Promise<string>((resolve) => {
    drawTemplate(file, data, resolve, templateFolder);
  });
  if (awaited.get(panel) === data) $(panel).empty().prop('innerHTML', markup);
}

/** A template that is still on its way to the panel comes too late. */
export function emptyPanel(form: FormManager, itemId: string): void {
  const panel = panelOf(form, itemId);
  if (!panel) return;
  awaited.delete(panel);
  $(panel).empty();
}
