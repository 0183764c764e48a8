import { longestWait } from '#core/leaving/sentParts';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { tellLostAnswer } from '#core/server/lostAnswer';
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import type { ModalWindow, WindowConfiguration } from '#workspace/contract/window';
import { widgets } from '#workspace/widgets/widgets';
import '../common/localAnswers/localSources';
import { guardTaps } from '../common/screens/tapGuard';
import { acknowledge, isAcknowledged, loadReasons, reasons, selectReason } from './reasons';
import './scnAcknowledge.vqtpl';
import './scnDetails.vqtpl';
import './showCause.css';

const listId = 'SCN_ACKNOWLEDGE_APP';
const detailsId = 'SCN_DETAILS_APP';

/** The last window of each of the two widgets. */
const windows = new Map<string, ModalWindow>();

function openWindow(widgetId: string, configuration: WindowConfiguration = {}): void {
  vq.launch?.({
    ...configuration,
    widgetId,
    modalId: widgetId,
    callback(this: ModalWindow) {
      windows.set(widgetId, this);
    },
  });
}

/** Leaves other windows open, because the user may have typed into them. */
function closeWindows(): void {
  for (const widgetId of [detailsId, listId]) windows.get(widgetId)?.hideModal();
  windows.clear();
}

/** Replaces the buttons of acknowledged reasons by ticks in both windows. After the last one it offers "Proceed". */
function showProgress(): void {
  for (const reason of reasons().filter(isAcknowledged)) {
    const id = `#${CSS.escape(String(reason.response_id))}`;
    $(`${id}_acknowledge, ${id}_acknowledgeDet`).prop('hidden', true);
    $(`${id}_tick, ${id}_tickDet`).prop('hidden', false);
  }
  if (reasons().every(isAcknowledged)) $('.scn_proceed .proceed').prop('hidden', false);
}

function openDetails(id: string): void {
  selectReason(id);
  openWindow(detailsId);
}

const acknowledgeInList = (id: string) => acknowledge(id).then(showProgress);

async function acknowledgeInDetails(id: string): Promise<void> {
  await acknowledge(id);
  widgets.getWidget(listId)?.refresh();
  showProgress();
}

/**
 * Waits for the answer, but no longer than the user has to. Nobody can leave the list before the last acknowledgement,
 * so its buttons must not stay locked.
 */
async function untilLate(answer: unknown): Promise<void> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const isLate = new Promise<void>((resolve) => {
    timer = setTimeout(() => {
      tellLostAnswer();
      resolve();
    }, longestWait);
  });
  await Promise.race([answer, isLate]).finally(() => clearTimeout(timer));
}

/** Adds the handlers for a widget's buttons, by their classes, after each drawing of its template. */
function bindButtons(widgetId: string, actions: Record<string, (id: string) => unknown>): void {
  VWEH.registerHandler(widgetId, VWEC.AFTER_TEMPLATE_LOAD, ({ elem }: { elem: HTMLElement }) => {
    showProgress();
    const view = $(elem).off('.showCause');
    for (const [buttons, run] of Object.entries(actions)) {
      listen(pageOwner, view, 'click.showCause', buttons, ({ currentTarget }) => {
        void guardTaps([currentTarget], () => untilLate(run(currentTarget.dataset.index)));
      });
    }
  });
}

/** Loads the seller's open reasons, and lists them in a window that only "Proceed" closes. */
export async function checkNotices(screenReady: Promise<unknown>): Promise<void> {
  await Promise.all([loadReasons(), screenReady]);
  if (reasons().length > 0) openWindow(listId, { closeInd: false });
}

bindButtons(listId, {
  '.details': openDetails,
  '.acknowledge': acknowledgeInList,
  '.proceed': closeWindows,
});
bindButtons(detailsId, { '.acknowledge': acknowledgeInDetails });
