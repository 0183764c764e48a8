import { $ } from '#kit/document/jquery';
import type { KeyNavigator } from '../shared/keyNavigator';
import { navigateRows } from '../shared/rowNavigation';
import type { ListRenderer } from './listRenderer';

/**
 * After a page change, the keys continue from the nearest row, unless the user has moved the focus
 * elsewhere.
 */
function goOn(navigator: KeyNavigator, direction: 'up' | 'down'): void {
  if (document.activeElement !== document.body) return;
  navigator.$parent[0]?.focus({ preventScroll: true });
  const row = navigator.$nodes.toArray().at(direction === 'down' ? 0 : -1);
  if (row) navigator.setActive(row);
}

/**
 * Lets the arrow keys move through the rows. If all records are loaded, they also turn the pages.
 */
export function enableKeyNavigation(
  list: Pick<
    ListRenderer,
    'ptScope' | 'eventHandler' | 'listBodyCont' | 'turnedByKey' | 'recordsCount'
  >,
): void {
  const { ptScope: view, eventHandler: taps, listBodyCont, turnedByKey } = list;
  list.turnedByKey = undefined;
  const params = view.store?.params;
  navigateRows({
    body: listBodyCont,
    taps,
    viewConf: view.viewConf,
    params,
    selectionType: view.settings.selectionType,
    isAllSelected: () => (view.selectedData as unknown[]).length === list.recordsCount,
    onEnd(direction) {
      if (params?.clientPagination !== true) return;
      const current = $(view.elem).find('.vq-pagination-element.active');
      const neighbour = direction === 'down' ? current.next() : current.prev();
      const [link] = neighbour.not('.disabled').children('a');
      if (!link) return;
      list.turnedByKey = direction;
      link.click();
    },
    onReady(navigator) {
      if (turnedByKey) goOn(navigator, turnedByKey);
    },
  });
}
