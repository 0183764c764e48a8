import type { IncidentRecord } from '../incidentRecord';
import type { ShowCause } from '../requests/askShowCause';

const parties = ['BUYER', 'SELLER'];

/** The parties may still settle the matter themselves. */
export const isTooEarly = ({ STATUS_FIND_COLOR = '' }: IncidentRecord = {}): boolean =>
  ['pending', 'In-Progress'].includes(STATUS_FIND_COLOR);

/** A party gets no notice for a mild deviation. */
export const isMild = (accused: unknown, { DEVIATION_COUNT }: ShowCause): boolean =>
  parties.includes(String(accused)) && DEVIATION_COUNT.SEVERITY_TYPE === 'MILD';
