import type { RequestParams } from '#core/server/requestConfig';
import { type PrintedView, printedList } from '../../printing/printedList';
import { loadRows } from '../../printing/printedRows';
import { drawList } from './drawList';
import { printOnPhone } from './printPage';

/** Prints a view's rows on the phone. Rejects when they can't be loaded. */
export async function printOwnRows(view: PrintedView, params: RequestParams): Promise<void> {
  const list = drawList(printedList(view, await loadRows(params)));
  printOnPhone('RenderData', list.outerHTML);
}
