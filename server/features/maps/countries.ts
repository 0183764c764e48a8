import { createRequire } from 'node:module';

/** A position on the map of the world, whose sides have the length 1. It begins in the northwest. */
export type Point = [x: number, y: number];

export interface Country {
  name: string;
  /** The outlines of its parts and of the lakes in them. */
  outlines: Point[][];
  /** The middle of its largest part, where its name stands. */
  middle: Point;
  /** The width of that part. */
  width: number;
}

/** The file holds each line once, though two countries share a border. */
interface Atlas {
  transform: { scale: Point; translate: Point };
  arcs: Point[][];
  objects: { countries: { geometries: Geometry[] } };
}

/** Names the lines around each part of a country by index. One below 0 runs backwards. */
type Geometry = { properties: { name: string } } & (
  | { type: 'Polygon'; arcs: number[][] }
  | { type: 'MultiPolygon'; arcs: number[][][] }
);

/** The map ends here in the north and south, so that it is a square. */
const lastLatitude = 85.0511;

/** Projects a place as the web's maps do. */
export function pointAt(latitude: number, longitude: number): Point {
  const angle = (Math.max(-lastLatitude, Math.min(lastLatitude, latitude)) * Math.PI) / 180;
  return [(longitude + 180) / 360, 0.5 - Math.asinh(Math.tan(angle)) / (2 * Math.PI)];
}

/** Returns where an outline has its middle, and how wide it is. */
function extent(outline: Point[]) {
  const [across, down] = [outline.map(([x]) => x), outline.map(([, y]) => y)];
  const [left, right] = [Math.min(...across), Math.max(...across)];
  const middle: Point = [(left + right) / 2, (Math.min(...down) + Math.max(...down)) / 2];
  return { middle, width: right - left };
}

function readCountries(): Country[] {
  const atlas: Atlas = createRequire(import.meta.url)('world-atlas/countries-50m.json');
  const { scale, translate } = atlas.transform;
  const lines = atlas.arcs.map((steps) => {
    let [x, y] = [0, 0];
    return steps.map(([right, up]) => {
      x += right;
      y += up;
      return pointAt(y * scale[1] + translate[1], x * scale[0] + translate[0]);
    });
  });
  const lineAt = (index: number) => (index < 0 ? lines[~index]?.toReversed() : lines[index]) ?? [];
  return atlas.objects.countries.geometries.map((one) => {
    const parts = one.type === 'Polygon' ? one.arcs : one.arcs.flat();
    const outlines = parts.map((part) => part.flatMap(lineAt));
    const [largest] = outlines.map(extent).sort((part, other) => other.width - part.width);
    return { name: one.properties.name, outlines, ...(largest ?? extent([])) };
  });
}

let known: Country[] | undefined;

/** Reads the outlines with the first map, since most servers of tests show none. */
export function allCountries(): Country[] {
  known ??= readCountries();
  return known;
}
