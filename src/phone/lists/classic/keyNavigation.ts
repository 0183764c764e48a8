import { $ } from '#kit/document/jquery';
import { navigateRows } from '../shared/rowNavigation';
import type { ListRenderer } from './listRenderer';

/** Lets the arrow keys move through the rows, and on to other pages where all records are here. */
export function enableKeyNavigation(
  list: Pick<ListRenderer, 'ptScope' | 'eventHandler' | 'listBodyCont'>,
): void {
  const { ptScope: view, eventHandler: taps, listBodyCont } = list;
  const params = view.store?.params;
  navigateRows({
    body: listBodyCont,
    taps,
    viewConf: view.viewConf,
    params,
    selectionType: view.settings.selectionType,
    onEnd(direction) {
      if (params?.clientPagination !== true) return;
      const current = $(view.elem).find('.vq-pagination-element.active');
      const neighbour = direction === 'down' ? current.next() : current.prev();
      neighbour.not('.disabled').children('a')[0]?.click();
    },
  });
}
