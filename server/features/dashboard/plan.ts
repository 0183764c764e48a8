/*
 * Chooses the widgets of a user's dashboard and the layouts that hold them. It deals in ids alone:
 * planFor picks a plan by role, then by group, and dashboardFor turns each entry into a layout.
 * The order of a plan's keys becomes the order of the layouts, and a plan with several keys, here
 * the seller's, is shown as tabs.
 */
import { hasRole, isInGroup } from '../../core/sessions/roles';
import type { User } from '../../core/sessions/user';

/** The ids of a dashboard's widgets, by layout. The features declare the widgets. */
type Plan = Record<string, string[]>;

/**
 * Only the string 'false' counts as not assessed. With no value at all the user passes as
 * assessed, and sellerPlan leaves out its last two tiles.
 */
const isAssessed = ({ details }: User) => details.vendorAssessmentCompleted !== 'false';

const sellerPlan = (user: User): Plan => ({
  DASHBOARD_HOME: [
    'SELLER_APP',
    'DISABLE_APP',
    'NOTIFICATION_APP',
    'GO_TO_APP',
    'NEW_ORDERS_APP',
    'ACTIVITY_LOG_APP',
    'ORDER_STATUS_APP',
    'PAYMENT_STATUS_APP',
    'INCIDENT_STATUS_APP',
    'CATALOG_STATUS_APP',
    'SELLER_NOTIFIY_APP',
    ...(isAssessed(user) ? [] : ['ASSESSMENT_APP', 'REGISTRATION_APP']),
  ],
  DASHBOARD_BUSINESS: [
    'SELLER_TRANSACTION_APP',
    'SELLER_ORDER_COUNT_APP',
    'DELIVERY_APP',
    'PAYMENT_APP',
    'PERCENTAGE_APP',
    'LATEST_BIDS_APP',
    'LATEST_AUCTIONS_APP',
    'BIDS_FORM_APP',
    'DEADLINES_APP',
    'EVENT_NOTES_APP',
  ],
  DASHBOARD_MARKET: [
    'PROD_TRANSACTION_VQTPL_APP',
    'LAST_SIX_MONTH_TREND__PROD_APP',
    'LAST_SIX_MONTH_TREND__SERVICE_APP',
    'LOCATION_WISE_TRANSACTIONS_PROD_APP',
    'LOCATION_WISE_TRANSACTIONS_SERVICE_APP',
    'TOTAL_VAL_OF_ORDERS_APP',
    'TOP_TEN_CATEGORY_WISE_VOLUME_APP',
  ],
  DASHBOARD_ABOUT: [
    'TEMPLATE_2_APP',
    'TEMPLATE_3_APP',
    'TEMPLATE_6_APP',
    'CERTIFICATE_DETAILS_APP',
    'MANAGE_CATALOG_APP',
    'NEW_AT_ZAV_APP',
    'INCIDENT_POLICY_APP',
  ],
});

const buyerTiles = ['NOTIFICATION_APP', 'GO_TO_APP', 'ORDER_STATUS_APP', 'INCIDENT_STATUS_APP'];

const administratorTiles = [
  'GO_TO_APP',
  'SELLERS_APP',
  'NEW_CATEGORY_WISE_TRANSACTIONS_PROD_APP',
  'NEW_CATEGORY_WISE_TRANS_SERVICE_APP',
  'NEW_LOCATION_WISE_TRANSACTIONS_PROD_APP',
  'NEW_LOCATION_WISE_TRANS_SERVICE_APP',
  'ORGANISATION_TYPE_TRANS_APP',
  'ORG_VOLUME_APP',
  'CATEGORY_WISE_LISTING_GRD_APP',
];

const officerTiles = ['GO_TO_APP', 'DCEO_EMPTY_APP'];

/**
 * The first match wins, so a seller who is also in DCEO gets the seller's plan. A user who matches
 * no check gets administratorTiles, and so would a new role without a branch here.
 */
export function planFor(user: User): Plan {
  if (hasRole(user, 'seller')) return sellerPlan(user);
  if (hasRole(user, 'buyer')) return { DASHBOARD_HOME: buyerTiles };
  const isOfficer = isInGroup(user, 'DCEO') || isInGroup(user, 'ACEO');
  return { DASHBOARD_HOME: isOfficer ? officerTiles : administratorTiles };
}
