import { widget } from '../../builders/widgets';
import { layout, slot, workspace } from '../../builders/workspaces';

/** This widget has no title of its own, so it shows the one that its layout gives it. */
export const emptyWidget = widget('SAMPLE_EMPTY_APP', 'EMPTY', {
  view: { VIEW_ID: 'SAMPLE_EMPTY_VIEW', VIEW_DISPLAY_NM: '', FLD_TOOLS_LIST: '' },
  views: [],
});

const emptyLayout = (id: string) => layout(id, [slot(emptyWidget, { WGT_TITLE: `LBL_${id}` })]);

/** This workspace shows its layouts as tabs. */
export const claimsWorkspace = workspace(
  'CLAIMS_WS',
  [emptyLayout('OPEN_CLAIMS'), emptyLayout('CLOSED_CLAIMS')],
  { WORKSPACE_LAYOUT: 'TAB' },
);
