import { whenFilled } from '#kit/document/elements/whenFilled';
import { $ } from '#kit/document/jquery';
import { type ReplayedEvent, replayOf } from '#kit/launching/replay';
import { frameParts } from '#kit/widgets/frame/frameParts';
import { cellsOfColumn } from '#kit/widgets/wrapper/targets';

/** The view that a launch has opened. */
export interface ReachedView {
  widgetId?: string;
  portlet?: { appDiv?: HTMLElement | JQuery; getViewType?(): string };
}

/** If a list is too narrow for a table, it shows each record as a card, whose values have only an address. */
const valueOfCard = '.vq-listview-val';

function cellIn(list: JQuery, { row_index, colId }: ReplayedEvent): JQuery {
  const row = list.find('[data-grid-records]').eq(Number(row_index));
  const cell = colId
    ? `[data-item-id="${CSS.escape(colId)}"], ${valueOfCard}${cellsOfColumn(colId)}`
    : `[data-grid-record], ${valueOfCard}`;
  return row.find(cell).first();
}

const nodeIn = (tree: JQuery, { nodeId = '' }: ReplayedEvent): JQuery =>
  tree.find(`.vq_group_click[menu-id="${CSS.escape(nodeId)}"]`).first();

/** Each button is in the bar twice, for wide and for narrow screens. */
function tapButtons(footer: JQuery): void {
  const buttons = new Map(
    footer
      .find<HTMLElement>('a[system_btn_ind="N"]')
      .toArray()
      .map((button) => [button.dataset.itemId, button]),
  );
  for (const button of buttons.values()) button.click();
}

/** Taps on the widget as a user would do. */
export function replayEvent(event: ReplayedEvent, { portlet }: ReachedView, elem: JQuery): void {
  const replay = replayOf(event.eventType, portlet?.getViewType?.());
  if (!replay) return;
  if (replay.target === 'buttons') {
    const footer = $(portlet?.appDiv as HTMLElement).find(frameParts.footer);
    // The frame fills its footer after the view has announced itself.
    whenFilled(footer[0], () => tapButtons(footer));
    return;
  }
  const found = replay.target === 'node' ? nodeIn(elem, event) : cellIn(elem, event);
  const [target] = replay.target === 'drillDown' ? found.find('a[data-drilldown="true"]') : found;
  for (let tap = 0; tap < replay.taps; tap += 1) target?.click();
}
