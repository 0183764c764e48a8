import { showErrorWin } from '#core/dialogs/errorWindow';
import { container } from '#device/container/container';
import { withCleanNodes } from '../markup/cleaner';

/** The print page has one element for a widget's content, and one for a form's. */
export type PrintElementId = 'RenderData' | 'FormRenderData';

function fillAndPrint(elementId: PrintElementId, markup: string): void {
  const address = `${container.pageRoot}MobilePrintTemplate.html`;
  const page = container.openBrowser?.(address, '_blank', 'location=yes,hidden=yes');
  if (!page || !container.print) {
    page?.close();
    showErrorWin();
    return;
  }
  const end = ([printed]: unknown[] = []) => {
    page.close();
    if (printed) container.print?.(String(printed), 'Document.html');
    else showErrorWin();
  };
  const fill = `document.getElementById("${elementId}").innerHTML = ${JSON.stringify(markup)}`;
  const read = `document.getElementById("${elementId}") && document.body.innerHTML`;
  page.on('loaderror', () => end());
  page.on('loadstop', () =>
    page.executeScript({ code: fill }, () => page.executeScript({ code: read }, end)),
  );
}

/** Puts markup into the hidden print page, and has the phone print that page. */
export function printOnPhone(elementId: PrintElementId, markup: string): void {
  withCleanNodes(markup, (nodes) => {
    const holder = document.createElement('template');
    holder.content.append(nodes);
    fillAndPrint(elementId, holder.innerHTML);
  });
}
