/*
 * Drives the reordering of widgets in a real browser, from the tap on a title to the stored
 * records. Each test calls openLayout, which fills workspaceMetadata and the page with matching
 * widgets and then creates the DraggableWidget. That order matters, because the constructor reads
 * both at once. The assertions compare three places: the window's list, the slots on the page and
 * the records.
 */
import Sortable from 'sortablejs/modular/sortable.core.esm.js';
import { expect, it, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { dragItem } from '#kit/document/gestures/dragFixture';
import { $ } from '#kit/document/jquery';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { LayoutDefinition, WidgetEntry } from '#metadata/holders/workspaces/definitions';
import { usePrecompiledTemplates } from '../../views/viewFixture';
import '../../windows/dialog';
import '../../windows/window';
import { DraggableWidget } from './draggableWidget';

const slot = (widgetId: string) => `
  <div data-widgetid="${widgetId}"><div data-item-id="portlet-header">
    <span data-item-id="vq-portlet__title">${widgetId}</span>
  </div></div>`;

const widget = (WIDGET_ID: string, BLOCK_POSITION: string) => ({
  ...{ WIDGET_ID, WGT_TITLE: `<${WIDGET_ID}>`, BLOCK_POSITION, WI_CHANNEL_ID: 'A' },
});

function openLayout(widgets: WidgetEntry[]): void {
  usePrecompiledTemplates();
  const layout: LayoutDefinition = {
    LAYOUT_ID: 'L1',
    LAYOUT_LAYOUT: 'TWO-COLUMN',
    LD_CHANNEL_ID: 'A',
  };
  const CHILD_LAYOUTS = [{ ...layout, CHILD_WIDGETS: widgets }];
  const workspace = { WORKSPACE_ID: 'WS', WD_CHANNEL_ID: 'A', CHILD_LAYOUTS };
  workspaceMetadata.setApplicationNodeStr({ WORKSPACES: [workspace] });
  workspaceMetadata.setCurrentWorkspaceId('WS');
  // The layout's id stands on the columns, since DraggableWidget takes it from the parent of the
  // slot.
  $('body').html(`
    <div data-block-id="left" data-layout-id="L1">${slot('A')}${slot('B')}</div>
    <div data-block-id="right" data-layout-id="L1">${slot('C')}</div><div id="FOOTER_DIV"></div>`);
  const elem = $('[data-widgetid="A"]')[0] as HTMLElement;
  new DraggableWidget({ widgetId: 'A', elem });
}

/**
 * Takes the last match, so that a tap reaches the dialog on top when two of them have a button
 * with the same id.
 */
const tap = (selector: string) => userEvent.click($(selector).last()[0] as HTMLElement);
const title = '[data-widgetid="A"] [data-item-id="vq-portlet__title"]';
const entry = (widgetId: string) => $(`.dragableModelWidget[data-widget-id="${widgetId}"]`)[0];

const order = () => $('[data-widgetid]').text().replace(/\s/g, '');

it('the widgets of the page follow the order in the window', async () => {
  openLayout([widget('A', 'LEFT'), widget('B', 'LEFT'), widget('C', 'RIGHT')]);
  await tap(title);
  expect($('.dragableModelWidget').first().text()).toBe('<A>');
  const list = $('[data-item-id="leftWidgets"]')[0] as HTMLElement;
  await vi.waitFor(() => expect(Sortable.get(list)).toBeDefined());
  await dragItem(entry('C') as HTMLElement, entry('A') as HTMLElement);
  await vi.waitFor(() => expect($('[data-item-id="leftWidgets"]').children()).toHaveLength(3));
  // Dragging changes the window's list alone; the slots wait for the save.
  expect(order()).toBe('ABC');

  // The first Cancel brings up the question about leaving, and the second declines it, so one
  // modal remains.
  await tap('[data-item-id="dialogBtnCancel"]');
  await tap('[data-item-id="dialogBtnCancel"]');
  expect($('.modal')).toHaveLength(1);
  // Reads the order from the window, so the test does not depend on whether C lands before or
  // after A.
  const listed = $('.dragableModelWidget')
    .get()
    .map(({ dataset }) => dataset.widgetId);
  await tap('[data-item-id="dialogWindowLBL_SAVE"]');
  expect($('.modal')).toHaveLength(0);
  expect(order()).toBe(listed.join(''));
  const stored = workspaceMetadata.getAppsByLayoutId('WS', 'L1');
  expect(stored.map(({ WIDGET_ID }) => WIDGET_ID)).toEqual(listed);
  // C began in the right column, so its record must change sides as well as position.
  expect(stored.map(({ POSITION, BLOCK_POSITION }) => [POSITION, BLOCK_POSITION])).toEqual([
    [1, 'LEFT'],
    [2, 'LEFT'],
    [3, 'LEFT'],
  ]);
});

// With a single widget, isDnDRequired is false and the title gets no click handler.
it('a widget that is alone in its layout keeps its title as it is', async () => {
  openLayout([widget('A', 'LEFT')]);
  await tap(title);
  expect($('.modal')).toHaveLength(0);
});
