/*
 * Measures three grids in a page of desktop size and prints the times of each step beside the bar
 * that ours has to meet.
 */
import { line, measurePage } from '../measurePage.mjs';

const { times, elements } = await measurePage('bench/grids/grids.html', {
  tries: 7,
  isPhone: false,
});
const { own, tabulator, agGrid } = times;

line('Step', 'Ours, ms', 'Tabulator, ms', 'AG Grid, ms', 'Ratio to the faster', 'Bar');
line('---', '---:', '---:', '---:', '---:', '---');
for (const [step, bar] of Object.entries({ 'first page': 0.6, 'scroll step': 1 })) {
  const peers = [tabulator[step], agGrid[step]];
  // With 30 ms for ours, and 60 and 50 for the peers, the ratio is 30 / 50 = 0.6.
  const ratio = own[step] / Math.min(...peers);
  const figures = [own[step], ...peers].map((time) => time.toFixed(1));
  line(step, ...figures, ratio.toFixed(2), `${bar}: ${ratio <= bar ? 'met' : 'missed'}`);
}

console.log(
  `\nElements of the long list with 1,000 records ${elements[0]}, with 10,000 ${elements[1]}`,
);
