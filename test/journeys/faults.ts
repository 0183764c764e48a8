import type { Page } from 'playwright-core';

/** Runs in the page, and lists what no page of any binding may show once it has settled. */
function listFaults(): string[] {
  const shown = (selector: string) =>
    [...document.querySelectorAll<HTMLElement>(selector)].filter((one) =>
      one.checkVisibility({ visibilityProperty: true }),
    );
  const widgets =
    '[data-item-id="portlet"], [data-item-id$="_PORTLET"], .app-Container, .web-widget';
  const content = 'canvas, svg, img, input, textarea, select, button, iframe, video';
  const nameOf = (widget: HTMLElement) =>
    widget.closest<HTMLElement>('[data-widgetid]')?.dataset.widgetid ?? widget.id;
  const emptyWidgets = shown(widgets)
    // biome-ignore lint/performance/useDomNodeTextContent: hidden texts don't count.
    .filter((one) => !one.innerText.trim() && !one.querySelector(content))
    .map((one) => `${nameOf(one)} is empty, without a word`);

  const uppermost = shown('dialog:modal, [aria-modal="true"]').at(-1);
  if (!uppermost) {
    return [...emptyWidgets, ...shown('.modal-backdrop').map(() => 'a shade without a window')];
  }
  // The page below a window is inert, so a focus that has stayed there goes to the body.
  const isFocusLost = document.activeElement === document.body;
  const title = uppermost.textContent.slice(0, 60);
  return isFocusLost
    ? [...emptyWidgets, `the focus is not in the window "${title}"`]
    : emptyWidgets;
}

export const faultsOf = (page: Page): Promise<string[]> => page.evaluate(listFaults);
