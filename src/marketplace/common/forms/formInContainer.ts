import { closeContainer, stateOfForm } from '#forms/containers/openContainers';
import { openContainer } from '#forms/containers/opening';
import type { FormManager } from '#forms/manager/formManager';

/** Resolves with how to close the container. If it cannot open, the form ends. */
export const openInContainer = (form: FormManager, title: string, containerId: string) =>
  new Promise<() => void>((resolve) => {
    openContainer({
      containerId,
      form,
      title,
      onOpen: () => resolve(() => closeContainer(stateOfForm(form)?.container)),
      onFail: () => form.destroy(),
    });
  });
