/*
 * Builds the screens on which a seller enters the resources of a service and a consignee approves
 * or rejects them. Both workspaces start from the same tile about the service. The seller's entry
 * tile depends on the user's device, so it is built per user, while the others are constants.
 */
import { forDevice, templateTile, withoutHeader } from '../../builders/screenTemplates';
import { button, type Widget } from '../../builders/widgets';
import { chosen, layout, workspace } from '../../builders/workspaces';
import type { User } from '../../core/sessions/user';
import { wayToReviews } from './reviews';

/** Says of which service and consignee the resources are. */
const service = templateTile(
  'CONSUMABLE_IDENTITY_META_INFO_APP',
  'services/consumable_meta_info',
  withoutHeader,
);

/**
 * Both templates share one widget id, so the rest of the code needn't know which device is in use.
 */
const entry = (user: User) =>
  templateTile(
    'CONSUMABLE_IDENTITY_APP',
    forDevice(
      user,
      'services/consumable_identity_fields_template',
      'services/consumable_identity_fields_mobile_template',
    ),
    {
      ...withoutHeader,
      view: {
        FLD_TOOLS_LIST: '',
        FLD_BBAR_BUTTONS: { POSITIVE_BUTTONS: [button('SUBMIT_CONSUMABLE_BTN')] },
      },
    },
  );

/**
 * Approving uses the same button id as the seller's submission, with another label. Only the
 * rejection has a button of its own.
 */
const review = templateTile(
  'CONSIGNEE_CONSUMABLE_IDENTITY_APP',
  'services/consignee_consumable_identity_fields_template',
  {
    ...withoutHeader,
    view: {
      FLD_TOOLS_LIST: '',
      FLD_BBAR_BUTTONS: {
        POSITIVE_BUTTONS: [
          button('SUBMIT_CONSUMABLE_BTN', { FLD_BTN_DISPLAY_NM: 'LBL_APPROVE_BBTN' }),
        ],
        NEGATIVE_BUTTONS: [button('REJECT_CONSUMABLE_BTN')],
      },
    },
  },
);

export const resourceWidgets = (user: User): Widget[] => [service, entry(user), review];

/**
 * For 'CONSUMABLE_IDENTITY' this gives the workspace CONSUMABLE_IDENTITY_WS, the layout
 * CONSUMABLE_IDENTITY_SWS and the label LBL_CONSUMABLE_IDENTITY_WS.
 */
const resourceWorkspace = (id: string, widgets: Widget[]) =>
  workspace(`${id}_WS`, [layout(`${id}_SWS`, widgets, { LAYOUT_DISPLAY_NM: `LBL_${id}_WS` })]);

/**
 * The entry tile is picked from the map by its id, since no constant holds it. The map must
 * therefore contain the widgets built for this user.
 */
export const resourceWorkspaces = (widgets: Map<string, Widget>) => [
  resourceWorkspace('CONSUMABLE_IDENTITY', chosen(widgets, service.id, 'CONSUMABLE_IDENTITY_APP')),
  resourceWorkspace('CONSIGNEE_CONSUMABLE_IDENTITY', [wayToReviews, service, review]),
];
