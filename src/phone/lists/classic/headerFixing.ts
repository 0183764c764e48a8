import { $ } from '#kit/document/jquery';
import { whenLoaded } from '#kit/windows/failedModule';
import type { ListRenderer } from './listRenderer';

/** Keeps the header and some columns visible while the rows scroll. Few lists do that, so its code loads with them. */
export function fixHeader(list: HTMLElement, position: string, columns: number | string): void {
  void whenLoaded('The fixed header of a list', import('./fixedHeader'), (code) =>
    code.fixHeader(list, position, columns),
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
