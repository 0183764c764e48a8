import { frameworkText } from '#core/texts/frameworkText';

interface ChartType {
  type: string;
  label: string;
}

/** The types to which a chart can change, named by their form and dimension. */
export function otherChartTypes(types: string[], current?: string): ChartType[] {
  const currentIndex = types.indexOf(current ?? '');
  return types
    .filter((_, index) => index !== currentIndex)
    .map((type) => {
      const [, base = type, dimension = ''] = /^(.*)([23]D)$/i.exec(type) ?? [];
      const name = frameworkText(`TOOLTIP_${base.toUpperCase()}`, base);
      return { type, label: `${name} ${dimension.toUpperCase()}` };
    });
}
