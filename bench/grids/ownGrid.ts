/*
 * Builds our desktop grid from view metadata written by hand, while the replaced connection
 * supplies the records. A page becomes a paging view, and a long list becomes a list view.
 */
import '../../src/modules/ext_VQ_VIEW_BASE';
import { Emitter } from '../../src/desktop/toolkit/base/emitter';
import { ListViewPanel } from '../../src/desktop/views/list/panel/listViewPanel';
import type { ViewSettings } from '../../src/desktop/views/view';
import { preferences } from '../../src/metadata/preferences/preferences';
import '../../src/modules/MV_ext_LIST';
import '../../src/modules/MV_ext_PAGING';
import { columns } from '../records';
import { type GridContender, rowHeight } from './contender';
import { server } from './server';

// The preference and the style must both agree with rowHeight, since scrollTo computes its
// position from it.
preferences.setGridCellHeight(String(rowHeight));
document.documentElement.style.setProperty('--grid-row', `${rowHeight}px`);

const FLD_COLUMN_LIST = columns.map((id) => ({
  FLD_COLUMN_ID: id,
  FLD_COLUMN_DISPLAY_NAME_KEY: id,
  FLD_DATA_TYPE: 'string',
  FLD_SORTABLE_IND: 'Y',
}));

/** Builds the grid from metadata, as a widget does. */
export const ownGrid: GridContender = (box, { parcels, isPage }) => {
  // Must be set before the panel is rendered, because the panel gets its records by requests.
  server.parcels = parcels;
  const FLD_VIEW_TYPE = isPage ? 'PAGING' : 'LIST';
  // The surroundings of a widget are reduced to an emitter and a function that leaves the request
  // fields as they are.
  const panel = new ListViewPanel({
    widgetId: 'L1',
    viewConf: { VIEW_MD: { VIEW_ID: 'V1', FLD_VIEW_TYPE, FLD_COLUMN_LIST } },
    mvConf: Object.assign(new Emitter(), { itemId: 'L1' }),
    mvh: { alterReqParams: (fields: object) => fields },
  } as unknown as ViewSettings);
  panel.setSize(box.clientWidth, box.clientHeight);
  panel.render(box);
  return {
    scrollTo(row) {
      // Row 40 starts at 40 * 30 = 1200 pixels.
      panel.grid.view.element.scrollTop = row * rowHeight;
    },
    close: () => panel.destroy(),
  };
};
