/*
 * Measures both lists and prints their times, where a ratio below 1 means that ours is faster.
 */
import { line, measurePage } from './measurePage.mjs';

const results = await measurePage('bench/lists.html', { tries: 7 });

line('List', 'Step', 'Ours, ms', 'Tabulator, ms', 'Ratio');
line('---', '---', '---:', '---:', '---:');
for (const { list, step, own, peer } of results) {
  line(list, step, own.toFixed(0), peer.toFixed(0), (own / peer).toFixed(2));
}
