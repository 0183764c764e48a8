/** Takes a colour with or without "#". Returns nothing for a text that is no colour. */
export function readColour(given: unknown): string | undefined {
  const text = String(given ?? '').trim();
  const digits = /^#?([\da-f]{3}|[\da-f]{6})$/i.exec(text)?.[1];
  if (digits) return `#${digits.length === 3 ? digits.replace(/./g, '$&$&') : digits}`;
  return /^([a-z]+|rgba?\([\d\s.,%]+\))$/i.test(text) ? text : undefined;
}

function channelsOf(colour: string): number[] | undefined {
  const pairs = /^#(..)(..)(..)$/.exec(colour)?.slice(1);
  return pairs?.map((pair) => Number.parseInt(pair, 16));
}

const hex = (channel: number) => Math.round(channel).toString(16).padStart(2, '0');

function lighten(colour: string, share: number): string {
  const channels = channelsOf(colour);
  if (!channels || share === 0) return colour;
  return `#${channels.map((channel) => hex(channel + (255 - channel) * share)).join('')}`;
}

/** The opacity runs from 0 to 100. */
export function withAlpha(colour: string, alpha: number): string {
  const channels = channelsOf(colour);
  return channels ? `rgba(${channels.join(',')},${alpha / 100})` : colour;
}

/** Returns black or white, whichever can be read on the colour. */
export function inkOn(colour: string): string {
  const [red = 0, green = 0, blue = 0] =
    channelsOf(colour) ?? colour.match(/\d+/g)?.map(Number) ?? [];
  return 0.299 * red + 0.587 * green + 0.114 * blue > 150 ? '#000000' : '#ffffff';
}

/** Returns this many colours. A palette that is too short is repeated in lighter shades. */
export function spread(palette: string[], count: number): string[] {
  const rounds = Math.ceil(count / palette.length);
  return Array.from({ length: rounds }, (_, round) =>
    palette.map((colour) => lighten(colour, (0.85 * round) / rounds)),
  )
    .flat()
    .slice(0, count);
}
