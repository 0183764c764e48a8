import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { VRB } from '#core/texts/resourceBundle';
import '#metadata/viewBase';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { SavedView } from '#workspace/widgets/widgetRecords';
import { Component } from '../../toolkit/base/component';
import { Panel } from '../../toolkit/panel/panel';
import { registerView } from '../../views/registerView';
import type { ViewSettings } from '../../views/view';
import { QMM } from '../multiView/multiViewModel';
import type { MultiView } from '../multiView/multiViewTypes';
import { MultiViewHeader } from './multiViewHeader';

/** Shows the id of its view. */
class PlainView extends Component {
  constructor({ viewConf }: ViewSettings) {
    super({ html: viewConf.VIEW_MD?.VIEW_ID, cls: 'shown-view' });
  }
}

registerView('EMPTY', PlainView);

const viewMd = (VIEW_ID: string, more: Partial<ViewMetadata> = {}): ViewMetadata => ({
  VIEW_ID,
  SYSTEM_VIEW_ID: 'SYSTEM',
  VIEW_DISPLAY_NM: VIEW_ID,
  FLD_VIEW_TYPE: 'EMPTY',
  FLD_BUNDLE_KEY: 'texts',
  ...more,
});

const list: SavedView[] = [
  {
    VIEW_ID: 'SYSTEM',
    VIEW_DISPLAY_NM: 'LBL_ALL',
    DEFAULT_VIEW_IND: 'Y',
    OD_USER_NO: '-1',
    IS_ENTITLED: 'Y',
  },
  { VIEW_ID: 'MINE', VIEW_DISPLAY_NM: 'LBL_ALL', OD_USER_NO: '7', IS_ENTITLED: 'Y' },
];

let frame: Panel;

function open(given: Partial<MultiView> = {}, views = list) {
  QMM.setViews('W1', { VIEW_MD: viewMd('SYSTEM'), VIEWS_LIST: views });
  const mvConf = new Panel({ itemId: 'W1', layout: 'fit', height: 300, ...given }) as MultiView;
  frame = new Panel({ title: 'Loading..', items: [mvConf], renderTo: document.body });
  const allViews = QMM.getViewsList('W1') ?? [];
  const header = new MultiViewHeader({ mvConf, allViews, bundle: 'texts' });
  mvConf.mvh = header;
  mvConf.add(header);
  mvConf.doLayout();
  return header;
}

const shown = () => [...document.querySelectorAll('.shown-view')].map((view) => view.textContent);

beforeEach(() => VRB.addBundle('texts', { LBL_ALL: 'All <b>orders</b>' }));

afterEach(() => {
  frame.destroy();
  sessionStorage.clear();
  QMM.deleteViewMeta('MINE');
  vi.restoreAllMocks();
});

test('smoke', async () => {
  const header = open();
  await vi.waitFor(() => expect(shown()).toEqual(['SYSTEM']));
  expect(header.getSelectedViewId()).toBe('SYSTEM');
});
