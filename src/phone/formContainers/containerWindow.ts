import type { Owner } from '#core/components/lifetime';
import { VLCR } from '#core/registries/componentRegistry';
import type { FormContainer } from '#forms/contract/container';
import { whenRemoved } from '#kit/document/elements/removal';
import { elementWithId } from '#kit/document/markup/controls';
import type { WindowConfiguration } from '#workspace/contract/window';

type FormFrame = Owner & Pick<FormContainer, 'close'>;

/** The back key may lead to another screen, on which the form would act. */
function closeWithScreen(container: FormFrame): void {
  const screen = elementWithId('applicationContainer')?.firstElementChild;
  if (screen) container.own(whenRemoved(screen, () => container.close()));
}

/** Opens the window around a container's frame. It closes when the container ends, or its screen. */
export function openContainerWindow(
  container: FormFrame,
  frame: JQuery,
  size?: WindowConfiguration,
) {
  const opened = VLCR.createInstance(
    { COMP_TYPE: 'MODAL_WINDOW' },
    {
      ...size,
      modalContent: frame,
      modalClass: 'vq-modal__max',
      isFormContainer: true,
      formContainer: container,
    },
  );
  container.own(() => opened?.hideModal());
  closeWithScreen(container);
  return opened;
}
