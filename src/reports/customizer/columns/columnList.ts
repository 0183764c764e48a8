/*
 * Fills the customizer's list of column boxes and places a chosen column in the active tab by tap,
 * key or drag. Except for a drop on the pivot, each choice runs through the handler
 * handleRowSelection, and so reaches addToActiveTab. That has the tab's own creator build the row,
 * then applies the axis rules and marks the boxes again. The active tab is read from
 * config.containerId at the time of the choice, so the listeners need no renewal when the tab
 * changes.
 */
import { VGH } from '#core/registries/globalHandlers';
import { frameworkText } from '#core/texts/frameworkText';
import { seriesNameOf } from '#kit/charts/chartColumns';
import { dragOnto } from '#kit/document/gestures/dragOnto';
import { everyTap } from '#kit/document/gestures/repeatedTap';
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import { countTaps } from '#kit/lists/tapSeries';
import { collectAxisColumns, refreshAxisRows } from '../axisTab/axisTab';
import { type Configuration, containerIds, type PlacedColumn } from '../configuration';
import { draw, noteFocus, panelOf, partOf } from '../elements';
import type { CustomizerPanel } from '../panel/customizerPanel';
import { dropOnPivot } from '../pivotTab/pivotTab';
import { showHint } from '../rows/rows';
import { boxClass, columnOf, isPlaced, markBoxes } from './boxes';
import './columnList.css';

const listSelector = '.vq-customizer__columns';
const doubleTapTime = 400;

const select = (config: Configuration, box: HTMLElement) =>
  VGH.executeHandler('handleRowSelection', [config, columnOf(box)]);

function fillColumnList(config: Configuration, panel: CustomizerPanel): void {
  config.config = config;
  const list = $(panel.getCustomizerPanel(config) ?? []).find(listSelector);
  // The filter returns a new array, so reversing it leaves the order in the shared metadata alone.
  const columns = (config.VIEW_MD?.FLD_COLUMN_LIST || [])
    .filter((column) => column.FLD_FILTER_ENABLE_IND === 'Y')
    .reverse();
  if (columns.length === 0) {
    const hint = 'Enable Filter Indicator for the Columns to list here';
    list.text(frameworkText('MSG_NO_FILTER_COLUMNS', hint));
  }
  for (const column of columns) {
    list.append(draw('customizer/columnBox.vqtpl', { ...column, name: seriesNameOf(column) }));
  }
  // Not every web view raises a double-click after two taps.
  const beginsSeries = countTaps<void>(doubleTapTime, () => {});
  const choose = everyTap(({ type, currentTarget: box }: JQuery.TriggeredEvent) => {
    // A click that begins a series does nothing yet. If a double tap raises both a second click
    // and a dblclick, the filter and axis tabs still get one row, because isPlaced refuses the
    // repeat.
    if (type === 'dblclick' || !beginsSeries(box)) select(config, box);
  });
  listen(pageOwner, list, 'click dblclick', `.${boxClass}`, choose);
  listen(pageOwner, list, 'keydown', `.${boxClass}`, (event) => {
    if (event.key !== 'Enter' && event.key !== ' ') return;
    // The space bar would scroll the list, too.
    event.preventDefault();
    select(config, event.currentTarget);
  });
}

function addToActiveTab(config: Configuration, column: PlacedColumn): void {
  const { containerId, draggedColumns } = config;
  // Has to run before the creator below, which receives the chart's current columns through
  // config.
  collectAxisColumns(config);
  if (isPlaced(config, column.id)) return;
  // Nothing is recorded for the pivot, since isPlaced looks for its rows instead.
  if (containerId !== containerIds.pivot) draggedColumns[containerId].push(column.id);
  const row = VGH.executeHandler(`createFiltercomponents${containerId}`, [config, column]);
  if (!(row instanceof HTMLElement)) return;
  showHint(partOf(config, containerId).append(row, '<br>'));
  // Has to follow the append, because the rules run over the rows found in the axis container.
  refreshAxisRows(config);
  markBoxes(config);
  noteFocus();
  row.scrollIntoView({ block: 'nearest' });
}

function activateDragAndDrop(config: Configuration): void {
  const [list] = panelOf(config).find(listSelector);
  const [tabs] = partOf(config, '_dropBoxCont');
  if (!list || !tabs) return;
  // The selector leaves out boxes that markBoxes has switched off, so a column already placed
  // can't start a drag.
  dragOnto(list, tabs, {
    items: `.${boxClass}[draggable="true"]`,
    onEnd(box, target) {
      // A drop outside the active tab's container places nothing, but the boxes are still marked
      // again.
      if (target && partOf(config, config.containerId)[0]?.contains(target)) {
        // The pivot needs the exact element under the drop, while the other tabs just append a
        // row.
        if (config.containerId === containerIds.pivot) dropOnPivot(config, columnOf(box), target);
        else select(config, box);
      }
      // The dragging library clears the mark of every dropped box.
      markBoxes(config);
    },
  });
}

// A page may forbid all dragging, but the boxes themselves decide.
window.ondragstart = null;

VGH.registerHandler('afterBasePanelConstruction', fillColumnList);
VGH.registerHandler('handleRowSelection', addToActiveTab);
VGH.registerHandler('activateDragAndDrop', activateDragAndDrop);
