import { showErrorWin } from '#core/dialogs/errorWindow';
import { answerOf } from '#device/container/answerOf';
import { container } from '#device/container/container';
import { withCleanNodes } from '../../document/markup/cleaner';

/** The print page has one element for a widget's content, and one for a form's. */
export type PrintElementId = 'RenderData' | 'FormRenderData';

async function fillAndPrint(elementId: PrintElementId, markup: string): Promise<void> {
  const address = `${container.pageRoot}MobilePrintTemplate.html`;
  const page = container.openBrowser?.(address, '_blank', 'location=yes,hidden=yes');
  if (!page || !container.print) {
    page?.close();
    showErrorWin();
    return;
  }
  const fill = `document.getElementById("${elementId}").innerHTML = ${JSON.stringify(markup)}`;
  const read = `document.getElementById("${elementId}") && document.body.innerHTML`;
  const printed = await answerOf<unknown[]>((ok, fail) => {
    page.on('loaderror', fail);
    page.on('loadstop', () =>
      page.executeScript({ code: fill }, () => page.executeScript({ code: read }, ok)),
    );
  }).catch(() => []);
  page.close();
  if (printed[0]) container.print(String(printed[0]), 'Document.html');
  else showErrorWin();
}

/** Puts markup into the hidden print page, and has the phone print that page. */
export function printOnPhone(elementId: PrintElementId, markup: string): void {
  withCleanNodes(markup, (nodes) => {
    const holder = document.createElement('template');
    holder.content.append(nodes);
    fillAndPrint(elementId, holder.innerHTML);
  });
}
