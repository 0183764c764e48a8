/*
 * Connects four status tiles to their detail windows. A tap on a tile's COUNT cell stores the
 * row's status and count in `vq.zav` and launches the details widget in a modal; the request of
 * that widget then picks the status up from there. A tap on a row of the details closes the window
 * and opens the order or incident behind it, if the tile has one. The tap and the request meet in
 * the stored status, so it has to be written before the launch.
 */
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { isEmpty } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';
import { openIncident } from '../../common/lists/openIncident';
import { handleCellTaps, handleRowTaps } from '../../common/lists/tapHandlers';
import { openOrder } from '../../common/orders/openOrder';
import { closeActiveWindow } from '../../common/screens/activeWindow';
import { isPhone } from '../../common/screens/isPhone';
import './statusTiles.css';

type Row = Record<string, unknown>;

interface StatusTile {
  /** The names of the members of `vq.zav` that keep what was tapped last. */
  statusMember: string;
  countMember: string;
  /**
   * Trimming comes after decoding, so spaces that were written as entities go too. Without the
   * flag the decoded status is kept as it is.
   */
  trimsStatus?: boolean;
  detailWidgetId: string;
  modalId: string;
  /** A tap on a row of the details opens the order or incident that this field names. */
  opens?: [field: string, open: (id: string) => void];
}

const tiles: Record<string, StatusTile> = {
  INCIDENT_STATUS_APP: {
    statusMember: 'incidentStatus',
    countMember: 'incidentStatusCount',
    detailWidgetId: 'INCIDENT_DETAIL_STATUS_APP',
    modalId: 'INCIDENT_DETAIL_MODEL',
    opens: ['INCIDENT_ID', (INCIDENT_ID) => openIncident({ INCIDENT_ID })],
  },
  ORDER_STATUS_APP: {
    statusMember: 'OrderStatus',
    countMember: 'OrderCount',
    detailWidgetId: 'ORDER_DETAIL_STATUS_APP',
    modalId: 'ORDER_DETAIL_MODEL',
    opens: ['ORDER_NUMBER', openOrder],
  },
  CATALOG_STATUS_APP: {
    statusMember: 'CatalogStatus',
    countMember: 'CatalogCount',
    trimsStatus: true,
    detailWidgetId: 'CATALOG_DETAIL_APP',
    modalId: 'CATALOG_DETAIL_MODEL',
  },
  PAYMENT_STATUS_APP: {
    statusMember: 'paymentStatus',
    countMember: 'PaymentCount',
    trimsStatus: true,
    detailWidgetId: 'PAYMENT_STATUS_DETAIL_APP',
    modalId: 'PAYMENT_DETAIL_MODEL',
    opens: ['ORDER_NUMBER', openOrder],
  },
};

function showDetails(tile: StatusTile, count: unknown, { STATUS }: Row): void {
  const { statusMember, countMember, trimsStatus, detailWidgetId: widgetId, modalId } = tile;
  // The details are asked for by this text, so it goes back as people read it.
  const status = htmlDecode(STATUS);
  vq.zav[statusMember] = trimsStatus ? status.trim() : status;
  vq.zav[countMember] = count;
  vq.launch?.({ widgetId, modalId, width: '85%', fullScreenInd: isPhone() });
}

function openRow({ opens }: StatusTile, row?: Row): void {
  if (!opens) return;
  const [field, open] = opens;
  // This check comes before the closing, so a tap on a row without a number leaves the details
  // open.
  if (isEmpty(row?.[field])) return;
  closeActiveWindow();
  open(String(row?.[field]));
}

for (const [widgetId, tile] of Object.entries(tiles)) {
  const openCell = (columnId: string, count: unknown, row: Row) => {
    if (columnId === 'COUNT') showDetails(tile, count, row);
  };
  const openDetail = (_index: number, row?: Row) => openRow(tile, row);
  // The status is read when a request is made, not when the handler is registered, so one
  // registration serves later taps as well.
  VWEH.registerHandler(tile.detailWidgetId, VWEC.EXTRA_PARAMS_HDLR, (request: object) =>
    Object.assign(request, { STATUS: vq.zav[tile.statusMember] }),
  );
  handleCellTaps(widgetId, openCell);
  handleRowTaps(tile.detailWidgetId, openDetail);
}
