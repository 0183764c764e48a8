import { LOGGER } from '#core/log/logger';
import { decode } from '#core/values/encoding';
import { isEmpty } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';

/** How the server wants a chart to be drawn. */
export interface OrgChartSettings {
  /** The column that names a node. */
  title: string;
  /** "top-to-bottom", "left-to-right" or "right-to-left". */
  directions?: string;
  /** Any value adds the search filter. */
  isSearchable?: unknown;
  expandIntialy?: unknown;
}

/** The settings come beside the records, as a text in a record. */
interface ChartData {
  JSON_DATA?: { JSON_STRING?: string };
}

function settingsIn({ JSON_DATA }: ChartData): Partial<OrgChartSettings> | undefined {
  const json = htmlDecode(JSON_DATA?.JSON_STRING);
  if (isEmpty(json)) return undefined;
  try {
    return decode(json)?.[0];
  } catch (error) {
    LOGGER.error('The settings of the org chart cannot be read.', error);
    return undefined;
  }
}

export function readChartSettings(additionalData: object, columns: string[]): OrgChartSettings {
  const settings = settingsIn(additionalData) ?? { directions: 'top-to-bottom' };
  return { ...settings, title: settings.title || (columns[0] ?? '') };
}

export type ChartDirection = 't2b' | 'l2r' | 'r2l';

const directions: Record<string, ChartDirection> = {
  'top-to-bottom': 't2b',
  'left-to-right': 'l2r',
  'right-to-left': 'r2l',
};

export const chartDirection = ({ directions: name = '' }: OrgChartSettings) => directions[name];

/** Returns the level from which a chart that would be too wide puts its nodes below each other. */
export function verticalDepth(windowWidth: number): number | undefined {
  if (windowWidth > 700) return 3;
  return windowWidth < 500 ? 2 : undefined;
}
