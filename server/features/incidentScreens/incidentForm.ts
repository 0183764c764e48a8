import { form, type Item, item, mainAction, mandatory } from '../../builders/forms';

const longText = { maxLength: '1000', maxNumLines: '5' };

/** Builds hidden items, whose values the app adds to its requests. */
export const kept = (...ids: string[]): Item[] => ids.map((id) => item(id, 'HIDDEN'));

/** The app fills these from the incident, and sends them with each action on it. */
export const incidentFields = [
  'INCIDENT_ID',
  'RAISED_AGINST_ROLE',
  'INCIDENT_FOR',
  'CREATED_BY',
  'OFFERING_TYPE',
  'PRE_REP_SELLER_QEV_ID',
  'MAKER_ROLE',
  'STATUS',
];

/** Builds the required field for an explanation. */
export const explanation = (id = 'COMMENTS', properties = {}): Item =>
  mandatory(id, 'TEXTAREA', { ...longText, ...properties });

/** Returns a hidden item, which the app shows when it is needed. */
export const concealed = (one: Item): Item => ({ ...one, visibleInd: 'N' });

/** Few users open these forms, so they are not part of the sync. */
export const windowForm = (id: string, items: Item[], parts = {}) =>
  form(id, items, { sync: 'never', ...parts });

export const submit = (id: string): Item => item(id, 'BUTTON', mainAction);

/** Without these properties, an empty label would show its name. */
export const unnamed = { displayNmKey: '', hideLabel: 'Y' };
