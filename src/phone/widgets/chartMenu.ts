/*
 * Fills the menu of a chart's header with entries that act on the view now drawn in the frame. The
 * frame calls this on each click of the chart tool, so the list follows the chart's current type.
 * Two fixed entries come first, then the other types, unless the chart is shown as a grid.
 */
import { frameworkText } from '#core/texts/frameworkText';
import type { ChartEngine } from '#kit/charts/engine/chartEngine';
import { listen, pageOwner } from '#kit/document/listen';
import { otherChartTypes } from '#kit/widgets/frame/otherChartTypes';
import { menuEntry } from './menuEntries';
import type { Portlet } from './portlet';

/** Offers to show a chart as a grid, or as another type of chart. */
export function fillChartMenu(frame: Portlet, menu: JQuery): void {
  const view = frame.renderer as ChartEngine | undefined;
  menu.empty();
  // A view without getChartTypes is no chart, and before the first drawing there is no view. The
  // menu then stays empty.
  if (!view?.getChartTypes) return;
  const add = (name: string, icon: string, label: string, run: () => void) => {
    const entry = menuEntry(label).appendTo(menu);
    const link = entry.children().attr('data-item-id', `portlet_${name}`);
    link.addClass(`flaticon-${icon} flaticon_widget_header`);
    listen(pageOwner, link, 'click', run);
  };
  add('SWITCH_TO_GRID', 'grid', frameworkText('SWITCH_TO_GRID', 'Show as grid'), () => {
    view.disposeAvailable();
    view.loadGrid();
  });
  add('SWITCH_TO_CHART', 'chart', frameworkText('SWITCH_TO_CHART', 'Show as chart'), () => {
    // A new request would undo the user's changes in the customizer.
    view.config.viewData = view.config.drawnData;
    view.construct(view.config);
  });
  if (frame.switchToGrid) return;
  for (const { type, label } of otherChartTypes(
    view.getChartTypes(),
    view.config.currentChartType,
  )) {
    add(type, 'chart', label, () => {
      view.config.switchChartTo = type;
      view.switchChart(view.config);
    });
  }
}
