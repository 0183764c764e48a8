/*
 * Draws one tile of the world map as SVG text. The outlines and names of countries are moved from
 * the map's units, where the world has the width 1, into units of the tile, and are then put into
 * one picture with the colours of the wanted kind.
 */
import { html } from '../../core/transport/page';
import { allCountries, type Point } from './countries';
import { letterHeight, namesIn } from './names';
import { pathOf, side } from './outlines';

/** The colours of each kind of map. Without one for names, it has none. */
const looks = {
  roadmap: {
    sea: '#b5d5e6',
    shore: '#a5c9dd',
    land: '#f6f3ec',
    border: '#b7aa98',
    name: '#5c5346',
  },
  terrain: {
    sea: '#9fcbe0',
    shore: '#c3e2ec',
    land: '#cfdfb4',
    border: '#93a676',
    name: '#3f4d2b',
  },
  satellite: { sea: '#0d2a47', shore: '#17456a', land: '#3d5535', border: '#3d5535', name: '' },
  hybrid: { sea: '#0d2a47', shore: '#17456a', land: '#3d5535', border: '#a9b79d', name: '#fff' },
};

export interface Tile {
  kind: keyof typeof looks;
  zoom: number;
  column: number;
  row: number;
}

/**
 * Accepts only the object's own keys. With the `in` operator, an inherited name such as
 * "constructor" would pass too.
 */
export const isKind = (name: string): name is Tile['kind'] => Object.hasOwn(looks, name);

/** Draws a square piece of the map as the text of an SVG picture. */
export function drawTile({ kind, zoom, column, row }: Tile): string {
  const { sea, shore, land, border, name } = looks[kind];
  const scale = side * 2 ** zoom;
  // At zoom 4 the world is 16 tiles wide, so x = 0.7 lies 11.2 tiles from the west, which is 0.2
  // of a side into column 11.
  const placed = ([x, y]: Point): Point => [x * scale - column * side, y * scale - row * side];
  const countries = allCountries();
  // All outlines end up in a single path, so that the even-odd rule leaves a hole where a lake
  // lies within its country.
  const paths = countries.flatMap(({ outlines }) =>
    outlines.map((outline) => pathOf(outline.map(placed))),
  );

  const names = namesIn(countries, { zoom, placed }).map(
    ({ text, foot: [x, y] }) => html`<text x="${x.toFixed()}" y="${y.toFixed()}">${text}</text>`,
  );
  // The land is drawn twice. Its second, filled drawing covers the inner half of the wide shore
  // line, so the shore shows only on the side of the sea.
  return html`<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${String(side)} ${String(side)}" width="256" height="256">
<rect width="100%" height="100%" fill="${sea}"/>
<defs><path id="land" d="${paths.join('')}"/></defs>
<use href="#land" stroke="${shore}" stroke-width="12" stroke-linejoin="round"/>
<use href="#land" fill="${land}" fill-rule="evenodd" stroke="${border}" stroke-linejoin="round"/>
<g fill="${name}" font-family="sans-serif" font-size="${String(letterHeight)}" text-anchor="middle">${name && names}</g>
</svg>`.text;
}
