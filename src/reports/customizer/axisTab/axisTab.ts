import { VGH } from '#core/registries/globalHandlers';
import { columnsOf } from '#kit/charts/chartColumns';
import type { ChartConfig } from '#kit/charts/chartConfig';
import { type CustomizableChart, chartViewOf } from '#kit/charts/chartViews';
import { onFirstTap } from '#kit/document/gestures/repeatedTap';
import { $ } from '#kit/document/jquery';
import { type Configuration, containerIds, type PlacedColumn } from '../configuration';
import { draw, panelOf, partOf } from '../elements';
import { addContainer, columnIdOf, createRow, prefixOf, rowsIn } from '../rows/rows';
import { type AxisRow, offersPins, offersSeriesTypes, presentRow } from './axisMapping';
import './axisTab.css';

/** A panel ends together with its chart view, so the view is always there. */
const chartOf = ({ baseId }: Configuration): ChartConfig =>
  (chartViewOf(baseId) as CustomizableChart).config;

const axisRows = (config: Configuration) => rowsIn(partOf(config, containerIds.axis));

function controlsOf(row: HTMLElement) {
  const find = (itemId: string) => $(row).children(`[data-item-id="${itemId}"]`);
  return { axis: find('axisOptions'), type: find('chartOptions'), pins: find('pinToSwitch') };
}

/** Without a pin, no option is selected. jQuery treats "selected" as a flag, so this sets it by hand. */
function choosePin(pins: JQuery, pin?: string): void {
  if (pin) pins[0]?.setAttribute('selected', pin);
  else pins[0]?.removeAttribute('selected');
  for (const option of pins.children()) {
    option.ariaPressed = String(
      option.classList.toggle('optionClicked', option.textContent === pin),
    );
  }
}

function toggleClass({ currentTarget }: { currentTarget: unknown }): void {
  const option = $(currentTarget as HTMLElement);
  choosePin(option.parent(), option.text());
}

function releaseX(config: Configuration, columnId: string): void {
  config.xAxis = config.xAxis?.filter((id) => id !== columnId);
}

/** Shows a row according to its axis. If a row changes to X, the former X row changes to Y. */
function changeAxis(config: Configuration, row: HTMLElement): void {
  const { axis, type, pins } = controlsOf(row);
  const id = columnIdOf(row);
  const isX = axis.val() === 'X';
  type.toggle(offersSeriesTypes(chartOf(config))).prop('disabled', isX);
  pins.toggle(offersPins(chartOf(config)) && !isX);
  pins.children().prop('disabled', isX);
  if (!isX) {
    releaseX(config, id);
    config.yAxis?.push(id);
    return;
  }
  for (const other of axisRows(config)) {
    const choice = controlsOf(other).axis;
    if (other === row || choice.val() !== 'X') continue;
    choice.val('Y');
    changeAxis(config, other);
  }
  config.xAxis = [id];
  choosePin(pins);
}

function createAxisRow(config: Configuration, column: PlacedColumn): HTMLElement {
  const prefix = prefixOf(config, column.id);
  const row = createRow(config, column, {
    attributes: { class: 'chartCustomizeTool-axisRowCont' },
    controls: draw('customizer/axisControls.vqtpl', { prefix, id: column.id }),
    onRemove: () => releaseX(config, column.id),
  })[0] as HTMLElement;
  config.toggleClass = toggleClass;
  config.handleChange = (_event, choice) => changeAxis(config, choice.parentElement as HTMLElement);
  const { axis, type, pins } = controlsOf(row);
  const present = presentRow(chartOf(config), column.id);
  axis.val(present.axis ?? 'Y').on('change', () => changeAxis(config, row));
  type.val(present.seriesType ?? 'column');
  choosePin(pins, present.pin);
  pins.children().on('click', onFirstTap(toggleClass));
  return row;
}

/** Applies the rules to all rows in their order, so the first row that shows X keeps it. */
export function refreshAxisRows(config: Configuration): void {
  for (const row of axisRows(config)) {
    controlsOf(row).axis[0]?.dispatchEvent(new Event('change', { cancelable: true }));
  }
}

/** Shows the rows for the chart's current type. Otherwise Apply would bring back the old series types. */
export function followChartType(config: Configuration): void {
  const chart = chartOf(config);
  // Each opening has a new configuration, so the element keeps the type.
  const panel = panelOf(config);
  if (panel.data('chartType') !== chart.chartType) {
    for (const row of axisRows(config)) {
      controlsOf(row).type.val(presentRow(chart, columnIdOf(row)).seriesType ?? 'column');
    }
  }
  panel.data({ chartType: chart.chartType });
  refreshAxisRows(config);
}

export function collectAxisColumns(config: Configuration): void {
  config.xColumns = [];
  config.yColumns = [];
  for (const column of columnsOf(chartOf(config))) {
    const { FLD_COLUMN_ID: id, FLD_COLUMN_DISPLAY_NAME_KEY: dp } = column;
    const { FLD_PRIMARY_IND: py, FLD_SECONDARY_IND: sy } = column;
    if (column.FLD_X_SERIES_IND === 'Y') config.xColumns.push({ id, dp });
    else if (column.FLD_Y_SERIES_IND === 'Y') config.yColumns.push({ id, dp, py, sy });
  }
}

export const readAxisRows = (config: Configuration): AxisRow[] =>
  axisRows(config).map((row) => {
    const { axis, type, pins } = controlsOf(row);
    return {
      id: columnIdOf(row),
      axis: axis.prop('value'),
      pin: pins[0]?.getAttribute('selected') ?? undefined,
      seriesType: type.prop('value'),
    };
  });

function activateAxisTab(config: Configuration): void {
  config.xAxis = [];
  config.yAxis = [];
  addContainer(config, 'customizer/axisTab.vqtpl');
}

VGH.registerHandler('activate-Tab-2', activateAxisTab);
VGH.registerHandler(`createFiltercomponents${containerIds.axis}`, createAxisRow);
