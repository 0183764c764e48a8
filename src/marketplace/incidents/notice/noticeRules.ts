import type { IncidentRecord } from '../incidentRecord';
import type { ShowCause } from '../requests/askShowCause';

const parties = ['BUYER', 'SELLER'];

/** Returns true while the parties may still settle the matter themselves. */
export const isTooEarly = ({ STATUS_FIND_COLOR = '' }: IncidentRecord = {}): boolean =>
  ['pending', 'In-Progress'].includes(STATUS_FIND_COLOR);

/** Returns true for a mild deviation, which leads to no notice. */
export const isMild = (accused: unknown, { DEVIATION_COUNT }: ShowCause): boolean =>
  parties.includes(String(accused)) && DEVIATION_COUNT.SEVERITY_TYPE === 'MILD';
