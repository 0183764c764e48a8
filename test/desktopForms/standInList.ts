import { Component } from '#desktop/toolkit/base/component';
import { request } from '#desktop/toolkit/requests/request';
import { pageWindows } from '#desktop/toolkit/windows/windowGroup';
import { registerView } from '#desktop/views/registerView';
import type { ViewSettings } from '#desktop/views/view';
import type { MultiView } from '#desktop/widgets/multiView/multiViewTypes';

/** Asks for its records as a list does, but shows none. The test raises the events of its widget. */
class StandInList extends Component {
  declare mvConf: MultiView;

  constructor(settings: ViewSettings) {
    super(settings as object);
  }

  override afterRender(): void {
    super.afterRender();
    const { itemId, extraParamsHandler } = this.mvConf;
    const fields = { ...requestOf(itemId), __LISTVIEW_REQUEST: 'Y' };
    request({ params: extraParamsHandler?.(fields) ?? fields, signal: this.signal });
  }
}

/** Returns what tells the requests of a widget for records from others. */
export const requestOf = (WIDGET_ID: string) => ({
  PAGE_CODE_TYPE: 'VDF_CODE',
  INPUT_ACTION: 'INIT_DATA_ACTION',
  WIDGET_ID,
});

registerView('CLASSIC_GRID', StandInList);

/** Returns the list in the window on top, which raises the events. */
export const listInWindow = () => pageWindows.getActive()?.items[0] as MultiView;
