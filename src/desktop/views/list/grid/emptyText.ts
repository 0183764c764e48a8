import { readListAnswer } from '#core/store/listAnswer';
import { bundleText } from '#core/texts/bundleText';
import { frameworkText } from '#core/texts/frameworkText';

interface EmptySource {
  /** The last answer as a whole. */
  answer: unknown;
  isFiltered: boolean;
  widgetId: string;
  bundle?: string;
  systemViewId?: string;
  emptyText?: string;
}

/** Returns the server's refusal, if the user may not see the records. */
export const refusalIn = (answer: unknown): unknown =>
  readListAnswer(answer).additionalData.ENTL_ERROR;

/** Returns the text that shows when there are no records. */
export function emptyTextFor(source: EmptySource): string {
  const { answer, isFiltered, widgetId, bundle, systemViewId, emptyText } = source;
  const textOf = (key: string) => bundleText(bundle, `${systemViewId}_${key}`);
  const refusal = refusalIn(answer);
  if (refusal) {
    const general = frameworkText('NOT_ENTITLED_WIDGET');
    return frameworkText(`${widgetId}_ENTL_ERROR`) || frameworkText(String(refusal), general);
  }
  if (isFiltered) {
    return textOf('FILTER_NO_DATA_MSG') || frameworkText('FILTER_NO_DATA_MSG');
  }
  return textOf('NO_DATA_MSG') || emptyText?.trim() || frameworkText('NO_DATA_MSG');
}
