import { type Country, type Point, pointAt } from './countries';
import { side } from './outlines';

/** The usual width of a letter, in units of a tile. It is twice as high. */
const letter = 11;

export const letterHeight = 2 * letter;

const firstZoomOfTowns = 5;

/** The towns around the sellers of the sample, so that they find their way on a map of a small area. */
const towns: [name: string, latitude: number, longitude: number][] = [
  ['Ahmedabad', 23.02, 72.57],
  ['Bengaluru', 12.97, 77.59],
  ['Bhopal', 23.26, 77.41],
  ['Bhubaneswar', 20.3, 85.82],
  ['Chandigarh', 30.73, 76.78],
  ['Chennai', 13.08, 80.27],
  ['Guwahati', 26.14, 91.74],
  ['Hyderabad', 17.39, 78.49],
  ['Jaipur', 26.91, 75.79],
  ['Kochi', 9.93, 76.27],
  ['Kolkata', 22.57, 88.36],
  ['Lucknow', 26.85, 80.95],
  ['Mumbai', 19.08, 72.88],
  ['Nagpur', 21.15, 79.09],
  ['New Delhi', 28.61, 77.21],
  ['Patna', 25.59, 85.14],
  ['Pune', 18.52, 73.86],
  ['Raipur', 21.25, 81.63],
  ['Surat', 21.17, 72.83],
  ['Visakhapatnam', 17.69, 83.22],
];

interface Name {
  text: string;
  /** The middle of its lower edge. */
  foot: Point;
}

/** Returns the names that show in a tile. The function gives a place in its units. */
export function namesIn(
  countries: Country[],
  { zoom, placed }: { zoom: number; placed(point: Point): Point },
): Name[] {
  const scale = side * 2 ** zoom;
  const ofCountries = countries
    // Names of neighbours would meet without the room for two more letters.
    .filter(({ name, width }) => (name.length + 2) * letter < width * scale)
    .map(({ name, middle }) => ({ text: name, foot: placed(middle) }));
  const ofTowns = towns.map(([text, latitude, longitude]): Name => {
    const [x, y] = placed(pointAt(latitude, longitude));
    // A pin on the town stands above the name.
    return { text, foot: [x, y + letterHeight] };
  });
  return [...ofCountries, ...(zoom < firstZoomOfTowns ? [] : ofTowns)].filter(
    ({ text, foot: [x, y] }) =>
      Math.abs(x - side / 2) < (side + text.length * letter) / 2 &&
      Math.abs(y - side / 2) < side / 2 + letterHeight,
  );
}
