import { showErrorWin } from '#core/dialogs/errorWindow';
import { container } from '#device/container/container';
import { withCleanNodes } from '../markup/cleaner';

/** The print page has one place for a widget's content and one for a form's. */
export type PrintPlace = 'RenderData' | 'FormRenderData';

function fillAndPrint(place: PrintPlace, markup: string): void {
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
  const fill = `document.getElementById("${place}").innerHTML = ${JSON.stringify(markup)}`;
  const read = `document.getElementById("${place}") && document.body.innerHTML`;
  page.on('loaderror', () => end());
  page.on('loadstop', () =>
    page.executeScript({ code: fill }, () => page.executeScript({ code: read }, end)),
  );
}

/** Puts markup into the hidden print page, and hands that page to the phone's printing. */
export function printOnPhone(place: PrintPlace, markup: string): void {
  withCleanNodes(markup, (nodes) => {
    const holder = document.createElement('template');
    holder.content.append(nodes);
    fillAndPrint(place, holder.innerHTML);
  });
}
