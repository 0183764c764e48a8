import { vq } from '#core/root';
import { fitWindows } from '#kit/responsive/visibleScreen';
import type { WindowConfiguration } from '#workspace/contract/window';
import type { ModalWindow } from './modalWindow';

declare global {
  interface VqLib {
    modalmgr: typeof modalManager;
  }
}

/** The windows are in the order in which they were opened. They may close in any order. */
let openWindows: ModalWindow[] = [];
let modalIndex = 0;

const highestIndex = (): number => Math.max(0, ...openWindows.map(({ index }) => index));

/** Numbers the open windows. Scripts find a window's elements by its number. */
export const modalManager = {
  getModalIndex: (): number => modalIndex,
  setModalIndex(index: number): void {
    modalIndex = index;
  },
  incrementModalIndex(): void {
    modalIndex += 1;
  },
  decrementModalIndex(): void {
    modalIndex -= 1;
  },

  getOpenWindows: (): readonly ModalWindow[] => openWindows,
  getActiveModalWindow: (): ModalWindow | undefined => openWindows.at(-1),
  getModalWindow: (index: number): ModalWindow | undefined =>
    openWindows.find((one) => one.index === index),

  setModalWindowRef(opened: ModalWindow): void {
    modalIndex = highestIndex() + 1;
    opened.index = modalIndex;
    openWindows = [...openWindows, opened];
  },

  removeModalWindowRef(closed: ModalWindow): void {
    openWindows = openWindows.filter((one) => one !== closed);
    modalIndex = highestIndex();
  },

  /** Hides the active window, so that another one can replace it. */
  closeModalWindow(): void {
    modalManager.getActiveModalWindow()?.hideModal();
  },

  /**
   * Runs when the user has gone to another screen by the browser. Windows without a close button wait for an answer,
   * and form containers end with their forms.
   */
  closeWithScreen(): void {
    for (const one of openWindows) {
      const { isFormContainer }: WindowConfiguration = one;
      if (one.closeInd && !isFormContainer) one.hideModal();
    }
  },

  resizeActiveModalWindow(): void {
    if (modalManager.getActiveModalWindow()) fitWindows();
  },
};

vq.lib.modalmgr = modalManager;
