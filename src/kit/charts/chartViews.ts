import type { Owner } from '#core/components/lifetime';
import type { RequestParams } from '#core/server/requestConfig';
import type { ChartConfig, ChartData } from './chartConfig';

/** The customizer needs this much of a chart view. */
export interface CustomizableChart extends Owner {
  config: ChartConfig;
  /** Returns the fields of the data request, with those of the extra-parameters handler. */
  generateParams(): RequestParams;
  /** Draws the data without a request. The next refresh loads the plain data again. */
  showData(data: ChartData): void;
}

/**
 * The cache knows a chart only after its first drawing, and the user may open the customizer
 * earlier.
 */
const views = new Set<CustomizableChart>();

/** Lets the customizer find the view by its chart id, until the view ends. */
export function offerToCustomizer(view: CustomizableChart): void {
  views.add(view);
  view.own(() => views.delete(view));
}

/** A window may show the same widget as the page. The customizer serves the chart that came last. */
export const chartViewOf = (baseId: string): CustomizableChart | undefined =>
  [...views].findLast(({ config }) => config.id === `${baseId}_CHART`);
