/*
 * Builds the rows of the filter tab and reads them back as column settings. Choosing an operator
 * changes the value boxes in a row, and nothing is stored at that moment: the state of a row is
 * its own DOM, which readFilterRows reads when the panel applies. Both row functions are reached
 * through the handler registry, so importing this module is what makes the tab work.
 */
import { VGH } from '#core/registries/globalHandlers';
import { frameworkText } from '#core/texts/frameworkText';
import type { ColumnSettings } from '#kit/charts/customizerState';
import { $ } from '#kit/document/jquery';
import { type Configuration, containerIds, type PlacedColumn } from '../configuration';
import { draw, noteFocus, partOf } from '../elements';
import { addContainer, columnIdOf, createRow, prefixOf, rowsIn } from '../rows/rows';
import { between, columnSettings, filterOperators, noFilter } from './filterSettings';
import './filterTab.css';

/**
 * Removing and reading the value boxes both go by this class, so the inputs of the templates need
 * it.
 */
const inputClass = 'chartCustomizeTool-filterOperation-input';

/**
 * The order matters: the boxes are read in document order, and columnSettings takes the first as
 * From and the second as To.
 */
const valueBoxesFor = (operator: string) =>
  operator === between
    ? [
        { box: 'fromBox', placeholder: frameworkText('LBL_FROM', 'From') },
        { box: 'toBox', placeholder: frameworkText('LBL_TO', 'To') },
      ]
    : [{ box: 'valueBox', placeholder: frameworkText('LBL_VALUE', 'Value') }];

function killChilren(holder: Element, className: string): void {
  $(holder).children(`.${className}`).remove();
}

function createFilterRow(config: Configuration, column: PlacedColumn) {
  const prefix = prefixOf(config, column.id);
  const row = createRow(config, column, {
    attributes: { id: `${prefix}-filterRowCont`, class: 'chartCustomizeTool-filterRowCont' },
    controls: draw('customizer/filterControls.vqtpl', { prefix, operators: filterOperators() }),
  });
  const holder = row.children('.filterInputContainer');
  row.children('select').on('change', ({ currentTarget: { value } }) => {
    // Without an operator the old boxes stay, but columnSettings ignores their texts and the row
    // only sorts.
    if (value === noFilter) return;
    killChilren(holder[0] as HTMLElement, inputClass);
    for (const box of valueBoxesFor(value)) {
      holder.append(draw('customizer/valueBox.vqtpl', { prefix, ...box }));
    }
  });
  holder.on('focusin', noteFocus);
  config.killChilren = killChilren;
  return row[0];
}

const typeOf = ({ VIEW_MD }: Configuration, columnId: string) =>
  (VIEW_MD?.FLD_COLUMN_LIST || []).find((column) => column.FLD_COLUMN_ID === columnId)
    ?.FLD_DATA_TYPE;

/**
 * A row that a replaced handler built may have no select and no switch. It then counts as a row
 * without an operator that sorts ascending.
 */
export const readFilterRows = (config: Configuration): ColumnSettings[] =>
  rowsIn(partOf(config, containerIds.filter)).map((row) =>
    columnSettings({
      id: columnIdOf(row),
      dataType: typeOf(config, columnIdOf(row)),
      operator: row.querySelector('select')?.value ?? noFilter,
      values: [...row.querySelectorAll<HTMLInputElement>(`.${inputClass}`)].map((box) => box.value),
      isAscending: !row.querySelector('.onoffswitch-checkbox:not(:checked)'),
    }),
  );

VGH.registerHandler('activate-Tab-1', (config: Configuration) =>
  addContainer(config, 'customizer/filterTab.vqtpl'),
);
// The name ends with the container's id, and a later registration under it replaces how rows are
// built.
VGH.registerHandler(`createFiltercomponents${containerIds.filter}`, createFilterRow);
