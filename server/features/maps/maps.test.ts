/*
 * Fetches tiles from a running server and looks for names and paths in their SVG text.
 */
import { expect, onTestFinished, test } from 'vitest';
import { startSampleServer } from '../../sampleServer';

test('each kind of map has its own look, and a tile only what lies in it', async () => {
  const server = await startSampleServer();
  onTestFinished(server.close);
  const tile = async (path: string) => {
    const answer = await fetch(`${server.url}/tiles/${path}.svg`);
    return answer.ok ? answer.text() : answer.status;
  };
  const india = '4/11/7';
  const kinds = ['roadmap', 'terrain', 'satellite', 'hybrid'];
  const maps = await Promise.all(kinds.map((kind) => tile(`${kind}/${india}`)));
  expect(new Set(maps).size).toBe(4);
  const named = kinds.filter((_, index) => String(maps[index]).includes('>India</text>'));
  // The satellite map has no names. Towns don't show before zoom 5, so at zoom 4 only countries
  // can be named.
  expect(named).toEqual(['roadmap', 'terrain', 'hybrid']);

  const [nagpur, sea] = [await tile('hybrid/8/184/112'), await tile('hybrid/8/170/118')];
  expect(nagpur).toContain('>Nagpur</text>');
  // The name of a country stands once, at its middle, which lies outside this small tile.
  expect(nagpur).not.toContain('>India</text>');
  // Land fills the whole tile, and stands out a little on each side.
  expect(nagpur).toMatch(/ d="M[-\d ]{15,40}z"/);
  expect(sea).toContain(' d=""');
  // The first path has the right form but no such kind, and the second has a letter for the zoom.
  for (const path of ['constructor/0/0/0', 'hybrid/a/0/0']) expect(await tile(path)).toBe(404);
});
