import { VWEH } from '#core/registries/widgetEventHandlers';

/** A form field that takes its value from a widget's list. */
export interface LookupField {
  widgetId?: string;
  /** Only a lookup field has a value by which to filter. */
  lookUpComp?: boolean;
  getFieldValue?(): string | null | undefined;
  /** The column of the list that holds the field's values. */
  dsKeyColumnId?: string;
}

const event = 'LookupParamHandler';

/**
 * The list asks for this filter with its first request, which returns only records with the text
 * that the user has typed. The returned function removes the filter, for a window that closes
 * before the list has asked.
 */
export function filterLookup(field: LookupField): () => void {
  const { widgetId = '', lookUpComp, dsKeyColumnId } = field;
  const value = lookUpComp ? String(field.getFieldValue?.() ?? '').trim() : '';
  const takeBack = () => {
    if (VWEH.getHandler(widgetId, event) === handler) VWEH.unregisterHandler(widgetId, event);
  };
  const handler = () => {
    if (!dsKeyColumnId) return {};
    takeBack();
    return { _CONSTRAINT: 'contains', _FIELD: dsKeyColumnId, _VALUE_TXT: value };
  };
  // The handler of an earlier lookup must not filter this one.
  if (value) VWEH.registerHandler(widgetId, event, handler);
  else VWEH.unregisterHandler(widgetId, event);
  return takeBack;
}
