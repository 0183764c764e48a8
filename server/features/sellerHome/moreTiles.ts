/*
 * Defines tiles that need no orders and gathers them in a workspace of their own. The same list
 * serves to register the widgets and to fill the layout, so a tile added to it appears in both.
 */
import { plainColumn, plainList } from '../../builders/plainList';
import { templateFile, templateTile, withoutHeader } from '../../builders/screenTemplates';
import type { Widget } from '../../builders/widgets';
import { layout, workspace } from '../../builders/workspaces';
import { documentTile } from './tenders';

/** The row template reads the last three cells by index. */
const alertColumns = 'ID KIND ORDER_NO CHANNEL PRIORITY IS_READ SUBJECT SENDER ACTION'
  .split(' ')
  .map((id, index) => plainColumn(id, 'ALERTS_APP', 'string', { FLD_POSITION: String(index + 1) }));

/**
 * Fills four of the nine columns, and the others have no value. The template's last three cells
 * are `SUBJECT`, `SENDER` and `ACTION`, so a new column has to go before them.
 */
const alerts = [
  { ID: '1', SUBJECT: 'Delivery date changed', ACTION: 'Approved', SENDER: 'Public Works' },
  { ID: '2', SUBJECT: 'New price for LED lamps', ACTION: 'Checked', SENDER: 'the marketplace' },
];

export const moreTiles = [
  templateTile('TEMPLATE_4_APP', 'Template_4', withoutHeader),
  templateTile('DOCUMENT_LOCKER_APP', 'documentlocker'),
  templateTile('DEMAND_AGGREGATE_APP', 'demandaggregate', withoutHeader),
  documentTile('MY_PO_APP', 'my_po', 'PO', ['30 whiteboards', '500 reams of paper']),
  documentTile('PENDING_TASKS_APP', 'pending_tasks', 'TASK', []),
  plainList('ALERTS_APP', alertColumns, alerts, {
    TEMPLATE_ID: 'alertview',
    TEMPLATE_CONFIG: templateFile('alertview'),
  }),
];

/** Builds the workspace with the tiles that are on no dashboard. */
export function moreTilesWorkspace(widgets: Map<string, Widget>) {
  // The certification tile is built elsewhere and looked up by id. If it is absent, the empty list
  // disappears in `flat` and leaves no gap.
  const tiles = [...moreTiles, widgets.get('CERTIFICATION_APP') ?? []].flat();
  return workspace('TILES_WS', [layout('TILES', tiles, { LAYOUT_DISPLAY_NM: 'LBL_TILES_WS' })]);
}
