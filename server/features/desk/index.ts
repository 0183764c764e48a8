import { serverScript } from '../../builders/scripts';
import type { Feature } from '../../core/feature';
import { alertActions } from './alerts';
import { boxes, widgetsInWidgets } from './containers';
import { deskFigures, orderRecords, ordersByStage } from './figures';
import { changeLook } from './looks';
import { deskMenu } from './menu';
import { deskPages } from './pages';
import texts from './texts.json';
import * as drawnWidgets from './widgets';
import { desk, handbook, noticeBoard } from './workspaces';

/** Serves a seller's screens on the desktop. */
export const deskScreens: Feature = {
  workspaces: [desk, noticeBoard, handbook, widgetsInWidgets],
  widgets: [
    { id: 'DESK_ORDERS', records: orderRecords },
    ...Object.values(drawnWidgets).flat(),
    ...boxes,
  ],
  modules: {
    ...serverScript('desk', 'IMPL_APPL_TAB_DOCK_EXT'),
    ...serverScript('desk', 'DESK_SCREENS'),
    ...serverScript('desk', 'DESK_TODO'),
    ...serverScript('desk', 'WSPACE_DESK_WS'),
    ...serverScript('desk', 'WSPACE_NOTICES_WS'),
    ...serverScript('desk', 'WSPACE_HANDBOOK_WS'),
  },
  dependencies: {
    DESK_TODO: ['DESK_SCREENS', 'MESSAGES'],
    WSPACE_DESK_WS: ['DESK_TODO'],
    WSPACE_CONTAINERS_WS: ['DESK_TODO'],
    WSPACE_NOTICES_WS: ['DESK_SCREENS'],
    WSPACE_HANDBOOK_WS: ['DESK_SCREENS'],
  },
  holders: deskMenu,
  texts,
  actions: {
    'DESK_FIGURES / DESK': deskFigures,
    'ORDERS_BY_STAGE / DESK': ordersByStage,
    'CHANGE_LOOK / DESK': changeLook,
    ...alertActions,
  },
  routes: deskPages,
};
