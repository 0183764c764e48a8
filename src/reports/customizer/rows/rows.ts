import { VGH } from '#core/registries/globalHandlers';
import { listen, pageOwner } from '#kit/document/listen';
import { markBoxes } from '../columns/boxes';
import type { Configuration, PlacedColumn } from '../configuration';
import { draw, partOf } from '../elements';
import './rows.css';

interface RowParts {
  attributes: Record<string, string>;
  /** The controls between the label and the remove button. */
  controls?: JQuery;
  onRemove?(): void;
}

/** The ids of a row's elements begin with this. */
export const prefixOf = ({ baseId }: Configuration, columnId: string): string =>
  `${baseId}-${columnId}`;

export const rowsIn = (container: JQuery): HTMLElement[] =>
  container.children('[data-id]').toArray();

export const columnIdOf = (row: HTMLElement): string => row.dataset.id ?? '';

/** Shows a container's hint while the container has no row. */
export function showHint(container: JQuery): void {
  container.children('.tabMsg').toggle(rowsIn(container).length === 0);
}

/** Adds a tab's container to the panel, and lets the user drop columns on it. */
export function addContainer(config: Configuration, template: string): void {
  partOf(config, '_dropBoxCont').append(draw(template, { baseId: config.baseId }));
  VGH.executeHandler('activateDragAndDrop', config);
}

function removeRow(config: Configuration, row: JQuery, columnId: string): void {
  const container = row.parent();
  const placed = config.draggedColumns[config.containerId];
  if (placed.includes(columnId)) placed.splice(placed.indexOf(columnId), 1);
  row.next('br').remove();
  row.remove();
  showHint(container);
  markBoxes(config);
}

/** Builds a row of any tab, with its label and its remove button. */
export function createRow(config: Configuration, column: PlacedColumn, parts: RowParts): JQuery {
  const prefix = prefixOf(config, column.id);
  const row = draw('customizer/row.vqtpl', { ...column, prefix }).attr(parts.attributes);
  const remover = row.children('.chartCustomizeTool-filterOperation-closeInd');
  listen(pageOwner, remover.before(parts.controls ?? []), 'click', () => {
    removeRow(config, row, column.id);
    parts.onRemove?.();
  });
  return row;
}
