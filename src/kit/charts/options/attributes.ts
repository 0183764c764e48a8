import { htmlDecode } from '#core/values/texts';
import type { ChartAttributes } from '../dataSource';
import { readNumber } from '../readNumber';
import { readColour } from './colours';

/**
 * Reads attributes without regard to case. If a name occurs in two spellings, the later one counts.
 */
export function readAttributes(given: ChartAttributes) {
  const texts = new Map(
    Object.entries(given).map(([name, value]) => [name.toLowerCase(), htmlDecode(value)]),
  );
  const text = (name: string) => texts.get(name.toLowerCase()) ?? '';
  return {
    text,
    word: (name: string) => text(name).trim().toLowerCase(),
    flag: (name: string, usual = false) =>
      text(name) === '' ? usual : ['1', 'true'].includes(text(name)),
    /** No attribute has a use for a number below 0. */
    number(name: string): number | undefined {
      const value = readNumber(text(name));
      return value === null || value < 0 ? undefined : value;
    },
    colour: (name: string) => readColour(text(name)),
  };
}

export type Attributes = ReturnType<typeof readAttributes>;
