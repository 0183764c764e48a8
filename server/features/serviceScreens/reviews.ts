/*
 * Builds the consignee's list of running services, with a note on what waits for review and links
 * to the screens for it. Per request, the diaries visible to the user are narrowed to running ones
 * on which the user is a consignee, and each becomes a record. The card template then renders
 * these records. The link back to this list is exported for the consignee's other screens.
 */
import { withoutHeader } from '../../builders/screenTemplates';
import { inlineTemplate, widget } from '../../builders/widgets';
import { simpleWorkspace } from '../../builders/workspaces';
import type { Context } from '../../core/marketplace';
import { wayBackTo } from '../dashboard/wayBack';
import { isBeingFulfilled } from '../orders/records/orderState';
import { isTurnOf } from '../services/records/cycles';
import type { Diary } from '../services/records/diary';
import { hasUnits } from '../services/records/service';
import { diariesOf, sidesOf } from '../services/state';

/**
 * The workspace below is created from the name without "_WS", so the two have to be changed
 * together.
 */
const reviewsId = 'SERVICE_REVIEWS_WS';

/** The consignee's screens have no head with links, so they need this one. */
export const wayToReviews = wayBackTo('WAY_TO_REVIEWS_APP', reviewsId, `LBL_${reviewsId}`);

/** Returns what the seller has submitted to the consignee. */
function whatWaits({ units, months, today }: Diary): string {
  const weeks = months.flatMap((month) => month.weeks);
  // Whether a week waits depends on the day as well as on its state, so `today` is passed along.
  const { length } = weeks.filter((week) => isTurnOf('consignee', week, today));
  // With units to review and two submitted weeks, this holds two parts and the text reads "To
  // review: the resources and 2 weeks of the log".
  const waiting = [
    ...(units.stage === 'WaitingForConsigneeReview' ? ['the resources'] : []),
    ...(length > 0 ? [`${length} ${length === 1 ? 'week' : 'weeks'} of the log`] : []),
  ];
  return waiting.length > 0 ? `To review: ${waiting.join(' and ')}` : 'Nothing to review';
}

/**
 * An order that is being fulfilled but has no start date yet doesn't count as running.
 */
const isRunning = ({ isLogged, service: { order } }: Diary) =>
  isLogged && isBeingFulfilled(order) && Boolean(order.serviceStartDate);

/**
 * A user can have several sides in a diary, and it is enough that one of them is the consignee.
 */
const reviewRecords = (context: Context) =>
  diariesOf(context)
    .all.filter((diary) => isRunning(diary) && sidesOf(diary, context).includes('consignee'))
    .map((diary) => ({
      service: diary.service.item.title,
      contract: diary.service.order.contract_number,
      itemId: diary.service.item.id,
      consigneeId: diary.service.consignee.qev_user_id,
      waiting: whatWaits(diary),
      hasUnits: hasUnits(diary.service),
    }));

/**
 * The workspace id is filled in when this module loads, and the double braces are filled in by the
 * template for each card. The id also names the label, so each linked workspace needs a text
 * "LBL_" plus its id.
 */
const link = (workspaceId: string) =>
  `<a class="btn-default" href="#WORKSPACE_ID=${workspaceId}&amp;orderNo={{valpostfix contract}}&amp;itemId={{valpostfix itemId}}&amp;consigneeId={{valpostfix consigneeId}}">{{getBundleValue "fulfilment" "LBL_${workspaceId}"}}</a>`;

/**
 * The keys in braces are those of reviewRecords. The link to the resources only appears for
 * services with units.
 */
const cards = inlineTemplate(`<div class="zav-screen">{{#each records}}
<article class="zav-panel">
<h3>{{service}}</h3>
<p class="zav-note">{{contract}}</p>
<p>{{waiting}}</p>
<div class="zav-buttons">
${link('CONSIGNEE_LOG_DIARY_WS')}
{{#if hasUnits}}${link('CONSIGNEE_CONSUMABLE_IDENTITY_WS')}{{/if}}
</div>
</article>
{{/each}}</div>`);

export const reviewList = widget('SERVICE_REVIEWS_APP', 'TEMPLATE', {
  ...withoutHeader,
  view: { VIEW_DISPLAY_NM: `LBL_${reviewsId}`, TEMPLATE_CONFIG: cards },
  records: (_, context) => reviewRecords(context),
});

export const reviewsWorkspace = simpleWorkspace('SERVICE_REVIEWS', [reviewList]);
