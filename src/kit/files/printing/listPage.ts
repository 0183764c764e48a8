/*
 * Fills a print window with either a chart or a list, from what the app has left under the
 * widget's id and `params`. The window's address names the widget and the view. A chart comes from
 * markup in the parameters, while a list first loads its rows again. Failures are thrown to the
 * caller, which shows an error text in the page.
 */
import type { RequestParams } from '#core/server/requestConfig';
import { decode, queryParameter } from '#core/values/encoding';
import { ownGlobal } from '#core/values/ownGlobal';
import { withCleanNodes } from '../../document/markup/cleaner';
import { printedList, printedTitle } from '../../printing/printedList';
import { loadRows } from '../../printing/printedRows';
import { leftForPrint, type ViewDefinition } from '../../printing/printModels';
import { drawList, drawTitle } from './drawList';

/**
 * The cleaner removes drawings. As a picture, a drawing can neither run a script nor load anything.
 */
function drawingsAsPictures(markup: string): string {
  // A document parsed this way is inert, so its scripts don't run while the drawings are replaced.
  const chart = new DOMParser().parseFromString(markup, 'text/html');
  for (const drawing of chart.querySelectorAll('svg')) {
    const picture = chart.createElement('img');
    picture.alt = '';
    // The serializer writes the SVG namespace, without which a browser does not show the source as
    // a picture.
    const source = new XMLSerializer().serializeToString(drawing);
    picture.src = `data:image/svg+xml,${encodeURIComponent(source)}`;
    drawing.replaceWith(picture);
  }
  return chart.body.innerHTML;
}

function showChart(content: HTMLElement, title: string, markup: unknown): void {
  content.append(drawTitle(title));
  withCleanNodes(drawingsAsPictures(String(markup ?? '')), (nodes) => {
    const chart = document.createElement('div');
    chart.style.textAlign = 'center';
    chart.append(nodes);
    content.append(chart);
  });
}

/** Fills the page with the rows of the view that its address names, or with the chart. */
export async function loadList(page: Window): Promise<void> {
  const { search } = page.location;
  const widgetId = queryParameter(search, 'elementIdForConfirmationMsg');
  const viewId = queryParameter(search, 'VIEW_ID');
  const params = leftForPrint<RequestParams>('params');
  // A view definition that the app still holds comes before the one left for printing.
  const view =
    ownGlobal('QMM')?.getViewDefinition?.(widgetId) ?? leftForPrint<ViewDefinition>(widgetId);
  if (!view || !params) throw new Error(`The app has left nothing to print for ${widgetId}.`);
  const content = page.document.getElementById('print-content') as HTMLElement;
  if (view.md.VIEW_MD?.FLD_VIEW_TYPE === 'CHART') {
    showChart(content, printedTitle(view, viewId), params.HTMLDATA);
  } else {
    // The column states travel as encoded text. Without them, an empty list is decoded.
    const states = decode(String(params._colProperties || '[]'));
    content.append(drawList(printedList({ ...view, viewId, states }, await loadRows(params))));
  }
}
