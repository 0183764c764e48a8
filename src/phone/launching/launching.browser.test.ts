/*
 * Checks launches in a real browser, since the results depend on layout, scrolling and hash
 * events. The first tests replay list, tree and button events on fixed markup and record the
 * clicks. The next one opens windows through vq.launch, and the rest draw tall widgets and measure
 * where the page stops. They share one document, the open windows and the jQuery animation switch,
 * so beforeEach closes windows and drawWidgets replaces the body and turns animations off.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { vq } from '#core/root';
import { addButtonForm } from '#test/suites/phone/buttonForm';
import { usePrecompiledTemplates } from '../views/viewFixture';
import '../windows/dialog';
import { modalManager } from '../windows/modalManager';
import './launchService';
import { MessageBus } from '#core/bus/messageBus';
import { $ } from '#kit/document/jquery';
import { launchState } from '#kit/layouts/launchState';
import { announceToLaunch } from '#kit/views/viewAnnouncements';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { replayEvent } from './replayEvent';

const cell = (id: string, row: number) =>
  `<td data-grid-record="${row}" data-item-id="${id}"><a data-drilldown="true">${id}${row}</a></td>`;
const row = (index: number) =>
  `<tr data-grid-records="${index}">${cell('NO', index)}${cell('AMT', index)}</tr>`;
/**
 * The third record, so row_index 2 finds it. Label and value share one data-item-data, and only
 * the value has the class that a replayed tap looks for.
 */
const card = `<tr data-grid-records><td><span data-item-data="AMT|2">Amount</span>
  <span class="vq-listview-val" data-item-data="AMT|2">AMT2</span></td></tr>`;
const footer = ['OK', 'NO', 'OK', 'NO']
  .map((id) => `<a system_btn_ind="N" data-item-id="${id}">${id}</a>`)
  .join('');

beforeEach(() => {
  for (const one of modalManager.getOpenWindows()) one.hideModal();
  document.body.innerHTML = `<main><table>${row(0)}${row(1)}${card}</table>
    <b class="vq_group_click" menu-id="N1">N1</b><i data-item-id="portlet-footer"></i></main>
    <div id="FOOTER_DIV"></div>`;
});

// The expected texts name what was hit: 'AMT1' is column AMT in record 1, and a double click lists
// it twice. A rowclick without colId takes the first cell, so record 1 gives 'NO1'.
it.each([
  [{ eventType: 'rowclick', row_index: 1 }, 'LIST', ['NO1']],
  [{ eventType: 'celldblclick', row_index: 1, colId: 'AMT' }, 'LIST', ['AMT1', 'AMT1']],
  [{ eventType: 'rowclick', row_index: 2 }, 'CLASSIC_GRID', ['AMT2']],
  [{ eventType: 'cellclick', row_index: 2, colId: 'AMT' }, 'CLASSIC_GRID', ['AMT2']],
  [{ eventType: 'drilldown', row_index: 0, colId: 'AMT' }, 'LIST', ['AMT0']],
  [{ eventType: 'groupdblclick', nodeId: 'N1' }, 'TREE', ['N1', 'N1']],
  [{ eventType: 'bbuttonclick' }, 'EMPTY', ['OK', 'NO']],
])('%j in a %s taps %j', async (event, viewType, expected) => {
  const container = document.querySelector('main') as HTMLElement;
  const tapped: (string | null)[] = [];
  container.addEventListener('click', ({ target }) => tapped.push((target as Element).textContent));
  replayEvent(event, { portlet: { appDiv: container, getViewType: () => viewType } }, $(container));
  // The frame fills its footer only now.
  $('[data-item-id="portlet-footer"]').html(footer);
  await expect.poll(() => tapped).toEqual(expected);
});

it('opens a form by itself in a window, which the next launch may close', () => {
  usePrecompiledTemplates();
  addButtonForm('F1');
  const callback = vi.fn();
  vq.launch?.({ formId: 'F1', modalId: 'M1', renderType: undefined, callback });
  expect($('[data-modal-id="M1"] form[data-item-id="F1"]')).toHaveLength(1);
  expect(callback).toHaveBeenCalledOnce();
  vq.launch?.({ dialogType: 'MESSAGE', message: 'Sent', closePrevModal: true });
  expect(modalManager.getOpenWindows()).toHaveLength(1);
  expect(document.querySelector('.modal')?.textContent).toContain('Sent');
});

