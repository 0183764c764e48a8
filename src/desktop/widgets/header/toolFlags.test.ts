/*
 * Checks how the fields of a view become the tool flags of its widget. The table compares the
 * flags that are set, joined into a string, while the other tests look at the custom tools and at
 * the logging of a faulty list.
 */
import { expect, test, vi } from 'vitest';
import { LOGGER } from '#core/log/logger';
import { VRB } from '#core/texts/resourceBundle';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { toolFlagsOf } from './toolFlags';

/**
 * Keeps only values that are exactly true, so the list in CUSTOM_TOOLS drops out. The names follow
 * the order of the returned keys, not that of the view's list.
 */
const on = (view: ViewMetadata, isOneOfSeveral = false) =>
  Object.entries(toolFlagsOf(view, isOneOfSeveral))
    .filter(([, value]) => value === true)
    .map(([flag]) => flag.replace('_IND', ''))
    .join(' ');

// The words gear, collapse and maximize count only in lower case, so 'GEAR,Collapse' sets TOOLS
// alone.
test.each<[ViewMetadata, string]>([
  [{}, ''],
  [{ FLD_TOOLS_LIST: 'help,Excel,SHOWASTOOLBAR' }, 'TOOLS HELP EXCEL SHOW_AS_TOOLBAR'],
  [{ FLD_TOOLS_LIST: 'GEAR,Collapse' }, 'TOOLS'],
  [
    { FLD_TOOLS_LIST: 'gear maximize', FLD_INIT_COLLAPSED: 'Y' },
    'TOOLS PREFS MAXIMIZE INIT_COLLAPSED',
  ],
  [{ FLD_VIEW_TYPE: 'CHART', FLD_SWITCHING_CHARTS: 'PIE' }, 'CHART_TOOL CUSTOM_TOOLS'],
  [{ FLD_VIEW_TYPE: 'CHART', FLD_CHART_TYPE: 'ANGULARGAUGE' }, ''],
])('a view with %j has the tools "%s"', (view, flags) => {
  expect(on(view)).toBe(flags);
});

test('a chart has the customizer alone, and all others the tools that they describe', () => {
  const FLD_CUSTOM_TOOLS_LIST = JSON.stringify([
    { MENU_ID: 'SORT', child_nodes: [{ MENU_ID: 'UP' }] },
  ]);
  const toolsOf = (view: ViewMetadata) =>
    toolFlagsOf({ ...view, FLD_CUSTOM_TOOLS_LIST }).CUSTOM_TOOLS;
  expect(toolsOf({ FLD_VIEW_TYPE: 'CHART' })).toMatchObject([{ MENU_ID: 'chartCustomizeTool' }]);
  expect(toolsOf({ FLD_VIEW_TYPE: 'EMPTY' })).toMatchObject([
    { MENU_ID: 'SORT', DISPLAY_NAME: 'SORT', child_nodes: [{ MENU_ID: 'UP' }] },
  ]);
  VRB.addBundle('sales', { 'Customize your Chart': 'Diagramm anpassen' });
  expect(toolsOf({ FLD_VIEW_TYPE: 'CHART', FLD_BUNDLE_KEY: 'sales' })).toMatchObject([
    { DISPLAY_NAME: 'Diagramm anpassen' },
  ]);
  expect(toolFlagsOf(undefined, true)).toEqual({ CUSTOM_TOOLS: {} });
});

test('tools that are no JSON are logged once', () => {
  const error = vi.spyOn(LOGGER, 'error').mockReturnValue();
  // Both calls must get this same object, since the cache goes by identity and a copy would be
  // logged again.
  const view = { FLD_CUSTOM_TOOLS_LIST: '[{' };
  expect([toolFlagsOf(view), toolFlagsOf(view)].map(({ CUSTOM_TOOLS }) => CUSTOM_TOOLS)).toEqual([
    [],
    [],
  ]);
  expect(error).toHaveBeenCalledOnce();
});
