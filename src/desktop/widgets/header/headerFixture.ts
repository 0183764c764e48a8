import { beforeAll, vi } from 'vitest';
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

/** A view that shows its own id. */
class PlainView extends Component {
  constructor({ viewConf }: ViewSettings) {
    super({ html: viewConf.VIEW_MD?.VIEW_ID, cls: 'shown-view' });
  }
}

/** Returns the metadata of the view "SYSTEM", or of one that the user has made of it. */
export const viewMd = (VIEW_ID: string, more: Partial<ViewMetadata> = {}): ViewMetadata => ({
  VIEW_ID,
  SYSTEM_VIEW_ID: 'SYSTEM',
  VIEW_DISPLAY_NM: VIEW_ID === 'SYSTEM' ? 'LBL_ALL' : 'My &lt;b&gt;own&lt;/b&gt;',
  FLD_VIEW_TYPE: 'EMPTY',
  FLD_BUNDLE_KEY: 'texts',
  ...more,
});

export const systemView: SavedView = {
  VIEW_ID: 'SYSTEM',
  VIEW_DISPLAY_NM: 'LBL_ALL',
  DEFAULT_VIEW_IND: 'Y',
  OD_USER_NO: '-1',
  IS_ENTITLED: 'Y',
};

const savedView: SavedView = {
  VIEW_ID: 'MINE',
  VIEW_DISPLAY_NM: 'My &lt;b&gt;own&lt;/b&gt;',
  OD_USER_NO: '7',
  IS_ENTITLED: 'Y',
};

export interface Stage {
  header: MultiViewHeader;
  mvConf: MultiView;
  /** The owner of the widget. */
  frame: Panel;
  /** The events of the widget. */
  events: unknown[][];
}

interface Given {
  system?: Partial<SavedView>;
  md?: Partial<ViewMetadata>;
  /** Members of the widget. */
  widget?: object;
  launchView?: string;
}

/** Registers plain views, which show their ids, for the tests of a file. */
export const showPlainViews = () => beforeAll(() => registerView('EMPTY', PlainView));

/** Opens the header of the widget "W1", which has one view of the system and one of the user. */
export function openHeader({ system, md, widget, launchView }: Given = {}): Stage {
  const VIEWS_LIST = [{ ...systemView, ...system }, savedView];
  QMM.setViews('W1', { VIEW_MD: viewMd('SYSTEM', md), VIEWS_LIST });
  const mvConf = new Panel({ itemId: 'W1', layout: 'fit', height: 300, ...widget }) as MultiView;
  const events: unknown[][] = [];
  const { fireEvent } = mvConf;
  vi.spyOn(mvConf, 'fireEvent').mockImplementation((...given) => {
    if (!['beforeadd', 'add', 'afterlayout'].includes(given[0])) events.push(given);
    return fireEvent.apply(mvConf, given);
  });
  const frame = new Panel({ title: 'Loading..', items: [mvConf], renderTo: document.body });
  const header = new MultiViewHeader({
    mvConf,
    allViews: QMM.getViewsList('W1') ?? [],
    bundle: 'texts',
    defaultLaunchViewId: launchView,
  });
  events.length = 0;
  mvConf.add(header);
  mvConf.doLayout();
  return { header, mvConf, frame, events };
}

export const shownViews = () =>
  [...document.querySelectorAll('.shown-view')].map((view) => view.textContent);
