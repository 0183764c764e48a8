import { plainColumn, plainList } from '../../builders/plainList';
import { inlineTemplate } from '../../builders/widgets';
import { layout, workspace } from '../../builders/workspaces';
import type { Context } from '../../core/marketplace';
import { wayBackTo } from '../dashboard/wayBack';
import { isBeingFulfilled } from '../orders/records/orderState';
import { isTurnOf } from '../services/records/cycles';
import type { Diary } from '../services/records/diary';
import { hasUnits } from '../services/records/service';
import { diariesOf, sidesOf } from '../services/state';

const reviewsId = 'SERVICE_REVIEWS_WS';

/** The consignee's screens have no head that leads on. */
export const wayToReviews = wayBackTo('WAY_TO_REVIEWS_APP', reviewsId, `LBL_${reviewsId}`);

/** Says what the seller has handed over to the consignee. */
function whatWaits({ units, months, today }: Diary): string {
  const weeks = months.flatMap((month) => month.weeks);
  const { length } = weeks.filter((week) => isTurnOf('consignee', week, today));
  const waiting = [
    ...(units.stage === 'WaitingForConsigneeReview' ? ['the resources'] : []),
    ...(length > 0 ? [`${length} ${length === 1 ? 'week' : 'weeks'} of the log`] : []),
  ];
  return waiting.length > 0 ? `To review: ${waiting.join(' and ')}` : 'Nothing to review';
}

const isRunning = ({ isLogged, service: { order } }: Diary) =>
  isLogged && isBeingFulfilled(order) && Boolean(order.serviceStartDate);

const reviewRecords = (context: Context) =>
  diariesOf(context)
    .all.filter((diary) => isRunning(diary) && sidesOf(diary, context).includes('consignee'))
    .map((diary) => ({
      SERVICE: diary.service.item.title,
      CONTRACT: diary.service.order.contract_number,
      ITEM: String(diary.service.item.id),
      CONSIGNEE: diary.service.consignee.qev_user_id,
      WAITING: whatWaits(diary),
      HAS_UNITS: hasUnits(diary.service),
    }));

const link = (workspaceId: string, key: string) =>
  `<a class="btn-default" href="#WORKSPACE_ID=${workspaceId}&amp;orderNo={{valpostfix record.1.VALUE}}&amp;itemId={{valpostfix record.2.VALUE}}&amp;consigneeId={{valpostfix record.3.VALUE}}">{{getBundleValue "fulfilment" "${key}"}}</a>`;

const row = inlineTemplate(`<article class="zav-panel">
<h3>{{record.0.VALUE}}</h3>
<p>{{record.1.VALUE}}</p>
<p>{{record.4.VALUE}}</p>
<div class="zav-buttons">
${link('CONSIGNEE_LOG_DIARY_WS', 'LBL_CONSIGNEE_LOG_DIARY_WS')}
{{#if record.5.VALUE}}${link('CONSIGNEE_CONSUMABLE_IDENTITY_WS', 'LBL_CONSIGNEE_CONSUMABLE_IDENTITY_WS')}{{/if}}
</div>
</article>`);

/** The row template reads cells by their index, so this order is a contract with it. */
const columnIds = ['SERVICE', 'CONTRACT', 'ITEM', 'CONSIGNEE', 'WAITING', 'HAS_UNITS'];

export const reviewList = plainList(
  'SERVICE_REVIEWS_APP',
  columnIds.map((id) => plainColumn(id)),
  (_, context) => reviewRecords(context),
  { TEMPLATE_ID: 'SERVICE_REVIEW_ROW', TEMPLATE_CONFIG: row },
);

export const reviewsWorkspace = workspace(reviewsId, [
  layout('SERVICE_REVIEWS_SWS', [reviewList], { LAYOUT_DISPLAY_NM: `LBL_${reviewsId}` }),
]);
