import { buttonRow, form } from '../../builders/forms';
import { formWidget, widget } from '../../builders/widgets';
import { layout, slot, workspace } from '../../builders/workspaces';

/** The listener of this form comes from the app, and finds the buttons by these ids. */
export const designerForm = form(
  'DYV_FORM',
  [
    buttonRow('DYV_LAYOUTS', ['DYV_STACK_BTN', 'DYV_TWO_COLUMN_BTN', 'DYV_THREE_COLUMN_BTN']),
    buttonRow('DYV_ACTIONS', ['DYV_CLEAR_BTN', 'DYV_SAVE_BTN'], 'DYV_SAVE_BTN'),
  ],
  { sync: 'never' },
);

export const designerWidgets = [
  formWidget('DYV_FORM_WGT', designerForm, { VIEW_DISPLAY_NM: '' }),
  // The app draws the designer into the view with this id.
  widget('DYV_CONTENT_WGT', 'EMPTY', {
    sync: 'never',
    view: { VIEW_ID: 'DYV_VIEW', VIEW_DISPLAY_NM: '', FLD_TOOLS_LIST: '' },
  }),
];

const slots = designerWidgets.map((one) => slot(one, { WGT_HEADER_IND: 'N' }));

export const designerWorkspace = workspace('DYV', [
  layout('DYV_LAYOUT', slots, { LAYOUT_DISPLAY_NM: 'LBL_DYV' }),
]);
