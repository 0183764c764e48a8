import { MessageBus } from '#core/bus/messageBus';
import { vq } from '#core/root';
import type { ModalWindow } from '#workspace/contract/window';

const widgetId = 'EPBG_DETAILS_APP';

let shown: ModalWindow | undefined;

/** Opens the widget with the verification form. */
export function openVerification(): void {
  vq.launch?.({
    widgetId,
    modalId: widgetId,
    width: '60%',
    callback(this: ModalWindow) {
      shown = this;
    },
  });
}

export function closeVerification(): void {
  shown?.hideModal();
  shown = undefined;
}

// The window would otherwise stay over the next screen when the user goes back.
MessageBus.subscribe('WORKSPACE_CHANGE', 'verificationWindow', undefined, closeVerification);
