import { form, type Item, item, mainAction, mandatory } from '../../builders/forms';

const longText = { maxLength: '1000', maxNumLines: '5' };

/** Builds items whose values the app keeps for its requests. */
export const kept = (...ids: string[]): Item[] => ids.map((id) => item(id, 'HIDDEN'));

/** The app fills these from the incident, and sends them with what is done about it. */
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

/** The user has to say why. */
export const explanation = (id = 'COMMENTS', properties = {}): Item =>
  mandatory(id, 'TEXTAREA', { ...longText, ...properties });

/** Builds an item that the app shows once it is needed. */
export const concealed = (one: Item): Item => ({ ...one, visibleInd: 'N' });

/** Few users open these forms, so they stay out of the sync. */
export const windowForm = (id: string, items: Item[], parts = {}) =>
  form(id, items, { sync: 'never', ...parts });

export const submit = (id: string): Item => item(id, 'BUTTON', mainAction);

/** A label shows its name until it gets a value. */
export const unnamed = { displayNmKey: '', hideLabel: 'Y' };
