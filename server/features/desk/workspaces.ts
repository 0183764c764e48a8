/*
 * Arranges the widgets into the workspaces for the desk, the notices and the handbook. A workspace
 * holds layouts, and a layout holds slots with one widget each.
 */
import type { Widget } from '../../builders/widgets';
import { layout, slot, workspace } from '../../builders/workspaces';
import {
  bids,
  chapters,
  contacts,
  deliveries,
  figures,
  marketNotices,
  ownNotices,
  payments,
  todo,
} from './widgets';

/**
 * Fields given by the caller replace the defaults.
 */
const place = (widget: Widget, fields = {}) =>
  slot(widget, { DEFAULT_WIDGET_IND: 'N', RESIZE_IND: 'Y', ...fields });

const atRight = { BLOCK_POSITION: 'RIGHT' };

export const desk = workspace(
  'DESK_WS',
  [
    layout('DESK_TODAY', [place(todo), place(figures, atRight), place(contacts, atRight)], {
      LAYOUT_LAYOUT: 'TWO-COLUMN',
      LAYOUT_PROPORTION: '60,40',
    }),
    layout(
      'DESK_WEEK',
      [place(deliveries), place(payments, { BLOCK_POSITION: 'CENTER' }), place(bids, atRight)],
      { LAYOUT_LAYOUT: 'THREE-COLUMN', LAYOUT_PROPORTION: '33,33,34', POSITION: '2' },
    ),
  ],
  { WORKSPACE_LAYOUT: 'TAB' },
);

export const noticeBoard = workspace('NOTICES_WS', [
  layout('MARKET_NOTICES', [place(marketNotices)]),
  layout('OWN_NOTICES', [place(ownNotices)], { POSITION: '2' }),
]);

/**
 * Marks a chapter that has others below it.
 */
const isParent = { IS_PARENT_IND: 'Y' };

/** A chapter may stand below another one. */
const parts = [
  isParent,
  { PARENT_LAYOUT: 'HB_SELLING' },
  { PARENT_LAYOUT: 'HB_SELLING', ...isParent },
  { PARENT_LAYOUT: 'HB_ACCEPTING' },
  {},
];

/**
 * A chapter takes its place in the tree from the entry with the same index. The third,
 * "HB_ACCEPTING", stands below "HB_SELLING" and is itself the parent of "HB_GUARANTEES". The
 * parents are named by layout id, which is the widget's id without "_APP".
 */
export const handbook = workspace(
  'HANDBOOK_WS',
  chapters.map((chapter, index) =>
    layout(chapter.id.replace('_APP', ''), [place(chapter)], {
      POSITION: String(index + 1),
      ...parts[index],
    }),
  ),
  { WORKSPACE_LAYOUT: 'L-MENU' },
);
