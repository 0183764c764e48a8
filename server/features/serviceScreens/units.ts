/*
 * Builds the screens for the units of a service: the seller's entry and the consignee's review.
 * Both show the same tile about the service above their own template. The widgets are made per
 * user, because the entry has a separate template for mobile devices, and the workspaces then pick
 * that widget from the map they receive.
 */
import { forDevice, templateTile, withoutHeader } from '../../builders/screenTemplates';
import { button, inlineTemplate, type Widget, widget } from '../../builders/widgets';
import { chosen, simpleWorkspace } from '../../builders/workspaces';
import type { User } from '../../core/sessions/user';
import { wayToReviews } from './reviews';

/** Shows the service and the consignee of the units. */
const service = templateTile(
  'CONSUMABLE_IDENTITY_META_INFO_APP',
  'services/consumable_meta_info',
  withoutHeader,
);

/** "Log Diary" leads here until the consignee has approved the units. */
const hint = widget('UNITS_HINT_APP', 'TEMPLATE', {
  ...withoutHeader,
  view: {
    VIEW_DISPLAY_NM: 'LBL_CONSUMABLE_IDENTITY_APP',
    TEMPLATE_CONFIG: inlineTemplate(
      '<div class="zav-screen"><p>{{getBundleValue "fulfilment" "UNITS_HINT"}}</p></div>',
    ),
  },
  records: [{}],
});

/**
 * The id is the same for both devices, which lets the workspace below name it without knowing the
 * user.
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
 * Shares the id of its approving button with the seller's submit button, so a handler for that id
 * has to expect both screens. The label is overridden here.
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

/**
 * Only the entry is built per call. The link back to the reviews is used below but isn't part of
 * this list, so it must be served elsewhere.
 */
export const unitWidgets = (user: User): Widget[] => [service, hint, entry(user), review];

/**
 * The seller's workspace finds its widgets by id, so the map must already hold the result of
 * unitWidgets for this user. The consignee's workspace uses constants and needs no lookup.
 */
export const unitWorkspaces = (widgets: Map<string, Widget>) => [
  simpleWorkspace(
    'CONSUMABLE_IDENTITY',
    chosen(widgets, service.id, hint.id, 'CONSUMABLE_IDENTITY_APP'),
  ),
  simpleWorkspace('CONSIGNEE_CONSUMABLE_IDENTITY', [wayToReviews, service, review]),
];
