import { widget } from '../../builders/widgets';
import { layout, slot, workspace } from '../../builders/workspaces';
import texts from './texts.json';

/** This widget has no title of its own, so it shows the one that its layout gives it. */
export const emptyWidget = widget('SAMPLE_EMPTY_APP', 'EMPTY', {
  view: { VIEW_ID: 'SAMPLE_EMPTY_VIEW', VIEW_DISPLAY_NM: '', FLD_TOOLS_LIST: '' },
  views: [],
});

const emptyLayout = (id: string, fields = {}) =>
  layout(id, [slot(emptyWidget, { WGT_TITLE: `LBL_${id}` })], fields);

/** A menu of layouts shows their names as they stand, so these are no keys. */
const menuEntry = (id: 'SALES' | 'SALES_BY_MONTH' | 'PAYMENTS', PARENT_LAYOUT = '') =>
  emptyLayout(id, { LAYOUT_DISPLAY_NM: texts.fulfilment[`LBL_${id}`], PARENT_LAYOUT });

/** These workspaces show layouts as tabs and in a menu. */
export const layoutExamples = [
  workspace('CLAIMS_WS', [emptyLayout('OPEN_CLAIMS'), emptyLayout('CLOSED_CLAIMS')], {
    WORKSPACE_LAYOUT: 'TAB',
  }),
  workspace(
    'REPORTS_WS',
    [menuEntry('SALES'), menuEntry('SALES_BY_MONTH', 'SALES'), menuEntry('PAYMENTS')],
    { WORKSPACE_LAYOUT: 'L-MENU' },
  ),
];
