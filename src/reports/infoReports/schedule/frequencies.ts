import { isEmpty } from '#core/values/kinds';
import { versionOf } from '#core/values/recordVersions';
import type { ModelData } from '#forms/model/modelData';
import { codesOf, type ReportSettings } from '../records';

export interface Frequency {
  code: string;
  /** This field holds the code if the frequency is chosen, and is empty otherwise. */
  field: string;
  /** The field for the day on which the report runs. A daily schedule has none. */
  dayField?: string;
}

const daily: Frequency = { code: 'DLY', field: 'RPT_SCH_FREQ_DAILY' };

export const frequencies: Frequency[] = [
  daily,
  { code: 'WLY', field: 'RPT_SCH_FREQ_WEEKLY', dayField: 'RPT_SCH_RUNS_EVERY' },
  { code: 'MLY', field: 'RPT_SCH_FREQ_MONTHLY', dayField: 'RPT_SCH_FREQ_MONTHLY_DATE' },
];

export const dayFields = frequencies.flatMap(({ dayField }) => dayField ?? []);

export const frequencyOf = (values: ModelData): Frequency =>
  frequencies.find(({ field }) => !isEmpty(values[field])) ?? daily;

/** Returns the values of all frequency and day fields for one choice. */
export const valuesOf = ({ code, field, dayField }: Frequency, day = ''): ModelData => ({
  ...Object.fromEntries(
    [...frequencies.map((one) => one.field), ...dayFields].map((id) => [id, '']),
  ),
  [field]: code,
  ...(dayField && { [dayField]: day }),
});

/** Returns the values with which the schedule form starts. Without a schedule it offers a daily one. */
export function startValues(
  definition: ModelData,
  settings: ReportSettings,
  savedId?: string,
): ModelData {
  const frequency = frequencies.find(({ code }) => code === settings.SCHEDULER_TYPE) ?? daily;
  return {
    RPT_SCH_REPORT_NAME: definition.REPORT_NAME || '--',
    RPT_SCH_FROM_DATE: settings.FROM_DATE ?? '',
    RPT_SCH_TO_DATE: settings.TO_DATE ?? '',
    REPORT_ID: definition.REPORT_ID || savedId,
    // With it, the server refuses to replace a schedule that another window has saved meanwhile.
    ...versionOf(settings),
    ...codesOf(definition),
    ...valuesOf(frequency, settings.SCHEDULER_FREQUENCY_VALUE),
  };
}
