/** These can be changed for all charts of the page. */
export type ChangeableStyle =
  'backgroundColor' | 'border' | 'borderTop' | 'borderLeft' | 'width' | 'height';

/** Style sheets of other servers can't be read. */
function rulesOf(sheet: CSSStyleSheet): CSSRule[] {
  try {
    return [...sheet.cssRules];
  } catch {
    return [];
  }
}

/** Rules of a cascade layer or a media query stand within another one. */
const allWithin = (rules: CSSRule[]): CSSRule[] =>
  rules.flatMap((rule) => [
    rule,
    ...allWithin([...((rule as Partial<CSSGroupingRule>).cssRules ?? [])]),
  ]);

/** Changes every rule of the page with exactly this selector. */
export function changeCss(selector: string, property: ChangeableStyle, value: string): void {
  for (const rule of allWithin([...document.styleSheets].flatMap(rulesOf))) {
    const isMeant = rule instanceof CSSStyleRule && rule.selectorText === selector;
    if (isMeant) rule.style[property] = value;
  }
}
