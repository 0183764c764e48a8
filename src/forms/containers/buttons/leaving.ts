import { VABR } from '#core/registries/handlerRegistries';
import type { ContainerMetadata, OpeningConfig, Placement } from '../../contract/container';
import { leaveForm } from '../cancelQuestion';
import { constants } from '../constants';
import { closeContainer, type OpenContainer } from '../openContainers';

export const exitActionOf = (metadata: ContainerMetadata, config: OpeningConfig): string | null =>
  config.EXIT_ACTION || metadata.EXIT_ACTION || null;

/** Leaves a container with its own exit action, whichever container was built last. */
export function leaveContainer(state: OpenContainer, placement?: Placement): void {
  const { container, containerId, form, exitAction } = state;
  if (exitAction === constants.CANCEL) leaveForm(form, () => closeContainer(container));
  else if (exitAction !== constants.CUSTOM) closeContainer(container);
  else {
    const { appWidget, formConRenderType } = placement ?? {};
    const config = { formObj: form, containerId, formConRenderType, appWidget };
    VABR.executeHandler(constants.CLOSE, containerId, config);
  }
}
