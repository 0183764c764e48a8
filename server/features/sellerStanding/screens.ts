/*
 * Builds the tiles about a seller's standing: a greeting with the rating, a grid of open tasks,
 * and tiles that only name a template. The greeting and the grid compute their records per
 * request, and onlyFor ties these to the seller role. The same ratings also reach the app with the
 * user's details, so both ways go through ratingsOf.
 */
import { plainColumn } from '../../builders/plainList';
import { templateFile, templateTile, withoutHeader } from '../../builders/screenTemplates';
import { type WidgetParts, widget } from '../../builders/widgets';
import { onlyFor } from '../../core/sessions/roles';
import { ordersFor } from '../orders/state';
import { pendingActivities } from './activities';
import { ratingsOf } from './ratings';

/** Builds a tile whose template draws its own heading. */
const tile = (id: string, template: string, records: WidgetParts['records'] = []) =>
  templateTile(id, template, { ...withoutHeader, records });

/** The app only requests this record if its details have not arrived. */
const greeting = tile(
  'SELLER_APP',
  'sellerName',
  onlyFor(['seller'], (_, context) => [
    {
      vendorAssessmentCompleted: context.user.details.vendorAssessmentCompleted !== 'false',
      sellerRatingData: ratingsOf(context),
    },
  ]),
);

/** The row template reads cells by index, so this order must not change. */
const activityColumns = [
  'ACTIVITY_ID',
  'EVENT_TYPE',
  'ORDER_NO',
  'BUYER_NAME',
  'DUE_DATE',
  'OFFERING_TYPE',
  'ORDER_STAGE',
  'noData',
].map((id) => plainColumn(id));

/**
 * The records are the activities of the orders this user may see, acceptances before shipments.
 * Except for 'noData', each column id is a key of an activity, so renaming a key there means
 * renaming the column here. The grid shows three records per page.
 */
const activityLog = widget('ACTIVITY_LOG_APP', 'CLASSIC_GRID', {
  view: {
    VIEW_DISPLAY_NM: 'LBL_ACTIVITY_LOG_APP',
    FLD_COLUMN_LIST: activityColumns,
    FLD_RECORDS_PER_PAGE: '3',
    FLD_TOOLS_LIST: 'refresh',
    TEMPLATE_ID: 'activity_log',
    TEMPLATE_CONFIG: templateFile('activity_log'),
  },
  records: onlyFor(['seller'], (_, context) => pendingActivities(ordersFor(context))),
});

/**
 * The five tiles built in place pass no records and so fall back to the empty default.
 */
export const standingWidgets = [
  greeting,
  activityLog,
  tile('ASSESSMENT_APP', 'assessment'),
  tile('REGISTRATION_APP', 'registration'),
  tile('TEMPLATE_6_APP', 'Template_6'),
  tile('CERTIFICATE_DETAILS_APP', 'certificateDetails'),
  tile('CERTIFICATION_APP', 'certification'),
];
