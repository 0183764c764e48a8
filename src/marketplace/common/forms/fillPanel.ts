import type { FormManager } from '#forms/manager/formManager';
import { $ } from '#kit/document/jquery';
import { loadCleaner } from '#kit/document/markup/cleaner';
import { drawTemplate } from '#kit/views/drawTemplate';
import { templateFolder } from '../templateFolder';

/** The latest template that each panel waits for. Templates may arrive in any order. */
const awaited = new WeakMap<HTMLElement, object>();

const panelOf = (form: FormManager, itemId: string) =>
  form.findField(itemId)?.getComponentDOM?.() as HTMLElement | undefined;

/**
 * Shows one of our templates in a panel of a form. As the panel's value the markup would be cleaned, and lose its
 * controls. Resolves when the panel is filled.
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
  // Without the cleaner, markup from the server would show as plain text.
  await loadCleaner();
  const markup = await new Promise<string>((resolve) => {
    drawTemplate(file, data, resolve, templateFolder);
  });
  if (awaited.get(panel) === data) $(panel).empty().prop('innerHTML', markup);
}

/** Also drops a template that is still loading for the panel. */
export function emptyPanel(form: FormManager, itemId: string): void {
  const panel = panelOf(form, itemId);
  if (!panel) return;
  awaited.delete(panel);
  $(panel).empty();
}
