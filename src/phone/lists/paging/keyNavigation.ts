import { VWEC } from '../../../core/registries/widgetEvents';
import { $ } from '../../../kit/document/jquery';
import { systemPreferences } from '../../../metadata/preferences/preferences';
import '../shared/keyNavigator';
import type { KeyNavigator } from '../shared/keyNavigator';
import { rowsOf } from '../shared/rowTaps';
import type { ListRenderDataReady } from './renderState';

/** Lets the arrow keys move through the rows. The first one is active at once. */
export function enableKeyNavigator(state: ListRenderDataReady): void {
  const { listview, listBodyCont, listData, viewMD, renderer } = state;
  if (!systemPreferences.isKeyNavEnabled() || listview.store?.params.disableKeyNavigation) return;
  const { handlerRegistryObj: registry } = renderer;
  const { viewConf } = listview;
  const selectionType = viewMD.FLD_SELECTION_TYPE;
  const rows = $(listBodyCont).children(rowsOf) as JQuery;

  const selectOnly = (row: HTMLElement) => {
    if (selectionType !== 'ROW_SINGLE') return;
    registry.markOnly(row);
    listData.selectedData = registry.recordAt(row);
  };

  const [first] = rows;
  const record = first && registry.recordAt(first);
  if (first && record) {
    first.classList.add('vq-row-active');
    selectOnly(first);
    viewConf.raiseEvent(VWEC.ROW_CLICK, listData.placeOf(record), record);
  }
  rows.keynavigator(
    {
      activeClass: 'vq-row-active',
      parentFocusOn: 'mouseover',
      onAfterActive: (_, { currentElement: row }: KeyNavigator) => {
        const rowData = row && registry.recordAt(row);
        if (!rowData) return;
        viewConf.raiseEvent(VWEC.ROW_KEY_UP, { rowData });
        selectOnly(row);
      },
      onSpaceAction: (row) => {
        if (selectionType === 'ROW_MULTIPLE') registry.tickRow(row);
      },
    },
    renderer,
  );
}
