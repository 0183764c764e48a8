/** Matches a call of the function for drill-downs, in the ways in which links write one. */
const call =
  /^\s*(?:javascript:|j-)?\s*onClickChartData\s*(?:\(\s*(["'])(?<inBrackets>.*)\1\s*\)\s*;?|-(?<afterDash>.*))\s*$/i;

/** Returns the text that a link hands to `onClickChartData`. Nothing of a link is run as script. */
export function drillDownText(link: string): string | undefined {
  const { inBrackets, afterDash } = call.exec(link)?.groups ?? {};
  return inBrackets ?? afterDash;
}
