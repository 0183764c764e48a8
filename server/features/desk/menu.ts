/*
 * Builds the menu bar of the desktop, in which the entries for the looks come from the table of
 * looks. The tree is made once when the module loads and is the same for all users, while the
 * search items are made for each context. A user without the desk workspace gets an empty object.
 */
import type { Context } from '../../core/marketplace';
import { looks } from './looks';
import { searchItems } from './searchItems';
import { desk } from './workspaces';

interface Entry {
  item_id: string;
  child_nodes: Entry[];
  [field: string]: unknown;
}

/**
 * The extra fields come last and so win over the defaults, as when "MESSAGES" moves to the right.
 */
const entry = (id: string, children: Entry[] = [], fields = {}): Entry => ({
  item_id: id,
  display_key_nm: `LBL_${id}`,
  container_flag: children.length ? 'Y' : 'N',
  icon_ind: 'N',
  label_ind: 'Y',
  block_position: 'LEFT',
  child_nodes: children,
  ...fields,
});

const lookEntries = Object.keys(looks).map((id) => entry(id));
/**
 * The prefix decides the place: "FRAME_CARD" goes into the submenu of frames, "LOOK_RTL" directly
 * under "Look".
 */
const isFrame = ({ item_id }: Entry) => item_id.startsWith('FRAME_');

const entries = [
  entry('DESK_LOOK', [
    entry('DESK_FRAME', lookEntries.filter(isFrame)),
    ...lookEntries.filter((one) => !isFrame(one)),
  ]),
  entry('DESK_PRINT', [
    entry('PRINT_DELIVERY_NOTE'),
    entry('PRINT_ORDERS'),
    entry('PRINT_ORDERS_BY_STAGE'),
  ]),
  entry('DESK_HOLIDAYS'),
  entry('DESK_LEDGER', [], { app_shortcut_id: 'OPEN_LEDGER' }),
  entry('DESK_HELP'),
  entry('MESSAGES', [], { block_position: 'RIGHT' }),
];

/** Only the desktop has a menu bar, with the entries that its users can search. */
export const deskMenu = (context: Context): object =>
  context.workspaces.includes(desk)
    ? {
        MENU: { MENU_METADTA: [{ item_id: desk.WORKSPACE_ID, child_nodes: entries }] },
        TARVO: searchItems(context),
      }
    : {};
