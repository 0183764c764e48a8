/**
 * A chart is half as high as it is wide, up to a limit. The chart library needs that limit as a
 * text.
 */
export function chartContainer(el: HTMLElement, widgetId: string, viewId = '') {
  el.id = `${widgetId}_${viewId}_CHART_CONTAINER`;
  const { clientWidth } = el;
  const half = clientWidth / 2;
  return { el, id: el.id, clientWidth, clientHeight: half > 300 ? '300' : half };
}
