/*
 * Checks in a real browser how a record's menu is filled, limited, opened and closed, with the
 * panel, the renderer and the popups working together. Before each test the page, the panel and
 * the menu of view V1 are set up again. Requests for modules are only collected, so that a test
 * decides when they are answered. Most tests open a menu through one helper, which also lets the
 * modules arrive, and then read the page.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { CommManager } from '#core/bus/commManager';
import { VMHR } from '#core/registries/contextMenuHandlers';
import { VRB } from '#core/texts/resourceBundle';
import { $ } from '#kit/document/jquery';
import { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import type { RecordMenuNode } from '#workspace/widgets/widgetRecords';
import '../../apps/appIcon';
import '../../page/loading/loadingSign';
import { closePopup, isPopupOpen } from '../../page/popup/popup';
import { ContextAppPanel } from '../panel/contextAppPanel';
import { viewsModel } from '../viewsModel';
import { contextMenuRenderer } from './contextMenuRenderer';

/**
 * The cast hides null, so a caller that may come before the element exists has to check, as the
 * setup does for the panel.
 */
const find = (selector: string) => document.querySelector(selector) as HTMLElement;
const panel = () => find('#context-app-panel');
const labels = () =>
  [...document.querySelectorAll('#context-scroller .x-app-icon')].map((icon) => icon.textContent);

const entry = (menu_id: string, more: Partial<RecordMenuNode> = {}): RecordMenuNode => ({
  menu_id,
  display_key_nm: menu_id,
  container_flag: 'N',
  ...more,
});

/**
 * Three entries can show: PAY, PRINT, and REMIND from inside MORE. The separator LINE and the
 * container EMPTY must never appear.
 */
const nodes = [
  entry('PAY'),
  entry('LINE', { menu_separator: 'Y' }),
  entry('MORE', { container_flag: 'Y', child_nodes: [entry('REMIND')] }),
  entry('EMPTY', { container_flag: 'Y' }),
  entry('PRINT'),
];

/** The test calls these to let the modules arrive that the menus have requested. */
let arrivals: (() => void)[];
const arrive = () => {
  // The last request is answered first, so entries placed in order of arrival would come out
  // reversed. Emptying the list first leaves requests made by a callback for the next call.
  for (const callback of arrivals.splice(0).reverse()) callback();
};

const open = (record: unknown, options?: object) => {
  contextMenuRenderer.getContextMenu('V1', record, undefined, options);
  arrive();
};

beforeEach(() => {
  // Closing runs the panel's own clean-up, which finds the scroller by its id, so it has to come
  // before the page is replaced.
  if (panel()) closePopup(panel());
  document.body.innerHTML = '<div id="app"><p class="highlightColor">P-001</p></div>';
  new ContextAppPanel({ elem: '#app', dataTrancisition: 'none' } as object);
  arrivals = [];
  globalThis.WUXDOWNLOADMGR = {
    requestScripts: (_: unknown, callback: () => void) => arrivals.push(callback),
  } as never;
  VRB.addBundle('B1', { LBL_PAY: 'Pay &amp; close' });
  const md = { VIEW_MD: { VIEW_ID: 'V1', FLD_BUNDLE_KEY: 'B1' } };
  viewsModel.takeMetadata(
    new WidgetMetadata({ ...md, CONTEXT_MENU_LIST: [{ child_nodes: nodes }] }),
  );
  // The registry outlives the page, so a condition from an earlier test would go on limiting the
  // menu. Null counts as no condition.
  VMHR.registerCondition('V1', null);
  VMHR.registerHandler('PAY', null);
});

it('the panel offers all entries in their order, whenever their icons arrive', () => {
  open({ id: 1 });
  expect(isPopupOpen(panel())).toBe(true);
  expect(panel().getBoundingClientRect()).toMatchObject({ left: 0, right: 360, bottom: 780 });
  expect(labels()).toEqual(['Pay & close', 'LBL_REMIND', 'LBL_PRINT']);
  expect(find('#PAY-context').className).toContain('PAY-cls context-app-icon');
});

