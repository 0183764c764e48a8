/*
 * Takes steps that move an incident on once the marketplace deals with it, from a recommendation
 * or a notice to a new category or a rejection. A step that is impossible returns the reason as a
 * text before it has changed anything. Otherwise it changes the incident in place and ends with
 * tell, which adds it to the thread.
 */
import { findCategory, nameOfCategory } from '../records/officers';
import { escalate } from './byParties';
import { isBetweenParties, nameOf, type TakeStep, tell, textIn } from './step';
import { watch } from './watchList';

/** The types of an escalation that only administrators may choose, with their texts. */
export const RECOMMENDATION_TYPES = {
  RECOMMEND_ACTION: 'Recommend an action',
  DISABLE_PRODUCT: 'Take the offer out of the catalogue',
};

const recommend: TakeStep = (incident, data, actor) => {
  if (actor.role !== 'ADMIN') return 'This is for administrators only.';
  const type = textIn(data, 'RECOMMENDATION_TYPE');
  // Looks at own keys only, so an inherited name such as 'toString' is not taken for a type.
  if (!Object.hasOwn(RECOMMENDATION_TYPES, type)) return 'Please choose what to recommend.';
  const { INCIDENT_STATUS, recommendations } = incident;
  // Only the latest recommendation counts. After DISABLE_PRODUCT and then RECOMMEND_ACTION,
  // DISABLE_PRODUCT can be recommended again.
  if (INCIDENT_STATUS === 'RECOMMEND_ACTION' && recommendations.at(-1)?.type === type) {
    return `This is recommended already for ${nameOf(incident)}.`;
  }
  incident.INCIDENT_STATUS = 'RECOMMEND_ACTION';
  const productNo = textIn(data, 'PRODUCT_NO');
  recommendations.push({ type, productNo, by: actor.name, at: actor.now.toISOString() });
  const message = textIn(data, 'COMMENTS');
  tell(incident, actor, { type: 'TAKE_ACTION', action: type, message, to: ['ADMIN'] });
};

/** The same form is used for involving the marketplace and for recommending an action. */
export const escalateOrRecommend: TakeStep = (incident, data, actor) => {
  // Any other value, also an empty one, goes to recommend, which refuses types that it doesn't
  // know.
  const isCall = textIn(data, 'RECOMMENDATION_TYPE') === 'ESCALATE';
  return (isCall ? escalate : recommend)(incident, data, actor);
};

/** The app has its own text for this code. */
export const NOTICE_IS_OPEN = 'DUPLICATE_INCIDENT';

/** Sends a notice, and puts the accused on a watch list. */
export const sendNotice: TakeStep = (incident, data, actor) => {
  // Once the notice is answered the status is a different one, and a further notice may replace
  // it.
  if (incident.INCIDENT_STATUS === 'SCNSENT') return NOTICE_IS_OPEN;
  if (isBetweenParties(incident)) {
    return `The parties have still to settle ${nameOf(incident)} themselves.`;
  }
  const subject = textIn(data, 'SCN_SUBJECT');
  incident.INCIDENT_STATUS = 'SCNSENT';
  incident.notice = { subject, message: textIn(data, 'SCN_DESC'), at: actor.now.toISOString() };
  // Keeps a sanction that is there already: a suspended seller stays suspended.
  watch(incident);
  tell(incident, actor, { type: 'SHOW_CAUSE', message: subject, to: ['RAISED_AGAINST'] });
};

export const reassign: TakeStep = (incident, data, actor) => {
  const category = findCategory(data.PRODUCT_CATEGORY_NEW);
  if (!category) return 'Please choose a category.';
  if (category.id === incident.PRODUCT_CATEGORY_ID) {
    return `${nameOf(incident)} is in this category already.`;
  }
  // The category's id, its name and the officer belong together and have to change in one go.
  incident.PRODUCT_CATEGORY_ID = category.id;
  incident.PRODUCT_CATEGORY_NAME = nameOfCategory(category);
  incident.DCEO_ID = category.officerId;
  // Without a comment the thread shows the new category, so this must come after the name is set.
  const message = textIn(data, 'COMMENTS') || incident.PRODUCT_CATEGORY_NAME;
  const action = 'REASSIGN_INCIDENT';
  tell(incident, actor, { type: 'TAKE_ACTION', action, message, to: ['ADMIN'] });
};

/** The sample sends no mail. */
export const notify: TakeStep = (incident, data, actor) => {
  // The content of the mail is used only if the subject is blank.
  const message = textIn(data, 'SUBJECT_FLD') || textIn(data, 'MAIL_CONTENT');
  const action = 'SEND_NOTIFICATION';
  tell(incident, actor, { type: 'TAKE_ACTION', action, message, to: ['RAISED_AGAINST'] });
};

export const reject: TakeStep = (incident, data, actor) => {
  incident.INCIDENT_STATUS = 'Rejected';
  tell(incident, actor, { type: 'REJECTED', message: textIn(data, 'COMMENTS') });
};
