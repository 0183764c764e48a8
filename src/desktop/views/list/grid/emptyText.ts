import { plainText } from '#core/dialogs/plainText';
import { readListAnswer } from '#core/store/listAnswer';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';

interface EmptySource {
  /** Is the last answer as a whole. */
  answer: unknown;
  isFiltered: boolean;
  widgetId: string;
  bundle?: string;
  systemViewId?: string;
  emptyText?: string;
}

/** Says whether the answer refuses the records to the user. */
export const refusalIn = (answer: unknown): unknown =>
  readListAnswer(answer).additionalData.ENTL_ERROR;

/** Returns the text that stands in place of records while there are none. */
export function emptyTextFor(source: EmptySource): string {
  const { answer, isFiltered, widgetId, bundle, systemViewId, emptyText } = source;
  const textOf = (key: string) => plainText(VRB.getBundleValue(bundle, `${systemViewId}_${key}`));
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
