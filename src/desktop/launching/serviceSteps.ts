import { latestPress } from '#core/events/presses';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { frameworkText } from '#core/texts/frameworkText';
import { fillRecordApps } from '../menus/records/fillRecordApps';
import { RecordApp } from '../menus/records/recordApp';
import { defaultViewOf, nodesOf } from '../menus/records/recordViews';
import type { Container } from '../toolkit/base/container';
import type { Row } from '../toolkit/data/row';
import { leaveSubstitutes } from '../widgets/header/leaveSubstitutes';
import type { MultiView } from '../widgets/multiView/multiViewTypes';
import { currentLaunch } from './currentLaunch';

/** The panel with the apps of a record. */
interface ServicesPanel extends Container {
  record?: unknown;
}

interface SelectedRecord {
  widget: MultiView;
  row: Row;
  contextApp: MultiView;
  /** If false, business code is told of a click on the row. */
  isChosenByApp: boolean;
  serviceId?: string;
}

/** In milliseconds. By then, business code has handled the click, which might have become a double click. */
const reactionTime = 600;

/**
 * Returns the panel for a row. Its item id only contains the view, so the panel may still be that of another record.
 */
function findServices(contextApp: Container, viewId: string, row?: Row): ServicesPanel | undefined {
  const panel = contextApp.find('name', 'content-panel')[0] as ServicesPanel | undefined;
  const isOfView = panel?.itemId === `${viewId}_content-panel`;
  const isOfRow = !row || [row, row.json, row.data].includes(panel?.record);
  return isOfView && isOfRow ? panel : undefined;
}

/**
 * Shows the apps of a record in the context app, and goes on to a service there. If the user has filled a form there, the
 * launch ends, and goes on only if they agree to lose their entries.
 */
export function offerServices(selected: SelectedRecord): void {
  const slot = selected.contextApp.getCurrentViewObj?.();
  if (!leaveSubstitutes(slot, () => offerNow(selected))) currentLaunch().destroy();
}

function offerNow(selected: SelectedRecord): void {
  const { widget, row, contextApp, isChosenByApp, serviceId } = selected;
  const launch = currentLaunch();
  const viewId = widget.mvh?.getSelectedViewId() ?? '';
  if (!nodesOf(defaultViewOf(widget)).some(({ context_type }) => context_type === 'APP')) {
    launch.destroy();
    return;
  }
  contextApp.mask(frameworkText('LBL_FORM_CONTAINER_LOADER'));
  launch.own(() => contextApp.unmask());
  // The apps that an earlier launch has shown for the same record are about to be replaced.
  findServices(contextApp, viewId, row)?.destroy();
  const offer = () =>
    fillRecordApps(widget, Object.assign(row, { widObj: widget }), contextApp.itemId);
  // The handler may show the apps itself. Showing them again would replace what the service shows there.
  if (isChosenByApp || !VWEH.getHandler(widget.itemId, VWEC.CELL_CLICK)) offer();
  else launch.later(reactionTime, () => findServices(contextApp, viewId, row) ?? offer());
  timeContextAppLoad(serviceId, contextApp, viewId, row);
}

/** Runs a service of a record as soon as the context app shows it. */
export function timeContextAppLoad(
  serviceId: string | undefined,
  contextApp: Container,
  viewId: string,
  row?: Row,
): void {
  const launch = currentLaunch();
  const find = () => findServices(contextApp, viewId, row);
  launch.waitFor(find, () => {
    const service = find()?.items.find(({ itemId }) => itemId === serviceId);
    launch.destroy();
    if (service instanceof RecordApp) service.press(latestPress);
  });
}
