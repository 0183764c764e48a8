/*
 * Lets the user choose a pivot table's fields by dropping columns on three containers, for rows,
 * columns and data. One table describes how the containers differ, and a row builder made from
 * each entry is registered as a global handler. A drop finds the container around its target and
 * calls that builder by name. Reading the fields goes through the rows in the page, so their order
 * there becomes the order of the fields.
 */
import { VGH } from '#core/registries/globalHandlers';
import { isPlaced } from '../columns/boxes';
import type { Configuration, PlacedColumn } from '../configuration';
import { draw, partOf } from '../elements';
import type { PivotFields } from '../panel/customization';
import { addContainer, columnIdOf, createRow, prefixOf, rowsIn, showHint } from '../rows/rows';
import './pivotTab.css';

interface FieldKind {
  /** The ending that makes the id of the fields' container out of the base id. */
  container: string;
  /** The id of the global handler that builds a row. */
  builder: string;
  attributes: Record<string, string>;
  /** The template of a row's controls. */
  controls?: string;
}

const kinds: Record<keyof PivotFields, FieldKind> = {
  rows: {
    container: '-xRowCont',
    builder: 'handle-X-RowSelection',
    attributes: { class: 'chartCustomizeTool-filterRowCont', 'data-RowCont': 'RowCont' },
  },
  columns: {
    container: '-hColumnsCont',
    builder: 'handle-hColumnsContDrop',
    attributes: {
      class: 'chartCustomizeTool-hColumnsRowCont',
      'data-hColumnsRowCont': 'hColumnsRowCont',
    },
  },
  data: {
    container: '-dataColumnCont',
    builder: 'handle-DColumnsContDrop',
    attributes: { class: 'chartCustomizeTool-filterRowCont', 'data-flterRowcnt': 'flterRowcnt' },
    controls: 'customizer/aggregates.vqtpl',
  },
};

/**
 * Binds the kind into the handler, since a drop passes only the configuration and the column. The
 * handler returns the bare element, not the jQuery object, because dropOnPivot tests for an
 * HTMLElement.
 */
const rowBuilder =
  ({ attributes, controls }: FieldKind) =>
  (config: Configuration, column: PlacedColumn) => {
    const prefix = prefixOf(config, column.id);
    return createRow(config, column, {
      attributes: { id: `${prefix}-X-RowCont`, ...attributes },
      controls: controls ? draw(controls, { prefix }) : undefined,
    })[0];
  };

/** Adds the column to the fields of the container on which it was dropped, unless it is there already. */
export function dropOnPivot(config: Configuration, column: PlacedColumn, target: Element): void {
  // The target may lie at any depth, such as in a row that is already there. A container that is
  // missing from the page is passed over.
  const kind = Object.values(kinds).find(({ container }) =>
    partOf(config, container)[0]?.contains(target),
  );
  if (!kind || isPlaced(config, column.id)) return;
  const row = VGH.executeHandler(kind.builder, [config, column]);
  // The append returns the container, so the new row already counts when the hint is judged.
  if (row instanceof HTMLElement) showHint(partOf(config, kind.container).append(row));
}

/**
 * A data row without a select element counts as a sum.
 */
export function readPivotFields(config: Configuration): PivotFields {
  const rowsOf = ({ container }: FieldKind) => rowsIn(partOf(config, container));
  return {
    rows: rowsOf(kinds.rows).map(columnIdOf),
    columns: rowsOf(kinds.columns).map(columnIdOf),
    data: rowsOf(kinds.data).map((row) => ({
      field: columnIdOf(row),
      aggr: row.querySelector('select')?.value ?? 'sum',
    })),
  };
}

VGH.registerHandler('activate-Tab-3', (config: Configuration) =>
  addContainer(config, 'customizer/pivotTab.vqtpl'),
);
for (const kind of Object.values(kinds)) VGH.registerHandler(kind.builder, rowBuilder(kind));
