import { nodeIn, type Subtree, setOpen, showOnly, subtreesBelow } from './subtree';

const topOf = (chart: Element) => chart.querySelector<Subtree>('table');

/** Marks the nodes with the keyword and their ancestors. Returns whether there are any. */
function mark(subtree: Subtree, keyword: string): boolean {
  const node = nodeIn(subtree);
  const isMatched = (node.textContent ?? '').toLowerCase().includes(keyword);
  const below = subtreesBelow(subtree).map((child) => mark(child, keyword));
  const isRetained = below.includes(true);
  node.classList.toggle('matched', isMatched);
  node.classList.toggle('retained', isRetained);
  return isMatched || isRetained;
}

const isMarked = (subtree: Subtree) => nodeIn(subtree).matches('.matched, .retained');

function narrow(subtree: Subtree): void {
  const marked = subtreesBelow(subtree).filter(isMarked);
  setOpen(subtree, marked.length > 0);
  if (marked.length > 0) showOnly(subtree, isMarked);
  for (const child of marked) narrow(child);
}

function widen(subtree: Subtree): void {
  nodeIn(subtree).classList.remove('matched', 'retained');
  setOpen(subtree, true);
  showOnly(subtree, () => true);
  for (const child of subtreesBelow(subtree)) widen(child);
}

/** Shows only the nodes with the keyword and their ancestors. They can't be folded until the filter is removed. */
export function filterChart(chart: Element, typed: string): void {
  const top = topOf(chart);
  // The keyboard of a phone adds a blank to each word that it completes.
  const keyword = typed.trim();
  if (!top || !keyword) return;
  if (chart.matches('.noncollapsable')) clearFilter(chart);
  chart.classList.add('noncollapsable');
  if (mark(top, keyword.toLowerCase())) narrow(top);
}

export function clearFilter(chart: Element): void {
  const top = topOf(chart);
  chart.classList.remove('noncollapsable');
  if (top) widen(top);
}
