import type { Owner } from '#core/components/lifetime';
import { VLCR } from '#core/registries/componentRegistry';
import type { WindowConfiguration } from '#workspace/contract/window';

/** Opens the window around a container's frame. It closes when the container ends. */
export function openContainerWindow(container: Owner, frame: JQuery, size?: WindowConfiguration) {
  const opened = VLCR.createInstance(
    { COMP_TYPE: 'MODAL_WINDOW' },
    { ...size, modalContent: frame, modalClass: 'vq-modal__max', isFormContainer: true },
  );
  container.own(() => opened?.hideModal());
  return opened;
}
