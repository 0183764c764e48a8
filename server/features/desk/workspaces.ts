import { layout, slot, workspace } from '../../builders/workspaces';

/** The workspaces' scripts draw the widgets, so a widget is no more than its place and its title. */
const place = (id: string, fields = {}) =>
  slot({ id }, { WGT_TITLE: `LBL_${id}`, DEFAULT_WIDGET_IND: 'N', ...fields });

const atRight = { BLOCK_POSITION: 'RIGHT' };

export const desk = workspace(
  'DESK_WS',
  [
    layout(
      'DESK_TODAY',
      [
        place('DESK_TODO_APP'),
        place('DESK_FIGURES_APP', atRight),
        place('DESK_CONTACTS_APP', atRight),
      ],
      { LAYOUT_LAYOUT: 'TWO-COLUMN', LAYOUT_PROPORTION: '60,40' },
    ),
    layout(
      'DESK_WEEK',
      [
        place('DESK_DELIVERIES_APP'),
        place('DESK_PAYMENTS_APP', { BLOCK_POSITION: 'CENTER' }),
        place('DESK_BIDS_APP', atRight),
      ],
      { LAYOUT_LAYOUT: 'THREE-COLUMN', LAYOUT_PROPORTION: '33,33,34', POSITION: '2' },
    ),
  ],
  { WORKSPACE_LAYOUT: 'TAB' },
);

export const noticeBoard = workspace('NOTICES_WS', [
  layout('MARKET_NOTICES', [place('MARKET_NOTICES_APP')]),
  layout('OWN_NOTICES', [place('OWN_NOTICES_APP')], { POSITION: '2' }),
]);

const chapter = (id: string, fields = {}) => layout(id, [place(`${id}_APP`)], fields);

const isParent = { IS_PARENT_IND: 'Y' };

export const handbook = workspace(
  'HANDBOOK_WS',
  [
    chapter('HB_SELLING', isParent),
    chapter('HB_LISTING', { PARENT_LAYOUT: 'HB_SELLING' }),
    chapter('HB_ACCEPTING', { PARENT_LAYOUT: 'HB_SELLING', ...isParent }),
    chapter('HB_GUARANTEES', { PARENT_LAYOUT: 'HB_ACCEPTING' }),
    chapter('HB_PAYMENT'),
  ].map((one, index) => ({ ...one, POSITION: String(index + 1) })),
  { WORKSPACE_LAYOUT: 'L-MENU' },
);
