/*
 * Converts a server-defined chart into the data source that a chart draws. A definition with a
 * dataset becomes series with shared categories; otherwise its points, or a gauge's one value,
 * become a plain list. Member names are expected in lower case, as `readDefinitions` leaves them,
 * while chart attributes are read in any case.
 */
import { htmlDecode } from '#core/values/texts';
import { defaultsFor } from '../chartDefaults';
import type { DataPoint, DataSource, ScaleRange } from '../dataSource';
import { readAttributes } from '../options/attributes';
import { readNumber } from '../readNumber';
import type { DefinedPoint, Definition } from './definition';

const pointOf = ({ value, color, alpha }: DefinedPoint): DataPoint => ({
  value: readNumber(value),
  color,
  alpha: readNumber(alpha) ?? undefined,
});

const labelsOf = (points: DefinedPoint[] = []) =>
  points.map(({ label }) => ({ label: htmlDecode(label) }));

function rangesOf({ colorrange }: Definition): ScaleRange[] {
  const ranges = (colorrange?.color ?? []).flatMap(({ maxvalue, code }) => {
    const to = readNumber(maxvalue);
    // A range without a readable upper end is dropped, since `to` decides both its place and the
    // order.
    return to === null ? [] : { to, color: code };
  });
  return ranges.sort((one, other) => one.to - other.to);
}

/** Turns what the server has defined into the data of a chart of this type. */
export function dataSourceOf(definition: Definition, type: string): DataSource {
  const { chart = {}, dataset, data, categories, value, dials, pointers } = definition;
  const attributes = readAttributes(chart);
  const common = {
    chart: { ...defaultsFor(type), ...chart },
    categoryName: attributes.text('xAxisName'),
    ranges: rangesOf(definition),
    scaleEnd: attributes.number('upperLimit'),
  };
  if (dataset) {
    // Sorts a copy, so the series keep their order. The longest one lends its labels when no
    // categories are given.
    const [longest] = [...dataset].sort(
      (one, other) => (other.data?.length ?? 0) - (one.data?.length ?? 0),
    );
    return {
      ...common,
      categories: [{ category: labelsOf(categories?.[0]?.category ?? longest?.data) }],
      dataset: dataset.map((one) => ({
        seriesname: htmlDecode(one.seriesname),
        parentYAxis: one.parentyaxis === 'S' ? 'S' : 'P',
        color: one.color,
        data: (one.data ?? []).map(pointOf),
      })),
    };
  }
  // A null value, like a missing one, passes the search on to the dials and then the pointers.
  const single = value ?? dials?.dial?.[0]?.value ?? pointers?.pointer?.[0]?.value;
  const points = data ?? (single === undefined ? [] : [{ value: single }]);
  return {
    ...common,
    data: points.map((one) => ({ label: htmlDecode(one.label), ...pointOf(one) })),
  };
}
