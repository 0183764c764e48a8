import type { MultiViewHeader } from './headerTypes';

/** Returns the element in which the organisation chart of a widget stands. */
export function orgChartOf(header: MultiViewHeader): Element | undefined {
  const view = header.getPanelCmp();
  const id = view?.getChartcmpId?.();
  if (!view?.element || !id) return undefined;
  // Two widgets may show the same chart, so the page isn't asked.
  if (view.element.id === id) return view.element;
  return view.element.querySelector(`#${CSS.escape(id)}`) ?? undefined;
}