// Each row has the record, the answer of the condition and the entries expected. Where both have a
// say, REMIND fails for want of the condition and PRINT for want of the record, which leaves PAY.
// The order is that of the menu, so the answer PRINT, PAY still shows PAY first.
it.each([
  ['the record names them', { MENUS_AVAILABLE: { PAY: 1 } }, undefined, ['PAY']],
  ['the values of a node name them', { data: { MENUS_AVAILABLE: { PAY: 1 } } }, undefined, ['PAY']],
  ['the condition names them', {}, ['PRINT', 'PAY'], ['PAY', 'PRINT']],
  ['both have a say', { MENUS_AVAILABLE: { PAY: 1, REMIND: 1 } }, ['PAY', 'PRINT'], ['PAY']],
  ['an empty answer leaves it to the record', { MENUS_AVAILABLE: { PAY: 1 } }, [], ['PAY']],
  ['an empty answer allows nothing by itself', {}, [], []],
])('%s', (_, record, answer, shown) => {
  const condition = vi.fn(() => answer);
  // An empty array is truthy, so the last two rows do register a condition. Only undefined leaves
  // the view without one.
  VMHR.registerCondition('V1', answer ? condition : null);
  open(record);
  const ids = [...document.querySelectorAll('#context-scroller .x-app-icon')].map(({ id }) => id);
  expect(ids).toEqual(shown.map((id) => `${id}-context`));
  expect(isPopupOpen(panel())).toBe(shown.length > 0);
  if (answer) expect(condition).toHaveBeenCalledWith({ data: record });
});

it('the chosen entry runs once, when the panel has closed', async () => {
  const record = { id: 1 };
  const handler = vi.fn(() => expect(isPopupOpen(panel())).toBe(false));
  VMHR.registerHandler('PAY', handler);
  open(record);
  await userEvent.click(find('#PRINT-context'));
  expect(isPopupOpen(panel())).toBe(true);
  find('#context-wrapper').classList.add('preventClickOnScroll');
  find('#PAY-context').click();
  expect(handler).not.toHaveBeenCalled();
  find('#context-wrapper').classList.remove('preventClickOnScroll');
  // The element is held because the second click must reach the same entry after the panel has
  // closed.
  const icon = find('#PAY-context');
  await userEvent.click(icon);
  icon.click();
  expect(handler.mock.calls).toEqual([[{ record: { data: record }, viewId: 'V1' }]]);
  expect(document.querySelector('.loading-sign, .highlightColor, .is-still')).toBeNull();
});

it('the menu of a record stays until the panel closes, and another record replaces it', () => {
  const record = { id: 1 };
  open(record);
  const [first] = $('#context-scroller').children();
  open(record);
  // The same first element proves that the entries weren't built again. Records are compared by
  // identity, so an equal copy would count as another record.
  expect(find('#context-scroller').firstElementChild).toBe(first);
  open({ id: 2, MENUS_AVAILABLE: { PRINT: 1 } });
  expect([labels(), isPopupOpen(panel())]).toEqual([['LBL_PRINT'], true]);
  closePopup(panel());
  open(record, { showContextIcon: false });
  expect([labels().length, isPopupOpen(panel())]).toEqual([3, false]);
  // The scroller already holds this record from the hidden call, so this call only opens the
  // panel.
  open(record);
  expect([labels().length, isPopupOpen(panel())]).toEqual([3, true]);
});

it('the menu of a record closes when another workspace opens', () => {
  open({ id: 1 });
  CommManager.raiseEvent('onWorkspaceSwitch', {});
  expect(isPopupOpen(panel())).toBe(false);
});

it('a menu may stand elsewhere on the page, as buttons', async () => {
  const handler = vi.fn();
  VMHR.registerHandler('REMIND', handler);
  const host = document.createElement('div');
  find('#app').append(host);
  const options = { parentElem: host, showContextIcon: false, menuStyle: 'button' } as const;
  const menu = viewsModel.getContextMenuList('V1') ?? [];
  // Generating a menu doesn't ask the condition, so this call has to come first to renew what is
  // allowed. The record 7 names no entries and no condition is set, so all three show.
  contextMenuRenderer.processAppRequest('V1', 7);
  contextMenuRenderer.generateContextMenu(menu, 'V1', 7, options);
  expect(host.textContent).toBe('LBL_PAYLBL_REMINDLBL_PRINT');
  // A double click gives two clicks, yet the handler may run only once.
  await userEvent.dblClick(host.querySelectorAll('button')[1] as Element);
  expect(handler).toHaveBeenCalledExactlyOnceWith({ record: { data: 7 }, viewId: 'V1' });
});
