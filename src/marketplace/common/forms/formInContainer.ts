import { closeContainer, stateOfForm } from '#forms/containers/openContainers';
import { type Opening, openContainer } from '#forms/containers/opening';
import type { FormManager } from '#forms/manager/formManager';

/** Resolves with the function that closes the container. If it cannot open, the form ends. */
export const openInContainer = (opening: Opening & { form: FormManager }) =>
  new Promise<() => void>((resolve) => {
    const { form } = opening;
    openContainer({
      ...opening,
      onOpen: () => resolve(() => closeContainer(stateOfForm(form)?.container)),
      onFail: () => form.destroy(),
    });
  });
