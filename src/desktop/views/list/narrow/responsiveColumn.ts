import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { htmlEncode } from '#core/values/texts';
import { contentMarkup } from '#kit/document/markup/cleanMarkup';
import { controlAt } from '#kit/document/markup/controls';
import { CellMarkup } from '#kit/lists/cells';
import { TypedColumn } from '../../../controls/columns/typedColumn';
import { type Content, fillPlaceholders } from '../../../toolkit/base/setContent';
import { cellElement } from '../../../toolkit/grid/cellElement';
import { cellText } from '../../../toolkit/grid/cellText';
import {
  type Column,
  type ColumnSettings,
  createColumn,
  type Renderer,
  registerColumnType,
} from '../../../toolkit/grid/column';
import type { ListGrid } from '../grid/listGrid';
import './responsiveColumn.css';

/** The values that a narrow grid shows of its records. Index 0 of each list is never shown. */
export interface ResponsiveTemplateData {
  /** The ids of the columns whose values the template shows. */
  priorityCols: string[];
  /** The values of the row that is drawn. */
  priorityColValues: string[];
  /** The ids of the columns in the tip, and their labels. */
  toolTipCols: string[];
  toolTipColLabels: string[];
  isCheckBoxEnabled?: boolean;
  hasContextColumn?: boolean;
}

export interface ResponsiveColumnSettings extends ColumnSettings {
  respTemplateData?: ResponsiveTemplateData;
  /** The cells show the icons of its first entry. */
  respCntxtCol?: ColumnSettings[];
  /** A template with placeholders such as {1}. It replaces the usual two lines. */
  userTemplate?: string;
}

/** Returns the data of a template without columns. */
export const emptyTemplateData = (): ResponsiveTemplateData => ({
  priorityCols: [],
  priorityColValues: [],
  toolTipCols: [],
  toolTipColLabels: [],
});

const valueBox = (position: number): string =>
  `<div class="vq-narrow-value" data-toggle="tooltip" data-original-title="{${position}}">{${position}}</div>`;

const twoLines = `<div class="vq-narrow-lines">${[1, 2, 3].map(valueBox).join('')}</div>`;

const controls = '.x-grid3-row-checker, .x-action-col-icon';

/** Shows a whole record in one cell: its main values, a box to select it, and icons for its actions. */
export class ResponsiveColumn extends TypedColumn {
  declare respTemplateData: ResponsiveTemplateData;
  respCntxtCol?: ColumnSettings[];
  userTemplate?: string;
  private icons?: Column;

  constructor(settings?: ResponsiveColumnSettings) {
    super(settings);
  }

  override construct(settings?: ResponsiveColumnSettings): void {
    super.construct({ respTemplateData: emptyTemplateData(), ...settings } as ColumnSettings);
    const [icons] = this.respCntxtCol ?? [];
    if (icons && this.respTemplateData.hasContextColumn) this.icons = createColumn(icons);
  }

  /** Sets the values of a row for the template. */
  setPriorityCols(values: Record<string, string>, data: ResponsiveTemplateData): void {
    if (!data.priorityCols.length) return;
    data.priorityColValues = data.priorityCols.map((id) => values[id] ?? '');
  }

  /** Returns the markup of the tip, which has all values of a row with their labels. */
  getContentTooltip(
    values: Record<string, string>,
    { toolTipCols, toolTipColLabels }: ResponsiveTemplateData,
  ): string {
    const line = (name: string, cells: string[]) =>
      cellElement('tr', {}, cells.map((cell) => cellElement(name, {}, htmlEncode(cell))).join(''));
    const lines = toolTipCols.map((id, position) =>
      position && id ? line('td', [`${toolTipColLabels[position]} : `, values[id] ?? '']) : '',
    );
    const titles = [frameworkText('LBL_COLUMNS', 'Columns'), frameworkText('LBL_VALUES', 'Values')];
    return cellElement('table', {}, line('th', titles) + lines.join(''));
  }

  /** A press on the box only selects the row, and one on an icon only runs its action. */
  override processEvent(
    name: string,
    event: Event,
    grid: unknown,
    row: number,
    column: number,
  ): boolean | undefined {
    const control = controlAt(event.target as Element, controls);
    if (!control || name === 'contextmenu') return undefined;
    this.icons?.processEvent(name, event, grid, row, column);
    return name === 'mousedown' && control.matches('.x-grid3-row-checker') ? undefined : false;
  }

  protected override showCell(...given: Parameters<Renderer>): Content {
    const [, cell, record, row, column, store, grid] = given;
    const { respTemplateData: data, userTemplate, icons } = this;
    const { cm, view_id } = grid as ListGrid;
    const shown = new Set([...data.priorityCols, ...data.toolTipCols]);
    const values = Object.fromEntries(
      cm.columns
        .filter(({ id }) => shown.has(id))
        .map((one) => [one.id, cellText(grid as ListGrid, one, record, row)]),
    );
    this.setPriorityCols(values, data);
    const filled = fillPlaceholders(userTemplate || twoLines, data.priorityColValues).toString();
    const tip = { 'data-toggle': 'tooltip', 'data-content': this.getContentTooltip(values, data) };
    const parts = [
      data.isCheckBoxEnabled ? cellElement('div', { class: 'x-grid3-row-checker' }) : '',
      cellElement(
        'div',
        { class: 'vq-narrow-content', 'data-tip-class': 'vq-narrow-tip', ...tip },
        userTemplate ? contentMarkup(filled) : filled,
      ),
      icons?.draw(undefined, cell, record, row, column, store, grid) ?? '',
    ];
    const attributes = {
      id: `row-${view_id}-${record.id}`,
      class: 'x-grid3-td-RESPONSIVE_COLUMN',
    };
    return new CellMarkup(
      cellElement('div', attributes, parts.join('')),
      data.priorityColValues.join(' ').trim(),
    );
  }
}

registerColumnType('responsivecolumn', ResponsiveColumn);
publish('vq.listview.Responsivecolumn', ResponsiveColumn);
