import { widget } from '../../builders/widgets';
import { layout, slot, workspace } from '../../builders/workspaces';

const view = (id: string, viewType: string, fields = {}) =>
  widget(id, viewType, {
    view: { VIEW_DISPLAY_NM: `LBL_${id}`, FLD_TOOLS_LIST: '', ...fields },
  });

const apps = view('DESK_APPS_APP', 'APP');
/** Without an address of its own, the view shows the ads of the marketplace. */
const ads = view('DESK_ADS_APP', 'ADS', { FLD_DATA_SRC_ID: '' });
/** Apps that open inside the workspace show here. */
const opened = view('DESK_OPENED_APP', 'EMPTY');

export const shortcutWidgets = [apps, ads, opened];

// The app of a default widget would open by itself.
const isNoDefault = { DEFAULT_WIDGET_IND: 'N' };

export const shortcutWorkspace = workspace('APPS_WS', [
  layout(
    'SHORTCUTS',
    [
      slot(apps, isNoDefault),
      slot(ads, { ...isNoDefault, WIDGET_PXL_HT: '160' }),
      slot(opened, { ...isNoDefault, BLOCK_POSITION: 'RIGHT' }),
    ],
    {
      LAYOUT_LAYOUT: 'TWO-COLUMN',
      LAYOUT_PROPORTION: '55,45',
      CONTEXT_APP_WIDGET: opened.id,
    },
  ),
]);
