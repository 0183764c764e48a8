import '#modules/ext_VQ_VIEW_BASE';
import '#modules/MV_ext_CLASSIC_GRID';
import '#modules/MV_ext_EMPTY';
import { afterEach, beforeEach, expect, it, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { VMHR } from '#core/registries/contextMenuHandlers';
import { VGH } from '#core/registries/globalHandlers';
import { ACHR } from '#core/registries/handlerRegistries';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { vq } from '#core/root';
import { Container } from '#desktop/toolkit/base/container';
import type { Tabs } from '#desktop/toolkit/tabs/tabs';
import { pageWindows } from '#desktop/toolkit/windows/windowGroup';
import type { SimpleLiveGrid } from '#desktop/views/list/classic/simpleLiveGrid';
import { loadCleaner } from '#kit/document/cleaner';
import { loadPlacing } from '#kit/responsive/placing';
import type { AppRecord } from '#metadata/holders/appContainers';
import { applicationLayout } from '#metadata/holders/applicationLayout';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { column, recordApps, widget } from '#server/builders/widgets';
import { layout, slot, workspace } from '#server/builders/workspaces';
import { WSManager } from '#workspace/managers/workspaceManager';
import { type Market, openMarket } from '../market/market';

const records = ['N-1', 'N-2', 'N-3'].map((NO) => ({ id: NO, NO }));
const list = widget('W', 'CLASSIC_GRID', {
  view: {
    FLD_SELECTION_TYPE: 'ROW_SINGLE',
    FLD_RECORDS_PER_PAGE: '10',
    INITIAL_RECORDS_COUNT: '2',
    FLD_COLUMN_LIST: [column('NO')],
  },
  menu: recordApps('C', ['PAY']),
  records,
});
const contextApp = widget('C', 'EMPTY');
const other = widget('X', 'EMPTY');

const columns = { LAYOUT_LAYOUT: 'TWO-COLUMN', LAYOUT_PROPORTION: '70,30' };
const beside = { BLOCK_POSITION: 'RIGHT' };
const WORKSPACES = [
  workspace('HOME', [layout('H1', [other])]),
  workspace(
    'WS1',
    [
      layout('L0', [other]),
      layout('L1', [list, slot(contextApp, beside)], { ...columns, CONTEXT_APP_WIDGET: 'C' }),
    ],
    { WORKSPACE_LAYOUT: 'TAB' },
  ),
];

const app = {
  APP_ID: 'A1',
  APP_TYPE: 'FORM',
  RENDERER_TYPE: 'INLINE',
  WORKSPACE_ID: 'WS1',
  LAYOUT_ID: 'L1',
  WIDGET_ID: 'W',
  SERVICE_ID: 'PAY',
} satisfies AppRecord;

const loading = { INPUT_ACTION: 'INIT_DATA_ACTION', WIDGET_ID: 'W' };

let market: Market;
let stage: Container;
let tabs: Tabs;
let wanted: unknown;
const pay = vi.fn();

const launch = (md: AppRecord = app) => vq.AppContainerUtil?.appClickHandler?.call({ md }, md);
const find = (itemId: string) => tabs.find('itemId', itemId)[0];
const grid = () => tabs.find('xtype', 'simplelivegrid')[0] as SimpleLiveGrid | undefined;
const selected = () => grid()?.getSelectedData();
const paid = () => pay.mock.calls.map(([{ record }]) => record.data.NO);
const masks = () => document.querySelectorAll('.vq-mask').length;

beforeEach(async () => {
  await page.viewport(1280, 800);
  market = await openMarket({ widgets: [list, contextApp, other] }, 'desk1');
  await Promise.all([loadCleaner(), loadPlacing()]);
  workspaceMetadata.setApplicationNodeStr({ WORKSPACES } as never);
  stage = new Container({ layout: 'fit', height: 700, renderTo: document.body });
  const manager = new WSManager({ elem: stage, config: applicationLayout });
  tabs = manager.getContainer()?.getItem?.(0) as unknown as Tabs;
  stage.add(tabs);
  stage.doLayout();
  pay.mockClear();
  VMHR.registerHandler('PAY', pay);
  wanted = 'N-2';
  ACHR.registerHandler('A1', () => (row: { data: { NO: string } }) => row.data.NO === wanted);
});

afterEach(async () => {
  await market.untilAnswered();
  for (const open of [...pageWindows.windows]) open.destroy();
  stage.destroy();
});

test('an app acts on the record that it is for, and on no other', async () => {
  expect(tabs.getActiveTab()?.itemId).toBe('HOME');
  launch();
  await expect.poll(paid, { timeout: 5000 }).toEqual(['N-2']);
  expect([tabs.getActiveTab()?.itemId, masks()]).toEqual(['WS1', 0]);
  expect(selected()).toEqual([expect.objectContaining({ NO: 'N-2' })]);
  expect(find('L1_LAYOUT_CONTAINER')).toMatchObject({ loadingMode: 'A' });

  wanted = 'N-1';
  launch();
  await expect.poll(paid, { timeout: 5000 }).toEqual(['N-2', 'N-1']);
});
