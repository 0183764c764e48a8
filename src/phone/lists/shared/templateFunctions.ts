import type { HelperOptions } from 'handlebars';
import { htmlDecode } from '#core/values/texts';
import { plainCell } from '#kit/lists/cells';
import { engine } from '#workspace/templates/engine';

/** The members of a list that its templates call. */
export interface DrawnList {
  sortClassOf(columnId: unknown): string;
  pagerClassOf(currentPage: unknown, entry: unknown): string;
  /** Markup. */
  contextControl(iconClass: string, type: string): string;
}

type Root = { drawnList?: DrawnList };

/**
 * Each template has its own list in its data, so that two lists on one page do not get mixed up.
 */
const listIn = ({ data }: HelperOptions) => (data?.root as Root | undefined)?.drawnList;

engine.registerHelper({
  'varnel-sorting': (columnId: unknown, options: HelperOptions) =>
    listIn(options)?.sortClassOf(columnId) ?? '',
  'varnel-paging': (currentPage: unknown, entry: unknown, options: HelperOptions) =>
    listIn(options)?.pagerClassOf(currentPage, entry) ?? '',
  'varnel-context-icon': (iconClass: string, type: string, options: HelperOptions) =>
    new engine.SafeString(listIn(options)?.contextControl(iconClass, type) ?? ''),
  /**
   * Names a row after its first cell that has a text. If the row has a template, the text is still
   * as the server has written it.
   */
  'varnel-row-name': (cells: Record<string, unknown>[], member: string) =>
    cells.map((cell) => htmlDecode(plainCell(cell[member])).trim()).find(Boolean) ?? '',
  /** Returns a value of a compact list, preceded by its name. */
  contextMobile(rowIndex: unknown, key: unknown, value: unknown) {
    if (key === 'CONTEXT') return '';
    const [address, name, text] = [rowIndex, key, value].map((one) =>
      engine.escapeExpression(one as string),
    );
    return new engine.SafeString(`<td>${name}</td><td data-item-data="${address}">${text}</td>`);
  },
});
