import { inlineTemplate, widget } from '../../builders/widgets';
import type { Context } from '../../core/marketplace';
import { textsFor } from '../../core/startUp/texts';

export const dashboardId = 'NEW_SELLER_DASHBOARD';

/** These workspaces can't be opened by themselves, or contain the tile. All others are listed. */
const unlisted = [
  dashboardId,
  'ORDER_SUMMARY',
  'ZAV_ORDER_SUMMARY',
  'UPDATE_USER_PROFILE_WS',
  'INCIDENT_PRODUCT_WS',
  'LOG_DIARY_WS',
  'CONSUMABLE_IDENTITY_WS',
  'ZAV_SERVICE_INVOICE_DETAILS_WS',
  'ZAV_SERVICE_INVOICE_SUMMARY',
  'CONSIGNEE_LOG_DIARY_WS',
  'CONSIGNEE_CONSUMABLE_IDENTITY_WS',
];

const links = inlineTemplate(
  `<nav class="zav-go-to">{{#each records}}
<a href="#WORKSPACE_ID={{id}}">{{name}}</a>
{{/each}}</nav>`,
);

/** A workspace that a user has made has its name in place of a key. */
function otherWorkspaces(context: Context) {
  const texts = textsFor(context);
  return context.workspaces
    .filter(({ WORKSPACE_ID }) => !unlisted.includes(WORKSPACE_ID))
    .map(({ WORKSPACE_ID, WORKSPACE_DISPLAY_NM: key, BUNDLE_KEY }) => ({
      id: WORKSPACE_ID,
      name: texts[BUNDLE_KEY]?.[key] ?? key,
    }));
}

/** Links to the user's other workspaces, since the side bar only opens with a swipe. */
export const goToTile = widget('GO_TO_APP', 'TEMPLATE', {
  view: { VIEW_ID: 'GO_TO', VIEW_DISPLAY_NM: 'LBL_GO_TO', TEMPLATE_CONFIG: links },
  records: (_, context) => otherWorkspaces(context),
});
