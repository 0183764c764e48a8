import { $ } from '#kit/document/jquery';
import { cellsOfColumn } from '#kit/widgets/wrapper/targets';
import type { ListRenderer } from '../listRenderer';

type ArrangedList = Pick<ListRenderer, 'columns' | 'noteColumns'>;

export const isMandatory = (
  { headerArray }: Pick<ListRenderer, 'headerArray'>,
  columnId: string,
): boolean => headerArray.some(({ COL_ID, MANDATORY }) => COL_ID === columnId && MANDATORY);

/** Shows or hides the elements of a column. The list's next pages and its saved views follow. */
export function showColumn(
  list: ArrangedList,
  columnId: string,
  elements: Element[],
  isShown: boolean,
): void {
  const priority = list.columns.priorityClasses(columnId);
  for (const { classList } of elements) {
    classList.toggle('hidden', !isShown);
    classList[isShown ? 'remove' : 'add'](...priority);
  }
  list.columns.setHidden(columnId, !isShown);
  list.noteColumns();
}

const isOpen = (line: Element): boolean => getComputedStyle(line).display !== 'none';

/** Shows or hides the line of a column in every card, but never the last line or a mandatory one. */
export function showLines(
  list: ArrangedList & Pick<ListRenderer, 'headerArray' | 'parentCont'>,
  columnId: string,
  isShown: boolean,
): void {
  const values = $(list.parentCont).find(`.vq-listview-val${cellsOfColumn(columnId)}`);
  const lines = values.parent().toArray();
  const [line] = lines;
  if (!line || isOpen(line) === isShown) return;
  if (!isShown && isMandatory(list, columnId)) return;
  const isLast = ![...(line.parentElement?.children ?? [])].some(
    (other) => other !== line && isOpen(other),
  );
  if (isShown || !isLast) showColumn(list, columnId, lines, isShown);
}
