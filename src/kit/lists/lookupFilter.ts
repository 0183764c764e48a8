import type { Listener } from '#core/events/observable';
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

/** The filters of lookups, each with the handler of a script that it has replaced. */
const replaced = new WeakMap<Listener, Listener | null>();

/**
 * The list asks for this filter with its first request, which returns only records with the text
 * that the user has typed. The returned function removes the filter when the window closes, and
 * brings back what a script had registered.
 */
export function filterLookup(field: LookupField): () => void {
  const { widgetId = '', lookUpComp, dsKeyColumnId } = field;
  const value = lookUpComp ? String(field.getFieldValue?.() ?? '').trim() : '';
  // The handler of an earlier lookup must not filter this one.
  const present = VWEH.getHandler(widgetId, event);
  const ofScript = (present && replaced.has(present) ? replaced.get(present) : present) ?? null;
  let isAsked = false;
  const takeBack = () => {
    if (VWEH.getHandler(widgetId, event) === handler)
      VWEH.registerHandler(widgetId, event, ofScript);
  };
  const handler = () => {
    if (!dsKeyColumnId || isAsked) return {};
    isAsked = true;
    // The script's filter would narrow the next page.
    if (!ofScript) takeBack();
    return { _CONSTRAINT: 'contains', _FIELD: dsKeyColumnId, _VALUE_TXT: value };
  };
  if (value) replaced.set(handler, ofScript);
  VWEH.registerHandler(widgetId, event, value ? handler : ofScript);
  return takeBack;
}
