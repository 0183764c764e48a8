import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import type { WidgetOwner } from '#workspace/contract/widgetApp';
import { raiseTap } from '../../lists/tapEvents';
import { countTaps } from '../../lists/tapSeries';
import { labelledControl } from '../forms/labels';
import { everyTap } from '../gestures/repeatedTap';
import { $ } from '../jquery';
import { listen, pageOwner } from '../listen';
import { controlAt, isTextPart } from '../markup/controls';

type Row = Record<string, unknown>;

interface HookOwner {
  viewConf: WidgetOwner;
  /** Returns the record that a template's `data-row-index` names. */
  getRow(rowIndex: string): Row | undefined;
}

type HookEvent = JQuery.TriggeredEvent<HTMLElement, unknown, HTMLElement, HTMLElement>;

const name = 'templateHooks';
const doubleTapWait = 300;

const ownerOf = ({ delegateTarget }: HookEvent): HookOwner => $(delegateTarget).data(name);

/** Returns the column and the row of an element in a template. */
function readHook(hook: HTMLElement, owner: HookOwner) {
  const rowIndex = controlAt(hook, '[data-row-index]')?.dataset.rowIndex ?? '';
  return { columnId: hook.dataset.columnId ?? '', rowIndex, row: owner.getRow(rowIndex) };
}

interface HookTap {
  owner: HookOwner;
  tapped: ReturnType<typeof readHook>;
}

const addTap = countTaps<HookTap>(doubleTapWait, (hook, isDouble, { owner, tapped }) => {
  // After the rows have been drawn again, the index may stand for another record.
  const { columnId, rowIndex, row } = hook.isConnected ? readHook(hook, owner) : tapped;
  const value = isDouble ? hook : (row?.[columnId] ?? '');
  raiseTap(owner.viewConf, isDouble, { columnId, value, rowIndex, record: row });
});

/**
 * After a click on a label the browser also clicks its control. Together they would count as a
 * double tap.
 */
function clicksControl(target: Element, hook: HTMLElement): boolean {
  const label = target.closest('label');
  const control = label && labelledControl(label);
  return !!control && control !== target && hook.contains(control);
}

/** The innermost hook handles the tap, so that the row around it does not receive it too. */
function tap(event: HookEvent): void {
  event.stopPropagation();
  const hook = event.currentTarget;
  if (clicksControl(event.target, hook)) return;
  const owner = ownerOf(event);
  const tapped = readHook(hook, owner);
  if (addTap(hook, { owner, tapped }, event.detail)) vq.util.hideContextMenu();
}

function change(event: HookEvent): void {
  const input = event.target as HTMLInputElement;
  if (isTextPart(input)) return;
  if (!['checkbox', 'radiobox'].includes(input.getAttribute('type') ?? '')) return;
  event.stopPropagation();
  const hook = event.currentTarget;
  if (input.checked) hook.dataset.checked = 'checked';
  else delete hook.dataset.checked;
  const owner = ownerOf(event);
  const { columnId, row } = readHook(hook, owner);
  owner.viewConf.raiseEvent(VWEC.CELL_DATA_CHANGE, columnId, hook, row);
}

/**
 * Turns taps and changes inside the container into events of its widget, for all elements that a
 * template marks for it, also later ones. Another call only changes the owner.
 */
export function bindTemplateHooks(container: HTMLElement, owner: HookOwner): void {
  const held = $(container);
  if (!held.data(name)) {
    listen(pageOwner, held, `click.${name}`, '[data-single-click="true"]', everyTap(tap));
    listen(pageOwner, held, `change.${name}`, '[data-input-change="true"]', change);
  }
  held.data(name, owner);
}

export function unbindTemplateHooks(container: HTMLElement): void {
  $(container).off(`.${name}`).removeData(name);
}