/** Draws widgets below each other, and returns what the tests do with them. */
function drawWidgets(...ids: string[]) {
  const widget = (id: string) => `<div data-widgetid="${id}" style="height: 2000px">${id}</div>`;
  document.body.innerHTML = `<header id="HEADER_DIV" style="position: fixed; height: 50px"></header>
    <main id="workspaceContainer"><h1>Orders</h1>${ids.map(widget).join('')}</main>`;
  // Without animation, jQuery jumps to the end position within the call, so positions can be
  // checked right after reach.
  $.fx.off = true;
  const find = (id: string) => document.querySelector(`[data-widgetid="${id}"]`) as HTMLElement;
  return {
    topOf: (id: string) => Math.round(find(id).getBoundingClientRect().top),
    reach: (widgetId: string) =>
      launchState.scrollWidget?.call(
        { widgetId, currWSId: 'WS1' },
        { renderer: { widgetId }, elem: document.body },
      ),
    /** Waits until the page has heard of the new height. */
    async resize(id: string, height: number): Promise<void> {
      find(id).style.height = `${height}px`;
      // Resize observers run after the frame callbacks of the same frame. The second callback
      // therefore comes after the observers of the first frame.
      for (let frame = 0; frame < 2; frame += 1) await new Promise(requestAnimationFrame);
    },
  };
}

it('a launch scrolls to its widget, and shows the name of the screen above the first one', () => {
  const { topOf, reach } = drawWidgets('W1', 'W2');
  reach('W2');
  // The fixed header is 50px high, so W2 stops right below it. W1 is the first widget and gets
  // position 0.
  expect(topOf('W2')).toBe(50);
  reach('W1');
  expect(scrollY).toBe(0);
});

it('the page follows the widget of a launch until something else scrolls it', async () => {
  const { topOf, reach, resize } = drawWidgets('W1', 'W2', 'W3');
  reach('W3');
  await resize('W1', 3000);
  await resize('W2', 3000);
  expect(topOf('W3')).toBe(50);
  // The page is too short for its position for a while.
  for (const id of ['W1', 'W2', 'W3']) await resize(id, 10);
  for (const id of ['W1', 'W2', 'W3']) await resize(id, 2000);
  expect(topOf('W3')).toBe(50);
  // 100 is neither where the last step left the page nor its shortened end, so following stops and
  // the growth of W1 changes nothing.
  scrollTo({ top: 100 });
  await resize('W1', 3000);
  expect(scrollY).toBe(100);

  $.fx.off = false;
  reach('W3');
  await expect.poll(() => scrollY).toBeGreaterThan(100);
  // Interrupts the running animation. Its next step finds the page away from where it left it, and
  // gives up.
  scrollTo({ top: 20 });
  await resize('W1', 2000);
  expect(scrollY).toBe(20);
});

it('a launch reaches its widget after a double tap, and past the workspace asked for before', async () => {
  const { topOf } = drawWidgets('W1', 'W2');
  const arrive = (id: string) => {
    workspaceMetadata.setCurrentWorkspaceId(id);
    for (const topic of ['WORKSPACE_CHANGE', 'LAYOUT_CHANGE']) MessageBus.publish(topic, {});
  };
  const launch = async (target: object, meanwhile = () => {}) => {
    // Listens before the launch changes the address. The event comes later, so meanwhile runs in
    // between.
    const reported = new Promise((resolve) =>
      addEventListener('hashchange', resolve, { once: true }),
    );
    vq.launch?.(target);
    meanwhile();
    await reported;
  };
  const target = { workspaceId: 'WS1', layoutId: 'L1', widgetId: 'W2' };
  await launch({ workspaceId: 'WS2' });
  // WS2 arrives while WS1 is wanted, which must not use up the waiting launch.
  await launch(target, () => arrive('WS2'));
  arrive('WS1');
  // The address names WS1 already, so no hashchange would come and the helper above would wait
  // forever.
  vq.launch?.(target);
  announceToLaunch('W2', { elem: document.body, widgetId: 'W2' } as never);
  expect(topOf('W2')).toBe(50);
});
