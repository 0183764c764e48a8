import { latestPress } from '#core/events/presses';
import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { isString } from '#core/values/kinds';
import { openNextApp } from '#workspace/utilities/nextApp';
import type { Component } from '../toolkit/base/component';
import { byId } from '../toolkit/base/componentTable';
import type { Container } from '../toolkit/base/container';
import { animate } from '../toolkit/effects/animate';
import { findInWorkspace } from '../workspaces/findInWorkspace';

/** The component that shows the view of a widget, or a form in its place. */
interface ViewPanel extends Container {
  setWrapperContainer?(wrapper: null): void;
}

/** The panel with the apps of a record. The record comes from another widget. */
interface AppsPanel extends Container {
  record?: unknown;
  gridId?: string | SourceWidget;
}

interface SourceWidget extends Component {
  mvh?: { getGridCmp?(): Component | undefined };
}

interface Grid extends Component {
  store?: { indexOf(record: unknown): number };
}

const wipingTime = 0.5;

/** The name of a form that is shown in place of a view. */
const wrapperName = 'wrapper-owner';

/** Returns the grid with the record of the apps. */
function gridOf({ gridId }: AppsPanel): Grid | undefined {
  const source = isString(gridId) ? (byId(gridId) as SourceWidget | undefined) : gridId;
  return source?.mvh?.getGridCmp?.() ?? source;
}

/** Shows the view again. Several forms may hide it, one in front of the other. */
function leaveWrapper(widget: Component, wrapper: Component): void {
  const view = wrapper.owner as ViewPanel | undefined;
  const frame = wrapper.findOwner('portlet');
  for (const item of view?.items.filter(({ name }) => name === wrapperName) ?? []) item.destroy();
  view?.setWrapperContainer?.(null);
  for (const item of view?.items ?? []) item.setVisible(item === view?.items[0]);
  view?.doLayout();
  frame?.items[0]?.unmask();
  widget.unmask();
}

/** After a transaction, shows the widget's own content again. */
export function loadContextApp({ appWidget }: { appWidget?: string }): void {
  if (openNextApp() || !appWidget) return;
  const widget = findInWorkspace(appWidget) as Container | undefined;
  const wrapper = widget?.find('name', wrapperName).at(-1);
  // Checked before the mask is shown, since nothing else would remove it.
  if (!widget || !wrapper?.rendered) return;
  widget.mask(frameworkText('LOADING_MSG'));

  function finish(): void {
    if (!widget || !wrapper) return;
    const apps = widget.find('name', 'content-panel')[0] as AppsPanel | undefined;
    const isBesideApps = apps?.owner === wrapper.owner && wrapper.isVisible();
    const grid = apps && isBesideApps ? gridOf(apps) : undefined;
    const row = grid?.store?.indexOf(apps?.record) ?? -1;
    // The event shows the apps of the record again, unless the transaction has removed the record.
    if (row < 0) leaveWrapper(widget, wrapper);
    else grid?.fireEvent('cellclick', grid, row, 1, latestPress);
  }
  const effect = { duration: wipingTime, easing: 'easeOut', anchor: 't', callback: finish };
  animate(wrapper.element, 'slideOut', effect);
}

Object.assign(vq.jsutil, { loadContextApp });
