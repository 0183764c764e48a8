/** The part of the server that handles an action. */
interface Route {
  functionCode: string;
  subProduct: 'INCIDENT' | 'ADMIN';
  pageCode: string;
}

/**
 * The three parts go into each request as INPUT_FUNCTION_CODE, INPUT_SUB_PRODUCT and
 * PAGE_CODE_TYPE.
 */
const route = (functionCode: string, subProduct: Route['subProduct'], pageCode: string): Route => ({
  functionCode,
  subProduct,
  pageCode,
});

/**
 * Actions with the same route differ only in their name, which the request carries as
 * INPUT_ACTION.
 */
const view = route('VSBLTY', 'INCIDENT', 'INCIDENT_VIEW');
const creation = route('CREATE', 'INCIDENT', 'INCIDENT_CREATE');
const edit = route('EDIT', 'INCIDENT', 'INCIDENT_EDIT');
/**
 * It shares the function code EDIT with the route above, so the sub-product and page code tell
 * them apart.
 */
const adminEdit = route('EDIT', 'ADMIN', 'INCIDENT_ADMIN_EDIT');
const punishment = route('TAKE_ACTION', 'ADMIN', 'INCIDENT_TAKE_ACTION');

/** All requests and actions about incidents. */
export const incidentActions = {
  INCIDENT_VIEW_DETAIL: view,
  GET_SHOW_CAUSE: view,
  GET_ORDER_DETAILS: view,
  GET_BID_DETAILS: view,
  CONTRACT_INCIDENT: creation,
  BID_INCIDENT: creation,
  PRODUCT_INCIDENT: creation,
  RESPOND_INCIDENT: edit,
  ESCALATE_INCIDENT: edit,
  CLOSE_INCIDENT: edit,
  REASSIGN_INCIDENT: route('REASSIGN', 'ADMIN', 'INCIDENT_REASSIGN_ACTION'),
  SEND_SCN: route('SCN', 'ADMIN', 'INCIDENT_SCN'),
  REJECT_INCIDENT: adminEdit,
  SEND_NOTIFICATION: adminEdit,
  AGAINST_SELLER: punishment,
  TAKE_ACTION: punishment,
  AGAINST_BUYER: punishment,
} satisfies Record<string, Route>;

/**
 * The names come from the table itself: satisfies checks the routes but keeps the exact keys, so a
 * new entry extends this type.
 */
export type IncidentAction = keyof typeof incidentActions;
