import { LOGGER } from '#core/log/logger';
import { $ } from '#kit/document/jquery';
import type { ListRenderer } from './listRenderer';

/** Keeps the header and some columns visible while the rows scroll. Few lists do that, so its code loads with them. */
export function fixHeader(list: HTMLElement, position: string, columns: number | string): void {
  import('./fixedHeader').then(
    (code) => code.fixHeader(list, position, columns),
    (error) => LOGGER.error('The fixed header of a list could not be loaded', error),
  );
}

/** Fixes the header of a widget if its business code has asked for it. */
export function fixMarkedHeader(
  list: Pick<ListRenderer, 'parentCont' | 'setFixedHeaderView'>,
): void {
  const marks = $(list.parentCont).closest<HTMLElement>('[data-widgetid]')[0]?.dataset;
  if (marks?.fixedHeader?.toUpperCase() !== 'Y') return;
  list.setFixedHeaderView(marks.position ?? '', marks.noofColumn ?? '');
}
