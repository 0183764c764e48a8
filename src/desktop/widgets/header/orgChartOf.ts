import { controlsIn } from '#kit/document/markup/controls';
import type { MultiViewHeader } from './headerTypes';

/** Returns the element of a widget's organisation chart. */
export function orgChartOf(header: MultiViewHeader): Element | undefined {
  const view = header.getPanelCmp();
  const id = view?.getChartcmpId?.();
  if (!view?.element || !id) return undefined;
  // Two widgets may show the same chart, so the id is only searched in this one.
  if (view.element.id === id) return view.element;
  return controlsIn(view.element, `#${CSS.escape(id)}`)[0];
}
