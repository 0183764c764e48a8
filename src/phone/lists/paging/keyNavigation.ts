import { navigateRows } from '../shared/rowNavigation';
import type { ListRenderDataReady } from './renderState';

/** Lets the arrow keys move through the rows on the screen. */
export function enableKeyNavigator(state: ListRenderDataReady): void {
  const { listview, listBodyCont, settings, renderer } = state;
  navigateRows({
    body: listBodyCont,
    taps: renderer.handlerRegistryObj,
    viewConf: listview.viewConf,
    params: listview.store?.params,
    selectionType: settings.selectionType,
  });
}
