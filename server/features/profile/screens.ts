/*
 * Defines the profile widgets and puts the summary and the wizard each into a workspace of its
 * own. Records are computed on request from the current profiles, and `onlyFor` ties each record
 * function to a role: sellers read their own summary, administrators the list of all sellers.
 */
import { column, formWidget, widget } from '../../builders/widgets';
import { layout, slot, workspace } from '../../builders/workspaces';
import { onlyFor } from '../../core/sessions/roles';
import type { Fields } from '../../core/transport/request';
import { openReasons } from '../notices/state';
import { maskNumber } from './contacts';
import { wizard } from './forms';
import { ownProfile, profilesOf } from './profiles';
import { summaryOf } from './records';

/**
 * The template gets a list with exactly one record, built from the caller's own profile.
 */
const summary = widget('UPDATE_PROFILE_VQTPL_APP', 'TEMPLATE', {
  view: {
    VIEW_DISPLAY_NM: 'LBL_UPDATE_PROFILE_VQTPL_WS',
    TEMPLATE_CONFIG: 'templates/zav/fulfilment/summary_details.vqtpl',
  },
  records: onlyFor(['seller'], (fields: Fields, context) => [
    summaryOf(ownProfile(fields, context)),
  ]),
});

export const wizardWidget = formWidget('UPDATE_USER_PROFILE_APP', wizard);

/**
 * Each entry of the map becomes a row, with its key used to count the open notices. The number is
 * masked here because the profile stores it in full, the town is empty for a seller without
 * addresses, and the count is sent as text although its column is an `int`.
 */
const sellers = widget('SELLERS_APP', 'CLASSIC_GRID', {
  view: {
    VIEW_DISPLAY_NM: 'LBL_SELLERS_APP',
    FLD_COLUMN_LIST: [
      column('SELLERS_NAME'),
      column('SELLERS_TOWN'),
      column('SELLERS_MOBILE'),
      column('OPEN_NOTICES', 'int'),
    ],
  },
  records: onlyFor(['admin'], (_: Fields, context) =>
    [...profilesOf(context)].map(([orgId, { name, addresses, values }]) => ({
      SELLERS_NAME: name,
      SELLERS_TOWN: addresses[0]?.ADDR_TOWN_CITY ?? '',
      SELLERS_MOBILE: maskNumber(values.MOBILE_NUM),
      OPEN_NOTICES: String(openReasons(context, orgId).length),
    })),
  ),
});

export const profileWidgets = [summary, wizardWidget, sellers];

/** The layout's heading shows the title, so its only widget needs no header. */
export const profileWorkspaces = Object.entries({
  UPDATE_PROFILE_VQTPL_WS: summary,
  UPDATE_USER_PROFILE_WS: wizardWidget,
}).map(([id, shown]) =>
  workspace(id, [
    layout(`${id}_LAYOUT`, [slot(shown, { WGT_HEADER_IND: 'N' })], {
      LAYOUT_DISPLAY_NM: `LBL_${id}`,
    }),
  ]),
);
