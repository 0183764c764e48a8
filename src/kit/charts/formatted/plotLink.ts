/** Matches a call of the function for drill-downs, in all the forms in which links write it. */
const call =
  /^\s*(?:javascript:|j-)?\s*onClickChartData\s*(?:\(\s*(["'])(?<inBrackets>.*)\1\s*\)\s*;?|-(?<afterDash>.*))\s*$/i;

/**
 * Returns the text that a link passes to `onClickChartData`. No part of the link is run as a
 * script.
 */
export function drillDownText(link: string): string | undefined {
  const { inBrackets, afterDash } = call.exec(link)?.groups ?? {};
  return inBrackets ?? afterDash;
}
