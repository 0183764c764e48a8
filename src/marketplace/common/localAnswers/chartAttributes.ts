/** Most dashboard charts share this record, so each also gets what earlier charts have written into it. */
export const dyChartProp: Record<string, string | number> = {};

export const straightLabels = { labelDisplay: 'auto', slantLabels: 0 };
export const slantedLabels = { labelDisplay: 'rotate', slantLabels: 1 };
export const plainColumns = { ...slantedLabels, divlineAlpha: 0, showValues: 0 };
export const navyColumns = { ...plainColumns, paletteColors: '#04246d' };

const colours = `
  008ED6 F6BD0F 006600 F26D7D ABA000 588526 008ED6 9D080D CC6600 6DCFF6 AA4643
  89A54E 80699B 3D96AE DB843D 92A8CD A47D7C B5CA92 008ED6 9D080D A186BE CC6600
  FDC689 ABA000 F26D7D FFF200 0054A6 F7941C CC3300 006600 663300 6DCFF6`
  .trim()
  .split(/\s+/);

/** The figures of the top ten are shortened to thousands, lakhs and crores. */
const topTen = {
  paletteColors: [...colours, ...colours].join(','),
  formatNumberScale: 1,
  numberScaleValue: '1000,100,100',
  decimals: 2,
  divlineAlpha: 0,
  showYAxisLine: 1,
};

export const topTenByValue = {
  ...topTen,
  numberScaleUnit: ' K, L, Cr',
  numberPrefix: '₹',
  sFormatNumberScale: 1,
  valueFontSize: 10,
};

export const topTenByCount = {
  ...topTen,
  numberScaleUnit: 'K, L, Cr',
  showvalues: 1,
  maxlabelwidthpercent: 40,
};

Object.assign(globalThis, { dyChartProp });
